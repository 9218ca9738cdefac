#include "game/screens/main/hud/button_panel.h"

#include <map>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/task_vo.h"
#include "game/screens/main/hud/goal_pointer.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

namespace Id = MainGuiEventId;

namespace {

struct Button {
    std::string picture, title, code;
    int id;
};

/// From the top.
std::vector<Button> menu() {
    return {
        {"ButtonShop.png", TRANSLATE("Магазин"), "store", Id::Store},
        {"ButtonQuests.png", TRANSLATE("Задания"), "taskslog", Id::Quests},
        {"ButtonReputation.png", TRANSLATE("Репутации"), "reputations", Id::Reputations},
        {"ButtonSpellbook.png", TRANSLATE("Заклинания"), "book", Id::Book},
        {"ButtonCollections.png", TRANSLATE("Коллекции"), "collections", Id::Collections},
        {"ButtonAuction.png", TRANSLATE("Аукцион"), "auction", Id::Auction},
        {"ButtonProfession.png", TRANSLATE("Профессии"), "professions", Id::Professions},
        {"ButtonRating.png", TRANSLATE("Рейтинги"), "ratings", Id::Ratings},
        {"ButtonClans.png", TRANSLATE("Кланы"), "clans", Id::Clans},
    };
}

/// Which button leads to what a quest asks for; 0 for none.
int buttonForGoal(const std::string& kind) {
    static const std::map<std::string, int> ids = {
        {"buyInStore", Id::Store},        {"buyInAuction", Id::Auction},
        {"craftItem", Id::Professions},   {"selectFarmProfession", Id::Professions},
        {"collectItem", Id::Collections}, {"learnSpell", Id::Book},
    };
    const auto id = ids.find(kind);
    return id == ids.end() ? 0 : id->second;
}

}  // namespace

GUIButtonPanelItem::GUIButtonPanelItem(const std::string& picture, const std::string& title,
                                       const std::string& code, int id)
    : title(title),
      code(code),
      pictureButton(GUISpriteButton::buttonWithName("static/data/gui/main_menu/" + picture)),
      captionLabel(GUILabel::labelWithString(title, Gui::Default::Font::smallGradient())),
      hintPointer(ActionPointer::actionPointer(ActionPointer::Right)) {
    setId(id);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column, -3);
    pictureButton->setDelegate(this, id);
    pictureButton->setSoundForAction(Click, "");
    addWidget(captionLabel)->addWidget(pictureButton);
    hintPointer->setIsPined(true);
    hintPointer->setPosition(-10, getHeight() / 2, Place::Right | Place::CentreY);
    hintPointer->setDelegate(this, id);
    hintPointer->setIsVisible(false);
    addWidget(hintPointer);
    refreshColor();
}

void GUIButtonPanelItem::onWidgetAction(GUIWidget*, int id, int action, int param) {
    if (action != Click) return;
    MainGUI* const screen = World::sharedInstance()->gui();
    if (screen->isInterfaceAvailable(code, title)) screen->addWidgetAction(this, id, action, param);
}

void GUIButtonPanelItem::refreshColor() {
    const bool open = World::sharedInstance()->gui()->isInterfaceAvailable(code, "");
    setItemColor(open ? engine::Rgb{} : engine::Rgb{128, 128, 255});
}

void GUIButtonPanelItem::setHilight(const TargetObjectVO& target) {
    refreshColor();
    GoalPointer::show(*hintPointer, target);
}

void GUIButtonPanelItem::removeHilight() {
    refreshColor();
    GoalPointer::hide(*hintPointer);
}

void GUIButtonPanelItem::setItemOpacity(int opacity) {
    pictureButton->setSpriteOpacity(opacity);
    captionLabel->setOpacity(opacity);
}

void GUIButtonPanelItem::setItemColor(const engine::Rgb& color) { pictureButton->setSpriteColor(color); }

GUIButtonPanel::GUIButtonPanel() {
    setScrollSpeed(200);
    for (const auto& [picture, title, code, id] : menu()) {
        addScrollItem(engine::create<GUIButtonPanelItem>(picture, title, code, id));
    }
    setWidth(getContent()->getWidth() + getClientLeft() + getClientRight());
    setScrollUp();
    follow({EvtUserEntered, EvtUserLevelChanged});
}

void GUIButtonPanel::update(float dt) {
    if (getIsOpen()) {
        fitBetweenBars();
        leadToGoal();
    }
    Showing::update(dt);
}

/// Once: the mark is set again with each news of quests and after each fight, and the player may have
/// scrolled on.
void GUIButtonPanel::leadToGoal() {
    if (known == marked) return;
    known = marked;
    setActiveItem(marked);
    setActiveItem(-1);  // else the menu would come back to it whenever its size changes
}

void GUIButtonPanel::fitBetweenBars() {
    constexpr int AboveChat = 10;
    const MainGUI& screen = *World::sharedInstance()->gui();
    const int shorter = isShortened ? getGranulatedHeight(2) - getGranulatedHeight(1) : 0;
    const int height = screen.getHeight() - screen.getChatHeight() - screen.getTopPanelHeight() - shorter;
    if (height == getHeight()) return;
    setPosition(screen.getWidth() - 1, screen.getChatHeight() + AboveChat, Place::Right | Place::Bottom);
    const int scroll = getScrollY();
    setHeight(height);
    setScrollY(scroll);
}

void GUIButtonPanel::fill() {
    for (int i = 0; i < getScrollItemsCount(); ++i)
        getContent()->getWidget<GUIButtonPanelItem>(i)->refreshColor();
}

void GUIButtonPanel::setGoalHilight(const TargetObjectVO& target) {
    const int id = buttonForGoal(target.getSubType());
    for (int i = 0; i < getScrollItemsCount(); ++i) {
        auto* const item = getContent()->getWidget<GUIButtonPanelItem>(i);
        if (item->getId() != id) continue;
        item->setHilight(target);
        marked = i;
    }
}

void GUIButtonPanel::removeGoalHilight() {
    for (int i = 0; i < getScrollItemsCount(); ++i) {
        getContent()->getWidget<GUIButtonPanelItem>(i)->removeHilight();
    }
    marked = -1;
}
