#pragma once

#include "game/core/amf_map.h"
#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/window.h"

class GUISprite;

/// Congratulates the player on a new rank. After a fight, if he is in one.
class GUIUpWindow : public GUIWindow2, public EventListener {
public:
    enum Type { ReputationRank = 0, HonorRank = 1 };

    static GUIUpWindow* createUpWindow(Type type);
    explicit GUIUpWindow(Type type);

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void onUserRepRank(long repRankId);
    void onUserHonorRank(long rank);
    void show(GUIWidget* header, const AmfLongMap<long>& items, const std::string& noItems);

    const Type type;
    GUIFrame* content = nullptr;
    GUISprite* ribbon;
    GUISprite* title;
};
