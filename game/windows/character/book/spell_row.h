#pragma once

#include "game/gui/kit/showing.h"
#include "game/windows/character/book/spell_data.h"

namespace Gui::Book::Trend {

/// A spell of a school: what the player knows of it, and what the next rank costs, or why he can't learn it.
class PageItem : public Gui::Showing<GUIFrame> {
public:
    PageItem(const Detail::SpellForSort& entry, const DmgType& school, int width);

protected:
    /// His things have changed, and with them what he can pay.
    void fill() override;

private:
    std::vector<long> countCosts() const;
    /// Why the next rank can't be learned now; empty when it can.
    std::string obstacle() const;
    std::string marked(const std::string& name, long rank) const;
    GUIWidget* createCurrent() const;
    void addCosts();

    const Detail::SpellForSort entry;
    const DmgType& school;
    std::vector<long> owned;  // of each thing that the next rank costs
};

}  // namespace Gui::Book::Trend
