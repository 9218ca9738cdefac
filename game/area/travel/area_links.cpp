#include "game/area/travel/area_links.h"

#include <algorithm>
#include <utility>

#include "game/app/world.h"
#include "game/area/screen/main_area_frame.h"
#include "game/area/travel/links_panel.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace Skin = Gui::Default::Tileset;
using Window = MainGUI::Window;

namespace {

constexpr float BlinkPeriod = 1;  // seconds
constexpr engine::Rgb CaptionColor{156, 226, 63};

}  // namespace

void Blinking::update(float dt, GUISprite& picture) {
    time += dt;
    if (time > BlinkPeriod) {
        time = 0;
        isFading = !isFading;
    }
    constexpr float Dim = 50, Full = 255;
    picture.setSpriteOpacity(
        int(Utils::interpolate(isFading ? Full : Dim, isFading ? Dim : Full, time, BlinkPeriod)));
}

// The bar

GUIAreaLinks* GUIAreaLinks::areaLinks() { return engine::create<GUIAreaLinks>(); }

GUIAreaLinks::GUIAreaLinks()
    : npcTab(engine::create<GUIAreaLinksButton>("npc", "npc", TRANSLATE("Персонажи"))),
      locationTab(engine::create<GUIAreaLinksButton>("location", "loc", TRANSLATE("Переходы"))),
      storeTab(engine::create<GUIAreaLinksButton>("store", "houses", TRANSLATE("Объекты"))),
      panel(engine::create<GUILinksPanel>(this)) {
    Tileset* const back = addTileset(Tileset::tilesetWithPattern(0, Skin::AreaLinks::locBack()));
    setIsTransparent(false);
    setIsAutoWidth(true)->setLayoutAnchor(Place::Top | Place::CentreX)->setLayout(Row);
    setClientMargin(back->getTilesetLeft() * 7 / 8, 0, back->getTilesetRight() * 7 / 8, 5);
    setHeight(back->getTilesetHeight());
    for (GUIAreaLinksButton* const tab : {npcTab, locationTab, storeTab}) {
        tab->setDelegate(this, 0);
        addWidget(tab);
    }
    panel->setIsPined(true);
    addWidget(panel);
    follow({EvtUserEntered, EvtAreaLinksChanged, EvtTasksChanged, EvtTaskChanged, EvtTaskGoalChanged});
}

void GUIAreaLinks::onNews(Evt evt, const EventParams&) { hasNewLinks |= evt == EvtAreaLinksChanged; }

void GUIAreaLinks::fill() {
    listNewLinks();
    panel->refreshFollow(World::sharedInstance()->user()->areaLinks);
    hilightButtons();
    for (GUIAreaLinksButton* const tab : {npcTab, storeTab})
        tab->setIsEnabled(panel->getLinksCount(tab->getGroup()) > 0);
}

/// An open list stays when only quests have something else to say.
void GUIAreaLinks::listNewLinks() {
    const AmfLongMap<long>& links = World::sharedInstance()->user()->areaLinks;
    if (!std::exchange(hasNewLinks, false) || panel->updateLinks(links)) return;
    closeLinks();
    panel->initWithLinks(links);
}

void GUIAreaLinks::hilightButtons() {
    const auto& arrows = panel->getArrowsMap();
    for (GUIAreaLinksButton* const tab : {npcTab, locationTab, storeTab}) {
        const auto arrow = arrows.find(tab->getGroup());
        tab->setHilight(arrow == arrows.end() ? "" : arrow->second);
    }
    World::sharedInstance()->gui()->updateNotificationItemsFramePosition();
}

int GUIAreaLinks::getFullHeight() const {
    return getHeight() + std::max({npcTab->getPointerHeight(), locationTab->getPointerHeight(),
                                   storeTab->getPointerHeight()});
}

void GUIAreaLinks::closeLinks() {
    panel->close();
    selectWidget(nullptr);
}

/// A fight begins: the list isn't to lie over the area after it.
void GUIAreaLinks::onClose() {
    closeLinks();
    Showing::onClose();
}

void GUIAreaLinks::disableLocationButton(long seconds) { locationTab->setDisableTimeout(double(seconds)); }

void GUIAreaLinks::openTab(GUIAreaLinksButton* tab) {
    listNewLinks();  // they may have come in this very frame
    selectWidget(tab);
    MainGUI& screen = *World::sharedInstance()->gui();
    const int bottom = getHeight() - 4, top = screen.getHeight() - screen.getTopPanelHeight();
    panel->openWithFilter(tab->getGroup(), top - int(toWorld({0, float(bottom)}).y));
    panel->setPosition(tab->getLeft() + tab->getWidth() / 2, bottom, Place::CentreX | Place::Bottom);
    screen.closeAutoWidgetsExcept(nullptr);
    screen.closeStayAloneWidgetsExcept(nullptr);
    for (const Window name : {Window::Task, Window::AreaLinkDialog})
        if (GUIWidget* const window = screen.window(name)) window->close();
    screen.closeNPCWindow();
}

void GUIAreaLinks::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (action != Click) return;
    if (auto* const tab = dynamic_cast<GUIAreaLinksButton*>(sender)) {
        tab->getIsSelected() ? closeLinks() : openTab(tab);
    } else if (id == GUILinksPanel::LinkButtonId) {
        const long areaLinkId = sender->getId();
        closeLinks();
        if (GUIMainArea* const area = getMainArea()) area->processAreaLink(areaLinkId, {});
    }
}

// A tab

GUIAreaLinksButton::GUIAreaLinksButton(const std::string& group, const std::string& icon,
                                       const std::string& caption)
    : group(group),
      activeIcon(GUISprite::spriteWithName("static/data/gui/icons/icon_" + icon + "_active.png")),
      inactiveIcon(GUISprite::spriteWithName("static/data/gui/icons/icon_" + icon + "_inactive.png")),
      pointer(ActionPointer::actionPointer(ActionPointer::Down)),
      skin(addTileset(Tileset::tilesetWithPattern(0, Skin::Button::greenH39()))) {
    setWidthAndHeight(World::sharedInstance()->gui()->getWidth() / 8, skin->getTilesetHeight());
    setClientMargin(4, 4, 4, 4);
    setLayout(Row, 4);
    GUILabel* const label = GUILabel::labelWithString(caption, Gui::Default::Font::large());
    label->setColor(CaptionColor);
    addWidget(activeIcon)->addWidget(inactiveIcon)->addWidget(label);
    pointer->setPosition(getWidth() / 2, getHeight(), Place::CentreX | Place::Bottom);
    pointer->setIsPined(true);
    pointer->setDelegate(this, 0);
    addWidget(pointer);
    refreshState();
}

void GUIAreaLinksButton::refreshState() {
    const bool isActive = getIsEnabled() && (getIsTouched() || getIsSelected());
    activeIcon->setIsVisible(isActive);
    inactiveIcon->setIsVisible(!isActive);
    const uint8_t light = !getIsEnabled() ? 128 : isActive ? 196 : 255;
    skin->setColor({light, light, light});

    const bool isPointing = !hint.empty() && !getIsSelected();
    pointer->setIsVisible(isPointing);
    pointer->stopAnim();
    if (!isPointing) return;
    pointer->setIcon(hint);
    pointer->playAnim();
}

void GUIAreaLinksButton::setHilight(const std::string& icon) {
    hint = icon;
    if (hint.empty()) inactiveIcon->setSpriteOpacity(255);
    refreshState();
}

int GUIAreaLinksButton::getPointerHeight() const {
    return pointer->getIsVisible() ? pointer->getHeight() : 0;
}

void GUIAreaLinksButton::setDisableTimeout(double seconds) {
    disabledFor = seconds;
    setIsEnabled(seconds <= 0);
}

void GUIAreaLinksButton::update(float dt) {
    if (!getIsEnabled() && disabledFor > 0) {
        disabledFor = std::max(disabledFor - dt, 0.);
        if (disabledFor == 0) setIsEnabled(true);
    }
    if (!hint.empty() && inactiveIcon->getIsVisible()) blinking.update(dt, *inactiveIcon);
    GUIFrame::update(dt);
}

void GUIAreaLinksButton::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    setMeaning(selected);
    refreshState();
}

void GUIAreaLinksButton::setIsEnabled(bool enabled) {
    GUIFrame::setIsEnabled(enabled);
    refreshState();
}

void GUIAreaLinksButton::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    refreshState();
}

/// A touch on the pointer is one on the tab.
void GUIAreaLinksButton::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == pointer && action == Click) dispatchAction(getDelegateId(), Click, param);
}
