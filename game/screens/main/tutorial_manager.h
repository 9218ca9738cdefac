#pragma once

#include <string>

struct Tutorial;

/// Remembers which lessons the player has had: others don't begin before them.
class TutorialManager {
public:
    static TutorialManager* sharedInstance();

    /// False for null.
    bool isTutorialShowed(const Tutorial* tutorial) const;
    bool checkTutorialShowedByCode(const std::string& code) const;
};
