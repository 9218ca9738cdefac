#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/gui/widgets/frame.h"

/// What an item does for its wearer: a row for each skill, and a description below. Empty when there is
/// nothing to show.
class GUISkillsFrame : public GUIFrame {
public:
    enum Flag { Dimmed = 1, WithPlus = 2, Bold = 4, InRed = 16 };

    static GUISkillsFrame* skillsFrame(int width);
    static GUISkillsFrame* skillsFrame(int width, const AmfMap<double>& skills,
                                       const std::string& description, int flags, int maxRows);
    explicit GUISkillsFrame(int width);

    /// skills: values by code. maxRows: 0 for all.
    void setSkills(const AmfMap<double>& skills, const std::string& description, int flags, int maxRows);
};
