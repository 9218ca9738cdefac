/*
 * Lets the player pick a first dragon by kind and gender, then try it in a test fight or take it.
 * A tap on a portrait marks it in its GUIVuroduItem, which passes the click to the frame; choose
 * then unmarks the other kinds and stores the template id that both buttons use. Taking a dragon
 * needs an item in the bag and a minimum level, checked when the button is pressed. Acting on a
 * choice clears it.
 */
#include "game/windows/character/vurodu/vurodu_create_frame.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/find.h"
#include "game/data/vurodu.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/character_view_base.h"
#include "game/windows/character/usable_button.h"
#include "game/windows/character/vurodu/vurodu_avatar.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr int DragonId = -112;
constexpr engine::Rgb White{255, 255, 255};

const VuroduSettings& settings() { return world().vuroduSettings; }

}  // namespace

// A kind

GUIVuroduItem::GUIVuroduItem(const std::map<long, BotTpl>& byGender, int width) {
    setWidth(width);
    setIsAutoHeight(true)->setClientMargin(4, 2, 8, 2);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 8);
    // Faint while not chosen; setIsSelected raises it to 255.
    addTileset(
        Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/general/buttons/btn_yellow_gradient2_"))
        ->setOpacity(64);
    // What remains for the title. With 300 to start from and two portraits 50 wide, it is 300 - 58
    // - 58 = 184; the 8 is the gap of the row.
    int left = getClientWidth();
    // The map is sorted by gender, so going backwards puts the highest number first and the male,
    // 1, after it. The first portrait is also the one marked by default.
    for (auto dragon = byGender.rbegin(); dragon != byGender.rend(); ++dragon) {
        avatars.push_back(GUIVuroduAvatar::vuroduAvatar(dragon->second, true));
        avatars.back()->setDelegate(this, 0);
        addWidget(avatars.back());
        left -= avatars.back()->getWidth() + 8;
    }
    // Reads the first entry, so byGender must not be empty. createDragons makes a kind only when
    // it has a dragon to put in it.
    GUILabel* const title = createText(byGender.begin()->second.title, left, Left,
                                       isTallScreen() ? Font::normalBold() : Font::smallBold());
    title->setColor(ButtonBrown);
    addWidget(title);
}

// Null unmarks every portrait and sets the id to 0. Otherwise the id is the template's, which the
// portrait carries as its widget id.
void GUIVuroduItem::select(GUIWidget* chosen) {
    selectedTplId = chosen ? chosen->getId() : 0;
    for (GUIVuroduAvatar* const avatar : avatars) avatar->setIsSelected(avatar == chosen);
}

void GUIVuroduItem::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    getTileset(0)->setOpacity(selected ? 255 : 64);
    if (!selected) select(nullptr);
    // A kind chosen without a marked portrait gets its first. A tapped portrait was marked before
    // this call, so it is kept.
    if (selected && !selectedTplId) select(avatars.front());
}

void GUIVuroduItem::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    getTileset(0)->setColor(touched ? engine::Rgb{192, 192, 192} : White);
}

void GUIVuroduItem::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click) return;
    select(sender);
    // The delegate id is the DragonId that the frame gave, by which it knows the click.
    dispatchAction(getDelegateId(), Click, 0);
}

// The choice

GUIVuroduCreateFrame* GUIVuroduCreateFrame::vuroduCreateFrame(int width, int height) {
    return engine::create<GUIVuroduCreateFrame>(width, height);
}

GUIVuroduCreateFrame::GUIVuroduCreateFrame(int width, int height)
    : requiredItemCell(GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", ItemPlace::Bag)) {
    const bool tall = isTallScreen();
    setWidthAndHeight(width, height);
    setClientMargin(10, 10, 10, 10)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column, 4);
    const int room = getClientWidth();

    auto* const description = GUICustomRichTextView::customRichText({room - 80, 0});
    description->pushDecoration({false, tall ? Font::normal() : Font::small(), ButtonBrown});
    description->setText(settings().description);
    // With no first rank the cell stays empty, and createDragons finds no dragons either.
    if (const VuroduRank* const first = findBy(world().vuroduRanks, &VuroduRank::firstLevel, true))
        requiredItemCell->setCell(first->itemTplId);

    warningText = GUICustomRichTextView::customRichText({room, 0});
    TextDecoration style(false, tall ? Font::normalBold() : Font::smallBold(), Red);
    style.horizontal = TextDecoration::Centre;
    warningText->pushDecoration(style);
    warningText->setText(Vesko::format(TRANSLATE("Внимание: Изменить свой выбор можно будет только за %s"),
                                       "{REAL " + std::to_string(settings().changePrice) + "}"));

    testFightButton = createGreenButton(TRANSLATE("Пробный бой"), [this] { onTestFightButtonClick(); });
    chooseButton = createGreenButton(TRANSLATE("Выбрать дракона"), [this] { onSelectVuroduButtonClick(); });
    GUIFrame* const buttons = row(20);
    buttons->addWidget(testFightButton)->addWidget(chooseButton);
    GUIWidget* const title = tall ? createLabel(TRANSLATE("Выберите своего дракона, а также его пол") + ":",
                                                ButtonBrown, Font::largeBold())
                                  : nullptr;
    // The dragons take what is left, and scroll in it.
    GUIFrame* const header = createRow(room, {description}, {requiredItemCell});
    // The 40 covers the gaps and the separator. A screen that is not tall has no title, which
    // counts as 0.
    const int used = header->getHeight() + (title ? title->getHeight() : 0) + warningText->getHeight() +
                     buttons->getHeight() + 40;
    auto* const list = GUIListPanel::listPanel(false);
    // With a client height of 500 and 350 used, the list gets 150; with 450 used it gets 100, not
    // 50.
    list->setWidthAndHeight(room, std::max(getClientHeight() - used, 100));
    list->addListItem(createDragons(list->getListClientWidth()));
    stack(this, {header, createSeparator(room), title, warningText, list, buttons});
    // Starts with both buttons unusable. It must follow the creation of the items and the buttons,
    // since it touches them all.
    choose(nullptr);
    follow({EvtUserEntered, EvtBagChanged, EvtUserLevelChanged});
}

// Groups the dragons of the configured group at the first rank's level by damage type, then by
// gender. Of two with the same type and gender, the later replaces the earlier.
GUIWidget* GUIVuroduCreateFrame::createDragons(int width) {
    const VuroduRank* const first = findBy(world().vuroduRanks, &VuroduRank::firstLevel, true);
    std::map<long, std::map<long, BotTpl>> kinds;
    for (const auto& [id, dragon] : world().botTpls) {
        if (first && dragon.groupId == settings().groupId && dragon.level == first->level)
            kinds[dragon.dmgType][dragon.gender] = dragon;
    }
    GUIFrame* const grid = GUIFrame::frame(width, 0);
    grid->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Block, 4);
    for (const auto& [kind, byGender] : kinds) {
        // Two fit in a row: at a width of 400 each takes 194, and with the gap of 4 that makes
        // 392.
        items.push_back(engine::create<GUIVuroduItem>(byGender, width / 2 - 6));
        items.back()->setDelegate(this, DragonId);
        grid->addWidget(items.back());
    }
    return grid;
}

bool GUIVuroduCreateFrame::hasItem() const {
    return countItems(requiredItemCell->getItemTplId(), ItemPlace::Bag) > 0;
}

// The warning about the price of a change is hidden below the minimum level. The overlay marks the
// required item as lacking.
void GUIVuroduCreateFrame::fill() {
    warningText->setIsHidden(world().user()->getLevel() < settings().minUserLevel);
    hasItem() ? requiredItemCell->hideOverlay() : requiredItemCell->showOverlay(White);
}

void GUIVuroduCreateFrame::choose(GUIVuroduItem* chosen) {
    // Must come before the id is read, because selecting an item may mark its first portrait and
    // so set that id.
    for (GUIVuroduItem* const item : items) item->setIsSelected(item == chosen);
    chosenTplId = chosen ? chosen->getSelectedTplId() : 0;
    setIsUsable(testFightButton, chosenTplId);
    setIsUsable(chooseButton, chosenTplId);
}

void GUIVuroduCreateFrame::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    // A sender that is not a GUIVuroduItem becomes null and clears the choice.
    if (id == DragonId && action == Click) choose(dynamic_cast<GUIVuroduItem*>(sender));
}

void GUIVuroduCreateFrame::onTestFightButtonClick() {
    if (chosenTplId) Request::cmdStartTestFight(chosenTplId);
    // Clears the id, so another press sends nothing until a dragon is chosen again.
    choose(nullptr);
}

void GUIVuroduCreateFrame::onSelectVuroduButtonClick() {
    if (!chosenTplId) return;
    std::string problem;
    // Only one problem is shown, the item before the level. With the item in the bag, level 4 and
    // a minimum of 5, the alert names level 5.
    if (!hasItem()) {
        problem = Vesko::format(TRANSLATE("Вам необходим {ITEM %s}."), requiredItemCell->getItemTplId());
    } else if (world().user()->getLevel() < settings().minUserLevel) {
        problem = Vesko::format(TRANSLATE("Выбрать дракона Вы сможете, достигнув %s уровня"),
                                settings().minUserLevel);
    }
    if (problem.empty()) {
        // Taking the first dragon uses the level-up request, with the chosen template as its
        // target.
        Request::cmdVuroduLevelUp(chosenTplId);
    } else {
        world().gui()->showAlert(TRANSLATE("Выбор дракона"), problem);
    }
    choose(nullptr);
}
