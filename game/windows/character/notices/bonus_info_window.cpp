#include "game/windows/character/notices/bonus_info_window.h"

#include "game/app/world.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/money.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

using namespace Gui::Kit;

GUIBonusInfoWindow* GUIBonusInfoWindow::createBonusInfo(Type type) {
    return engine::create<GUIBonusInfoWindow>(type);
}

GUIBonusInfoWindow::GUIBonusInfoWindow(Type type)
    : GUIWindow2(Titled),
      code(type == Bots ? "killedBots" : "killedUsers"),
      ribbon(GUISprite::spriteWithName("static/data/gui/quests/ribbonWideRed.png")),
      title(GUISprite::spriteWithName(World::sharedInstance()->localizedResource("gui/youWinText2.png"))),
      picture(GUILazySprite::lazySprite("")) {
    setIsCloseButton(false);
    setDelaydOpenAfterFight(true);
    setWidth(665);
    setIsAutoHeight(true)->setLayout(Column);
    for (GUISprite* const decor : {ribbon, title}) {
        decor->setIsPined(true);
        addWidget(decor, 2);
    }
    picture->setDelegate(this, 0);
    const ShareBonus* const bonus = getBonus();
    const std::string text =
        bonus ? Vesko::format(World::sharedInstance()->translate(bonus->congratulation), bonus->amount) : "";
    GUIFrame* const content = GUIFrame::column(10);
    content->setClientMargin(0, 10, 0, 20);
    stack(content, {picture, createLabel(text, Red, Gui::Default::Font::largeBold()),
                    createGreenButton(TRANSLATE("Закрыть"), [this] { close(); })});
    addWidget(content);
    Model::sharedInstance()->addEventListener(EvtBonusInfo, EventListener::weakFromThis());
}

const ShareBonus* GUIBonusInfoWindow::getBonus() const {
    return World::sharedInstance()->shareBonuses.get(code);
}

void GUIBonusInfoWindow::onOpen() {
    const ShareBonus* const bonus = getBonus();
    picture->loadImage(bonus ? bonus->picture : "", Image::m_retina);
    placeDecor();
    GUIWindow2::onOpen();
}

void GUIBonusInfoWindow::onEvent(Evt, EventDispatcher&, const EventParams& params) {
    if (eventParam<std::string>(params, "type") == code) open();
}

void GUIBonusInfoWindow::onWidgetAction(GUIWidget*, int, int action, int) {
    if (action == ImageSet) placeDecor();
}

void GUIBonusInfoWindow::placeDecor() {
    ribbon->setPosition(getClientWidth() / 2, getClientHeight() + 60, Place::CentreX | Place::Top);
    title->setPosition(getClientWidth() / 2, getClientHeight() + 45, Place::CentreX | Place::Top);
    setPositionToWinCenter(this, Place::Centre);
}
