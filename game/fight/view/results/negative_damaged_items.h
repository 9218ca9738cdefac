#pragma once

#include "game/core/amf_map.h"
#include "game/gui/widgets/frame.h"

struct FightResultVO;

/// What the player has worn out or broken, the broken things first. Repaired ones leave.
class GUINegativeDamagedItems : public GUIFrame {
public:
    static GUINegativeDamagedItems* negativeDamagedItems(int width, const FightResultVO& result);
    /// damaged: lost durability, by item.
    static GUINegativeDamagedItems* negativeDamagedItems(int width, const AmfMap<long>& damaged);
    /// destroyed: counts, by item template.
    GUINegativeDamagedItems(int width, const AmfMap<long>& damaged, const AmfLongMap<long>& destroyed);

    void refresh(const AmfMap<long>& damaged);
    /// The player's things have changed.
    void refreshCells();
    const AmfMap<long>& getDamagedItems() const { return damagedItems; }

private:
    AmfMap<long> damagedItems;
    const AmfLongMap<long> destroyedItems;
    GUIFrame* cellsFrame;
};
