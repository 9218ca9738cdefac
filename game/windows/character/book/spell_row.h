#pragma once

#include "game/gui/widgets/frame.h"
#include "game/windows/character/book/spell_data.h"

namespace Gui::Book::Trend {

/// A spell of a school: what the player knows of it, and what the next rank costs, or why he can't learn it.
class PageItem : public GUIFrame {
public:
    PageItem(const Detail::SpellForSort& entry, const DmgType& school, int width);

private:
    /// Why the next rank can't be learned now; empty when it can.
    std::string obstacle() const;
    std::string marked(const std::string& name, long rank) const;
    GUIWidget* createCurrent() const;
    void addCosts();

    const Detail::SpellForSort entry;
    const DmgType& school;
};

}  // namespace Gui::Book::Trend
