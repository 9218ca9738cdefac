#pragma once

#include "game/windows/character/character_view_base.h"

/// The hero in his hall, with all that he wears.
class GUIHeroView : public CharacterViewBase {
public:
    static GUIHeroView* heroView(bool otherPlayer);
    explicit GUIHeroView(bool otherPlayer);

protected:
    void refreshFigure() override { showHero(""); }

private:
    GUIFrame* createSlots();
};
