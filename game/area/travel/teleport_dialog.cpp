/*
 * Offers a paid trip to an area or, when the player is already there, an attack on somebody in it.
 * Opening decides between the two, stores the target and works out the route, and the visible
 * button then acts on what was stored. Either action ends by closing the offer, together with the
 * popup around it if there is one. A change of the player's area closes an open offer too, because
 * its price and links start from the old place.
 */
#include "game/area/travel/teleport_dialog.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/events/records/base_user.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/button.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;
using Window = MainGUI::Window;

namespace {

// Compared with the player's own level; that of the target isn't looked at here.
constexpr int MinAttackLevel = 4;
constexpr engine::Rgb TextColor{64, 32, 0}, AttackColor{0, 102, 0};

using PayButton = Gui::Button::ActionAdapter::Widget<Gui::Button::Basic::Frame>;

void closeWindow(Window name) {
    if (GUIWidget* const window = screen().window(name)) window->close();
}

}  // namespace

GUITeleportDialog* GUITeleportDialog::teleportDialog() { return engine::create<GUITeleportDialog>(); }

GUITeleportDialog::GUITeleportDialog() {
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/map/back_teleport.png");
    setWidthAndHeight(back->getWidth(), back->getHeight());
    back->setPosition(0, 0, Place::BottomLeft);
    addWidget(back);
    // Centres a widget at a height above the lower edge. The two buttons share the same spot
    // there, which works because openWithAreaId shows just one of them.
    const auto place = [this](GUIWidget* widget, int y) {
        widget->setIsPined(true);
        widget->setPosition(getWidth() / 2, y, Place::CentreX | Place::Bottom);
        addWidget(widget);
    };

    auto* const pay = engine::create<PayButton>([this] { teleportToArea(); });
    pay->setupWidgets(Gui::Default::Tileset::Button::lightYellowGradientShadowH44());
    pay->setWidthAndHeight(200, 44);
    pay->setLayoutAnchor(Place::Centre)->setLayout(Column);
    payText = GUICustomRichTextView::customRichText({});
    payText->setIsAutoWidth(true)->setIsAutoHeight(true);
    TextDecoration look(false, Font::normal(), TextColor);
    look.horizontal = TextDecoration::Centre;
    payText->pushDecoration(look);
    pay->addWidget(payText);
    place(payButton = pay, 7);

    attackButton = Gui::Kit::createColorButton(TRANSLATE("Напасть"), "Red", [this] { attack(); });
    place(attackButton, 4);

    canAttackLabel = GUILabel::labelWithString(TRANSLATE("Можно напасть"), Font::normalBold());
    canAttackLabel->setColor(AttackColor);
    place(canAttackLabel, 38);
    picture = GUILazySprite::lazySprite("");
    picture->setWidthAndHeight(230, 100);
    place(picture, 56);
    title = GUILabel::labelWithString("", Font::small());
    title->setColor(TextColor);
    place(title, 157);

    setCastShadow(true);
    setIsTransparent(false);
    setIsMoveTopSelected(true);
    beginClosed();
    // Registered weakly, so that listening doesn't keep alive a dialog that was made for a popup.
    Model::sharedInstance()->addEventListener(EvtUserAreaChanged, weakFromThis());
}

bool GUITeleportDialog::hasTeleportItem() {
    return user().bag.getItemDataByItemTplId(World::sharedInstance()->getSettings().teleportItemTplId, "bag");
}

bool GUITeleportDialog::canAttack(const BaseUser& target) const {
    // An empty nick stands for "no target", which is what a default BaseUser gives. Members of the
    // player's own party or clan can't be attacked from here, nor anybody during a fight.
    return !target.nick.empty() && user().getLevel() >= MinAttackLevel && !FightModel::shared()->inFight() &&
           !user().isPartyMember(&target) && !user().isClanMember(&target);
}

bool GUITeleportDialog::openWithAreaId(long areaId, long newFarmPointId, const BaseUser& target,
                                       bool isInPopup, bool closesChat) {
    const Area* const area = World::sharedInstance()->areas.get(areaId);
    const bool isHere = areaId == user().getAreaId();
    // Leaves before any field is changed, so a refused call doesn't disturb an offer that is open.
    // For another area the target doesn't matter: the trip is offered even if he can't be
    // attacked.
    if (!area || (isHere && !canAttack(target))) return false;
    inPopup = isInPopup;
    closeChat = closesChat;
    farmPointId = newFarmPointId;
    targetNick = target.nick;
    // Worked out once for this opening; the caption below and the later request both use it.
    route = PaidRoute::to(areaId);

    title->setString(area->title);
    // An area without a retina picture falls back to the mobile one, and the loader is then told
    // that it isn't retina.
    const bool isRetina = Image::m_retina && !area->pictureMapRetina.empty();
    picture->loadImage(isRetina ? area->pictureMapRetina : area->pictureMapMobile, isRetina);
    payText->setText(
        Vesko::format(TRANSLATE("ЗАПЛАТИТЬ") + " {MONEY %1%}\n" + TRANSLATE("ЗА ПЕРЕМЕЩЕНИЕ"), route.cost));
    payButton->setIsVisible(!isHere);
    attackButton->setIsVisible(isHere);
    canAttackLabel->setIsVisible(isHere);
    setPosition(screen().getWidth() / 2, screen().getHeight() / 2, Place::Centre);
    open();
    return true;
}

void GUITeleportDialog::teleportToArea() {
    const engine::intrusive_ptr<GUITeleportDialog> kept(this);  // its popup lets go of it
    // As in teleportToArea, closeOffer may close the popup that holds this dialog, and the dialog
    // is still needed after that.
    const bool hasItem = hasTeleportItem();
    const PaidRoute::Outcome outcome = route.travel(farmPointId);
    if (hasItem) screen().hideGUIMap();
    if (outcome == PaidRoute::Left) closeWindow(Window::Task);
    closeOffer();
    auto* const chat = screen().window<ChatView>(Window::ChatPanel);
    // The chat closes just for a plain trip from a popup whose opener asked for it. A refusal, a
    // missing item or the defence of a farm point leaves it open.
    if (chat && inPopup && closeChat && outcome == PaidRoute::Left && !farmPointId) chat->closeChat();
}

void GUITeleportDialog::attack() {
    const engine::intrusive_ptr<GUITeleportDialog> kept(this);
    // Nothing is checked again here: canAttack was asked when the offer opened, and the server
    // gets just the nick.
    Vesko::Network::Default::Request::assault(targetNick);
    closeOffer();
    screen().hideGUIMap();
}

void GUITeleportDialog::closeOffer() {
    // The same dialog also serves outside a popup, and then a popup that happens to be open is
    // none of its business.
    if (inPopup) closeWindow(Window::Popup);
    close();
}

void GUITeleportDialog::onEvent(Evt, EventDispatcher&, const EventParams&) {
    // The constructor registers for the change of area alone, so the event needs no look.
    if (getIsOpen()) closeOffer();
}
