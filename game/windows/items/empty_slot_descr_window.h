#pragma once

#include <vector>

#include "game/gui/widgets/frame.h"

struct Slot;

/// What belongs into an empty slot, and the way to the best equipment for it: for the main screen's popup.
///
///     popup->setContent(GUIEmptySlotDescrWindow::createEmptySlotWindow(slots));
class GUIEmptySlotDescrWindow : public GUIFrame {
public:
    static GUIEmptySlotDescrWindow* createEmptySlotWindow(const std::vector<const Slot*>& slots);
    explicit GUIEmptySlotDescrWindow(const std::vector<const Slot*>& slots);
};
