#pragma once

#include <boost/function.hpp>

#include "game/windows/items/cells/item_cell.h"

/// An item that a farm point can take. It is locked while the player's mastery is too low, and an arrow marks
/// what his quest asks for.
class GUIFarmItemCell : public GUIItemCell {
public:
    explicit GUIFarmItemCell(const std::string& place);

    void setLock(bool locked);
    void setMarked(bool marked, const boost::function<void()>& onMarker);
    bool isMarked() const { return marker != nullptr; }

private:
    GUISprite* lock = nullptr;
    GUIWidget* marker = nullptr;
};
