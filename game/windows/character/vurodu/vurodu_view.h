#pragma once

#include "game/windows/character/character_page.h"

/// A dragon with its equipment.
class GUIVuroduView : public CharacterViewBase {
public:
    static GUIVuroduView* vuroduView(bool otherPlayer);
    explicit GUIVuroduView(bool otherPlayer);

protected:
    void refreshFigure() override;
    engine::Point figureOffset() const override { return {50, 67}; }
};

class GUIVuroduStats : public StatsViewBase {
public:
    using StatsViewBase::StatsViewBase;

protected:
    AmfMap<double> skills() const override { return player.vurodu().getSkills(); }
};
