#pragma once

#include <string>

#include "engine/screen.h"
#include "game/gui/widgets/frame.h"
#include "game/net/net_services.h"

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
class Frame : public GUIFrame {
public:
    void guestPostRegisterFacebookStep1(const std::string& /*email*/, const std::string& /*appCode*/,
                                        const std::string& /*token*/, const std::string& /*expireTime*/) {}
};
}  // namespace Modules::Login

class MainGUI : public GUIFrame {
public:
    enum State { None, LoadLogin, Login, Normal, Fight };

    MainGUI() {
        const engine::Size window = engine::Screen::shared().windowSize();
        setWidthAndHeight(int(window.width), int(window.height));
    }
    State getState() const { return state; }
    void setState(State value) {
        state = value;
        loginFrame = value == Login ? engine::create<Modules::Login::Frame>() : nullptr;
    }
    const engine::intrusive_ptr<Modules::Login::Frame>& getLoginFrameIntrusivePtr() const {
        return loginFrame;
    }
    LoadViewInterface* getLoginFrameProgressDisplayer() const { return nullptr; }
    void print(const std::string&) {}
    void showAlert(const NetServices::Alert&) {}
    void showLoader(const std::string&) {}
    void hideLoader() {}
    /// The mount that is chosen in the character window; 0 for none.
    long selectedMountId = 0;

private:
    State state = None;
    engine::intrusive_ptr<Modules::Login::Frame> loginFrame;
};
