#include "game/screens/main/hud/bottom_panel.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/progress_indicator.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/hud/goal_pointer.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/items/cells/belt_progress.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"
#include "game/windows/items/item_place.h"

namespace Id = MainGuiEventId;
namespace Font = Gui::Default::Font;

namespace {

const std::string Pictures = "static/data/gui/bottom/";
const std::string CellPicture = Pictures + "bottom_cell.png";
constexpr engine::Rgb Locked{128, 128, 128};
constexpr int AboveBar = 3;  // begin the loads of the belts

int endOf(const GUIWidget& widget) { return widget.getLeft() + widget.getWidth(); }

}  // namespace

GUIBagButton::GUIBagButton()
    : green(addGauge("", "_green", {0, 102, 0})), red(addGauge("_red", "_red", {177, 0, 0})) {
    setLayout(Column)->setIsAutoWidth(true)->setIsAutoHeight(true);
    red.indicator->setIsVisible(false);
}

GUIBagButton::Gauge GUIBagButton::addGauge(const std::string& suffix, const std::string& tickerSuffix,
                                           const engine::Rgb& fill) {
    const std::string folder = "static/data/gui/bagbutton/bottom_btn_bag";
    const std::string empty = "static/data/gui/loader/loader_empty.png";
    const Gauge gauge{engine::create<GUIProgressIndicator>(),
                      GUISprite::spriteWithName(folder + "_ticker" + tickerSuffix + ".png"),
                      GUILabel::labelWithString("", Font::smallGradient())};
    gauge.indicator->init(empty, empty, folder + suffix + ".png", fill);
    gauge.indicator->staticMode = true;
    gauge.ticker->setPosition(gauge.indicator->getWidth() / 2, gauge.indicator->getHeight(), Place::Centre);
    gauge.indicator->addChild(gauge.ticker, 10);
    gauge.label->setPosition(gauge.ticker->getWidth() / 2, gauge.ticker->getHeight() / 2, Place::Centre);
    gauge.ticker->addChild(gauge.label, 20);
    addWidget(gauge.indicator);
    return gauge;
}

void GUIBagButton::refresh() {
    const long used = user().bag.getTotalCellWeight("bag"), room = user().getSkill("bagSize");
    const bool isFull = used > 0 && used >= room;
    const Gauge& shown = isFull ? red : green;
    green.indicator->setIsVisible(!isFull);
    red.indicator->setIsVisible(isFull);
    shown.indicator->setProgress(isFull ? 1.f : room > 0 ? float(used) / float(room) : 0.f);
    shown.label->setString(std::to_string(used) + "/" + std::to_string(room));
}

void GUIBagButton::showActiveTicker(bool show) {
    green.ticker->setIsVisible(show);
    red.ticker->setIsVisible(show);
}

void GUIBagButton::setColor(const engine::Rgb& value) {
    color = value;
    updateColors();
}

void GUIBagButton::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    updateColors();
}

void GUIBagButton::updateColors() {
    const auto shade = [this](int part) { return uint8_t(getIsTouched() ? part * 2 / 3 : part); };
    for (const Gauge& gauge : {green, red}) {
        gauge.indicator->setColor({shade(color.r), shade(color.g), shade(color.b)});
    }
}

GUIBeltSwitcher::GUIBeltSwitcher()
    : GUISpriteButton(Pictures + "bottom_bar_switcher.png"),
      firstSelected(addMark("I_selected", 1, Place::CentreX | Place::Bottom)),
      firstUnselected(addMark("I_unselected", 1, Place::CentreX | Place::Bottom)),
      secondSelected(addMark("II_selected", -1, Place::CentreX | Place::Top)),
      secondUnselected(addMark("II_unselected", -1, Place::CentreX | Place::Top)) {}

GUISprite* GUIBeltSwitcher::addMark(const std::string& name, int offset, int placeFlags) {
    GUISprite* const mark = GUISprite::spriteWithName(Pictures + "button_" + name + ".png");
    mark->setPosition(getWidth() / 2, getHeight() / 2 + offset, placeFlags);
    addChild(mark, 2);
    return mark;
}

void GUIBeltSwitcher::switchBelt(const std::string& belt) {
    if (belt != "belt" && belt != "belt2") return;
    const bool isFirst = belt == "belt";
    firstSelected->setIsVisible(isFirst);
    firstUnselected->setIsVisible(!isFirst);
    secondSelected->setIsVisible(!isFirst);
    secondUnselected->setIsVisible(isFirst);
}

// The bar

GUIBottomPanel::GUIBottomPanel() {
    setIsTransparent(false);
    GUISprite* const back = GUISprite::spriteWithName(Pictures + "bottom_back.png");
    setWidthAndHeight(world().gui()->getWidth(), back->getHeight());
    if (back->getWidth() > 0) back->setSpriteScaleX(float(getWidth()) / float(back->getWidth()));
    back->setPosition(0, 0, Place::BottomLeft);
    addChild(back);
    addMapButton();
    addBagButton();
    addZones();
    fightNews.onNews = [this](Evt, const EventParams&) { refreshFightState(); };
    for (const Evt evt : {EvtFightBeltChanged, EvtFightStateApplied, EvtFightUpdated, EvtFightFinished}) {
        FightModel::shared()->addEventListener(evt, fightNews.weakFromThis());
    }
    follow({EvtUserEntered, EvtUserLevelChanged, EvtCustomSettingsLoaded, EvtItemChanged, EvtItemDropped,
            EvtBagChanged, EvtUserAttrsChanged, EvtBeltChanged, EvtShortcutsChanged, EvtAutochargeChanged,
            EvtFarmPointsChanged, EvtFarmPointUpdated, EvtAreaFarmPointUpdated});
}

void GUIBottomPanel::addMapButton() {
    mapButton = GUISpriteButton::buttonWithName(Pictures + "bottom_btn_map.png");
    mapButton->setDelegate(this, Id::Map);
    mapButton->setSoundForAction(Click, "");
    mapButton->setIsColored(true);
    mapFrame = GUIFrame::row();
    mapFrame->addWidget(mapButton);
    mapFrame->setPosition(0, getHeight() / 2, Place::Left | Place::CentreY);
    addWidget(mapFrame, 4);
}

void GUIBottomPanel::addBagButton() {
    bagButton = engine::create<GUIBagButton>();
    bagButton->setPosition(getWidth() - 1, getHeight() / 2, Place::Right | Place::CentreY);
    bagButton->setDelegate(this, Id::Bag);
    bagButton->setSoundForAction(Click, "");
    addWidget(bagButton, 4);

    goalPointer = ActionPointer::actionPointer(ActionPointer::Right);
    goalPointer->setPosition(getWidth() - bagButton->getWidth() - 10, getHeight() / 2,
                             Place::Right | Place::CentreY);
    goalPointer->setDelegate(this, Id::Bag);
    goalPointer->setIsVisible(false);
    addWidget(goalPointer, 10);
}

void GUIBottomPanel::addZones() {
    const GUISprite* const cell = GUISprite::spriteWithName(CellPicture);
    cellWidth = std::max(cell->getWidth(), 1);
    cellHeight = cell->getHeight();

    beltSwitcher = engine::create<GUIBeltSwitcher>();
    beltSwitcher->setDelegate(world().gui(), Id::SwitchBelt);
    beltSwitcher->setIsVisible(false);
    addWidget(beltSwitcher, 5);
    leftSlider = createSlider();
    leftSlider->setPosition(getWidth() / 3 + cellWidth, getHeight() / 2, Place::Centre);
    rightSlider = createSlider();
    rightSlider->setPosition(leftSlider->getLeft() + leftSlider->getWidth() / 2 + 2 * cellWidth,
                             getHeight() / 2, Place::Centre);
    rightSlider->setIsVisible(false);

    beltCells = createCells(user().getCurrentBelt());
    moroksBeltCells = createCells(ItemPlace::MoroksBelt);
    moroksBeltCells->setIsVisible(false);
    shortcutCells = createCells(ItemPlace::LinkedCells);
    beltProgress = GUIBeltProgress::beltProgress();
    moroksBeltProgress = GUIBeltProgress::beltProgress();
    moroksBeltProgress->setIsVisible(false);
    addWidget(beltProgress, 1)->addWidget(moroksBeltProgress, 1);
    layoutZones();
}

GUISpriteButton* GUIBottomPanel::createSlider() {
    GUISpriteButton* const slider = GUISpriteButton::buttonWithName(Pictures + "bottom_slider.png");
    slider->setDelegate(this, 0);
    slider->setIsMovableX(true);
    addWidget(slider, 5);
    return slider;
}

GUIItemCells* GUIBottomPanel::createCells(const std::string& place) {
    constexpr int Most = 24;
    GUIItemCells* const cells = GUIItemCells::createItemCells(CellPicture, Most, 1, place);
    cells->setIsClipChildren(true, false);
    addWidget(cells, 2);
    return cells;
}

int GUIBottomPanel::getFullHeight() const { return getHeight() + AboveBar + beltProgress->getHeight(); }

// What it shows

void GUIBottomPanel::fill() {
    refreshBelts();
    refreshShortcuts();
    refreshFightState();
    refreshButtonsColor();
    bagButton->refresh();
    setExclamationValue(user().getActiveUserFarmPointsCount());
}

void GUIBottomPanel::refreshBelts() {
    const long moroksSize = user().getSkill("moroksBeltSize");
    for (GUIWidget* widget :
         std::initializer_list<GUIWidget*>{moroksBeltCells, rightSlider, moroksBeltProgress})
        widget->setIsVisible(moroksSize >= 1);
    beltSwitcher->setIsVisible(long(user().getAttr("addBelt")) != 0);
    beltSwitcher->switchBelt(user().getCurrentBelt());

    if (beltCells->getPlace() != user().getCurrentBelt()) beltCells->setPlace(user().getCurrentBelt());
    for (GUIItemCells* const cells : {beltCells, moroksBeltCells}) {
        cells->refreshWithBagFilter(ItemFilter::AllItems, 0, {});
    }
    beltProgress->refreshBeltProgress(int(beltCells->getTotalWeight()), int(user().getSkill("beltSize")));
    moroksBeltProgress->refreshBeltProgress(int(moroksBeltCells->getTotalWeight()), int(moroksSize));
    layoutZones();
}

void GUIBottomPanel::refreshShortcuts() {
    shortcutCells->clearCells();
    for (const long itemTplId : user().linkedArticles) {
        const ItemData* const item = user().bag.getItemDataByItemTplId(itemTplId, "bag");
        if (item) shortcutCells->setItem(*item, int(item->getPlaceCount("bag")));
    }
    shortcutCells->refreshAutocharge();
}

/// Once the player has used something from a belt in a fight, he keeps that belt.
void GUIBottomPanel::refreshFightState() {
    const FightModel& fight = *FightModel::shared();
    const auto self = fight.inFight() ? fight.getSelfInfo() : nullptr;
    beltSwitcher->setIsEnabled(!self || self->getActiveBeltSrcType() == 0);
    for (GUIItemCells* const cells : {beltCells, moroksBeltCells, shortcutCells}) cells->updateEnableState();
}

void GUIBottomPanel::setExclamationValue(long count) {
    if (exclamationFrame) exclamationFrame->setIsVisible(count >= 1);
    if (count < 1) return;
    if (!exclamationFrame) {
        GUISprite* const circle = GUISprite::spriteWithName("static/data/gui/map/exclmCircle.png");
        exclamationFrame = GUIFrame::frame(circle->getWidth(), circle->getHeight());
        exclamationLabel = GUILabel::labelWithString("", Font::largeBold());
        circle->setPosition(0, 0, Place::BottomLeft);
        exclamationLabel->setPosition(circle->getWidth() / 2, circle->getHeight() / 2 + 1, Place::Centre);
        exclamationFrame->addWidget(circle)->addWidget(exclamationLabel);
        exclamationFrame->setIsPined(true);
        exclamationFrame->setPosition(mapFrame->getWidth() - 15, mapFrame->getHeight() - 15, Place::Centre);
        mapFrame->addWidget(exclamationFrame, 10);
    }
    exclamationLabel->setString(std::to_string(count));
}

void GUIBottomPanel::refreshButtonsColor() {
    const auto colorOf = [](const char* code) {
        return world().gui()->isInterfaceAvailable(code, "") ? engine::Rgb{} : Locked;
    };
    mapButton->setSpriteColor(colorOf("map"));
    bagButton->setColor(colorOf("bag"));
}

void GUIBottomPanel::setGoalHilight(const TargetObjectVO& target) {
    refreshButtonsColor();
    GoalPointer::show(*goalPointer, target);
}

void GUIBottomPanel::removeGoalHilight() { GoalPointer::hide(*goalPointer); }

void GUIBottomPanel::setFightMode(bool fight) {
    beltProgress->setIsHidden(fight);
    moroksBeltProgress->setIsHidden(fight);
    bagButton->showActiveTicker(!fight);
    refresh();
}

// The room of belts and shortcuts

void GUIBottomPanel::onNews(Evt evt, const EventParams& params) {
    if (evt == EvtCustomSettingsLoaded &&
        eventParam<std::string>(params, "key") == "bottomPanelSettingsMobile")
        restoreSettings();
    if (evt == EvtBeltChanged) storeBelt(eventParam<std::string>(params, "belt"));
}

void GUIBottomPanel::storeBelt(const std::string& belt) {
    const core::Amf* const stored = user().bottomPanelSettings.find("belt");
    if (!stored || std::string(*stored) != belt) user().saveBeltSettings(belt);
}

/// The player may have chosen just one of them.
void GUIBottomPanel::restoreSettings() {
    const core::Amf& settings = user().bottomPanelSettings;
    if (const core::Amf* const belt = settings.find("belt")) user().setActiveBelt(*belt);
    const core::Amf* const left = settings.find("sliderLeftX");
    const core::Amf* const right = settings.find("sliderRightX");
    if (!left || !right) return;
    leftSlider->setPosition(int(long(*left)), getHeight() / 2, Place::Left | Place::CentreY);
    rightSlider->setPosition(int(long(*right)), getHeight() / 2, Place::Left | Place::CentreY);
    layoutZones();
}

/// Each zone keeps room for a cell.
void GUIBottomPanel::layoutZones() {
    const bool isLeftHeld = leftSlider->getIsTouched(), isHeld = isLeftHeld || rightSlider->getIsTouched();
    const int slider = leftSlider->getWidth(), least = cellWidth + slider;
    const bool hasTwoBelts = rightSlider->getIsVisible();
    const int middle = getHeight() / 2, end = getWidth() - bagButton->getWidth();
    beltSwitcher->setPosition(mapButton->getWidth(), middle, Place::Left | Place::CentreY);
    const int begin = beltSwitcher->getIsVisible() ? endOf(*beltSwitcher) : mapButton->getWidth();

    const auto place = [&](GUIWidget* button, int from, int most) {
        int room = std::clamp(button->getLeft() - from, cellWidth, std::max(most - from, cellWidth));
        if (!isHeld) {
            const int nearest = (room + cellWidth / 2) / cellWidth * cellWidth;
            room = nearest > most - from && nearest > cellWidth ? nearest - cellWidth : nearest;
        }
        button->setPosition(from + room, middle, Place::Left | Place::CentreY);
        return from + room + slider;
    };
    int most = end - (hasTwoBelts ? 2 : 1) * least;
    if (isLeftHeld && hasTwoBelts) most = rightSlider->getLeft() - least;
    int shortcuts = place(leftSlider, begin, most);
    placeZone(beltCells, beltProgress, begin, leftSlider->getLeft());
    if (hasTwoBelts) {
        const int second = shortcuts;
        shortcuts = place(rightSlider, second, end - least);
        placeZone(moroksBeltCells, moroksBeltProgress, second, rightSlider->getLeft());
    }
    placeZone(shortcutCells, nullptr, shortcuts, end);
}

void GUIBottomPanel::placeZone(GUIItemCells* cells, GUIBeltProgress* load, int left, int right) {
    cells->setWidthAndHeight(right - left, cellHeight);
    cells->setPosition(left, getHeight() / 2, Place::Left | Place::CentreY);
    // The others needn't be drawn.
    int begin = -cellWidth;
    for (GUIWidget* const cell : cells->getCells()) cell->setIsVisible((begin += cellWidth) < right - left);
    if (!load) return;
    load->setPosition(left, getHeight() + AboveBar, Place::BottomLeft);
    load->setLength(float(right - left));
}

void GUIBottomPanel::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (sender == leftSlider || sender == rightSlider) {
        if (action == Drag || action == TouchEnded) layoutZones();
        if (action != TouchEnded) return;
        return user().saveSlidersSettings(leftSlider->getLeft(), rightSlider->getLeft());
    }
    if (action != Click) return;
    if (id == Id::Map && !world().gui()->isInterfaceAvailable("map", TRANSLATE("Карта"))) return;
    world().gui()->addWidgetAction(sender, id, action, param);
}
