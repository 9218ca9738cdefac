#include "game/screens/main/tutorial_manager.h"

#include "game/app/world.h"
#include "game/data/tutorials.h"
#include "game/model/user_vo.h"

TutorialManager* TutorialManager::sharedInstance() {
    static TutorialManager instance;
    return &instance;
}

bool TutorialManager::isTutorialShowed(const Tutorial* tutorial) const {
    return tutorial && checkTutorialShowedByCode(tutorial->code);
}

bool TutorialManager::checkTutorialShowedByCode(const std::string& code) const {
    const core::Amf* const done = World::sharedInstance()->user()->tutorials.find(code);
    return done && bool(*done);
}
