#pragma once

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/window.h"

class GUILazySprite;
class GUISprite;
struct ShareBonus;

/// Congratulates the player on a bonus for all that he has beaten. After a fight, if he is in one.
class GUIBonusInfoWindow : public GUIWindow2, public EventListener {
public:
    enum Type { Bots = 0, Users = 1 };

    static GUIBonusInfoWindow* createBonusInfo(Type type);
    explicit GUIBonusInfoWindow(Type type);

    void onOpen() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    const ShareBonus* getBonus() const;
    void placeDecor();

    const std::string code;
    GUISprite* ribbon;
    GUISprite* title;
    GUILazySprite* picture;
};
