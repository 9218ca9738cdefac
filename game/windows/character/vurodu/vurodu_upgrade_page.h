#pragma once

#include "game/core/amf_map.h"
#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"

class GUIListPanel;
struct BotTpl;
struct VuroduRank;

/// The training: what the next rank of the dragon takes, and what it gives.
class GUIVuroduUpgradePage : public Gui::Showing<GUIPropertyPage> {
public:
    static GUIVuroduUpgradePage* vuroduUpgrade();
    GUIVuroduUpgradePage();

    void onLoad() override;

protected:
    void fill() override;

private:
    /// All that the page depends on: news that leave it alone leave the page alone.
    struct State {
        long dragon = 0, next = 0, level = 0, exp = 0;
        long things = 0, essences = 0;  // in the bag, of those that training takes
        AmfMap<double> skills;

        bool operator==(const State&) const = default;
    };

    static State getState(const BotTpl& current, const VuroduRank* next);
    void createList();
    GUIWidget* createRequirements(const BotTpl& current, const BotTpl& next, const VuroduRank& rank) const;
    GUIWidget* createComparison(const BotTpl& current, const BotTpl& next, int width) const;

    GUIListPanel* list = nullptr;
    State shown;
};
