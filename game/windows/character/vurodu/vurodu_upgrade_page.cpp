#include "game/windows/character/vurodu/vurodu_upgrade_page.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/data/find.h"
#include "game/data/spells.h"
#include "game/data/vurodu.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/net/request.h"
#include "game/windows/character/stats_table_view.h"
#include "game/windows/character/usable_button.h"
#include "game/windows/items/cells/cell_for_collections.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Green{0, 102, 0}, Gold{255, 187, 2};
constexpr int LineDepth = 30;
const std::string BigCell = "static/data/gui/userInfo/cellBig.png";

/// The item that a dragon of this kind is trained with; 0 when the tables don't know it.
long substanceOf(const BotTpl& dragon) {
    const DmgType* const kind = findBy(world().dmgTypes, &DmgType::code, dragon.dmgType);
    return kind ? kind->substanceItemTplId : 0;
}

/// Also what it costs.
bool hasAllForTraining(const BotTpl& current, const VuroduRank& next) {
    return user().vurodu.canTrain() && countItems(next.itemTplId, ItemPlace::Bag) > 0 &&
           countItems(substanceOf(current), ItemPlace::Bag) >= next.essences;
}

GUIWidget* createLevel(long level) {
    const bool isReached = user().getLevel() >= level;
    GUISprite* const back = GUISprite::spriteWithName(isReached ? "static/data/gui/userInfo/cellBgGreen.png"
                                                                : "static/data/gui/userInfo/cellBgRed.png");
    GUISprite* const border = GUISprite::spriteWithName(BigCell);
    GUIFrame* const cell = GUIFrame::frame(border->getWidth(), border->getHeight());
    back->setPosition(cell->getWidth() / 2, cell->getHeight() / 2, Place::Centre);
    const auto createCaption = [&](const std::string& font) {
        return GUILabel::labelWithString(TRANSLATE("Уровень игрока"), font, cell->getWidth() - 8,
                                         GUIWidget::Centre);
    };
    GUILabel* caption = createCaption(Font::smallGradient());
    if (caption->getHeight() > cell->getHeight() / 2) caption = createCaption(Font::microOutlined());
    caption->setPosition(cell->getWidth() / 2, cell->getHeight() - 7, Place::CentreX | Place::Top);
    GUILabel* const number = createLabel(std::to_string(level), Gold, Font::largeBold());
    number->setPosition(cell->getWidth() / 2, 5, Place::CentreX | Place::Bottom);
    cell->addWidget(border)->addWidget(back, 1)->addWidget(caption, 2);
    cell->addWidget(number, 2);
    return cell;
}

GUIWidget* createNeed(long itemTplId, long count) {
    auto* const cell = GUICellForCollections::cell(itemTplId, count, ItemPlace::Collections, BigCell);
    cell->showConditionOverlay(true);
    return cell;
}

GUIWidget* createPlus() { return GUILazySprite::lazySprite("static/data/gui/userInfo/bigPlus.png"); }

}  // namespace

GUIVuroduUpgradePage* GUIVuroduUpgradePage::vuroduUpgrade() { return engine::create<GUIVuroduUpgradePage>(); }

GUIVuroduUpgradePage::GUIVuroduUpgradePage()
    : Showing("static/data/gui/icons/upgradeVurodu.png", false, TRANSLATE("Тренировка")) {
    setClientMargin(0, 10, 0, 0)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    open();
    follow({EvtUserEntered, EvtBagChanged, EvtItemDropped, EvtVuroduInfoChanged, EvtUserAttrsChanged,
            EvtUserLevelChanged});
}

GUIVuroduUpgradePage::State GUIVuroduUpgradePage::getState(const BotTpl& current, const VuroduRank* next) {
    return {current.id,
            user().vurodu.getNextBotTplId(),
            user().getLevel(),
            long(user().getAttr("vuroduExp")),
            next ? countItems(next->itemTplId, ItemPlace::Bag) : 0,
            countItems(substanceOf(current), ItemPlace::Bag),
            user().vurodu.getSkills()};
}

void GUIVuroduUpgradePage::createList() {
    list = GUIListPanel::listPanel(false);
    list->setListSpace(5);
    list->setListItemsAnchor(Place::CentreX | Place::Top);
    addWidget(list);
}

void GUIVuroduUpgradePage::onLoad() {
    shown = {};
    refresh();
}

/// A dragon of the highest rank has nothing more to learn: its bar is full.
void GUIVuroduUpgradePage::fill() {
    const BotTpl* const current = user().vurodu.getArticle();
    if (!current) return;
    const BotTpl* const next = world().botTpls.get(user().vurodu.getNextBotTplId());
    const VuroduRank* const nextRank = next ? world().getVuroduRankByLevel(next->level) : nullptr;
    State now = getState(*current, nextRank);
    if (now == shown) return;
    shown = std::move(now);
    const VuroduRank* const rank = world().getVuroduRankByLevel(current->level);
    const long begin = rank ? rank->exp : 0;
    const long gained = std::max(long(user().getAttr("vuroduExp")) - begin, 0L);
    const long needed = nextRank ? nextRank->exp - begin : gained;
    const int percent = needed > 0 ? int(std::min<int64_t>(int64_t(gained) * 100 / needed, 100)) : 100;

    if (!list) createList();
    list->setWidthAndHeight(getClientWidth(), getClientHeight());
    const int position = list->getScrollPosition(), width = list->getListClientWidth();
    list->clearList();
    const std::string points = std::to_string(gained) + "/" + std::to_string(needed);
    list->addListItem(createLabel(Vesko::format(TRANSLATE("Мастерство: %s"), points),
                                  gained < needed ? Red : Green, Font::largeBold()));
    auto* const bar = GUIProgressBar::progressBarBigWithLeftRightDecor(float(width - 40));
    bar->setProgress(percent);
    list->addListItem(bar);
    if (next && nextRank) {
        const std::string title =
            Vesko::format(TRANSLATE("Для улучшения дракона до %s уровня требуется"), current->level + 1) +
            ":";
        list->addListItem(createText(title, width, Centre, Font::normalBold()));
        list->addListItem(createRequirements(*current, *next, *nextRank));
        auto* const button = createGreenButton(
            TRANSLATE("Улучшить"), [id = next->id] { Vesko::Network::Default::Request::vuroduLevelUp(id); });
        setIsUsable(button, hasAllForTraining(*current, *nextRank));
        list->addListItem(button);
        list->addListItem(createComparison(*current, *next, width));
    }
    list->setScrollPosition(position);
}

GUIWidget* GUIVuroduUpgradePage::createRequirements(const BotTpl& current, const BotTpl& next,
                                                    const VuroduRank& rank) const {
    GUIFrame* const row = GUIFrame::row(5);
    for (GUIWidget* const widget :
         {createLevel(next.level), createPlus(), createNeed(substanceOf(current), rank.essences),
          createPlus(), createNeed(rank.itemTplId, 1)})
        row->addWidget(widget);
    return row;
}

GUIWidget* GUIVuroduUpgradePage::createComparison(const BotTpl& current, const BotTpl& next,
                                                  int width) const {
    StatsViewImmutable::Values values;
    for (const auto& [code, value] : user().vurodu.getSkills()) {
        const double before = current.getSkill(code);
        const double after = next.skills.contains(code) ? next.getSkill(code) : before;
        values[code] = {value, value + after - before};
    }
    const int all = width * 95 / 100, titles = all * 65 / 100;
    auto* const table = StatsViewImmutable::statsView(values, {titles, all - titles}, false, true);
    GUIFrame* const line = GUIFrame::frame(1, table->getHeight());
    line->addTileset(Tileset::tilesetWithBody(0, "static/data/gui/chat/chatDashPattern.png"));
    line->setIsPined(true);
    line->setPosition(titles, 0, Place::BottomLeft);
    table->addWidget(line, LineDepth);
    GUIFrame* const frame = GUIFrame::column(5);
    stack(frame,
          {createLabel(TRANSLATE("Характеристики после улучшения") + ":", ButtonBrown, Font::normalBold()),
           table});
    return frame;
}
