#pragma once

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/window.h"

/// Congratulates the player on a collection, and tells what was taken for it.
class GUICollectionReadyWindow : public GUIWindow2, public EventListener {
public:
    static GUICollectionReadyWindow* createCollectionReadyWindow();
    GUICollectionReadyWindow();

    void onCollectionReady(long id);
    void onOpen() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    long collectionId = 0;
    GUIFrame* content = nullptr;
};
