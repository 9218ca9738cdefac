/*
 * Lists the account's heroes, lets a chosen one enter the game and leads to the creation of
 * another. updateUsers rebuilds the page from the login account; a click on a hero calls
 * selectUser, which marks him and reveals the enter button. enterButtonAction then looks him up in
 * the account again. The key in the account's map, the id of the list item and chosen are the same
 * number, and the page depends on that.
 */
#include "game/screens/login/pages/users.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/layout.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/net/account.h"
#include "game/screens/login/page_widgets.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset;

namespace Modules::Login::Page::Users {

using namespace Page::Detail;

namespace {

constexpr int ItemHeight = 44, ExitSpace = 10;
constexpr engine::Rgb EmailColor{0, 102, 0}, TouchedTint{192, 192, 192}, NoTint{255, 255, 255};

void fillItem(GUIFrame* item, const Vesko::Login::User& user, int width) {
    item->setLayout(GUIFrame::Row, 20)->setLayoutAnchor(Place::Centre);
    item->setWidthAndHeight(width, ItemHeight);
    item->addWidget(createNickLabel(user))->addWidget(createLevelLabel(user, Font::normalBold()));
    const std::string shard = getShardNick(user.shard);
    // A shard without a nick gets no label, as even a blank one would add another gap of 20 and
    // shift the centred row.
    if (!shard.empty()) item->addWidget(createLabel(shard, ButtonBrown, Font::normal()));
}

}  // namespace

ItemFrame::ItemFrame(const Vesko::Login::User& user, int width, const boost::function<void()>& onClick)
    : Gui::ThinButton(onClick, Skin::Button::lightYellowGradientShadowH44(),
                      Skin::Button::lightGreenGradientPressedH44(),
                      [&](GUIFrame* item) { fillItem(item, user, width); }) {}

void ItemFrame::onSetIsTouched(bool) {
    // The parameter is left aside on purpose: the pressed look follows the selection, and a touch
    // shows as a tint instead.
    showPressed(getIsSelected());
    // Both skins are tinted, so the touch shows whether the hero is chosen or not. The white tint
    // takes the grey off when the finger leaves.
    for (const int skin : {0, 1}) getTileset(skin)->setColor(getIsTouched() ? TouchedTint : NoTint);
}

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Войдите одним из своих персонажей:")) {}

void Frame::updateUsers() {
    removeAllWidgets(false);
    const auto& users = getLoginFrameBase()->getLoginAccount().getUserAmfLongMap();
    const int width = getClientWidth();
    // Only createList sets list, so selectUser must not be called while the notice stands in for
    // it.
    GUIWidget* const heroes = users.empty() ? createEmptyNotice() : createList();
    GUIWidget* const create = createYellowButton44(TRANSLATE("Создать персонажа"), [this] {
        getLoginFrameBase()->setRegistrationIsGuest(false);
        getLoginFrameBase()->setToKindAndGenderPage();
    });
    enter = createGreenButton44(TRANSLATE("Войти в игру"), [this] { enterButtonAction(); });
    GUIFrame* const buttons = createRow(width, {create}, {enter});
    // Hidden until there is a hero to enter with. This must stay ahead of the selection below, or
    // a single hero's button would vanish again.
    enter->setIsVisible(false);
    stack(this, {createAccountRow(), createSeparator(width), heroes, createSeparator(width), buttons});
    Gui::Layout::setWidgetHeightToMax(heroes);
    // With two or more heroes the player has to choose, and until then the enter button stays
    // hidden.
    if (users.size() == 1) selectUser(users.begin()->first);
}

GUIFrame* Frame::createAccountRow() {
    const int width = getClientWidth();
    GUIWidget* const exit =
        createSmallButton(TRANSLATE("Выход"), [this] { getLoginFrameBase()->exitAccount(); });
    GUIWidget* const caption = createLabel(TRANSLATE("Аккаунт") + ": ");
    // Created blank, because the room for the address is known only once the caption and the
    // button have widths. With 600 for the page, 80 and 100 for those two and the gap of 10, it
    // gets 410.
    GUILabel* const email = createLabel("", EmailColor);
    // Long addresses break anywhere: the button behind them must stay on the page.
    email->setStringWithAlign(getLoginFrameBase()->getLoginAccount().getEmail(),
                              width - caption->getWidth() - exit->getWidth() - ExitSpace, Left, true);
    return createRow(width, {caption, email, GUIFrame::frame(ExitSpace, 0), exit});
}

GUIWidget* Frame::createList() {
    list = GUIListPanel::listPanel(false);
    list->setWidth(getClientWidth());
    for (const auto& [position, user] : getLoginFrameBase()->getLoginAccount().getUserAmfLongMap()) {
        auto* const item = engine::create<ItemFrame>(user, list->getListClientWidth(),
                                                     [this, position = position] { selectUser(position); });
        // selectUser passes the position to the list as an id, so it has to fit into an int.
        item->setId(int(position));
        list->addListItem(item);
    }
    return list;
}

GUIWidget* Frame::createEmptyNotice() {
    const int width = getClientWidth();
    // The height of 0 is just a start: updateUsers stretches the notice to fill the page, and the
    // top anchor keeps the text up there.
    GUIFrame* const notice = GUIFrame::frame(width, 0);
    notice->setLayout(Column)->setLayoutAnchor(Place::CentreX | Place::Top);
    notice->addWidget(createText(
        TRANSLATE("В вашем аккаунте нет ни одного персонажа. Создайте персонажа прежде, чем начать игру."),
        width, Centre));
    return notice;
}

void Frame::selectUser(long position) {
    chosen = position;
    list->selectListItemById(position);
    enter->setIsVisible(true);
}

void Frame::enterButtonAction() {
    const auto& users = getLoginFrameBase()->getLoginAccount().getUserAmfLongMap();
    // The account is asked at the moment of the click. If the position is no longer in it, get
    // yields null and nothing happens.
    const Vesko::Login::User* const user = users.get(chosen);
    if (user) getLoginFrameBase()->actionEnter(user->uid, user->shard);
}

}  // namespace Modules::Login::Page::Users
