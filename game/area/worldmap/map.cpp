#include "game/area/worldmap/map.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/worldmap/clan_wars_page.h"
#include "game/area/worldmap/events_page.h"
#include "game/area/worldmap/pursuit_page.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/farms.h"
#include "game/data/find.h"
#include "game/data/game_settings.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/hero_clan.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;

namespace {

constexpr int TogglesHeight = 41, TabsWidth = 200;
/// The settings under which the toggles are kept.
const char* const ToggleNames[] = {"available", "titles", "proffs", "clan"};

}  // namespace

GUIMap* GUIMap::createMap() { return engine::create<GUIMap>(); }

GUIMap::GUIMap()
    : Showing(Big),
      toggleRow(frame()),
      viewport(frame()),
      content(frame()),
      background(engine::create<GUILazySprite>()),
      foreground(engine::create<GUILazySprite>()),
      places(frame()),
      titles(frame()),
      icons(frame()),
      flags(frame()),
      currentPoint(GUISprite::spriteWithName("static/data/gui/map/currentPoint.png")),
      destinationPoint(GUISprite::spriteWithName("static/data/gui/map/destinationPoint.png")),
      gear(GUISimpleGear::simpleGear()),
      farmCounter(row(5)) {
    setDefaultSizeAndPlace();
    setIsStayAlone(true);
    setIsHideChat(true);
    setSoundForAction(Opened, "map.mp3");
    setSuperTitle(TRANSLATE("Карта мира Тенвир"));
    const int height = getClientHeight() - TogglesHeight;

    toggleRow->setWidthAndHeight(getClientWidth(), TogglesHeight);
    toggleRow->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::TabPanel::background()));
    toggleRow->setLayoutAnchor(Place::Centre)->setLayout(Row);
    createToggles();

    sheet = GUIPropertySheet::propertySheet({TabsWidth, height}, true, 0, 0);
    eventsPage = engine::create<GUIEventsPage>(sheet, [this] { updateEvent(); });
    sheet->addPage(eventsPage);
    sheet->addPage(engine::create<GUIPursuitPage>(sheet, [this](long areaId, const BaseUser& target) {
        setMapPositionByAreaId(areaId);
        showTeleportByAreaId(areaId, target);
    }));

    // From the lowest to the highest.
    for (GUIWidget* const layer : std::initializer_list<GUIWidget*>{
             background, foreground, places, titles, icons, flags, destinationPoint, currentPoint})
        content->addWidget(layer);
    for (GUISprite* const marker : {currentPoint, destinationPoint}) {
        marker->setSpriteAntiAlias(true);
        marker->setIsVisible(false);
    }
    background->setDelegate(this, 0);
    foreground->setDelegate(this, 0);
    content->setDelegate(this, 0);
    content->setIsScrollable(true);

    GUISeparator* const line =
        GUISeparator::createWithImage("static/data/gui/panels/defaultV.png", height, true);
    viewport->setWidthAndHeight(getClientWidth() - TabsWidth - line->getWidth(), height);
    viewport->setIsClipChildren(true, true);
    viewport->addWidget(content);
    farmCounter->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel10"))
        ->setOpacity(180);
    farmCounter->setClientMargin(10, 10, 10, 10);
    viewport->addWidget(farmCounter, 1);
    gear->setPosition(viewport->getWidth() / 2, viewport->getHeight() / 2, Place::Centre);
    gear->close();
    viewport->addWidget(gear, 2);

    GUIFrame* const body = frame(getClientWidth(), height);
    body->setLayoutAnchor(Place::BottomLeft)->setLayout(Row);
    body->addWidget(sheet)->addWidget(line)->addWidget(viewport);
    setLayout(Column);
    stack(this, {toggleRow, body});

    follow({EvtUserEntered,       EvtUserAreaChanged,   EvtUserLevelChanged,  EvtTasksChanged,
            EvtTaskChanged,       EvtTaskGoalChanged,   EvtFarmPointUpdated,  EvtAreaFarmPointUpdated,
            EvtFarmPointsChanged, EvtFarmProfChanged,   EvtUserAttrsChanged,  EvtCustomSettingsLoaded,
            EvtCalendarChanged,   EvtClanChanged,       EvtClanSignal122,     EvtClanMemberRemoved,
            EvtClanMemberOnline,  EvtClanMemberOffline, EvtClanMemberUpdated, EvtMapSignal127,
            EvtMapSignal129,      EvtClanWarFinished});
}

void GUIMap::onOpen() {
    loadPictures();
    Showing::onOpen();
}

void GUIMap::onClose() {
    MainGUI& screen = *World::sharedInstance()->gui();
    screen.closeTeleportDialog();
    if (GUIWidget* const offer = screen.getPopup()) offer->close();
    cleanContent();
    Showing::onClose();
}

void GUIMap::update(float dt) {
    if (getIsOpen()) animatePoints(dt);
    Showing::update(dt);
}

void GUIMap::fill() {
    if (getIsTouched()) return refresh();  // what is under the finger stays
    updateWarPage();
    for (int i = 0; i < ToggleCount; ++i) toggles[i]->setIsChecked(isChecked(Toggle(i)));
    toggles[Clan]->setIsVisible(user().clan.getId() != 0);
    updateActiveFarmCntLabel();
    if (!isReady()) return;
    titles->setIsVisible(!isChecked(Titles));
    icons->removeAllWidgets();
    if (isChecked(Proffs)) createProffIcons();
    if (isChecked(Clan)) createAllClanIcons();
    setSpriteAtArea(currentPoint, user().getAreaId(), -1, 2);
    updateDestination();
    updateEvent();
}

/// The clan's war brings its points onto the map, and takes them with it. What the player has set is kept.
void GUIMap::updateWarPage() {
    const bool isWar = user().clan.isAtWar();
    if (isWar == bool(warPage)) return;
    user().mapSettings["clan"] = isWar;
    if (isWar) user().mapSettings["proffs"] = false;
    if (isWar) {
        warPage = engine::create<GUIClanWarsPage>(sheet);
        sheet->addPage(warPage.get());
        sheet->selectPage(warPage.get());
    } else {
        sheet->removePage(warPage.get());
        warPage = nullptr;
    }
    createToggles();
}

// The bar

bool GUIMap::isChecked(Toggle toggle) const { return user().getMapSettings(ToggleNames[toggle]); }

void GUIMap::createToggles() {
    using namespace Gui::Default::Button::Detail;
    const std::string captions[] = {TRANSLATE("Доступные\nпо уровню"), TRANSLATE("Скрыть\nназвания"),
                                    TRANSLATE("Добывающие\nпрофессии"),
                                    warPage ? TRANSLATE("Клановые\nвойны") : TRANSLATE("Клан")};
    toggleRow->removeAllWidgets();
    for (int i = 0; i < ToggleCount; ++i) {
        toggles[i] = createThinCheckboxFrame(lightYellowShadowH38TilesetPatternName(),
                                             lightGreenPressedH38TilesetPatternName(), checkImageFileName(),
                                             checkImageBackNormalFileName(), captions[i]);
        toggles[i]->setHeight(38);
        toggles[i]->setDelegate(this, 0);
        toggleRow->addWidget(toggles[i]);
    }
}

void GUIMap::onToggle(Toggle toggle) {
    user().addMapSettings(ToggleNames[toggle], !isChecked(toggle));
    // There is room for one kind of icons only.
    const Toggle other = toggle == Proffs ? Clan : Proffs;
    if ((toggle == Proffs || toggle == Clan) && isChecked(other))
        user().addMapSettings(ToggleNames[other], false);
    if (toggle == Available) eventsPage->updateAvailable();
    refresh();
}

/// How many of his farm points the player uses, of those that he may.
void GUIMap::updateActiveFarmCntLabel() {
    farmCounter->removeAllWidgets();
    const Farm* farm = nullptr;
    long used = 0;
    if (isChecked(Proffs) && user().activeFarmProf) {
        farm = findBy(world().farms, &Farm::profId, user().activeFarmProf);
        used = user().getUsedUserFarmPointsCount();
    } else if (isChecked(Clan) && warPage) {
        farm = findBy(world().farms, &Farm::code, world().getEnum("farm", "clanWar"));
        used = user().getClanWarUsedUserFarmPointsCount();
    }
    farmCounter->setIsVisible(farm != nullptr);
    if (!farm) return;
    constexpr engine::Rgb Free{0, 102, 0};
    const std::string& font = Gui::Default::Font::normalBold();
    farmCounter->addWidget(createLabel(farm->useCntCaption + ":", Brown, font));
    farmCounter->addWidget(createLabel(Vesko::format("%1%/%2%", used, farm->maxActivePointsCnt),
                                       used < farm->maxActivePointsCnt ? Free : Red, font));
    farmCounter->setPosition(viewport->getWidth() - 10, viewport->getHeight() - 10,
                             Place::Right | Place::Top);
}

void GUIMap::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (action == ImageSet && (sender == background || sender == foreground)) {
        ++answeredPictures;
        return showWhenLoaded();
    }
    if (action != Click) return;
    if (id == AreaId && sender->getId() != user().getAreaId())
        showTeleportByAreaId(sender->getId(), BaseUser());
    if (id == ClanMemberId) showClanMembers(sender);
    for (int i = 0; i < ToggleCount; ++i) {
        if (sender == toggles[i]) return onToggle(Toggle(i));
    }
    Showing::onWidgetAction(sender, id, action, param);
}
