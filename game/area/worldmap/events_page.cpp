#include "game/area/worldmap/events_page.h"

#include <tuple>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/game_events.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

GUIEventsPage::GUIEventsPage(GUIPropertySheet* sheet, const boost::function<void()>& onChoose)
    : GUIMapPage("tabEvents.png", TRANSLATE("События"), sheet), rows(getList()), onChoose(onChoose) {
    follow({EvtUserEntered, EvtCalendarChanged, EvtUserLevelChanged});
}

/// What goes on comes first.
void GUIEventsPage::fill() {
    const bool onlyAvailable = user().getMapSettings("available");
    rows.show(
        user().calendar,
        [&](const CalendarItem& item, GUIEventFrame* row) -> GUIEventFrame* {
            const EventGroup* const group = world().eventGroups.get(item.id);
            if (!group || (onlyAvailable && !GUIEventFrame::availableForHero(*group))) return nullptr;
            if (!row) {
                row = engine::create<GUIEventFrame>();
                row->setDelegate(this, 0);
            }
            row->show(item);
            row->setIsChosen(item.id == chosenId);
            return row;
        },
        [](const CalendarItem& a, const CalendarItem& b) {
            return std::tuple(!a.inProgress, a.next) < std::tuple(!b.inProgress, b.next);
        });
}

AmfLongMap<long> GUIEventsPage::getEventAreas() const {
    const CalendarItem* const item = user().calendar.get(chosenId);
    return item ? item->areas : AmfLongMap<long>();
}

void GUIEventsPage::onWidgetAction(GUIWidget* sender, int, int action, int) {
    const long* const id = action == Click ? rows.keyOf(sender) : nullptr;
    if (!id) return;
    chosenId = chosenId == *id ? 0 : *id;
    for (const auto& [eventId, row] : rows) row->setIsChosen(eventId == chosenId);
    onChoose();
}

GUIEventFrame::GUIEventFrame() {
    setIsChosen(false);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
}

void GUIEventFrame::setIsChosen(bool chosen) { GUIMapPage::setupRow(this, chosen); }

void GUIEventFrame::show(const CalendarItem& item) {
    const EventGroup* const group = world().eventGroups.get(item.id);
    if (!group) return;
    groupId = item.id;
    removeAllWidgets();
    infoButton = GUISprite::spriteWithName("static/data/gui/userInfo/cellButtonInfo.png");
    infoButton->setDelegate(this, 0);
    const int width = getClientWidth() - infoButton->getWidth() - 10;
    const auto& statusColor = item.inProgress ? GUIMapPage::GreenColor : GUIMapPage::TextColor;
    status = GUIMapPage::createLine(TRANSLATE("Активно"), width, statusColor);
    beginning = item.inProgress ? 0 : item.next;
    secondsLeft = -1;
    showTimeLeft();

    GUIFrame* const texts = column(0, Place::Left | Place::Top);
    texts->setIsAutoWidth(false)->setWidth(width);
    const auto& titleColor = availableForHero(*group) ? GUIMapPage::TextColor : GUIMapPage::RedColor;
    Gui::Kit::stack(texts, {GUIMapPage::createLine(group->getTitle(), width, titleColor),
                            GUIMapPage::createLine(getLevelsString(*group), width), status});
    addWidget(texts)->addWidget(infoButton);
}

void GUIEventFrame::update(float dt) {
    showTimeLeft();
    GUIFrame::update(dt);
}

void GUIEventFrame::showTimeLeft() {
    if (!beginning) return;
    const int left = int(beginning - core::services().serverTime());
    if (std::exchange(secondsLeft, left) == left) return;
    status->setString(Vesko::format(TRANSLATE("До старта %s"), Utils::secondsToStr(left, true, 2)));
}

std::string GUIEventFrame::getLevelsString(const EventGroup& group) {
    const long from = group.getMinLevel(), to = group.getMaxLevel();
    const std::string levels = from && to ? Vesko::format("%ld-%ld", from, to)
                               : from     ? Vesko::format(TRANSLATE("с") + " %ld", from)
                               : to       ? Vesko::format(TRANSLATE("до") + " %ld", to)
                                          : TRANSLATE("все");
    return TRANSLATE("Уровни") + ": " + levels;
}

bool GUIEventFrame::availableForHero(const EventGroup& group) {
    const long level = user().getLevel();
    return group.getMinLevel() <= level && (!group.getMaxLevel() || level <= group.getMaxLevel());
}

void GUIEventFrame::onWidgetAction(GUIWidget* sender, int, int action, int) {
    const EventGroup* const group = world().eventGroups.get(groupId);
    if (action != Click || sender != infoButton || !group) return;
    World::sharedInstance()->gui()->showWebWindow(TRANSLATE("Событие"), group->getInfoUrl());
}
