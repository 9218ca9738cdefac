#pragma once

#include "game/gui/widgets/frame.h"

class GUICorpseAwards;
class GUICustomRichTextView;
class GUIDropAwards;
class GUILabel;
struct FightResultVO;

/// What a fight has brought: experience, money, items, and carcasses that the player can skin.
class GUIFightAwards : public GUIFrame {
public:
    static GUIFightAwards* fightAwards(int width) { return engine::create<GUIFightAwards>(width); }
    explicit GUIFightAwards(int width);

    void setData(const FightResultVO& result);
    void clearData();
    /// The player's things have changed.
    void refresh();
    /// Carcasses are left, and lost when the window closes.
    bool corpseBlockHasItems() const;

private:
    GUICustomRichTextView* title;
    GUILabel* emptyLabel;
    GUIFrame* panels;
    GUIDropAwards* dropAwards = nullptr;
    GUICorpseAwards* corpseAwards = nullptr;
};
