#include "game/windows/social/loot/loot_pages.h"

#include <array>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/events/party.h"
#include "game/gui/entry/check_box.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/windows/social/loot/party_item.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Margin = 5, ScrollBar = 16;

void showHeader(const GUIPropertySheet& sheet, const std::string& text) {
    sheet.getCaptionFrame()->removeAllWidgets();
    sheet.getCaptionFrame()->addWidget(createLabel(text, Brown, Font::largeBold()));
}

}  // namespace

// What was found

LootPage* LootPage::lootPage(GUIPropertySheet* sheet) { return engine::create<LootPage>(sheet); }

LootPage::LootPage(GUIPropertySheet* sheet)
    : Showing("static/data/gui/icons/tabPartyLoot.png", false, ""),
      sheet(sheet),
      list(GUIListPanel::listPanel(false)),
      rows(list) {
    setClientMargin(Margin, Margin, Margin, Margin)->setLayout(Column);
    const GUIFrame& room = *sheet->getPageContainer();
    list->setWidthAndHeight(room.getWidth() - 2 * Margin, room.getHeight() - 2 * Margin);
    addWidget(list);
    follow({EvtPartyChanged, EvtPartyItemInfo, EvtPartyItemDrop});
}

void LootPage::onLoad() { showHeader(*sheet, TRANSLATE("Распределение добычи")); }

void LootPage::fill() {
    if (!user().checkParty()) return rows.clear();  // what it had is shared out
    rows.show(user().party.items, [this](const PartyItem& item, GUIPartyItem* row) -> GUIPartyItem* {
        const auto share = lootShareOf(item);
        if (!item.getArticle() || !share || share->dropMode == DropAtRandom) return nullptr;
        if (!row) return GUIPartyItem::item(item, list->getWidth() - ScrollBar);
        row->setItem(item);
        return row;
    });
}

// How it is shared

/// One way, ticked when it is the party's.
class GUIOptionFrame : public GUIFrame {
public:
    GUIOptionFrame(const std::string& title, const std::string& description, int width, int height)
        : GUIFrame(width, height),
          tick(GUICheckBox::createGuiCheckBox("", "static/data/gui/icons/checkBigIcon.png")) {
        setClientMargin(10, 10, 10, 10)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 5);
        addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellow()));
        tick->setDelegate(nullptr, 0);
        const int room = getClientWidth() - tick->getWidth() - getLayoutSpace();
        texts = {createText(title, room, Left, Font::normalBold()),
                 createText(description, room, Left, Font::normal())};
        GUIFrame* const column = GUIFrame::column(10, Place::Left | Place::Top);
        stack(column, {texts[0], texts[1]});
        addWidget(tick)->addWidget(column);
    }

    void setChecked(bool checked) {
        tick->setChecked(checked);
        for (GUILabel* const text : texts) text->setColor(checked ? engine::Rgb{0, 102, 0} : Brown);
    }

private:
    GUICheckBox* tick;
    std::array<GUILabel*, 2> texts;
};

LootOptionPage* LootOptionPage::lootOptionPage(GUIPropertySheet* sheet) {
    return engine::create<LootOptionPage>(sheet);
}

LootOptionPage::LootOptionPage(GUIPropertySheet* sheet)
    : Showing("static/data/gui/icons/tabPartyLootOptions.png", false, ""), sheet(sheet) {
    const GUIFrame& room = *sheet->getPageContainer();
    const auto add = [&](DropMode mode, const std::string& title, const std::string& description) {
        auto* const option = engine::create<GUIOptionFrame>(title, description, room.getWidth() - 2 * Margin,
                                                            room.getHeight() / 3 - Margin);
        option->setId(mode);
        option->setDelegate(this, 0);
        options.push_back(option);
    };
    add(DropAtRandom, TRANSLATE("Случайное"),
        TRANSLATE("Предметы случайным образом распределяются между членами группы"));
    add(LeaderDecides, TRANSLATE("Определяет лидер"),
        TRANSLATE("Только лидер группы решает, кому достанется каждый предмет"));
    add(Voting, TRANSLATE("Голосование"),
        TRANSLATE("Каждый игрок даёт оценку по всем предметам, и только потом на основе полученных данных "
                  "происходит распределение вещей"));
    setClientMargin(Margin, Margin, Margin, Margin)->setLayout(Column, 2);
    stack(this, {options[0], options[1], options[2]});
    follow({EvtPartyChanged, EvtPartyDropModeChanged});
}

void LootOptionPage::onLoad() { showHeader(*sheet, TRANSLATE("Способ распределения добычи")); }

void LootOptionPage::fill() {
    const long mode = user().checkParty() ? user().party.getDropMode() : 0;
    for (GUIOptionFrame* const option : options) option->setChecked(option->getId() == mode);
}

/// The tick follows the server's answer.
void LootOptionPage::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !user().isMePartyLeader() || sender->getId() == user().party.getDropMode()) return;
    Vesko::Network::Default::Request::changePartyDropMode(sender->getId());
}
