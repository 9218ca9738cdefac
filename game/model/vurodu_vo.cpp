/*
 * Merges server news into the player's dragon and works out what it can grow into. updateInfo ends
 * with updateNextVurodu, and canTrain relies on the id stored there, so a change of article by
 * another way needs that call too. Health is computed on demand from two times and the maxHp
 * skill.
 */
#include "game/model/vurodu_vo.h"

#include "game/app/world.h"
#include "game/data/bots.h"
#include "game/data/find.h"
#include "game/data/vurodu.h"
#include "game/model/refill.h"
#include "game/model/user_vo.h"

void VuroduVO::updateInfo(const VuroduData& news) {
    core::update(m_Trend, news.trend);
    if (news.botTplId) m_Article = World::sharedInstance()->botTpls.get(*news.botTplId);
    core::update(m_HpT0, news.hpT0);
    core::update(m_HpT1, news.hpT1);
    // Only positive values are taken over: a skill sent as 0 keeps its old value, like one that
    // isn't sent.
    if (news.skills)
        for (const auto& [name, value] : *news.skills)
            if (value > 0) m_Skills[name] = value;
    core::update(m_Nick, news.nick);
    updateNextVurodu();
}

void VuroduVO::updateNextVurodu() {
    // From level 4, only a level 5 template of the same gender and damage type fits.
    const BotTpl* next = m_Article ? findIf(World::sharedInstance()->botTpls,
                                            [this](const BotTpl& bot) {
                                                return bot.gender == m_Article->gender &&
                                                       bot.dmgType == m_Article->dmgType &&
                                                       bot.level == m_Article->level + 1;
                                            })
                                   : nullptr;
    m_NextBotTplId = next ? next->id : 0;
}

long VuroduVO::getSkill(const std::string& name) const {
    const double* value = m_Skills.get(name);
    return value ? core::as<long>(*value) : 0;
}

float VuroduVO::getHp(double now) const { return float(refilled(m_HpT0, m_HpT1, getSkill("maxHp"), now)); }

bool VuroduVO::canTrain() const {
    World* world = World::sharedInstance();
    // The experience needed is that of the next template's level, not of the present one.
    const BotTpl* next = world->botTpls.get(m_NextBotTplId);
    const VuroduRank* rank = next ? world->getVuroduRankByLevel(next->level) : nullptr;
    const UserVO* user = world->user();
    return rank && user->getAttr("vuroduExp") >= rank->exp && user->getLevel() >= next->level;
}
