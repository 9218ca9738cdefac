#include "game/windows/economy/auction/auction.h"

#include <gmock/gmock.h>

#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "paths.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

using Row = GameStage::Row;

core::Amf lot(long id, long itemTplId, Row more = {}) {
    Row row = {{"id", id},
               {"user", rows({{"nick", "Hazel"}})},
               {"item", rows({{"id", std::to_string(id)},
                              {"itemTplId", itemTplId},
                              {"place", rows({{"auction", 2}})}})},
               {"price", 12345},
               {"buyout", 20000},
               {"minPrice", 13000},
               {"time", 4.}};
    for (const auto& [name, value] : more) row[name] = value;
    return rows(row);
}

TEST(Auction, Look) {
    for (const std::string language : {"ru", "en", "de"})
    for (const int height : {768, 600}) {
        if (language != "ru") {
            core::Amf table;
            ASSERT_TRUE(table.load(std::string(PACKAGE_DIR) + "/assets/static/precache/shared/mob/" + language + "/translation.amf?ux=1365421668"));
            const std::string bytes = fileOf(table);
            World::sharedInstance()->install("translation", bytes.data(), bytes.size());
        }
        GameStage stage(MainGUI::Normal, 1024, height);
        const std::string suffix = "_" + language + "_" + std::to_string(height);
        stage.screen.getAuctionWindow()->toggle();
        stage.run(0.3f);
        stage.picture("auction_empty" + suffix);
        stage.tap(TRANSLATE("Искать"));
        stage.picture("auction_wait" + suffix);
        std::vector<core::Amf> lots;
        for (int i = 0; i < 12; ++i) lots.push_back(lot(100 + i, 101 + i, {{"bid", i == 1}, {"myBid", i == 2}}));
        stage.reply("auctionQuery", {{"lots", list(lots)}, {"overflow", true}});
        stage.run(0.3f);
        stage.picture("auction_lots" + suffix);
        stage.tap("Hazel");
        stage.run(0.3f);
        stage.picture("auction_chosen" + suffix);
        stage.tap(TRANSLATE("Мои лоты"));
        stage.run(0.3f);
        stage.picture("auction_bag" + suffix);
        const ItemData* const bread = stage.user().bag.getItemDataByItemTplId(202, "bag");
        stage.screen.createAuctionLot(bread->getId());
        stage.run(0.3f);
        stage.picture("auction_new" + suffix);
    }
}

}  // namespace
