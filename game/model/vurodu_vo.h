#pragma once

#include <string>

#include "game/data/forward.h"
#include "game/events/records/vurodu_data.h"

/// A dragon.
struct VuroduVO {
    MADE_PROPERTY(long, Trend)
    MADE_PROPERTY(double, HpT0)  // its health refills from here to there, in server time
    MADE_PROPERTY(double, HpT1)
    MADE_PROPERTY(const BotTpl*, Article)  // null without a dragon
    MADE_PROPERTY(AmfMap<double>, Skills)
    MADE_PROPERTY(AmfLongMap<BuffData>, Buffs)
    MADE_PROPERTY(std::string, Nick)
    MADE_PROPERTY(long, NextBotTplId)  // what it can grow into; 0 for nothing

    void updateInfo(const VuroduData& news);
    void updateNextVurodu();

    void setSkill(const std::string& name, double value) { m_Skills[name] = value; }
    /// 0 for a skill that it lacks.
    long getSkill(const std::string& name) const;
    float getHp(double now) const;
    /// Whether the player can let it grow now.
    bool canTrain() const;
};
