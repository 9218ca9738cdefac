// What lies on the picture of the world map.

#include <algorithm>
#include <list>
#include <ranges>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/travel/teleport_dialog.h"
#include "game/area/worldmap/events_page.h"
#include "game/area/worldmap/map.h"
#include "game/core/image.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/data/quests.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

using engine::Point;

namespace {

constexpr int FromEdge = 34;                        // points that an area keeps from the edge of the view
constexpr int BareWidth = 1400, BareHeight = 1000;  // without a picture
constexpr float Swing = 30, SwingSpeed = 30;        // degrees
constexpr float Largest = 1.2f, GrowthSpeed = 0.2f;

long mapOf(const Area& area) { return area.mapId ? area.mapId : world().getSettings().mainMapId; }

}  // namespace

// The picture

void GUIMap::loadPictures() {
    const Area* const here = user().getArea();
    mapId = here ? mapOf(*here) : world().getSettings().mainMapId;
    answeredPictures = 0;
    ready = false;
    gear->open();
    const Map* const article = world().maps.get(mapId);
    for (const auto& [picture, name] :
         {std::pair(background, &Map::mapBg), std::pair(foreground, &Map::mapFg)}) {
        const std::string path = article ? article->*name : "";
        picture->setIsVisible(false);
        if (path.empty())
            ++answeredPictures;
        else
            picture->loadImage(path, Image::m_retina);
    }
    showWhenLoaded();
}

/// A picture that doesn't come leaves the others. It can still come later.
void GUIMap::showWhenLoaded() {
    if (answeredPictures < 2) return;
    ready = true;
    gear->close();
    background->setIsVisible(background->getTexture() != nullptr);
    foreground->setIsVisible(foreground->getTexture() != nullptr);
    content->setWidthAndHeight(background->getIsVisible() ? background->getWidth() : BareWidth,
                               background->getIsVisible() ? background->getHeight() : BareHeight);
    createTitles();
    setMapPositionByAreaId(user().getAreaId());
    updateDestination();
    if (destinationPoint->getIsVisible()) setMapPositionByAreaId(destinationPoint->getId());
    refresh();
}

void GUIMap::cleanContent() {
    ready = false;
    gear->close();
    for (GUILazySprite* const picture : {background, foreground}) picture->loadImage("");
    for (GUIFrame* const layer : {places, titles, icons, flags}) layer->removeAllWidgets();
    for (GUISprite* const marker : {currentPoint, destinationPoint}) marker->setIsVisible(false);
    Image::removeUnusedTextures();
}

// Places

const Area* GUIMap::findArea(long areaId) const {
    const Area* const area = world().areas.get(areaId);
    const bool isThere = area && mapOf(*area) == mapId && (area->mapPosX != 0 || area->mapPosY != 0);
    return isThere ? area : nullptr;
}

Point GUIMap::getAreaPositionOnMap(const Area& area) const {
    return {float(area.mapPosX), float(content->getHeight() - area.mapPosY)};
}

bool GUIMap::setSpriteAtArea(GUIWidget* sprite, long areaId, int dx, int dy) {
    const Area* const area = findArea(areaId);
    sprite->setIsVisible(area != nullptr);
    if (!area) return false;
    const Point point = getAreaPositionOnMap(*area);
    sprite->setPosition(int(point.x) + dx, int(point.y) - dy, Place::Centre);
    return true;
}

void GUIMap::setMapPositionByAreaId(long areaId) {
    const Area* const area = findArea(areaId);
    if (!area) return;
    const Point point = getAreaPositionOnMap(*area);
    const auto moved = [](int offset, float at, int room) {
        const float seen = at + offset;
        if (seen > room) return offset + int(room - seen) - FromEdge;
        return seen < 0 ? offset - int(seen) + FromEdge : offset;
    };
    content->setPosition(moved(content->getLeft(), point.x, viewport->getClientWidth()),
                         moved(content->getBottom(), point.y, viewport->getClientHeight()),
                         Place::BottomLeft);
    content->clampPositionX(Place::CentreX);
    content->clampPositionY(Place::CentreY);
}

void GUIMap::createTitles() {
    places->removeAllWidgets();
    titles->removeAllWidgets();
    for (const auto& [id, area] : world().areas) {
        if (!findArea(id) || area.mapTitle.empty() || area.mapPosX == 0 || area.mapPosY == 0) continue;
        const Point point = getAreaPositionOnMap(area);
        GUIFrame* const place = frame(60, 40);
        place->setPosition(int(point.x), int(point.y), Place::Centre);
        const auto add = [&](GUIFrame* layer, GUIWidget* touched) {
            touched->setId(int(id));
            touched->setDelegate(this, AreaId);
            layer->addWidget(touched);
        };
        add(places, place);
        add(titles, createTitle(area));
    }
}

GUILabel* GUIMap::createTitle(const Area& area) {
    constexpr engine::Rgb TitleColor{255, 250, 147};
    const Point point = getAreaPositionOnMap(area);
    GUILabel* const title =
        GUILabel::labelWithString(area.mapTitle, Gui::Default::Font::smallGradient(), 0, Centre);
    title->setLineSpace(-4);
    title->setColor(TitleColor);
    title->setPosition(int(point.x), int(point.y) - int(area.mapTitleOffsetY - 5),
                       Place::CentreX | Place::Bottom);
    return title;
}

// Markers

/// Where the followed quest leads, or the last place on the way there that this map shows.
void GUIMap::updateDestination() {
    destinationPoint->setIsVisible(false);
    const GoalVO* const goal = followedGoal(user().tasks);
    if (!goal || !goal->getArticle()) return;
    std::list<long> links, areas{goal->getArticle()->getAreaId()};
    world().agilAmountPath(user().getAreaId(), areas.front(), user().getKind(), links);
    for (const long id : links | std::views::reverse) areas.push_back(world().areaLinks.get(id)->getToId());
    const auto shown = std::ranges::find_if(areas, [this](long id) {
        const Area* const area = findArea(id);
        return area && area->mapPosX != 0 && area->mapPosY != 0;
    });
    if (shown == areas.end()) return;
    destinationPoint->setId(int(*shown));
    setSpriteAtArea(destinationPoint, *shown, -1, 2);
}

void GUIMap::updateEvent() {
    flags->removeAllWidgets();
    if (!isReady()) return;
    long last = 0;
    for (const auto& [position, areaId] : eventsPage->getEventAreas()) {
        GUISprite* const flag = GUISprite::spriteWithName("static/data/gui/map/flag.png");
        flags->addWidget(flag);
        if (setSpriteAtArea(flag, areaId, 7, -15)) last = areaId;
    }
    if (last != flaggedAreaId) setMapPositionByAreaId(last);
    flaggedAreaId = last;
}

void GUIMap::animatePoints(float dt) {
    if (destinationPoint->getIsVisible()) {
        if (angle > Swing) angleDirection = -1;
        if (angle < -Swing) angleDirection = 1;
        angle += dt * SwingSpeed * angleDirection;
        destinationPoint->setSpriteRotation(angle);
    }
    if (currentPoint->getIsVisible()) {
        if (scale > Largest) scaleDirection = -1;
        if (scale < 1) scaleDirection = 1;
        scale += dt * GrowthSpeed * scaleDirection;
        currentPoint->setSpriteScale(scale);
    }
}

// Ways there

void GUIMap::showTeleportByAreaId(long areaId, const BaseUser& target) {
    GUIWidget* const place = places->getWidgetById(int(areaId));
    GUITeleportDialog* const offer = GUITeleportDialog::teleportDialog();
    if (!place || !offer->openWithAreaId(areaId, 0, target, true, true)) return;
    const int side = getAnchorByWidget(*place, offer->getWidth() + FromEdge, offer->getHeight() + FromEdge);
    World::sharedInstance()->gui()->getPopup()->open(offer, place, side, true);
}

int GUIMap::getAnchorByWidget(const GUIWidget& widget, int width, int height) const {
    const int x = widget.getLeft() + widget.getWidth() / 2 + content->getLeft();
    const int y = widget.getBottom() + widget.getHeight() / 2 + content->getBottom();
    const int left = x, right = viewport->getClientWidth() - x;
    const int below = y, above = viewport->getClientHeight() - y;
    const bool fitsBeside = above > height / 2 && below > height / 2;
    const bool fitsOver = left > width / 2 && right > width / 2;
    if (right > width && fitsBeside) return Place::Left | Place::CentreY;
    if (below > height && fitsOver) return Place::CentreX | Place::Top;
    if (left > width && fitsBeside) return Place::Right | Place::CentreY;
    if (above > height && fitsOver) return Place::CentreX | Place::Bottom;
    if (above > height && right > width) return Place::Left | Place::Bottom;
    if (below > height && right > width) return Place::Left | Place::Top;
    if (below > height && left > width) return Place::Right | Place::Top;
    if (above > height && left > width) return Place::Right | Place::Bottom;
    return (right >= left ? Place::Left : Place::Right) | Place::CentreY;
}
