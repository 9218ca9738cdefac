#pragma once

#include "game/area/screen/area.h"
#include "game/assets/swf/swf_loader.h"
#include "game/gui/widgets/window.h"

struct SubArea;

/// A room inside the area, with what stands there. The things are the area's own.
class GUISubArea : public GUIArea {
public:
    explicit GUISubArea(const engine::intrusive_ptr<AreaMap>& map);

    void initWithSubAreaId(const SubArea& room);
    void update(float dt) override;
    void draw() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    engine::Point pointOnScreen(const MapObject& object) const override;
    void CreateMapDefinitions();

    long subAreaId = 0;
    TSWFLoader back;
    engine::intrusive_ptr<GUISprite> backSprite;
};

/// Shows a room over the darkened screen.
class GUISubAreaWindow : public GUIWindow2 {
public:
    static GUISubAreaWindow* createSubAreaWindow(const engine::intrusive_ptr<AreaMap>& map);
    explicit GUISubAreaWindow(const engine::intrusive_ptr<AreaMap>& map);

    /// goalId: of the quest that leads there, or 0.
    void openWithSubAreaId(long newSubAreaId, long newGoalId);
    /// In its middle, together with the words below.
    void placeOnScreen(int width, int height);
    long getSubAreaId() const { return subAreaId; }
    long getGoalId() const { return goalId; }
    GUISubArea* getView() const { return view; }

    void update(float dt) override;
    void visit() override;
    void onClose() override;

private:
    void setDescription(const std::string& text);

    const engine::intrusive_ptr<AreaMap> map;
    GUISubArea* view;
    GUIFrame* description;
    long subAreaId = 0, goalId = 0;
};
