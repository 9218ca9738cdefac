#include "game/screens/main/hud/top_panel.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/button.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/user_vo.h"
#include "game/screens/main/hud/battle_button.h"
#include "game/screens/main/hud/goal_pointer.h"
#include "game/screens/main/hud/opp_panel.h"
#include "game/screens/main/hud/pers_panel.h"
#include "game/screens/main/hud/top_buffs.h"
#include "game/screens/main/hud/top_indicators.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

namespace Font = Gui::Default::Font;
namespace Id = MainGuiEventId;
namespace Skin = Gui::Default::Tileset::TopPanel;

namespace {

const std::string Pictures = "static/data/gui/toppanel/";
constexpr int BelowButtons = 6;  // so that they leave the opponent's name free
constexpr engine::Rgb Gold{254, 229, 106}, Locked{128, 128, 128};

/// Reports to the main screen.
GUISpriteButton* createButton(const std::string& picture, int id) {
    GUISpriteButton* const button = GUISpriteButton::buttonWithName(Pictures + picture);
    button->setDelegate(world().gui(), id);
    return button;
}

GUIWidget* createButton(const std::string& picture, const boost::function<void()>& onClick) {
    return engine::create<Gui::Button::ActionAdapter::Widget<GUISpriteButton>>(onClick, Pictures + picture);
}

GUISpriteButton* createBankButton() {
    GUISpriteButton* const button = createButton("btn_bank.png", Id::Bank);
    GUILabel* const caption = GUILabel::labelWithString(TRANSLATE("банк"), Font::largeBold());
    caption->setColor({123, 156, 240});
    caption->setPosition(button->getWidth() - 10, button->getHeight() / 2, Place::Right | Place::CentreY);
    button->addChild(caption, 1);
    return button;
}

void addCaption(GUIWidget& button, const std::string& text) {
    GUILabel* const caption =
        GUILabel::labelWithString(text, Font::normalBold(), button.getWidth() - 4, GUIWidget::Centre);
    caption->setLineSpace(-4);
    caption->setColor({79, 50, 30});
    caption->setPosition(button.getWidth() / 2, button.getHeight() / 2, Place::Centre);
    button.addChild(caption, 1);
}

GUIFrame* createStrip(int width, const std::string& skin) {
    Tileset* const back = Tileset::tilesetWithPattern(0, skin);
    GUIFrame* const strip = GUIFrame::frame(width, back->getTilesetHeight());
    strip->addTileset(back);
    return strip;
}

GUICustomRichTextView* createStatistic(int width) {
    auto* const view = GUICustomRichTextView::customRichText({float(width), 0});
    TextDecoration look = *view->getDecoration();
    look.color = Gold;
    look.horizontal = TextDecoration::Centre;
    view->pushDecoration(look);
    view->setIsVisible(false);
    return view;
}

void openForum() {
    if (const Url* const forum = World::sharedInstance()->urls.get("forum")) {
        world().gui()->showWebWindow(TRANSLATE("Форум"), forum->url);
    }
}

void confirmExit() {
    const std::string question = TRANSLATE(
        "Вы действительно хотите выйти из игры?\nПосле выхода Ваш персонаж будет оставаться\nв игре "
        "еще %s сек.");
    world().gui()->showAlert(TRANSLATE("Выход из игры"),
                             Vesko::format(question, World::sharedInstance()->getSettings().offlineDelay),
                             {{TRANSLATE("Выход"), "Green", Id::Relogin}, {TRANSLATE("Отмена"), "Red"}});
}

}  // namespace

GUITopMoney::GUITopMoney(bool real) : isReal(real), amount(GUIMoney::createMoneyWithSize(true)) {
    Tileset* const back = Tileset::tilesetWithPattern(0, real ? Skin::backReal() : Skin::backMoney());
    setHeight(back->getTilesetHeight());
    addTileset(back);
    GUISpriteButton* const plus = real ? createButton("top_plus_blue.png", Id::RealMoney)
                                       : createButton("top_plus_green.png", Id::GameMoney);
    plus->setIsPined(true);
    plus->setPosition(0, getHeight() / 2 - 2, Place::Centre);
    const int margin = plus->getWidth() / 2 + 4;
    setLayout(Row)->setIsAutoWidth(true)->setClientMargin(margin, 0, real ? 4 : margin, 0);
    addWidget(plus, 2)->addWidget(amount, 1);
}

void GUITopMoney::setValue(long value) {
    const int shown = int(std::max(value, 0L));
    isReal ? amount->setReal(shown) : amount->setMoney(shown, true);
}

GUITopArea::GUITopArea() : areaName(GUILabel::labelWithString("", Font::normalBold())) {
    setLayout(Row, 8)->setIsAutoWidth(true)->setIsAutoHeight(true);
    GUILabel* const caption =
        GUILabel::labelWithString(TRANSLATE("Ваше местоположение") + ":", Font::normalBold());
    caption->setColor({177, 144, 106});
    areaName->setColor(Gold);
    addWidget(caption)->addWidget(areaName);
    setDelegate(world().gui(), Id::Map);
}

void GUITopArea::refresh() {
    const Area* const area = World::sharedInstance()->user()->getArea();
    areaName->setString(area ? area->title : "");
}

GUITopPanel::GUITopPanel() {
    setWidth(world().gui()->getWidth());
    setPosition(0, world().gui()->getHeight() - 1, Place::Top | Place::Left);
    setIsAutoHeight(true)->setLayout(Column);
    setIsTransparent(true);
    GUIFrame* const top = createTopStrip();
    GUIFrame* const middle = createMiddleStrip();
    buffsPanel = engine::create<GUITopBuffsPanel>(getClientWidth());
    addWidget(buffsPanel)->addWidget(middle)->addWidget(top);
    addWing(top->getHeight());
    GUITopPanel::setFightMode(false);
    follow({EvtUserEntered, EvtUserLevelChanged, EvtUserMoneyChanged, EvtUserAreaChanged});
    follow(*FightModel::shared(), {EvtFightStatsChanged});
}

GUIFrame* GUITopPanel::createTopStrip() {
    GUIFrame* const strip = createStrip(getClientWidth(), Skin::topBackground());
    const int height = strip->getHeight() - 1;
    persPanel = engine::create<GUIPersPanel>();
    persPanel->setPosition(0, height, Place::Top | Place::Left);
    oppPanel = engine::create<GUIOppPanel>();
    oppPanel->setPosition(strip->getWidth() - 1, height - BelowButtons, Place::Top | Place::Right);
    oppPanel->close();

    indicators = engine::create<GUITopIndicators>();
    money = engine::create<GUITopMoney>(false);
    moneyReal = engine::create<GUITopMoney>(true);
    buttons = {createBankButton(), createButton("btn_portal.png", openForum),
               createButton("btn_settings.png", Id::Settings), createButton("btn_logout.png", confirmExit)};
    GUIFrame* const row = GUIFrame::frame(strip->getClientWidth(), strip->getClientHeight());
    row->setLayout(Row)->setLayoutAnchor(Place::Left | Place::CentreY);
    row->addWidget(indicators)->addWidget(money)->addWidget(moneyReal);
    for (GUIWidget* button : buttons) row->addWidget(button);
    strip->addWidget(persPanel)->addWidget(oppPanel)->addWidget(row);
    return strip;
}

GUIFrame* GUITopPanel::createMiddleStrip() {
    GUIFrame* const strip = createStrip(getClientWidth(), Skin::middleBackground());
    strip->setLayout(Row)->setLayoutAnchor(Place::CentreX | Place::Bottom)->setClientMargin(0, 2, 0, 0);
    topArea = engine::create<GUITopArea>();
    damageView = createStatistic(strip->getClientWidth() / 6);
    killsView = createStatistic(strip->getClientWidth() / 6);
    strip->addWidget(topArea)->addWidget(damageView)->addWidget(killsView);
    return strip;
}

void GUITopPanel::addWing(int below) {
    GUISprite* const back = GUISprite::spriteWithName(Pictures + "right_wing.png");
    back->setIsPined(true);
    wing = GUIFrame::frame(back->getWidth(), back->getHeight());
    wing->setLayout(Row)->setLayoutAnchor(Place::Right | Place::CentreY);
    wing->setIsPined(true);
    wing->setPosition(getWidth() - 1, getHeight() - 1 - below, Place::Top | Place::Right);

    battleButton = engine::create<GUIBattleButton>();
    battleButton->setClientMargin(0, 1, 0, 0);
    battleButton->setDelegate(this, Id::Arena);
    GUISpriteButton* const fights = createButton("btn_fights.png", Id::AreaFights);
    addCaption(*fights, TRANSLATE("Бои в локации"));
    goalPointer = ActionPointer::actionPointer(ActionPointer::Right);
    goalPointer->setIsPined(true);
    goalPointer->setPosition(-10, wing->getHeight() / 2, Place::Right | Place::CentreY);
    goalPointer->setDelegate(this, Id::Arena);
    goalPointer->setIsVisible(false);
    wing->addWidget(back)->addWidget(battleButton)->addWidget(fights)->addWidget(goalPointer, 10);
    addWidget(wing);
}

GUIBuffFrame* GUITopPanel::getEffIcons(bool own) const { return buffsPanel->getEffIcons(own); }

void GUITopPanel::setPersBuffsVisible(bool visible) {
    buffsPanel->setPersBuffsVisible(visible);
    persPanel->setHideMountPanel(!visible);
}

void GUITopPanel::fill() {
    const UserVO& user = *World::sharedInstance()->user();
    topArea->refresh();
    money->setValue(user.gameCoins);
    moneyReal->setValue(user.realCoins);
    showFightStats();
    resizeIndicators();
    refreshButtonsColor();
}

void GUITopPanel::setFightMode(bool fight) {
    fightMode = fight;
    buffsPanel->setFightMode(fight);
    wing->setIsHidden(fight);
    topArea->setIsVisible(!fight);
    showFightStats();
    resizeIndicators();
}

void GUITopPanel::showFightStats() {
    const FightModel& fight = *FightModel::shared();
    damageView->setIsVisible(fightMode);
    killsView->setIsVisible(fightMode && fight.getPvp());
    if (!fight.inFight()) return;
    const auto show = [](GUICustomRichTextView* view, const std::string& what, long number) {
        view->setText(what + ": {sys " + std::to_string(number) + ", 0xFDA00A}");
    };
    show(damageView, TRANSLATE("Нанесено урона"), fight.getFullDamage());
    show(killsView, TRANSLATE("Убито игроков"), fight.getKilledUsers());
}

/// They take what the rest of the strip leaves. In a fight the opponent's portrait needs some of it.
void GUITopPanel::resizeIndicators() {
    constexpr int OpponentWidth = 100;
    int width = getWidth() - money->getWidth() - moneyReal->getWidth() - (fightMode ? OpponentWidth : 0);
    for (const GUIWidget* button : buttons) width -= button->getWidth();
    indicators->resizeWidth(width);
}

void GUITopPanel::refreshButtonsColor() {
    battleButton->setColor(world().gui()->isInterfaceAvailable("battles", "") ? engine::Rgb{} : Locked);
}

void GUITopPanel::setGoalHilight(const TargetObjectVO& target) {
    refreshButtonsColor();
    GoalPointer::show(*goalPointer, target);
}

void GUITopPanel::removeGoalHilight() { GoalPointer::hide(*goalPointer); }

void GUITopPanel::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (action != Click || id != Id::Arena) return;
    if (world().gui()->isInterfaceAvailable("battles", TRANSLATE("Сражения"))) {
        world().gui()->addWidgetAction(sender, id, action, param);
    }
}
