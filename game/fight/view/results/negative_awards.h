#pragma once

#include "game/core/amf_map.h"
#include "game/gui/widgets/frame.h"

class GUIListPanel;
class GUINegativeDamagedItems;
struct FightResultVO;
struct Injury;

/// What a fight has cost: the injuries on both sides, and the player's things. Hidden when it cost nothing.
class GUINegativeAwards : public GUIFrame {
public:
    static GUINegativeAwards* negativeAwards(int width) { return engine::create<GUINegativeAwards>(width); }
    explicit GUINegativeAwards(int width);

    void setData(const FightResultVO& result);
    void clearData();
    /// Beyond it the losses scroll.
    void setMostHeight(int height);
    /// The player's things have changed.
    void refresh();
    /// Null when nothing was damaged.
    GUINegativeDamagedItems* getItems() const { return damagedPanel; }

private:
    void append(GUIWidget* panel);

    GUIListPanel* const list;
    GUIFrame* const panels;
    GUINegativeDamagedItems* damagedPanel = nullptr;
};

/// Injuries, by their ids.
class GUIBuffsAwards : public GUIFrame {
public:
    /// applied: the player has inflicted them, else he has received them.
    static GUIBuffsAwards* buffsAwards(int width, const AmfLongMap<Injury>& injuries, bool applied) {
        return engine::create<GUIBuffsAwards>(width, injuries, applied);
    }
    GUIBuffsAwards(int width, const AmfLongMap<Injury>& injuries, bool applied);
};
