/*
 * Declares the templates of bots and mounts and the shifts that riding gives to effects. bots.cpp
 * fills them from Amf rows and defines the methods. Two styles of member meet here: a FIELD is
 * used by its own name, as in looks, while a PROPERTY is stored with an m_ prefix, as in m_Skills,
 * and read from outside through a getter such as getId().
 */
#pragma once

#include <optional>
#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

// The template only; where its bots stand is in AreaBot, whose botTplId names a template.
struct BotTpl {
    // RECORD has to declare the constructor from core::Amf, since bots.cpp defines it and nothing
    // else here declares it.
    RECORD(BotTpl)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(bool, hideLevel)
    FIELD(bool, hideFightLevel)
    FIELD(long, level)
    FIELD(std::string, fightSoundsMobile)
    FIELD(std::string, fightSwfMobile)
    FIELD(std::string, areaSwf)
    FIELD(std::optional<std::string>, areaSwfMobile)
    FIELD(std::string, areaSwfStyle)  // "elite", "boss" or other
    FIELD(double, speed)
    FIELD(std::optional<double>, animSpeed)
    FIELD(std::string, avatar)
    FIELD(std::string, fightPreloader)
    FIELD(long, gender)
    FIELD(long, faceId)
    FIELD(long, hairId)
    FIELD(long, skinId)
    FIELD(bool, ghost)
    FIELD(AmfMap<double>, skills)  // by skill code
    FIELD(long, dmgType)
    FIELD(AmfLongMap<long>, looks)  // by part of the body
    FIELD(std::string, hairColor)
    FIELD(long, skinTint)
    FIELD(bool, noDefaultBody)
    FIELD(long, groupId)
    FIELD(double, fightSwfScale)
    FIELD(bool, noRespawn)
    FIELD(std::string, ghostTint)
    FIELD(long, kind)
    FIELD(bool, instantKill)
    FIELD(std::string, infoLink)

    /// 0 for a skill that the bot lacks.
    double getSkill(const std::string& code) const;
    /// Its looks as the server would send a player's.
    core::Amf getOutward() const;
};

// Files for fights and for the UI come in a male and a female version, so the rider's gender has
// to be known before one is picked. A skill that the mount lacks reads as 0.
struct MountTpl {
    RECORD(MountTpl)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Picture, "picture")
    PROPERTY(long, Quality, "quality")
    PROPERTY(std::string, MaleFightSwfMobile, "maleFightSwfMobile")
    PROPERTY(std::string, MaleUISwfMobile, "maleUISwfMobile")
    PROPERTY(std::string, FemaleFightSwfMobile, "femaleFightSwfMobile")
    PROPERTY(std::string, FemaleUISwfMobile, "femaleUISwfMobile")
    PROPERTY(long, GroupId, "groupId")
    PROPERTY(AmfMap<double>, Skills, "skills")
    PROPERTY(long, ItemTplId, "itemTplId")
    PROPERTY(std::string, Description, "description")

    double getSkill(const std::string& code) const;
};

/// How far an effect moves when its fighter rides.
struct MountEffectOffset {
    RECORD(MountEffectOffset)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, AnimLabel, "animLabel")
    PROPERTY(long, Gender, "gender")
    PROPERTY(long, Dx, "dx")
    PROPERTY(long, Dy, "dy")
};
