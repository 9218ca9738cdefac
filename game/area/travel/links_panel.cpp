#include "game/area/travel/links_panel.h"

#include <algorithm>
#include <list>
#include <tuple>
#include <vector>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/farms.h"
#include "game/data/quests.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb CaptionColor{156, 226, 63};
const std::string Icons = "static/data/gui/icons/";
enum { DarkSkin, LightSkin };

struct Group {
    const char* name;
    const char* skin;  // a part of its buttons' pictures' names
    engine::Rgb color;
};
constexpr Group Groups[] = {{"npc", "yellow", {255, 221, 51}},
                            {"location", "green", {170, 255, 102}},
                            {"store", "blue", {119, 238, 255}}};

/// Null for ways that the panel doesn't list.
const Group* findGroup(const std::string& name) {
    const auto found = std::ranges::find_if(Groups, [&](const Group& it) { return name == it.name; });
    return found == std::end(Groups) ? nullptr : found;
}

/// Ways to the south come first: the list is built from the bottom up.
int directionOrder(const std::string& icon) {
    const char* const directions[] = {"t", "tr", "tl", "r", "l", "br", "bl", "b"};
    const auto found = std::ranges::find(directions, icon);
    return found == std::end(directions) ? 0 : int(found - directions) + 1;
}

std::vector<const AreaLink*> sorted(const AmfLongMap<long>& links) {
    std::vector<const AreaLink*> known;
    for (const auto& [id, status] : links) {
        const AreaLink* const link = World::sharedInstance()->areaLinks.get(id);
        if (link && findGroup(link->getGroup())) known.push_back(link);
    }
    const auto rank = [](const AreaLink* link) {
        const std::string& group = link->getGroup();
        return std::tuple(group == "location" ? 0
                          : group == "npc"    ? 1
                                              : 2,
                          -directionOrder(link->getLocIcon()), -link->getOrder());
    };
    std::ranges::stable_sort(known, {}, rank);
    return known;
}

/// What a quest has to say; empty for nothing.
std::string statusOf(long code) {
    return code > 0 ? World::sharedInstance()->getEnum("questStatus", code) : "";
}

std::string iconOf(const AreaLink& link, const std::string& status) {
    const std::string& group = link.getGroup();
    if (group == "store") return Icons + "locBlueBuildingIcon.png";
    if (group == "location") {
        const std::string& icon = link.getLocIcon();
        if (icon == "portal") return Icons + "locPortal.png";
        return icon == "zoom" ? Icons + "locZoom.png" : Icons + "arr" + icon + ".png";
    }
    if (status == "goalReached") return Icons + "goldQuestion.png";
    if (status == "goalReachedReusable") return Icons + "blueQuestion.png";
    if (status == "available") return Icons + "goldExclamation.png";
    if (status == "availableReusable" || status == "availableTalk") return Icons + "blueExclamation.png";
    return "";
}

}  // namespace

GUILinksPanel::GUILinksPanel(GUIWidget* owner) : owner(owner) {
    Tileset* const skin =
        addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::AreaLinks::locList()));
    setIsStayAlone(true);
    setIsTransparent(false);
    setWidth(skin->getTilesetWidth());
    setClientMargin(8, skin->getTilesetBottom(), 8, skin->getTilesetTop());
    setIsAutoHeight(true)->setLayout(Column, 2);

    const std::string staminaSkin = "static/data/gui/tilesets/arealinks/stamina_";
    stamina =
        GUIProgressBar::progressBar(float(getClientWidth()), staminaSkin + "back", staminaSkin + "fill");
    staminaCaption = Gui::Kit::createLabel(TRANSLATE("Запас бодрости") + ":", CaptionColor);
    buttons = frame(getClientWidth(), 0);
    buttons->setIsAutoHeight(true)->setLayout(Column);
    list = GUIListPanel::listPanel(false);
    list->setWidth(getClientWidth());
    list->addListItem(buttons);
    Gui::Kit::stack(this, {list, staminaCaption, stamina});
    beginClosed();
}

void GUILinksPanel::initWithLinks(const AmfLongMap<long>& links) {
    buttons->setInstanceLayout(false);
    buttons->removeAllWidgets();
    for (const AreaLink* const link : sorted(links)) {
        auto* const button = engine::create<GUILinkButton>(buttons->getClientWidth(), link->getGroup());
        button->setData(link->getId(), statusOf(links.at(link->getId())));
        button->setDelegate(owner, LinkButtonId);
        buttons->addWidget(button);
    }
    buttons->setInstanceLayout(true);
}

bool GUILinksPanel::updateLinks(const AmfLongMap<long>& links) {
    const auto known = sorted(links);
    const auto& listed = buttons->getWidgets();
    const bool isSame = std::ranges::equal(
        known, listed, {}, [](const AreaLink* link) { return link->getId(); },
        [](const auto& button) { return button->getId(); });
    for (const auto& it : listed)
        if (isSame) static_cast<GUILinkButton&>(*it).setData(it->getId(), statusOf(links.at(it->getId())));
    return isSame;
}

int GUILinksPanel::getLinksCount(const std::string& group) const {
    return int(std::ranges::count_if(buttons->getWidgets(), [&](const auto& it) {
        return static_cast<const GUILinkButton&>(*it).getGroup() == group;
    }));
}

void GUILinksPanel::openWithFilter(const std::string& group, int room) {
    const bool isWalking = group == "location";
    stamina->setIsVisible(isWalking);
    staminaCaption->setIsVisible(isWalking);
    for (const auto& it : buttons->getWidgets())
        it->setIsVisible(static_cast<const GUILinkButton&>(*it).getGroup() == group);
    refreshAgilityBar();
    list->resizeByContent(false, true);
    const int tooHigh = getHeight() - room;
    if (tooHigh > 0) list->setHeight(list->getHeight() - tooHigh);
    list->setScrollPosition(0);
    open();
}

void GUILinksPanel::refreshAgilityBar() {
    const UserVO& user = *World::sharedInstance()->user();
    const long most = user.getSkill("maxAgil");
    if (most > 0) stamina->setProgress(int(std::clamp(float(user.getAgil()) * 100 / most, 0.f, 100.f)));
}

void GUILinksPanel::update(float dt) {
    if (getIsOpen() && stamina->getIsVisible()) refreshAgilityBar();
    GUIFrame::update(dt);
}

// Where quests lead

void GUILinksPanel::refreshFollow(const AmfLongMap<long>& links) {
    const World& world = *World::sharedInstance();
    const UserVO& user = *World::sharedInstance()->user();
    arrows.clear();
    for (const auto& it : buttons->getWidgets()) static_cast<GUILinkButton&>(*it).removeIconArrow();
    for (const auto& [id, status] : links) {
        if (status > 0 && world.getEnum("questStatus", status) == "availableTalk") setArrowIcon(id, "talk");
    }
    const GoalVO* const goal = followedGoal(user.tasks);
    if (!goal || !goal->getArticle()) return;
    const FarmPoint* const field = goal->getNearestFarmPointVO(user.getAreaId());
    const long areaId = field ? field->areaId : goal->getArticle()->getAreaId();
    if (areaId == user.getAreaId()) {
        const auto& targets = goal->getTargetAreaLinks();
        if (!targets.empty()) setArrowIcon(targets.front().getSrc(), targets.front().getStatus());
        return;
    }
    std::list<long> way;
    if (world.agilAmountPath(user.getAreaId(), areaId, user.getKind(), way)) setArrowIcon(way.front(), "");
}

void GUILinksPanel::setArrowIcon(long areaLinkId, const std::string& action) {
    if (auto* const button = dynamic_cast<GUILinkButton*>(buttons->getWidgetById(int(areaLinkId))))
        arrows[button->getGroup()] = button->setupIconArrow(action);
}

// A button

GUILinkButton::GUILinkButton(int width, const std::string& group)
    : group(group),
      icon(GUISprite::spriteWithName("")),
      caption(GUILabel::labelWithString("", Font::largeBold())),
      pointer(ActionPointer::actionPointer(ActionPointer::Right)) {
    const Group* const look = findGroup(group);
    const std::string skin =
        std::string("static/data/gui/tilesets/arealinks/btn_") + (look ? look->skin : "");
    Tileset* const dark = addTileset(Tileset::tilesetWithPattern(DarkSkin, skin + "_dark"));
    addTileset(Tileset::tilesetWithPattern(LightSkin, skin + "_light"));
    hideTileset(LightSkin);
    setWidthAndHeight(width, dark->getTilesetHeight());
    setClientMargin(40, 4, 4, 4);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row);
    if (look) caption->setColor(look->color);
    icon->setIsPined(true);
    pointer->setIsPined(true);
    pointer->setIsVisible(false);
    pointer->setDelegate(this, 0);
    pointer->setPosition(-10, getHeight() / 2, Place::Right | Place::CentreY);
    addWidget(icon)->addWidget(caption)->addWidget(pointer);
}

void GUILinkButton::setData(long areaLinkId, const std::string& status) {
    const AreaLink* const link = World::sharedInstance()->areaLinks.get(areaLinkId);
    if (!link) return;
    setId(int(areaLinkId));
    caption->setStringWithAlign(link->getTitle(), getClientWidth(), Left);
    icon->setSprite(iconOf(*link, status));
    icon->setPosition(getClientLeft() / 2, getHeight() / 2, Place::Centre);
}

std::string GUILinkButton::setupIconArrow(const std::string& action) {
    const std::string folder = "static/data/gui/follow/";
    const std::string picture = !action.empty()       ? folder + action + "ActionIcon.png"
                                : group == "location" ? folder + "moveActionIcon.png"
                                                      : "";
    pointer->setIcon(picture);
    pointer->playAnim();
    pointer->setIsVisible(true);
    return picture;
}

void GUILinkButton::removeIconArrow() {
    pointer->stopAnim();
    pointer->setIsVisible(false);
}

void GUILinkButton::update(float dt) {
    if (group == "npc") blinking.update(dt, *icon);
    GUIFrame::update(dt);
}

void GUILinkButton::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    getIsTouched() ? showTileset(LightSkin) : showTileset(DarkSkin);
    getIsTouched() ? hideTileset(DarkSkin) : hideTileset(LightSkin);
}

/// A touch on the pointer is one on the button.
void GUILinkButton::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == pointer && action == Click) dispatchAction(getDelegateId(), Click, param);
}
