#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUISprite;

/// The mark of an enchant slot on an item: empty, or a gem in the colour of the enchantment's quality.
class GUIEnchantSlot : public GUIFrame {
public:
    static GUIEnchantSlot* enchantSlot(const std::string& slotName);
    explicit GUIEnchantSlot(const std::string& slotName);

    const std::string& getSlotName() const { return slotName; }
    /// The item template of what is in it; 0 for nothing.
    void setData(long enchantTplId);

private:
    std::string slotName;
    GUISprite* gem;
};
