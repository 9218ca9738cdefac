#pragma once

#include "game/gui/kit/showing.h"

class GUIBuffFrame;
class GUIListPanel;
class GUISpriteButton;

/// Icons of buffs in one row: the player's own, and in a fight the effects on its fighter.
class GUITopBuffs : public Gui::Showing<GUIFrame> {
public:
    /// own: the player's strip, at the left.
    GUITopBuffs(int width, bool own);

    GUIBuffFrame* getEffIcons() const { return effects; }
    void setFightMode(bool fight);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    void addCaption();
    void addIcons();
    GUISpriteButton* createArrow(float direction);
    void hideIfEmpty();

    GUIListPanel* list = nullptr;
    GUIBuffFrame* ownBuffs = nullptr;  // null in the opponent's strip
    GUIBuffFrame* effects = nullptr;
    GUISpriteButton* leftArrow;
    GUISpriteButton* rightArrow;
    bool fightMode = false;
    const bool isOwn;
};

/// Both strips, side by side.
class GUITopBuffsPanel : public GUIFrame {
public:
    explicit GUITopBuffsPanel(int width);

    /// Where a fight shows the effects on a fighter.
    GUIBuffFrame* getEffIcons(bool own) const { return (own ? ownStrip : oppStrip)->getEffIcons(); }
    void setFightMode(bool fight);
    /// Off while a window needs the room.
    void setPersBuffsVisible(bool visible) { setIsHidden(!visible); }

private:
    GUITopBuffs* ownStrip;
    GUITopBuffs* oppStrip;
};
