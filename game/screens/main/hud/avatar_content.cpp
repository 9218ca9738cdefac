#include "game/screens/main/hud/avatar_content.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/data/bots.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_mount_vo.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/model/user_vo.h"
#include "game/screens/main/hud/user_panel.h"

namespace {

FightModel& fight() { return *FightModel::shared(); }

/// Bots mostly have none of their own.
std::string nameOf(const FightUserVO& fighter) {
    const BotTpl* const bot = fighter.getBotArticle();
    return fighter.getNick().empty() && bot ? bot->title : fighter.getNick();
}

}  // namespace

GUIAvatarContent::GUIAvatarContent(GUIUserPanel& panel, bool own)
    : panel(panel), effects(panel.getEffIcons()), isOwn(own) {
    for (const Evt evt : {EvtFightStateApplied, EvtFightVuroduInfo, EvtFightFinished}) {
        fight().addEventListener(evt, weakFromThis());
    }
    if (own) {
        fight().addEventListener(EvtFightUserResurrected, weakFromThis());
        fight().addEventListener(EvtFightMountDied, weakFromThis());
    } else {
        fight().addEventListener(EvtFightOppData, weakFromThis());
        fight().addEventListener(EvtPairOppWait, weakFromThis());
    }
    if (fight().inFight()) showFighter();
}

void GUIAvatarContent::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    switch (evt) {
        case EvtFightStateApplied:
        case EvtFightVuroduInfo:
        case EvtFightUserResurrected: return showFighter();
        case EvtFightOppData: return onOpponentData(params);
        case EvtFightMountDied: return onMountDied(params);
        case EvtPairOppWait: panel.hidePanel(); return effects.clearEffects();
        case EvtFightFinished: return onFightFinished();
        default: break;
    }
}

void GUIAvatarContent::showFighter() {
    const auto fighter = isOwn ? fight().getSelfInfo() : fight().getEnemyInfo();
    if (!fighter) return;
    panel.showPanel();
    bind(fighter);
}

/// From then on the fighter tells what changes about him.
void GUIAvatarContent::bind(const boost::shared_ptr<FightUserVO>& fighter) {
    FightController::shared()->addSyncCmd(FightBindAvatarCmd::create(fighter, this, &effects),
                                          std::map<std::string, core::Amf>{{"urgent", true}});
}

void GUIAvatarContent::setIndices(const boost::shared_ptr<FightUserVO>& fighter) {
    if (!fighter || fight().isOver()) return;
    panel.setName(nameOf(*fighter));
    showMount(*fighter);
    panel.setHP(int(fighter->getHp()));
    panel.setMaxHP(int(fighter->getMaxHp()));
    panel.setMP(int(fighter->getMp()));
    panel.setMaxMP(int(fighter->getMaxMp()));
    showPortrait(*fighter);
}

void GUIAvatarContent::showMount(const FightUserVO& fighter) {
    if (!fighter.isMe() || !fighter.aliveMount()) return;
    panel.setMountMaxHp(int(fighter.getMountVO()->getMaxHp()));
    panel.setMountHp(int(fighter.getMountVO()->getHp()));
}

void GUIAvatarContent::showPortrait(const FightUserVO& fighter) {
    const UserVO& user = *World::sharedInstance()->user();
    const BotTpl* const bot = fighter.getBotArticle();
    const long level = isOwn ? user.getLevel() : bot && bot->hideLevel ? 0 : fighter.getLevel();
    const long rank = isOwn ? user.getRank() : fighter.getRank();
    if (bot || fighter.getBotTplId()) {
        panel.setBotAvatar(bot ? bot->avatar : "", level, rank);
    } else {
        panel.setUserAvatar(fighter.getOutward(), level, rank, fighter.getGender(), fighter.getKind());
    }
}

void GUIAvatarContent::onOpponentData(const EventParams& params) {
    const auto* const amf = findEventParam<core::Amf>(params, "amf");
    if (amf && fight().isMyId(readKey<long>(*amf, "persId"))) showFighter();
}

void GUIAvatarContent::onMountDied(const EventParams& params) {
    const long* const persId = findEventParam<long>(params, "persId");
    const auto rider = persId ? fight().getUsers().getUser(*persId) : nullptr;
    if (rider && rider->isMe()) panel.setMountHp(0);
}

void GUIAvatarContent::onFightFinished() {
    effects.clearEffects();
    if (isOwn) return;
    panel.clearPanel();
    panel.hidePanel();
}
