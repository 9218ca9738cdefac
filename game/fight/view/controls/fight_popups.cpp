#include "game/fight/view/controls/fight_popups.h"

#include "game/core/events.h"
#include "game/core/services.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/window.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr float ResultDelay = 1.5f;  // seconds
constexpr int Below = 50;            // of this layer, can't be seen

FightModel& fight() { return *FightModel::shared(); }

}  // namespace

GUIFightPopups::GUIFightPopups(int width)
    : GUIFrame(width, 0),
      status(GUILabel::labelWithString("", Font::largeOutlined())),
      window(GUIWindow2::window(GUIWindow2::Titled)) {
    status->setIsVisible(false);
    addWidget(status);
    window->setLayout(Column);
    window->setWidthAndHeight(290, 220);  // beside what can be pressed meanwhile
    window->setIsCloseButton(false);
    addWidget(window);
    message = GUILabel::labelWithString("", Font::normal(), window->getClientWidth() - 16, Centre);
    message->setColor(Gui::Kit::ButtonBrown);
    window->addWidget(message);
    for (const Evt evt : {EvtFightResultsCmd, EvtFightOppData, EvtPairOppWait, EvtFightCmdFault,
                          EvtFightReady, EvtCharacterLoaded})
        fight().addEventListener(evt, EventListener::weakFromThis());
}

void GUIFightPopups::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    const int lowest = window->getHeight() + Below;
    isLow = getHeight() - 65 < lowest;
    window->setPosition(getWidth() - 2, isLow ? lowest : getHeight() - 65, Place::Right | Place::Top);
}

/// Above the window, or on a low screen below the cards of those whom he watches.
void GUIFightPopups::showStatus(const std::string& text) {
    const int above = !isLow ? -33 : fight().getObsInfo() ? -75 : 20;
    status->setString(text);
    status->setPosition(getWidth() / 2, getHeight() + above, Place::CentreX | Place::Bottom);
    status->setIsVisible(true);
}

void GUIFightPopups::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    switch (evt) {
        case EvtFightCmdFault:
        case EvtFightReady: return checkNearPairMode();
        case EvtPairOppWait: return showObsInfoWindow();
        case EvtFightOppData: return onOppNew(params);
        default: hideWindow();
    }
}

void GUIFightPopups::onOppNew(const EventParams& params) {
    const auto* const amf = findEventParam<core::Amf>(params, "amf");
    if (amf && fight().isMyId(readKey<long>(*amf, "persId"))) hideWindow();
}

void GUIFightPopups::hideWindow() {
    resultDelay = 0;
    status->setIsVisible(false);
    window->close();
}

void GUIFightPopups::showWindow(const std::string& title, const std::string& text) {
    hideWindow();
    window->setTitle(title);
    message->setString(text);
    window->open();
}

// Waiting for an opponent

void GUIFightPopups::checkNearPairMode() {
    const auto me = fight().getSelfInfo();
    if (!me) return;
    if (me->getReady() && !me->getOppUser()) return showObsInfoWindow();
    hideWindow();
}

void GUIFightPopups::showObsInfoWindow() {
    const auto me = fight().getSelfInfo();
    if (!me || fight().getPrepareFinish()) return;
    const bool isDead = me->getDead();
    const std::string text =
        isDead ? offerToDead()
               : TRANSLATE(
                     "Вы можете выбрать в цель союзника или противника, чтобы использовать на них "
                     "целебные символы и знаки из пояса или вредоносные символы и травящие "
                     "заклинания. Для этого выберите персонажа в списке игроков вашей или вражеской "
                     "команды, затем используйте предмет. Так же Вы можете выбрать цель для "
                     "наблюдения. Для этого необходимо выбрать цель и нажать кнопку \"следить\".");
    if (!fight().getObsInfo()) showWindow(isDead ? TRANSLATE("Вы мертвы") : TRANSLATE("Вы в резерве"), text);
    showStatus(isDead ? TRANSLATE("Ожидайте окончания боя.") : TRANSLATE("Ожидайте противника."));
}

std::string GUIFightPopups::offerToDead() {
    std::string text = TRANSLATE(
        "Вы можете выбрать цель для наблюдения. Для этого необходимо выбрать цель и нажать кнопку "
        "\"следить\".");
    EventParams offer;
    if (const auto dragon = fight().getDragonToSteer()) {
        text += " " + TRANSLATE("Также вы можете переключиться на управление драконом.");
        offer = {{"type", std::string("vuroduControl")}, {"vurodu", dragon->getId()}};
    } else if (fight().getNoUnbind()) {
        offer = {{"type", std::string("checkForResurrection")}};
    } else {
        text += " " + TRANSLATE("Также вы можете покинуть бой.");
        offer = {{"type", std::string("exitFight")}};
    }
    fight().dispatchEvent(EvtFightWaitingWindow, offer);
    return text;
}

// Waiting for the results

void GUIFightPopups::showWaitingResult() {
    status->setIsVisible(false);
    resultDelay = ResultDelay;
}

void GUIFightPopups::update(float dt) {
    if (resultDelay > 0 && (resultDelay -= dt) <= 0)
        showWindow(TRANSLATE("Бой закончен"), TRANSLATE("Ожидайте результатов"));
    GUIFrame::update(dt);
}
