#include "game/fight/fight_effects.h"

#include <algorithm>
#include <boost/smart_ptr/make_shared.hpp>
#include <cmath>

#include "game/app/world.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/data/items.h"
#include "game/events/base_event.h"
#include "game/fight/read_key.h"

// One effect

BaseEffectVO::BaseEffectVO(const BaseEvent& event) { BaseEffectVO::deserialize(event.getAmf()); }

void BaseEffectVO::deserialize(const core::Amf& record) { core::readRecord(*this, record); }

FightEffectVO::FightEffectVO(const core::Amf& record) : m_DirectValue(Both), m_BotCastValue(Both) {
    FightEffectVO::deserialize(record);
}

void FightEffectVO::deserialize(const core::Amf& record) {
    BaseEffectVO::deserialize(record);
    core::readRecord(*this, record);
    m_DropRound = std::max(m_DropRound, readKey<long>(record, "dropRound"));
    m_ExpireTime = std::max(m_ExpireTime, std::trunc(readKey<double>(record, "expireTime")));
    if (record.find("direct")) m_DirectValue = readKey<bool>(record, "direct") ? First : Second;
    if (record.find("botCast")) m_BotCastValue = readKey<bool>(record, "botCast") ? First : Second;
}

// All of a fighter

void FightEffects::addEffects(const core::Amf& table, long targetId) {
    clearEffects();
    for (const auto& [position, record] : AmfLongMap<core::Amf>(table)) {
        const auto effect = boost::make_shared<FightEffectVO>(record);
        effect->setTargetId(targetId);
        putEff(effect);
    }
}

void FightEffects::addEffect(const core::Amf& record) { putEff(boost::make_shared<FightEffectVO>(record)); }

void FightEffects::putEff(const boost::shared_ptr<FightEffectVO>& effect) {
    effects[effect->getId()] = effect;
    updateImmunByEffect(*effect);
    if (effect->getType() == "stuns") ++m_Stuns;
    if (effect->getType() == "mounts") m_MountEffectId = effect->getId();
}

bool FightEffects::dropEffect(const BaseEvent* event) {
    const auto node = effects.extract(readKey<long>(event->getAmf(), "id"));
    if (!node) return false;
    FightEffectVO& effect = *node.mapped();
    if (effect.getType() == "stuns") --m_Stuns;
    // A new mount can have come before the effect of the old one goes.
    if (effect.getId() == m_MountEffectId) m_MountEffectId = 0;
    effect.dispatchEvent(EvtFightEffectDropped, {});
    return true;
}

void FightEffects::dropEffects(const engine::Array* events) {
    if (!events) return;
    bool hasChanged = false;
    for (const auto& event : *events) hasChanged |= dropEffect(static_cast<const BaseEvent*>(event.get()));
    if (hasChanged) updateImmuns();
}

void FightEffects::clearEffects() {
    m_MountEffectId = m_Stuns = 0;
    effects.clear();
    updateImmuns();
}

FightEffectVO* FightEffects::getEffectById(long id) const {
    const auto effect = effects.find(id);
    return effect == effects.end() ? nullptr : effect->second.get();
}

void FightEffects::updateImmuns() {
    m_Immuns = m_Direct = m_BotCast = 0;
    for (const auto& [id, effect] : effects) updateImmunByEffect(*effect);
}

void FightEffects::updateImmunByEffect(const FightEffectVO& effect) {
    if (effect.getImmuns() <= 0) return;
    m_Immuns |= effect.getImmuns();
    m_Direct |= effect.getDirectValue();
    m_BotCast |= effect.getBotCastValue();
}

bool FightEffects::findEffectByGroup(long groupId, long count) const {
    const auto belongs = [&](const auto& entry) {
        const ItemTpl* const spell = World::sharedInstance()->itemTpls.get(entry.second->getItemTplId());
        return spell && spell->spellGroup.contains(groupId);
    };
    return count > 0 && std::ranges::count_if(effects, belongs) >= count;
}

bool FightEffects::checkImmuns(const ItemTpl* spell, bool casterIsBot) const {
    using Effect = FightEffectVO;
    return (spell->spellDmgType & m_Immuns) &&
           ((spell->isDirect() ? Effect::First : Effect::Second) & m_Direct) &&
           ((casterIsBot ? Effect::First : Effect::Second) & m_BotCast);
}
