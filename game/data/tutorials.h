/*
 * Holds tutorials, their tips and the actions that a tutorial asks for. The base structs carry the
 * fields of a row, and the derived ones add what is worked out from them. A Tutorial made from a
 * row is complete at once: its base is read first, then its actions are parsed from moduleParams.
 */
#pragma once

#include <list>
#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

/// One thing that the player has to do: "initial:a,target:b,action:c,relativeX:0.5,absX:10".
struct ModuleAction {
    ModuleAction() = default;
    explicit ModuleAction(const std::string& text) { setData(text); }
    /// A number that the text doesn't name stays as it was.
    void setData(const std::string& text);

    MADE_PROPERTY(std::string, Initial)
    MADE_PROPERTY(std::string, Target)
    MADE_PROPERTY(std::string, Action)
    MADE_PROPERTY(double, RelativeX)
    MADE_PROPERTY(double, RelativeY)
    MADE_PROPERTY(int, AbsX)
    MADE_PROPERTY(int, AbsY)
};

// Its constructor reads the fields declared here and no more; moduleActions is not among them and
// is filled by Tutorial.
struct TutorialBase {
    RECORD(TutorialBase)
    FIELD(std::string, title)
    FIELD(bool, admin)
    FIELD(std::string, picture)
    FIELD(std::string, code)
    FIELD(std::string, nextTutorialId)
    FIELD(std::string, nextTutorialIdMobile)
    FIELD(std::string, description)
    FIELD(std::string, descriptionMobile)
    FIELD(double, relativeXMobile)
    FIELD(double, relativeYMobile)
    FIELD(long, deltaXMobile)
    FIELD(long, deltaYMobile)
    FIELD(long, maxLevel)
    FIELD(long, minLevel)
    FIELD(std::string, moduleParams)
    FIELD(AmfLongMap<long>, steps)
    FIELD(long, taskTypeId)
    FIELD(bool, hiddenMobile)
    FIELD(bool, nextStepDisable)
};

struct Tutorial : TutorialBase {
    // Made this way it has no actions, and setting moduleParams afterwards doesn't parse them.
    Tutorial() = default;
    explicit Tutorial(const core::Amf& row);

    const std::list<ModuleAction>& getModuleActions() const { return moduleActions; }
    // An empty mobile text falls back to the general one. The reference points into this record,
    // so copy the text if it must outlive a replacement of the table.
    const std::string& getTextDescription() const {
        return descriptionMobile.empty() ? description : descriptionMobile;
    }

    std::list<ModuleAction> moduleActions;  // from moduleParams, one for each "{...}"
};

struct TutorialTipBase {
    RECORD(TutorialTipBase)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, code)
    FIELD(std::string, tutorialId)
    FIELD(std::string, description)
    FIELD(std::string, descriptionMobile)
    FIELD(long, width)
    FIELD(long, height)
    FIELD(std::string, picture, "pictureMobile", "pictureMobileRetina")
    FIELD(long, panelXMobile)
    FIELD(long, panelYMobile)
    FIELD(long, targetXMobile)
    FIELD(long, targetYMobile)
    FIELD(long, arrowDistance)
    FIELD(long, arrowThickness)
    FIELD(bool, pictureOnly)
    FIELD(long, profId)
    FIELD(bool, hiddenMobile)
};

// Nothing has to be worked out from a tip's row, so the constructors of the base are enough.
struct TutorialTip : TutorialTipBase {
    using TutorialTipBase::TutorialTipBase;

    const std::string& getTextDescription() const {
        return descriptionMobile.empty() ? description : descriptionMobile;
    }
};
