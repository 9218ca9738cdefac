#pragma once

#include "game/core/event_dispatcher.h"
#include "game/gui/lists/list_panel.h"

class GUILabel;
class GUILazySprite;
struct ItemTpl;
struct Spell;

/// A spell of the player's book: its rank, what it costs, and the rounds until he can cast it again.
class GUIFightSpellCell : public GUIFrame {
public:
    static GUIFightSpellCell* spellCell(long spellId) { return engine::create<GUIFightSpellCell>(spellId); }
    explicit GUIFightSpellCell(long spellId);

    /// Whether it can be cast now.
    void updateSpellState();
    void setHintsVisible(bool visible) { hint->setIsVisible(visible); }

    void setIsEnabled(bool enabled) override;
    void setIsTouched(bool touched) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    const ItemTpl* getArticle() const;
    void showIcon(bool loaded);
    void showCooldown(long rounds);
    long getCooldownRound() const;
    /// Also shows what it costs.
    bool checkManaCost(long mana);
    void click();

    GUILazySprite* icon;
    GUILabel* cooldown;
    GUIFrame* hint;
    GUILabel* manaCost;
};

/// The spells of the player's book, in a fight.
class GUIFightSpellsBar : public GUIListPanel, public EventListener {
public:
    static GUIFightSpellsBar* fightSpellsBar() { return engine::create<GUIFightSpellsBar>(); }
    GUIFightSpellsBar();

    void fill();
    void clear();
    void refresh();
    void setHintsVisible(bool visible);

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    template <class Deed>
    void eachCell(const Deed& deed) const {
        for (int i = 0; i < getListSize(); ++i) deed(*static_cast<GUIFightSpellCell*>(getListItem(i)));
    }

    bool hintsVisible = true;
};

/// Those against the opponent come first.
bool spellSortFunc(const Spell* a, const Spell* b);
