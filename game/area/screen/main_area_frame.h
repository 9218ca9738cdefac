#pragma once

#include "game/area/screen/main_area.h"
#include "game/gui/kit/showing.h"

/// The room for the area on the main screen, between the chat and the top panel. It follows the player from
/// area to area, and brings the camera to where it should be.
class GUIMainAreaFrame : public Gui::Showing<GUIFrame> {
public:
    GUIMainAreaFrame();

    const engine::intrusive_ptr<GUIMainArea>& getMainAreaIntrusivePtr() const { return area; }

    void update(float dt) override;
    void onOpen() override;
    void onClose() override;

private:
    void fill() override;
    void arrive(long areaId);
    void makeRoomForChat();
    void moveCamera(float dt);

    const engine::intrusive_ptr<GUIMainArea> area;
    GUIFrame* const backdrop;  // of the top panel, where the area ends below it
    bool jump = true;
    int chatHeight = -1;
};

/// The one on the main screen; null without a game.
GUIMainArea* getMainArea();
