#include "game/fight/view/controls/state_buttons_pad.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_base_control.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/screens/main/main_gui.h"

namespace {

FightModel& fight() { return *FightModel::shared(); }

const core::Amf& urgent() {
    static const core::Amf options = std::map<std::string, core::Amf>{{"urgent", true}};
    return options;
}

}  // namespace

GUIStateButtonsPad::GUIStateButtonsPad(int width) : GUIFrame(width, 0) {
    setLayout(Column)->setIsAutoHeight(true);
    summonButton = makeButton("green", TRANSLATE("призвать дракона"), width);
    addWidget(summonButton);
    superPad = frame(width, 0);
    superPad->setLayout(Column)->setIsAutoHeight(true);
    addWidget(superPad);
    vuroduButton = makeButton("green", TRANSLATE("управлять драконом"), width);
    exitButton = makeButton("red", TRANSLATE("выйти из боя"), width);
    resurrectButton = makeButton("green", TRANSLATE("воскреснуть"), width);
    for (GUISetButton* const button : {vuroduButton, exitButton, resurrectButton})
        superPad->addWidget(button);
    for (const Evt evt : {EvtFightUpdated, EvtFightUsersChanged, EvtVuroduSummonFailed})
        fight().addEventListener(evt, EventListener::weakFromThis());
    setSuperPadVisible(false);
}

GUISetButton* GUIStateButtonsPad::makeButton(const std::string& color, const std::string& text, int width) {
    const std::string skin = "static/data/gui/tilesets/fight/btn_center_" + color + "_";
    GUISetButton* const button = GUISetButton::createEmpty();
    button->initWithWidgetAndBodyWidth(
        skin + "TL.png", skin + "T.png", skin + "TR.png",
        GUILabel::labelWithString(text, Gui::Default::Font::smallGradient(), width - 30, Centre), width - 40);
    button->setIsVisible(false);
    button->setDelegate(this, 0);
    return button;
}

void GUIStateButtonsPad::setControl(GUIFightBaseControl* value) { control = value; }

void GUIStateButtonsPad::clear() {
    control = nullptr;
    isAsking = false;
}

void GUIStateButtonsPad::setSuperPadVisible(bool visible) {
    superPad->setIsVisible(visible);
    const auto me = fight().getSelfInfo();
    summonButton->setIsVisible(!visible && !fight().getFinished() && me && !me->getDead() &&
                               me->getHaveVurodu() && !me->getSummonedVuroduId());
}

void GUIStateButtonsPad::setPadVisible(bool visible) {
    setSuperPadVisible(visible);
    if (control) visible ? control->hide() : control->show();
}

// What can be done now

void GUIStateButtonsPad::checkResurrection() {
    const auto owner = fight().getOwnerInfo();
    const ItemTpl* const item =
        owner ? World::sharedInstance()->itemTpls.get(owner->getResurrectItemTplId()) : nullptr;
    const bool canResurrect = !fight().isOver() && item && fight().useItem("", item, "personal", true);
    const bool canSteer = fight().getDragonToSteer() != nullptr;
    exitButton->setIsVisible(!isAsking && !canSteer && !fight().getNoUnbind());
    vuroduButton->setIsVisible(!isAsking && canSteer);
    resurrectButton->setIsVisible(!isAsking && canResurrect);
    if (canResurrect) setPadVisible(true);
}

void GUIStateButtonsPad::vuroduControl() {
    fight().setWaitingSwitchedToVurodu(false);
    checkResurrection();
    setPadVisible(true);
}

void GUIStateButtonsPad::exitFight() {
    checkResurrection();
    setPadVisible(true);
}

/// What he needs to rise again can have come.
void GUIStateButtonsPad::onItemStatusChange() {
    const auto me = fight().getSelfInfo();
    if (!fight().inFight() || resurrectButton->getIsVisible()) return;
    if (!superPad->getIsVisible() && (!me || !me->getDead() || fight().getNoUnbind())) return;
    setSuperPadVisible(true);
    checkResurrection();
}

/// Who still lies there can ask for something else. What is granted happens behind the blows that are still
/// to be shown.
void GUIStateButtonsPad::onAnswer(const BaseServCmd& command) {
    const BaseEvent* const reply = command.getData();
    if (reply && reply->getStatus()) {
        BaseServCmd* const behindThem = ItemStatusDispatchCmd::create();
        behindThem->addEventListener(EvtServCmdComplete, EventListener::weakFromThis());
        return FightController::shared()->addSyncCmd(behindThem);
    }
    isAsking = false;
    const auto me = fight().getSelfInfo();
    if (!fight().inFight() || !me || !me->getDead() || fight().getWaitingSwitchedToVurodu()) return;
    checkResurrection();
    setPadVisible(true);
}

void GUIStateButtonsPad::onEvent(Evt evt, EventDispatcher& sender, const EventParams&) {
    if (evt == EvtServCmdComplete) return onAnswer(static_cast<BaseServCmd&>(sender));
    if (evt == EvtVuroduSummonFailed) return setSuperPadVisible(superPad->getIsVisible());
    if (evt == EvtFightUpdated) return onItemStatusChange();
    if (superPad->getIsVisible()) checkResurrection();  // the dragon can have died
}

// What the player does

void GUIStateButtonsPad::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click) return;
    if (sender == summonButton) return summon();
    if (fight().getPrepareFinish()) return;
    if (sender == vuroduButton) steerDragon();
    if (sender == exitButton) leave();
    if (sender == resurrectButton) resurrect();
}

void GUIStateButtonsPad::summon() {
    summonButton->setIsVisible(false);
    if (!fight().getPrepareFinish())
        FightController::shared()->addSyncCmd(ServCmd::createSummonVurodu(), urgent());
}

/// It can wait behind what is still to be shown. Until it has happened or is refused, he can't ask again.
void GUIStateButtonsPad::ask(ServCmd* request) {
    isAsking = true;
    request->addEventListener(EvtServCmdComplete, EventListener::weakFromThis());
    FightController::shared()->addAsyncCmd(request);
}

void GUIStateButtonsPad::steerDragon() {
    fight().setWaitingSwitchedToVurodu(true);
    FightController::shared()->addSyncCmd(ServCmd::createFightSetObserve(0), urgent());
    setSuperPadVisible(false);
    ask(ServCmd::createFightSwitchToVurodu());
}

void GUIStateButtonsPad::leave() {
    const auto me = fight().getSelfInfo();
    const auto summoned = me ? fight().getUsers().getUser(me->getSummonedVuroduId()) : nullptr;
    if (summoned && !summoned->getDead()) {
        World::sharedInstance()->gui()->showAlert(TRANSLATE("Бой"),
                                                  TRANSLATE("Невозможно оставить дракона в бою"));
        return;
    }
    setSuperPadVisible(false);
    ask(ServCmd::createFightUnbind());
}

void GUIStateButtonsPad::resurrect() {
    const World& world = *World::sharedInstance();
    const auto owner = fight().getOwnerInfo();
    if (!owner) return;
    ServCmd* const spell = ServCmd::createCastSpell(world.getFightConstValue("spellSrcType", "personal"),
                                                    world.getFightConstValue("spellPersonalId", "resurrect"),
                                                    owner->getId(), false);
    spell->setForemost(true);
    setPadVisible(false);
    ask(spell);
}
