#pragma once

#include "game/windows/character/character_page.h"

/// The dragon: what it wears, what it can do, and its training; or the choice of the first one.
class GUIVuroduPage : public GUICharacterPage {
public:
    static GUIVuroduPage* vuroduPage(GUIUserInfoInterface* owner, bool otherPlayer);
    GUIVuroduPage(GUIUserInfoInterface* owner, bool otherPlayer);

protected:
    void fill() override;

private:
    void showPages(bool hasVurodu);
    GUIWidget* createNoVurodu() const;

    GUIWidget* noVurodu = nullptr;  // in place of the pages
};
