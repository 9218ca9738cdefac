#include "game/fight/commands/state_cmds.h"

#include <vector>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/events/records/item_data.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace {

FightModel& fight() { return *FightModel::shared(); }
void tell(Evt evt, const EventParams& params = {}) { fight().dispatchEvent(evt, params); }

/// Whether I get a new opponent after this turn was told.
bool isOppChangeBehind(const BaseEvent* turn, const engine::Array* batch) {
    if (!batch) return false;
    for (int i = batch->indexOf(turn) + 1; i < batch->count(); ++i) {
        const auto& event = *batch->at<BaseEvent>(i);
        if (event.getType() == BaseEvent::TypePairChange && event.getAmf().find("oppId")) return true;
    }
    return false;
}

}  // namespace

FightStateCmd::FightStateCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setSynchro(false);
}

void FightStateCmd::execute() {
    tell(EvtFightStateChanging);
    FightController::shared()->forgetRequests();
    fight().clear();
    fight().setState(record(), getData());
    tell(EvtFightStateApplied);
    result();
}

FightModeCmd::FightModeCmd(const std::string& name, BaseEvent* event, const engine::Array* batch)
    : ServEvt(name, event) {
    const bool isAttackNow = event->getType() == BaseEvent::TypeAttackNow;
    hasOppChange = isAttackNow && isOppChangeBehind(event, batch);
    if (!isMine()) return;
    if (!isAttackNow && fight().getEnemyInfo()) setUrgent(true);
    fight().setCanAttack(isAttackNow);
}

/// The player can change between his hero and the dragon while it waits.
bool FightModeCmd::isMine() const { return fight().isMyId(readKey<long>(record(), "persId")); }

void FightModeCmd::execute() {
    const bool isCurrent =
        fight().modeData(getData(), core::services().serverTime() - getData()->getEvtTime(), hasOppChange);
    if (isMine() && isCurrent) fight().setCanAttack(getData()->getType() == BaseEvent::TypeAttackNow);
    result();
}

FightInfoCmd::FightInfoCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setSynchro(false);
}

void FightInfoCmd::execute() {
    fight().deserialize(record());
    tell(EvtFightInfo);
    result();
}

NewRoundCmd::NewRoundCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setUrgent(true);
}

void NewRoundCmd::execute() {
    fight().newRound(record());
    result();
}

ManaCmd::ManaCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setForemost(fight().fromNearPairId(readKey<long>(record(), "targetId")));
}

void ManaCmd::execute() {
    const auto he = fight().getUsers().getUser(readKey<long>(record(), "targetId"));
    if (he && he->actualData(getData()->getEvtTime(), getData()->getEvtId())) {
        he->setMp(he->getMp() + readKey<long>(record(), "mp"));
        he->calcHpMpRate();
        if (he->isMe()) tell(EvtFightUpdated);
    } else if (he) {
        he->updateIndices();
    }
    result();
}

void SpellCostCmd::execute() {
    if (const auto me = fight().getSelfInfo())
        me->changeSpellCost(readKey<long>(record(), "groupId"), readKey<double>(record(), "k"));
    result();
}

void SpellCountChangeCmd::execute() {
    Bag& bag = World::sharedInstance()->user()->bag;
    const long tplId = readKey<long>(record(), "itemTplId"), change = readKey<long>(record(), "cnt");
    std::vector<std::string> changed;
    for (auto& [id, item] : bag.items) {
        if (!change || !item.getArticle() || item.getArticle()->id != tplId) continue;
        const bool isCounted = item.getSkipSpellCountChange() && getData()->getOwnerPackage().empty();
        if (!isCounted && item.getPlaceCount("bag")) changed.push_back(id);
        item.setSkipSpellCountChange(false);
    }
    for (const std::string& id : changed) bag.changeItemCount(id, "bag", change);
    MainGUI* const screen = World::sharedInstance()->gui();
    if (!changed.empty() && screen) screen->refreshPersSelfSpells();
    result();
}

ViewChangeCmd::ViewChangeCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setSynchro(false);
}

void ViewChangeCmd::execute() {
    fight().getUsers().setUser(getData());
    if (!noDispathSrvEvent) tell(EvtFightViewChanged, {{"amf", record()}});
    result();
}
