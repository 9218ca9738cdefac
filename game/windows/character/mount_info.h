#pragma once

#include "game/gui/lists/list_panel.h"
#include "game/windows/character/character_view_base.h"
#include "game/windows/character/stats_table_view.h"

class GUILabel;
struct MountTpl;

/// A mount with its equipment, and the player on it when he rides it.
class GUIMountInfo : public CharacterViewBase {
public:
    static GUIMountInfo* mountInfo();
    GUIMountInfo();

    void setMount(long mountTplId);
    void update(float dt) override;

protected:
    void refreshFigure() override;

private:
    void refreshExpiry();

    long mountId = 0;
    long secondsLeft = 0;
    GUILabel* expiryLabel;
};

/// What a mount can do, alone and with its equipment.
class GUIMountStats : public Gui::Showing<GUIListPanel> {
public:
    static GUIMountStats* mountStats(int width, int height);
    GUIMountStats(int width, int height);

    void setMount(long mountTplId);

protected:
    void fill() override;

private:
    static StatsViewImmutable::Values skillsOf(const MountTpl& mount);

    long mountId = 0, shownId = 0;
    StatsViewImmutable::Values shown;
};
