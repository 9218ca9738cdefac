#include "game/area/screen/main_area_frame.h"

#include <algorithm>
#include <cmath>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/travel/sub_area_window.h"
#include "game/area/travel/unique_item_buy_window.h"
#include "game/core/events.h"
#include "game/data/game_settings.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr float PanSpeed = 200;  // points per second

/// A step of the way; all of it when it is shorter.
int stepOf(int way, float step) {
    return int(std::abs(way) < step ? float(way) : std::copysign(step, float(way)));
}

}  // namespace

GUIMainArea* getMainArea() {
    const MainGUI* const gui = World::sharedInstance()->gui();
    const GUIMainAreaFrame* const frame = gui ? gui->getMainAreaFrame() : nullptr;
    return frame ? frame->getMainAreaIntrusivePtr().get() : nullptr;
}

GUIMainAreaFrame::GUIMainAreaFrame() : area(GUIMainArea::mainArea()), backdrop(GUIFrame::frame(0, 0)) {
    area->setIsPined(true);
    backdrop->setIsPined(true);
    backdrop->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::TopPanel::middleBackground()));
    addWidget(area.get());
    addWidget(backdrop, -1);
    beginClosed();
    follow({EvtUserEntered, EvtUserAreaChanged, EvtAreaLinksChanged, EvtFarmPointsChanged, EvtFarmProfChanged,
            EvtUserLevelChanged, EvtTasksChanged, EvtTaskChanged, EvtTaskGoalChanged});
}

void GUIMainAreaFrame::onOpen() {
    area->resume();
    Showing::onOpen();
}

void GUIMainAreaFrame::onClose() {
    area->suspend();
    Showing::onClose();
}

void GUIMainAreaFrame::fill() {
    const UserVO& user = *World::sharedInstance()->user();
    makeRoomForChat();
    if (user.getAreaId() != area->getAreaId()) arrive(user.getAreaId());
    area->initObjects(user.areaLinks);
    area->DoMonitoringRoutine();
    area->updateBotLevelColor();
}

void GUIMainAreaFrame::arrive(long areaId) {
    jump = area->initWithAreaId(areaId);
    screen().closeTeleportDialog();
    screen().closeTeleportItemBuyDialog();
    screen().closePersWindow();
    using Window = MainGUI::Window;
    for (const Window name :
         {Window::SubArea, Window::UniqueItemBuy, Window::AreaLinkDialog, Window::AreaLinkConfirm})
        if (GUIWidget* const offer = screen().window(name)) offer->close();
    screen().disableLocationButton(World::sharedInstance()->getSettings().changeAreaDelay);
}

void GUIMainAreaFrame::update(float dt) {
    makeRoomForChat();
    moveCamera(dt);
    Showing::update(dt);
}

void GUIMainAreaFrame::makeRoomForChat() {
    const int height = screen().getChatHeight();
    if (height == chatHeight) return;
    chatHeight = height;
    setWidthAndHeight(screen().getWidth(), screen().getHeight() - height - screen().getTopPanelHeight());
    setPosition(0, height, Place::BottomLeft);
    backdrop->setWidthAndHeight(getWidth(), getHeight() + screen().getTopPanelHeight());
    backdrop->setPosition(0, 0, Place::BottomLeft);
    area->clampPositionX(Place::CentreX);
    area->clampPositionY(Place::Bottom);
}

void GUIMainAreaFrame::moveCamera(float dt) {
    if (area->isCameraReleased()) return;
    const engine::Point target = area->getCameraTarget();
    const int x = getWidth() / 2 - int(target.x) - area->getLeft();
    const int y = getHeight() / 2 - int(target.y) - area->getBottom();
    if (!x && !y) return;
    const bool isSmooth = !jump || area->GetNeedSmoothMoving();
    const float step = std::max(PanSpeed * dt, 1.f);
    area->setPosition(area->getLeft() + (isSmooth ? stepOf(x, step) : x),
                      area->getBottom() + (isSmooth ? stepOf(y, step) : y), Place::BottomLeft);
    area->clampPositionX(Place::CentreX);
    area->clampPositionY(Place::Bottom);
}
