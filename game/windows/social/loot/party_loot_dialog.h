#pragma once

#include <string>

#include "game/gui/widgets/window.h"

class LootPage;

/// What the party has found, and how it shares.
class GUIPartyLootDialog : public GUIWindow2 {
public:
    static GUIPartyLootDialog* createPartyLootDialog();
    GUIPartyLootDialog();

    /// The leader hands pieces out. The thing can't be given again until the server has answered.
    void give(const std::string& itemId, long count, const std::string& nick);

private:
    LootPage* lootPage;
};
