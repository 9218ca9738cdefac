#include "game/windows/character/book/book_pages.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/html_color.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/interface.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/book/book_window.h"
#include "game/windows/character/book/spell_data.h"
#include "game/windows/character/book/spell_row.h"
#include "game/windows/items/cells/cell.h"

using namespace Gui::Kit;
using namespace Gui::Book::Detail;
namespace Font = Gui::Default::Font;

namespace {

constexpr int ShownSpells = 5, MinPanelHeight = 150, Margin = 8, PanelSpace = 5, LinkWidth = 260;
constexpr auto KnowledgeNews = {EvtUserEntered, EvtUserLevelChanged, EvtUserTrendChanged,
                                EvtUserAttrsChanged};
constexpr engine::Rgb MessageBrown{72, 45, 23}, WarningBrown{65, 46, 32}, Orange{255, 153, 0};

std::string addressOf(const std::string& code) {
    const Url* const page = world().urls.get(code);
    return page ? page->url : "";
}

GUILabel* createSchoolLabel(const std::string& text, const DmgType& school) {
    return createLabel(text, HtmlColor(school.color), Font::largeBold());
}

std::string titleOf(const DmgType& school, const SpellProgressData& progress) {
    return school.title + " " + arabToRim(int(progress.rank));
}

std::string pointsOf(const SpellProgressData& progress) {
    return std::to_string(progress.points) + "/" + std::to_string(progress.rankPoints);
}

/// With an arrow when the next rank can be learned.
GUIFrame* createSpell(const SpellForSort& entry, const DmgType& school, int width) {
    GUIFrame* const slot = GUIFrame::frame(width, 0);
    slot->setIsAutoHeight(true)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(GUIFrame::Column, 4);
    if (!entry.spell) {
        slot->addWidget(GUILazySprite::lazySprite("static/data/gui/book/bookLockedCellBg.png"));
        return slot;
    }
    GUICell* const cell = GUICell::cell("static/data/gui/userInfo/cellBig.png", "");
    cell->setCell(entry.spell->itemTplId);
    const Spell* const next = entry.nextSpell;
    const SpellRank* const rank = next ? world().spellRanks.get(next->rank) : nullptr;
    if (rank && next->rank <= getMasteryRank(school) && user().getLevel() >= rank->level) {
        GUISprite* const arrow = GUILazySprite::lazySprite("static/data/gui/icons/bigArrowUp.png");
        arrow->setIsPined(true);
        cell->addWidget(arrow, 9);
        arrow->setPosition(cell->getWidth() - 5, 5, Place::Right | Place::Bottom);
    }
    const ItemTpl* const item = world().itemTpls.get(entry.spell->itemTplId);
    GUILabel* const name = createText(item ? item->title : "", width, GUIWidget::Centre, Font::normalBold());
    name->setColor(engine::Rgb(HtmlColor(school.color)));
    stack(slot, {cell, name});
    return slot;
}

}  // namespace

// The overview

Gui::Book::Trends::Page::Page(Window& window)
    : Showing("static/data/gui/icons/tabBookAll.png", false, ""), window(window) {
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    follow(KnowledgeNews);
}

void Gui::Book::Trends::Page::onLoad() {
    window.setPropertySheetHeader(TRANSLATE("Список доступных (классовых) заклинаний"),
                                  addressOf("info_magic"));
    shown = {};
    refresh();
}

void Gui::Book::Trends::Page::fill() {
    Knowledge now = getKnowledge();
    if (now == shown) return;
    shown = std::move(now);
    removeAllWidgets();
    if (user().getSpellIds().empty()) {
        return showMessage(
            TRANSLATE("Чтобы выучить первые заклинания, поговорите с вашим наставником в Академии Войны."),
            false);
    }
    std::vector<const DmgType*> schools = getSchools();
    std::erase_if(schools, [](const DmgType* school) { return !isOwnSchool(*school); });
    if (schools.empty()) {
        return showMessage(TRANSLATE("Для использования заклинаний на вас должна быть надета хотя бы одна "
                                     "вещь, имеющая принадлежность к одному из трех классов."),
                           true);
    }
    std::ranges::sort(schools, std::greater(), &DmgType::code);
    auto* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(getClientWidth(), getClientHeight());
    list->setListMargin(Margin, Margin, Margin, Margin);
    list->setListSpace(PanelSpace);
    const int count = int(schools.size());
    const int room = (getClientHeight() - 2 * Margin - (count - 1) * PanelSpace) / count;
    for (const DmgType* const school : schools) {
        list->addListItem(createPanel(*school, list->getListClientWidth(), std::max(room, MinPanelHeight)));
    }
    addWidget(list);
}

void Gui::Book::Trends::Page::showMessage(const std::string& text, bool withLinks) {
    GUIFrame* const frame = GUIFrame::frame(getClientWidth(), getClientHeight());
    frame->setClientMargin(50, 0, 50, 0)->setLayout(Column, 10);
    GUILabel* const message = createText(text, frame->getClientWidth(), GUIWidget::Centre);
    message->setColor(MessageBrown);
    const auto link = [&](const std::string& title, const std::string& code) -> GUIWidget* {
        if (!withLinks) return nullptr;
        const auto show = [title, code] {
            World::sharedInstance()->gui()->showWebWindow(title, addressOf(code));
        };
        return createGreenButton(title, show, LinkWidth);
    };
    stack(frame, {message, link(TRANSLATE("Подробнее о классах"), "info_class"),
                  link(TRANSLATE("Подробнее о магии"), "info_magic")});
    addWidget(frame);
}

GUIFrame* Gui::Book::Trends::Page::createPanel(const DmgType& school, int width, int height) {
    auto* const panel = engine::create<Gui::Button::ActionAdapter::Widget<GUIFrame>>(
        [this, &school] { window.selectPage(&school); });
    panel->setWidthAndHeight(width, height);
    panel->setClientMargin(10, 10, 10, 10)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column, 10);
    panel->addTileset(
        Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/general/frames/panel_dark_yellow_"));

    const SpellProgressData progress = getSpellProgressData(school);
    auto* const bar = GUIProgressBar::progressSmallWithLeftRightDecor(200, Orange);
    bar->setProgress(progress.percent);
    GUIFrame* const header = createRow(
        panel->getClientWidth(), {createSchoolLabel(titleOf(school, progress), school)},
        {createSchoolLabel(Vesko::format(TRANSLATE("Мастерство: %s"), pointsOf(progress)), school)});
    bar->setIsPined(true);
    header->addWidget(bar);
    bar->setPosition(header->getWidth() / 2, header->getHeight() / 2, Place::Centre);

    std::vector<SpellForSort> spells = getSortedSpells(school);
    spells.resize(std::max<size_t>(spells.size(), ShownSpells));
    GUIFrame* const row = GUIFrame::frame(panel->getClientWidth(), 0);
    row->setIsAutoHeight(true)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Row, 4);
    const int slotWidth = row->getClientWidth() / int(spells.size()) - 4;
    for (const SpellForSort& spell : spells) row->addWidget(createSpell(spell, school, slotWidth));
    stack(panel, {header, row});
    return panel;
}

// A school

Gui::Book::Trend::Page::Page(const DmgType& school, Window& window)
    : Showing(school.bigIcon, Image::m_retina, ""), school(school), window(window) {
    follow(KnowledgeNews);
}

void Gui::Book::Trend::Page::onLoad() {
    const std::string code = world().getFightConstKey("dmgType", school.code);
    window.setPropertySheetHeader(school.title, addressOf(code));
    shown = {};
    refresh();
}

void Gui::Book::Trend::Page::fill() {
    Knowledge now = getKnowledge();
    if (now == shown) return;
    shown = std::move(now);
    if (!list) {
        list = GUIListPanel::listPanel(false);
        list->setWidthAndHeight(getClientWidth(), getClientHeight());
        list->setListSpace(5);
        addWidget(list);
    }
    const int position = list->getScrollPosition(), width = list->getListClientWidth();
    list->clearList();
    list->addListItem(createHeader(width));
    if (!isOwnSchool(school)) {
        auto* const warning = GUICustomRichTextView::customRichText({width - 20, 0});
        warning->pushDecoration({false, Font::normal(), WarningBrown});
        warning->setText(getWarningText());
        list->addListItem(warning);
        list->addListItem(createSeparator(width));
    }
    for (const SpellForSort& entry : getSortedSpells(school)) {
        list->addListItem(engine::create<PageItem>(entry, school, width));
        list->addListItem(createSeparator(width));
    }
    list->setScrollPosition(position);
}

GUIFrame* Gui::Book::Trend::Page::createHeader(int width) const {
    const SpellProgressData progress = getSpellProgressData(school);
    GUIFrame* const header = GUIFrame::frame(width, 0);
    header->setIsAutoHeight(true)->setClientMargin(25, 10, 25, 5)->setLayout(Column, 5);
    auto* const bar = GUIProgressBar::progressBarBigWithLeftRightDecor(float(header->getClientWidth()));
    bar->setProgress(progress.percent);
    stack(header,
          {createRow(header->getClientWidth(), {createSchoolLabel(titleOf(school, progress), school)},
                     {createSchoolLabel(TRANSLATE("Мастерство") + ": " + pointsOf(progress), school)}),
           bar});
    return header;
}

std::string Gui::Book::Trend::Page::getWarningText() const {
    const long trend = user().trend;
    const ::Trend* const own = trend > 0 ? world().getTrendByCode(trend) : nullptr;
    const std::string now =
        own ? Vesko::format(TRANSLATE("Ваш текущий класс: \"%s\"."), own->getTitle())
            : TRANSLATE("На вас нет ни одной вещи, имеющей принадлежность к одному из трёх классов.");
    std::vector<std::string> classes;
    for (const auto& [id, it] : world().trends) {
        if (it.getCode() & school.trends) classes.push_back(it.getTitle());
    }
    std::string advice;
    if (classes.size() == 1) {
        advice =
            Vesko::format(TRANSLATE("Вы можете учить и улучшать заклинания школы \"%s\", но не можете их "
                                    "использовать, пока не смените класс на \"%s\"."),
                          school.title, classes[0]);
    }
    if (classes.size() == 2) {
        advice =
            Vesko::format(TRANSLATE("Вы можете учить и улучшать заклинания школы \"%s\", но не можете их "
                                    "использовать, пока не смените класс на \"%s\" или \"%s\"."),
                          school.title, classes[0], classes[1]);
    }
    return "<b>{sys " + TRANSLATE("Внимание") + ":, #A80000}</b> " + now + " " + advice;
}
