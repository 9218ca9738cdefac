#include "game/windows/character/notices/levelup_window.h"

#include <algorithm>
#include <vector>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/faction.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/levels.h"
#include "game/data/npcs.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/notices/notice_parts.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Width = 665, NpcRoom = 150, ItemsHeight = 180, IconSize = 56, TopBand = 30;
/// What ribbon, borders and button take of the screen.
constexpr int Surroundings = 150;
/// On a lower screen the NPC's head would be cut off.
constexpr int NpcScreen = 760;

std::string marked(long level) { return "{sys " + std::to_string(level) + ", #47610e}"; }

GUIFrame* createBlock(int width) {
    GUIFrame* const block = GUIFrame::frame(width, 0);
    block->setIsAutoHeight(true)->setClientMargin(IconSize / 2, 0, 0, 4);
    block->setLayout(GUIFrame::Column);
    return block;
}

/// The icon stands on the left end of the band.
void addBand(GUIFrame& block, GUISprite* icon, std::initializer_list<GUIWidget*> content) {
    GUIFrame* const band = GUIFrame::frame(block.getClientWidth(), 0);
    band->setIsAutoHeight(true)->setClientMargin(IconSize / 2 + 8, 0, 0, 0);
    band->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(GUIFrame::Row);
    band->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel10"));
    for (GUIWidget* const widget : content) band->addWidget(widget);
    const int height = std::max(band->getHeight(), IconSize);
    band->setIsAutoHeight(false)->setHeight(height);
    icon->setIsPined(true);
    icon->setPosition(0, height / 2, Place::Centre);
    band->addWidget(icon, 1);
    block.addWidget(band);
}

}  // namespace

Gui::Levelup::Window::Window() : GUIWindow2(Titled) {
    setDelaydOpenAfterFight(true);
    setClientMargin(getClientLeft(), getClientBottom(), getClientRight(), getClientTop() - TopBand);
    setSoundForAction(Opened, "vesko_level_up.mp3");
    setIsCloseButton(false);
    setWidth(Width);
    setLayoutAnchor(Place::CentreX | Place::Top)->setIsAutoHeight(true)->setLayout(Column);
    news.onNews = [this](Evt, const EventParams& params) {
        const long level = eventParam<long>(params, "level");
        if (!eventParam<bool>(params, "levelUp") || !world().getLevelByLevel(level)) return;
        gained = level;
        open();
    };
    Model::sharedInstance()->addEventListener(EvtUserLevelChanged, news.weakFromThis());
}

void Gui::Levelup::Window::open() {
    expected = true;
    GUIWindow2::open();
}

void Gui::Levelup::Window::onOpen() {
    clear();
    const Level* level = world().getLevelByLevel(World::sharedInstance()->user()->getLevel());
    if (!level) level = world().getLevelByLevel(gained);
    if (!level) return close();
    setupWidgets(*level);
    GUIWindow2::onOpen();
}

void Gui::Levelup::Window::onClose() {
    GUIWindow2::onClose();
    expected = false;
    clear();
    if (MainGUI* const screen = World::sharedInstance()->gui()) screen->checkTaskCache();
}

void Gui::Levelup::Window::clear() {
    if (content) removeWidget(content, true, true);
    content = nullptr;
}

void Gui::Levelup::Window::setupWidgets(const Level& level) {
    content = GUIFrame::frame(getClientWidth(), 0);
    content->setIsAutoHeight(true)->setClientMargin(0, 10, 0, 0);
    content->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);

    GUIFrame* const news = GUIFrame::frame(content->getClientWidth(), 0);
    news->setIsAutoHeight(true)->setClientMargin(10, 10, 0, 70);
    news->setLayoutAnchor(Place::Right | Place::Top)->setLayout(Column);
    news->addWidget(createItems(level, news->getClientWidth() - NpcRoom));
    const int screenHeight = int(World::sharedInstance()->gui()->getHeight());
    const int room = screenHeight - news->getHeight() - Surroundings;
    GUIFrame* const table = createInfoTable(level, room);
    content->addWidget(table, 5);
    content->addWidget(
        GUISeparator::createWithImage("static/data/gui/panels/defaultH.png", content->getWidth() + 4, false),
        4);
    content->addWidget(news, 1);

    const bool rozed = isRozed(World::sharedInstance()->user()->getKind());
    const Npc* const npc = world().npcs.get(rozed ? level.rozedNpc : level.zuvedNpc);
    GUISprite* const picture = GUILazySprite::lazySprite(npc ? npc->picture : "");
    if (screenHeight < NpcScreen) picture->setSpriteScale(0.75f);
    picture->setIsPined(true);
    content->addWidget(picture, 3);
    picture->setPosition(NpcRoom + 10, news->getBottom(), Place::Right | Place::Bottom);
    addDecor();
    addWidget(content);
    setPositionToWinCenter(this, Place::Centre);
}

GUIFrame* Gui::Levelup::Window::createItems(const Level& level, int width) const {
    const std::string text =
        Vesko::format(TRANSLATE("Теперь Вам доступны предметы %s уровня!"), marked(level.level));
    GUIFrame* const header =
        Notices::createHeader(text, Notices::createLink(TRANSLATE("Уровни игрока"), level.link), width - 10);
    header->setClientMargin(0, 5, 0, 0);
    GUIFrame* const column = GUIFrame::frame(width, 0);
    column->setIsAutoHeight(true)->setLayout(Column);
    stack(column, {header, Notices::createItemPacks(level.items, width, ItemsHeight)});
    return column;
}

/// Its blocks scroll where the screen is too low for them; the button below can always be reached.
GUIFrame* Gui::Levelup::Window::createInfoTable(const Level& level, int room) {
    std::vector<const LevelInfo*> infos;
    for (const auto& [id, info] : world().levelsInfo) {
        if (info.level == level.level) infos.push_back(&info);
    }
    std::ranges::stable_sort(infos, {}, &LevelInfo::order);

    GUIFrame* const table = GUIFrame::frame(getClientWidth(), 0);
    table->setIsAutoHeight(true)->setClientMargin(10, 0, 10, 10);
    table->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column, 10);
    GUIFrame* const blocks = GUIFrame::frame(table->getClientWidth() - 20, 0);
    blocks->setIsAutoHeight(true)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Block);
    const int full = blocks->getClientWidth(), half = full / 2 - 1;
    const bool isHalf = infos.size() % 2;
    blocks->addWidget(createMoneyBlock(level, isHalf ? half : full, isHalf));
    for (const LevelInfo* const info : infos) blocks->addWidget(createInfoBlock(*info, half));

    auto* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(table->getClientWidth(), std::min(blocks->getHeight(), std::max(room, IconSize)));
    list->addListItem(blocks);
    ThinButton* const next = createGreenButton(TRANSLATE("Продолжить"), [this] { close(); });
    stack(table, {list, next});
    return table;
}

GUIFrame* Gui::Levelup::Window::createMoneyBlock(const Level& level, int width, bool isHalf) const {
    GUIFrame* const block = createBlock(width);
    GUIMoney* const money = GUIMoney::createMoneyWithSize(!isHalf);
    money->setMoney(int(level.money), true);
    const std::string text = isHalf
                                 ? TRANSLATE("Вы получаете в награду") + ":"
                                 : Vesko::format(TRANSLATE("За достижение %s уровня Вы получаете в награду"),
                                                 marked(level.level)) +
                                       " ";
    addBand(*block, GUISprite::spriteWithName("static/data/gui/moneyAwardIcon.png"),
            {Notices::createLine(text, isHalf ? Font::normal() : Font::large(), Brown), money});
    return block;
}

GUIFrame* Gui::Levelup::Window::createInfoBlock(const LevelInfo& info, int width) const {
    GUIFrame* const block = createBlock(width);
    auto* const text =
        GUICustomRichTextView::customRichText({block->getClientWidth() - IconSize / 2 - 16, 0});
    text->pushDecoration({false, Font::normal(), Brown});
    text->setText(info.text);
    GUISprite* const icon = GUILazySprite::lazySprite(info.icon);
    addBand(*block, icon, {text});
    return block;
}

void Gui::Levelup::Window::addDecor() {
    GUISprite* const ribbon = GUISprite::spriteWithName("static/data/gui/quests/ribbonWideRed.png");
    GUISprite* const title = GUISprite::spriteWithName(world().localizedResource("gui/levelUp.png"));
    int depth = 2;
    for (GUISprite* const decor : {ribbon, title}) {
        decor->setIsPined(true);
        decor->setPosition(content->getWidth() / 2, content->getHeight() + (decor == ribbon ? 35 : 20),
                           Place::CentreX | Place::Top);
        content->addWidget(decor, depth++);
    }
}
