#pragma once

#include <string>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/window.h"

// Two ways in which a running game ends: a guest has played enough, or the game itself has changed.

namespace Modules::Login::Alert {

/// Tells a guest that his time is up. The one way on is his registration.
class GuestRegistrationWindow : public GUIWindow2, public EventListener {
public:
    static GuestRegistrationWindow* create();
    GuestRegistrationWindow();

    /// What is in the window lives only while it is open.
    void onOpen() override;
    void onClose() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void updateNpcPictureFileName();
    void setupWidgets();
    GUIFrame* createMessage();
    GUIFrame* createRibbon();

    GUIFrame* content = nullptr;
    std::string npcPicture;  // who speaks for the player's faction
};

}  // namespace Modules::Login::Alert

namespace Detail {
/// Ends the session. The player can only log in again.
void showResetAlert();
}  // namespace Detail
