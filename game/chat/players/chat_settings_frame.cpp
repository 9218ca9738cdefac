/*
 * Builds the form in which the player chooses whom a user list shows, and hands the choice to that
 * list. The fields start from the list's current filter; saving or resetting applies a filter, has
 * the list store it and closes the popup. The form watches the list through a weak pointer and
 * closes when the list is gone.
 */
#include "game/chat/players/chat_settings_frame.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/parts.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/item_filters.h"

using namespace Gui::Kit;
namespace Button = Gui::Default::Button::Detail;

namespace {

void closeFilters() { World::sharedInstance()->gui()->getChatFilterPopup()->close(); }

}  // namespace

GUIChatSettingsFrame* GUIChatSettingsFrame::createFilter(GUIChatUsersList* list) {
    return engine::create<GUIChatSettingsFrame>(list);
}

GUIChatSettingsFrame::GUIChatSettingsFrame(GUIChatUsersList* list) : list(list), listWidget(list->getWeak()) {
    const bool isNear = list->getTabType() == GUIChatUsersList::Near;
    const GUIChatUsersList::Filter filter = list->getFilter();
    check = Button::createThinCheckboxFrame(
        Button::thinButtonNormalTilesetPatternName(), Button::thinButtonPressedTilesetPatternName(),
        Button::checkImageFileName(), Button::checkImageBackNormalFileName(),
        isNear ? TRANSLATE("Только травмированные") : TRANSLATE("Отображать вне игры"));
    // One checkbox serves both kinds of list: injured players for those nearby, offline ones
    // elsewhere.
    check->setIsChecked(isNear ? filter.injuredOnly : filter.showOffline);
    if (isNear) {
        // Made only for the players nearby. Whether levels is null later tells getChosen and save
        // which kind of list they deal with.
        levels = GUIFilterLevel::filterLevel(nullptr);
        levels->setTextLabel(TRANSLATE("Уровни от/до"));
        levels->setMinLevel(filter.levelFrom);
        levels->setMaxLevel(filter.levelTo);
    }
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(5, 5, 5, 5);
    setLayoutAnchor(Place::Centre)->setLayout(Column, 10);
    GUIFrame* const buttons = row(5);
    buttons->addWidget(createGreenButton(TRANSLATE("Сохранить"), [this] { save(getChosen()); }))
        ->addWidget(createYellowButton(TRANSLATE("Отменить"), closeFilters))
        ->addWidget(
            createYellowButton(TRANSLATE("Сбросить"), [this] { save(this->list->getDefaultFilter()); }));
    stack(this, {levels, check, buttons});
}

void GUIChatSettingsFrame::update(float dt) {
    GUIFrame::update(dt);
    if (listWidget.expired()) closeFilters();
}

GUIChatUsersList::Filter GUIChatSettingsFrame::getChosen() const {
    // Only showOffline counts here, since save passes nothing else on for such a list. Nearby,
    // levels 3 to 7 with the box checked give {3, 7, true}.
    if (!levels) return {.levelTo = 0, .showOffline = check->getIsChecked()};
    return {levels->getMinLevel(), levels->getMaxLevel(), check->getIsChecked()};
}

void GUIChatSettingsFrame::save(const GUIChatUsersList::Filter& filter) {
    // list is a plain pointer, so it may be used only after this test.
    if (listWidget.expired()) return;
    if (levels)
        list->filteredByLevelsAndInjured(filter.levelFrom, filter.levelTo, filter.injuredOnly);
    else
        list->filteredByOffline(filter.showOffline);
    // Must follow the filtering, so that the list stores the new filter and not the former one.
    list->saveFilterSettings();
    closeFilters();
}
