#include "game/windows/items/cells/item_cells.h"

#include "game/core/events.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/windows/items/cells/belt_progress.h"
#include "game/windows/items/cells/buff_frame.h"
#include "game/windows/items/cells/cell_for_collections.h"
#include "game/windows/items/cells/item_packer.h"
#include "game/windows/items/cells/offer_buttons.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

enum Articles : long {
    Sword = 101,
    Greatsword = 105,
    Draught = 201,
    Bread = 202,
    Whetstone = 221,
    Letter = 242
};
constexpr char Big[] = "static/data/gui/userInfo/cellBig.png";
constexpr char Tile[] = "static/data/gui/bagtile.png";

class Cells : public testing::Test {
protected:
    const ItemData& own(long itemTplId) { return *stage.user().bag.getItemDataByItemTplId(itemTplId, ""); }
    template <class T>
    T* show(T* widget, int x = 100, int y = 300) {
        widget->setPosition(x, y, Place::BottomLeft);
        stage.screen.addWidget(widget, 50);
        return widget;
    }

    GameStage stage;
};

TEST_F(Cells, ShowCountsSlotsAndWhatIsMissing) {
    GUIItemCell* const draught = show(GUIItemCell::itemCell(Big, "bag"), 100);
    draught->setItem(own(Draught), 3);
    GUIItemCell* const greatsword = show(GUIItemCell::itemCell(Big, "bag"), 200);
    greatsword->setCell(Greatsword);
    GUIItemCell* const needed = show(GUIItemCell::itemCell(Big, "bag"), 300);
    needed->setItemWithReq(Draught, 5, "bag");
    GUICellForCollections* const few = show(GUICellForCollections::cell(Draught, 5, "professions", Big), 400);
    few->refresh();
    GUICellForCollections* const enough =
        show(GUICellForCollections::cell(Bread, 5, "professions", Big), 500);
    enough->refresh();
    greatsword->showSelection();
    draught->setChecked(true);
    stage.frame();
    stage.picture("cells");

    EXPECT_THAT(GameStage::texts(draught), ElementsAre("3"));
    EXPECT_TRUE(greatsword->getIsTwoHanded());
    EXPECT_TRUE(needed->isOverlayShown());
    stage.user().bag.setItemCount(own(Draught).getId(), "bag", 5);
    needed->setItemWithReq(Draught, 5, "bag");
    EXPECT_FALSE(needed->isOverlayShown());
    EXPECT_THAT(GameStage::texts(few), Contains("3/5"));
    EXPECT_FALSE(few->hasEnough());
    EXPECT_TRUE(enough->hasEnough());
}

TEST_F(Cells, ForgetTheThingOfAnotherItem) {
    GUIItemCell* const cell = show(GUIItemCell::itemCell(Big, "bag"));
    cell->setItem(own(Bread), 5);
    EXPECT_FALSE(cell->itemId().empty());
    cell->setCell(Sword);
    EXPECT_TRUE(cell->itemId().empty());
    cell->setItemForCurse(Letter, "23");
    EXPECT_TRUE(cell->itemId().empty());
    EXPECT_EQ(cell->getCurseScrollId(), "23");
}

TEST_F(Cells, OpenTheWindowOfTheirItem) {
    GUIItemCell* const cell = show(GUIItemCell::itemCell(Big, "bag"));
    stage.tap(cell);
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::ItemInfo)->getIsOpen()) << "it is empty";
    cell->setItem(own(Bread), 5);
    stage.tap(cell);
    EXPECT_TRUE(stage.screen.window(MainGUI::Window::ItemInfo)->getIsOpen());
}

TEST_F(Cells, AGridShowsThePlaceInTheOrderOfTheBag) {
    GUIItemCells* const grid = show(GUIItemCells::createItemCells(Tile, 4, 3, "bag"));
    grid->refreshWithBagFilter(ItemFilter::AllItems, 0, {});
    stage.frame();
    stage.picture("grid");
    const long things = std::ranges::count_if(
        stage.user().bag.items, [](const auto& it) { return it.second.getPlaceCount("bag") > 0; });
    EXPECT_EQ(grid->getPageCount(), (things + 11) / 12);

    std::vector<const ItemData*> shown;
    for (int page = 0; page < grid->getPageCount(); ++page) {
        grid->setPage(page);
        for (const GUIItemCell* cell : grid->getCells()) {
            if (!cell->isEmptyCell()) shown.push_back(stage.user().bag.getItem(cell->itemId()));
        }
    }
    EXPECT_EQ(long(shown.size()), things);
    EXPECT_TRUE(std::ranges::is_sorted(
        shown, [](const ItemData* a, const ItemData* b) { return GUIItemCells::bagSortFunc(*a, *b); }));

    grid->setPage(99);
    EXPECT_EQ(grid->getPage(), grid->getPageCount() - 1);
    grid->setPlace("slots");
    EXPECT_TRUE(grid->getItemByTplId(Sword));
    EXPECT_FALSE(grid->getItemByTplId(Bread));
    grid->setPlace("nowhere");
    EXPECT_EQ(grid->getPageCount(), 0);
}

TEST_F(Cells, AGridFindsWhatFitsIntoAnItem) {
    GUIItemCells* const grid = show(GUIItemCells::createItemCells(Tile, 4, 3, "bag"));
    grid->refreshWithBagFilter(ItemFilter::FittingEnchants, Sword, {});
    EXPECT_TRUE(grid->getItemByTplId(Whetstone));
    EXPECT_FALSE(grid->getItemByTplId(Bread));
    stage.world.itemTpls[Whetstone].level = 9;
    grid->refreshWithBagFilter(ItemFilter::FittingEnchants, Sword, {});
    EXPECT_FALSE(grid->getItemByTplId(Whetstone)) << "its level is too high";
}

TEST_F(Cells, BuffsOfOneItemShareAnIcon) {
    GUIBuffFrame* const frame =
        show(GUIBuffFrame::buffFrameRow("static/data/gui/toppanel2/buff_back.png", 2));
    GUIBuffData buff;
    for (const long id : {1, 2, 3}) {
        buff.setId(id);
        buff.setItemTplId(id == 3 ? Draught : Bread);
        buff.setExpireTime(id == 3 ? stage.clock + 90 : 0);
        frame->setBuff(buff);
    }
    stage.frame();
    stage.picture("buffs");
    EXPECT_EQ(frame->getBuffsCount(), 3);
    ASSERT_EQ(frame->getWidgetCount(), 2);
    EXPECT_THAT(GameStage::texts(frame->getCellByTplId(Bread)), ElementsAre("2"));
    frame->removeBuff(2);
    stage.frame();
    EXPECT_THAT(GameStage::texts(frame->getCellByTplId(Bread)), IsEmpty());
}

TEST_F(Cells, TheBeltShowsItsLoadWhereThereIsRoom) {
    GUIBeltProgress* const wide = show(GUIBeltProgress::beltProgress());
    wide->setLength(200);
    wide->refreshBeltProgress(3, 8);
    wide->refreshBeltProgress(9, 0);
    GUIBeltProgress* const narrow = show(GUIBeltProgress::beltProgress(), 100, 350);
    narrow->refreshBeltProgress(3, 8);
    narrow->setLength(60);
    stage.frame();
    stage.picture("belt_progress");
    EXPECT_THAT(GameStage::texts(wide), Contains("3:8"));
    EXPECT_THAT(GameStage::texts(narrow), IsEmpty());
}

TEST_F(Cells, AnOfferIsBoughtOrSoughtOrNothing) {
    NpcItem offer;
    offer.id = 5;
    offer.itemTplId = Sword;
    offer.price = 12;
    offer.moneyType = 1;
    auto* const button = show(createGuiItemVariantButtonFrame(Sword, offer, "spells"));
    stage.frame();
    stage.picture("offer_button");
    EXPECT_THAT(GameStage::texts(button), Contains("Купить"));
    button->setData(Sword, {}, "spells", Gui::Item::VariantButton::Frame::StoreOrAuction);
    EXPECT_THAT(GameStage::texts(button), ElementsAre("Найти"));
    button->setData(Letter, {}, "spells", Gui::Item::VariantButton::Frame::StoreOrAuction);
    EXPECT_TRUE(button->isEmpty()) << "it can't be traded";
}

TEST_F(Cells, ItemsArePackedByTheirGroups) {
    using namespace Gui::Item::Packing;
    std::vector<std::pair<std::string, size_t>> packs;
    ItemGroupPtrToItemTplPtrsPacker pack(
        Detail::getItemGroupPtrByItemTplPtr, [&](const ItemGroup* group, const ItemTplPtrRange& items) {
            const size_t count = size_t(std::distance(items.begin(), items.end()));
            if (count) packs.emplace_back(group ? group->title : "", count);
            return count > 0;
        });
    const auto& items = stage.world.itemTpls;
    const std::vector<const ItemTpl*> some = {items.get(Bread), items.get(Sword), items.get(Greatsword),
                                              items.get(Draught)};
    EXPECT_TRUE(pack(some));
    size_t total = 0;
    for (const auto& [title, count] : packs) total += count;
    EXPECT_EQ(total, some.size());
    packs.clear();
    EXPECT_FALSE(pack(std::vector<const ItemTpl*>())) << "earlier items don't come back";
}

}  // namespace
