#pragma once

#include <map>

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"

class GUIFightTopControls;
class GUILabel;
class GUISpriteButton;
class GUITeamUser;

/// One side of the fight: the target that the player has chosen there, and everybody who fights on it.
class GUIFightTeam : public Gui::Showing<GUIFrame> {
public:
    /// The insets are covered by the main screen's bars.
    static GUIFightTeam* fightTeam(bool isMine, int topInset, int bottomInset) {
        return engine::create<GUIFightTeam>(isMine, topInset, bottomInset);
    }
    GUIFightTeam(bool isMine, int topInset, int bottomInset);

    void showDeads(bool show);
    void clear();

    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    const bool isMine;
    bool isShowingDeads = true;
    GUIFightTopControls* topControls = nullptr;
    GUIListPanel* list;
    Gui::Rows<GUITeamUser> rows;
    std::map<long, size_t> places;  // whoever comes later stands below
    GUISpriteButton* deadsButton;
    GUILabel* deadsLabel;
};
