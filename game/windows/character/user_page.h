#pragma once

#include "game/windows/character/character_page.h"

/// The hero: what he wears, and what he can do.
class GUIUserPage : public GUICharacterPage {
public:
    static GUIUserPage* userPage(GUIUserInfoInterface* owner, bool otherPlayer);
    GUIUserPage(GUIUserInfoInterface* owner, bool otherPlayer);

protected:
    void fill() override;
};

class GUIHeroStats : public StatsViewBase {
public:
    using StatsViewBase::StatsViewBase;

protected:
    AmfMap<double> skills() const override { return player.skills(); }
};
