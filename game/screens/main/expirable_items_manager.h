#pragma once

#include "game/gui/widgets/frame.h"

struct ItemData;

/// Watches over the things that last only for a while, and tells the player of those that are gone: also of
/// what went while he was away. The list is kept on the server. Nothing of this is seen.
class ExpirableItemsManager : public GUIFrame {
public:
    /// All that the server keeps for the player is loaded.
    void onUserInfo();
    /// The list has come from the server.
    void setExpirableItemsSettings();
    /// added: the player has got it; otherwise it is about to go.
    void expirableItemChange(const ItemData& item, bool added);

    void update(float dt) override;
    void updateClosed(float dt) override;

private:
    void expire(const std::string& itemId, long itemTplId);

    std::map<std::string, long> expiredItems;  // templates, by item: not told yet
    bool settingsChanged = false;
};
