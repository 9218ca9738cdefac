/*
 * Shows one room of an area in a window, using the area's own map for the things in it: drawing,
 * taps and animation all pass the room's id to that shared map. The window looks the room up,
 * hands it to the view, which loads the backdrop in the background, and wakes the room in the map.
 * Closing puts it to sleep again. The view has to get its size before the description is built, as
 * the words take their width from the window around it.
 */
#include "game/area/travel/sub_area_window.h"

#include <algorithm>
#include <cstdlib>
#include <set>

#include "game/app/world.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/gui/dialogs/question_window.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"

using engine::Point;

// The room

GUISubArea::GUISubArea(const engine::intrusive_ptr<AreaMap>& map) : GUIArea(map) {
    // It is its own delegate, so its taps arrive in onWidgetAction below, which checks for just
    // that sender.
    setDelegate(this, 0);
    setSoundForAction(Click, "");
    setIsClipChildren(true, true);
}

void GUISubArea::initWithSubAreaId(const SubArea& room) {
    subAreaId = room.id;
    const auto size = Utils::split(room.size, ',');
    // A size of "600,400" gives 600 by 400. Text that doesn't split into two parts leaves the size
    // of the room before.
    if (size.size() == 2) setWidthAndHeight(std::atoi(size[0].c_str()), std::atoi(size[1].c_str()));
    const bool isRetina = Image::m_retina && !room.areaBackRetina.empty();
    const std::string& picture = isRetina ? room.areaBackRetina : room.areaBack;
    // When no load starts, the backdrop that is there stays; otherwise it goes at once, and the
    // room is bare until the new one has loaded.
    if (!back.startLoad(picture)) return;
    if (backSprite) removeChild(backSprite.get());
    backSprite = nullptr;
    back.setOnLoadCompleteFunc([this] { CreateMapDefinitions(); });
}

void GUISubArea::CreateMapDefinitions() {
    TSWFDefinition* const definition = back.getDefinition();
    std::set<std::string> names;
    definition->GetObjectsSet("Loc", &names);
    engine::Texture* const texture =
        names.contains("back") ? definition->GetFirstTextureForObject("Loc", "back", "") : nullptr;
    // A file without an object "back" in "Loc", or without a texture for it, leaves the room
    // without a backdrop; the things in it are still drawn.
    if (!texture) return;
    backSprite = GUISprite::spriteWithClientTexture(texture);
    backSprite->setSpriteAntiAlias(true);
    const SubArea* const room = World::sharedInstance()->subareas.get(subAreaId);
    // A retina picture is halved unless its definition is already twice as wide as the texture.
    // With a texture of 1200, a definition of 1200 leads to half scale, and one of 2400 doesn't.
    if (Image::m_retina && room && !room->areaBackRetina.empty() &&
        definition->GetSize("Loc", "back").width != 2 * texture->size().width)
        backSprite->setSpriteScale(0.5);
    // Lines up the upper edges: in a room 400 high, a picture of 450 starts at -50, so what is too
    // much hangs out below.
    backSprite->setPosition(0, getHeight() - backSprite->getHeight(), Place::BottomLeft);
    addChild(backSprite.get(), -1);
}

void GUISubArea::update(float dt) {
    back.update();
    GUIFrame::update(dt);
}

/// The map's origin is at the top.
void GUISubArea::draw() {
    const engine::Space map(Point{0, float(getHeight())});
    getAreaMapIntrusivePtr()->drawWithSubId(subAreaId);
}

Point GUISubArea::pointOnScreen(const MapObject& object) const {
    // The opposite of the step in onWidgetAction. In a room 400 high, a thing at y = -100 on the
    // map is at 300 in the widget, and a tap at 300 is looked up at -100.
    return toWorld(object.getPosition() + Point{0, float(getHeight())});
}

void GUISubArea::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender != this || !isTap(action)) return;
    const Point touched = toLocal(touchPoint(param)) - Point{0, float(getHeight())};
    selectObject(getAreaMapIntrusivePtr()->selectObjectLocalSpace(touched, subAreaId));
}

// The window

GUISubAreaWindow* GUISubAreaWindow::createSubAreaWindow(const engine::intrusive_ptr<AreaMap>& map) {
    return engine::create<GUISubAreaWindow>(map);
}

GUISubAreaWindow::GUISubAreaWindow(const engine::intrusive_ptr<AreaMap>& map)
    : GUIWindow2(Big), map(map), view(engine::create<GUISubArea>(map)) {
    addWidget(view);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);

    description = frame();
    description->setClientMargin(8, 8, 8, 8);
    description->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre)->setLayout(Column);
    Tileset* const dark = Tileset::tilesetWithBody(0, "static/data/gui/fight/redC.png");
    dark->setColor({16, 16, 16});
    description->addTileset(dark);
    // Pinned, so that the column leaves it where placeOnScreen puts it.
    description->setIsPined(true);
    addWidget(description, getWidgetCount());
}

// An unknown room changes nothing, and the one on show stays open. Closing must come before the
// new ids are stored: onClose suspends whatever room subAreaId names and clears the goal, so later
// it would hit the new room and lose its goal.
void GUISubAreaWindow::openWithSubAreaId(long newSubAreaId, long newGoalId) {
    const SubArea* const room = World::sharedInstance()->subareas.get(newSubAreaId);
    if (!room) return;
    close();  // the room before this one
    subAreaId = newSubAreaId;
    goalId = newGoalId;
    view->initWithSubAreaId(*room);
    setSuperTitle(room->title);
    setDescription(room->description);
    open();
    map->resume(subAreaId);
}

void GUISubAreaWindow::setDescription(const std::string& text) {
    description->setIsVisible(!text.empty());
    description->removeAllWidgets();
    if (text.empty()) return;
    // Leaves 8 on either side, which matches the left offset in placeOnScreen.
    description->setWidth(getWidth() - 16);
    GUIFrame* const panel = frame(description->getClientWidth(), 0);
    panel->setClientMargin(8, 6, 8, 6);
    panel->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column);
    panel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel4"));
    panel->addWidget(
        Gui::Kit::createText(text, panel->getClientWidth() - 8, Left, Gui::Default::Font::normal()));
    description->addWidget(panel);
}

/// Where both are too high, the words cover the lower edge of the room.
void GUISubAreaWindow::placeOnScreen(int width, int height) {
    // A window of 300 with words of 100 on a screen of 600 is centred at 350, so that the pair
    // fills 100 to 500. With 500 and 200 there, 100 is missing: the centre is again 350, the
    // window fills 100 to 600, and the words move up by 100 to fill 0 to 200.
    const int below = description->getIsVisible() ? description->getHeight() : 0;
    const int missing = std::max(getHeight() + below - height, 0);
    description->setPosition(8, missing, Place::Left | Place::Top);
    setPosition(width / 2, (height + below - missing) / 2, Place::Centre);
}

void GUISubAreaWindow::update(float dt) {
    if (getIsOpen()) map->updateWithSubId(dt, subAreaId);
    GUIWindow2::update(dt);
}

void GUISubAreaWindow::visit() {
    if (!isShown()) return;
    // Drawn before the window itself, so that it darkens what lies behind and not the room.
    drawVeil(0.5f);
    GUIWindow2::visit();
}

void GUISubAreaWindow::onClose() {
    // The id is kept after closing, so getSubAreaId still answers the last room; 0 means that none
    // was opened yet. The goal doesn't outlast the window.
    if (subAreaId) map->suspend(subAreaId);
    goalId = 0;
    GUIWindow2::onClose();
}
