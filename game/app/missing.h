#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class LoadViewInterface;
class Message;

// The parts of the game that the world reaches and that aren't written yet: as much of each as the world
// uses, doing nothing. Whoever writes one deletes it here and includes its header where it is missed.

template <class T>
class Missing {
public:
    static T* shared() {
        static T instance;
        return &instance;
    }
    static T* sharedInstance() { return shared(); }
    void clear() {}
    void update(float) {}
    void onMessage(Message*) {}
};

class FightController : public Missing<FightController> {};
class FightModel : public Missing<FightModel> {};
class TutorialManager : public Missing<TutorialManager> {};
class ChatUsersData : public Missing<ChatUsersData> {};
class ChatMessageData : public Missing<ChatMessageData> {};

namespace Modules::Login {

class LoadFrame : public GUIFrame {};

class Frame : public GUIFrame {
public:
    explicit Frame(bool /*guestNeedsRegistration*/) {}
    LoadViewInterface* getProgressDisplayer() { return nullptr; }
    void guestPostRegisterFacebookStep1(const std::string& /*email*/, const std::string& /*appCode*/,
                                        const std::string& /*token*/, const std::string& /*expireTime*/) {}
};

}  // namespace Modules::Login
