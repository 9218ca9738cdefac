#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/windows/professions/farm/farm_point_content.h"

class GUILazySprite;
class GUISprite;

/// What opens beside a farm point that the player touches on the map: how things stand there, and the one
/// thing that he can do about it.
class GUIProfAlt : public Gui::Showing<GUIWindow2> {
public:
    static GUIProfAlt* profAlt();
    GUIProfAlt();

    /// at: the touched point of the screen. The popup opens from there towards the middle, and stays.
    void openWithFarmPointId(long id, const engine::Point& at);
    long getFarmPointId() const { return farmPointId; }

    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIFrame* createPanel(std::initializer_list<GUIWidget*> topDown) const;
    GUIFrame* createCaption() const;
    GUIFrame* createMessage() const;
    GUIFrame* createMarkup(const std::string& markup) const;
    GUIFrame* createAction();
    void showPicture();
    void act();

    long farmPointId = 0;
    FarmPointContent content;
    double nextChange = 0;  // when something that is counted down will be over
    GUIFrame* panels;
    GUISprite* ring;
    GUILazySprite* picture = nullptr;
};
