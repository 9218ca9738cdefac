#pragma once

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

    void onLoad() override { refresh(); }

protected:
    void fill() override;

private:
    GUIWidget* createRequirements(const BotTpl& current, const BotTpl& next, const VuroduRank& rank) const;
    GUIWidget* createComparison(const BotTpl& current, const BotTpl& next, int width) const;

    GUIListPanel* list = nullptr;
};
