#pragma once

#include <string>

#include "game/gui/widgets/window.h"

class LootPage;

/// What the party has found, and how it shares.
class GUIPartyLootDialog : public GUIWindow2 {
public:
    static GUIPartyLootDialog* createPartyLootDialog();
    GUIPartyLootDialog();

    /// The leader hands pieces out. False while the server still owes an answer about that thing.
    bool give(const std::string& itemId, long count, const std::string& nick);

private:
    LootPage* lootPage;
};
