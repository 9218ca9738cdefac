#pragma once

#include "game/gui/kit/showing.h"
#include "game/net/replies.h"

class GUILabel;
class GUISprite;

/// The chest for staying in the game. It opens when its time has come, and a tap takes what is in it.
class GUIChestBonusIcon : public Gui::Showing<GUIFrame> {
public:
    static GUIChestBonusIcon* create();
    GUIChestBonusIcon();

    void setColor(const engine::Rgb& color);
    void setIsTouched(bool touched) override;
    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    void take();

    int secondsLeft = 0;  // as shown
    LatestReply taking;
    GUISprite* opened;
    GUISprite* closed;
    GUILabel* timeLabel;
};
