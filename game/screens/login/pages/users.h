#pragma once

#include "game/gui/kit/button.h"
#include "game/screens/login/page_base.h"

class GUIListPanel;

namespace Vesko::Login {
struct User;
}

namespace Modules::Login::Page::Users {

/// A hero of the account.
class ItemFrame : public Gui::ThinButton {
public:
    ItemFrame(const Vesko::Login::User& user, int width, const boost::function<void()>& onClick);

protected:
    /// A finger that scrolls the list touches heroes too: only the chosen one looks chosen.
    void onSetIsTouched(bool pressed) override;
};

/// The account's heroes, of whom one enters the game. A single one is chosen from the start.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

    /// Builds the page for the account that has logged in.
    void updateUsers();

private:
    GUIFrame* createAccountRow();
    GUIWidget* createList();
    GUIWidget* createEmptyNotice();
    void selectUser(long position);
    void enterButtonAction();

    GUIListPanel* list = nullptr;
    GUIWidget* enter = nullptr;
    long chosen = 0;  // his position: servers may number their heroes alike
};

}  // namespace Modules::Login::Page::Users
