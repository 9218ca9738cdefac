#include "game/screens/login/guest_alerts.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/clans.h"
#include "game/data/npcs.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/page_widgets.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

namespace Font = Gui::Default::Font;

namespace Modules::Login::Alert {

using namespace Page::Detail;

namespace {

constexpr int Width = 665, Height = 250;
constexpr int PortraitWidth = 200;  // that the text leaves free
constexpr engine::Rgb RibbonText{254, 229, 106};

void registerGuest() {
    World::sharedInstance()->gui()->setGuestNeedRegistration(true);
    World::sharedInstance()->resetForLogin();
}

}  // namespace

GuestRegistrationWindow* GuestRegistrationWindow::create() {
    return engine::create<GuestRegistrationWindow>();
}

GuestRegistrationWindow::GuestRegistrationWindow() : GUIWindow2(Titled) {
    setTitle(TRANSLATE("Регистрация"));
    setIsCloseButton(false);
    setIsModal(true);
    setDelaydOpenAfterFight(true);
    setWidthAndHeight(Width, Height);
    updateNpcPictureFileName();
    Model::sharedInstance()->addEventListener(EvtUserKindChanged, weakFromThis());
}

void GuestRegistrationWindow::onEvent(Evt, EventDispatcher&, const EventParams&) {
    updateNpcPictureFileName();
}

void GuestRegistrationWindow::updateNpcPictureFileName() {
    World& world = *World::sharedInstance();
    const Template::Kind* const kind = world.kinds.get(world.user()->getKind());
    const Npc* const npc = kind ? world.npcs.get(kind->npcId) : nullptr;
    if (npc) npcPicture = npc->picture;
}

void GuestRegistrationWindow::onOpen() {
    setupWidgets();
    GUIWindow2::onOpen();
}

void GuestRegistrationWindow::onClose() {
    GUIWindow2::onClose();
    removeWidget(content);
    content = nullptr;
    Image::removeUnusedTextures();
}

void GuestRegistrationWindow::setupWidgets() {
    if (content) return;
    content = frame(getClientWidth(), getClientHeight());
    GUIWidget* const portrait = GUILazySprite::lazySprite(npcPicture);
    portrait->setPosition(-15, -90, Place::BottomLeft);
    content->addWidget(createMessage())->addWidget(createRibbon())->addWidget(portrait);
    addWidget(content);
}

GUIFrame* GuestRegistrationWindow::createMessage() {
    GUIFrame* const message = frame(getClientWidth(), getClientHeight());
    message->setLayout(Column, 20)->setLayoutAnchor(Place::CentreX | Place::Top);
    message->setClientMargin(PortraitWidth, 0, 20, 50);
    using namespace Gui::Default::Button::Detail;
    stack(message, {createText(TRANSLATE("Время пробного периода вышло, чтобы продожить игру Вам необходимо "
                                         "зарегистрироваться."),
                               message->getClientWidth(), Centre),
                    createThinButtonFrame(activeThinButtonNormalTilesetPatternName(),
                                          activeThinButtonPressedTilesetPatternName(),
                                          TRANSLATE("Зарегистрироваться"), registerGuest)});
    return message;
}

/// Over the upper left corner of the window.
GUIFrame* GuestRegistrationWindow::createRibbon() {
    GUIFrame* const ribbon = column();
    ribbon->addWidget(GUILazySprite::lazySprite("static/data/gui/quests/ribbonWideRed.png"));
    GUILabel* const text =
        createLabel(Utils::to_upper_copy(TRANSLATE("Зарегистрируйтесь")), RibbonText, Font::loginLarge());
    text->setIsPined(true);
    text->setPosition(ribbon->getWidth() / 2, ribbon->getHeight() - 15, Place::CentreX | Place::Top);
    ribbon->addWidget(text);
    ribbon->setPosition(-35 - getClientLeft(), getHeight() + 15 - getClientBottom(),
                        Place::Left | Place::Top);
    return ribbon;
}

}  // namespace Modules::Login::Alert

void Detail::showResetAlert() {
    VeskoServer::shared()->reset(VeskoServer::ResetAll);
    World::sharedInstance()->gui()->showAlert(
        TRANSLATE("Информация"), TRANSLATE("В игре произошли изменения. Необходимо заново войти в игру."),
        {{TRANSLATE("Заново войти в игру"), "Green", MainGuiEventId::Relogin}}, true);
}
