// Fifty lots of the auction: what the frame in which they appear costs on the processor before the driver
// draws it.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "engine/quads.h"
#include "game/app/end_game.h"
#include "game/core/image.h"
#include "game/data/items.h"
#include "game/events/records/user_data.h"
#include "game/windows/economy/auction/auction_base_page.h"

using namespace engine;

namespace {

constexpr long Lots = 50;

Row player() { return {{"evt", "userInfo"}, {"nick", "Rowan"}, {"level", 5}, {"areaId", 1}}; }

std::vector<Lot> lots() {
    std::vector<Lot> made;
    for (const auto& [id, article] : World::sharedInstance()->itemTpls) {
        // Fifty at most: with fewer articles in the world, the loop ends with them and fewer lots
        // are shown.
        if (long(made.size()) == Lots) break;
        made.emplace_back(core::Amf(
            Row{{"id", id},
                {"user", Row{{"nick", "Hazel"}}},
                {"item", Row{{"id", std::to_string(id)}, {"itemTplId", id}, {"place", Row{{"auction", 1}}}}},
                {"price", 12345},
                {"buyout", 23456},
                {"bid", true}}));
    }
    return made;
}

void showLots(benchmark::State& state) {
    const Pool all;
    MainGUI& screen = enterGame(player);
    GUIAuctionBasePage* const page = GUIAuctionBasePage::auctionBasePage({628, 340}, "");
    screen.addWidget(page);
    // Made once, before the loop, so that building the records isn't counted as part of the frame.
    const std::vector<Lot> shown = lots();
    Image::pushClipRect({});  // nothing is rasterised
    for (auto _ : state) {
        const Pool pool;
        // Without this the lots of all passes would pile up on the page, and each pass would cost
        // more than the one before.
        page->clearLots();
        for (const Lot& lot : shown) page->addLot(lot);
        page->update(1 / 60.f);
        // Stands after the update and lives to the end of the pass, so it is there for the whole
        // visit.
        const QuadCollector collector;
        page->visit();
    }
    // Takes back the empty rectangle pushed above, which would otherwise go on clipping whatever
    // is drawn later in this process.
    Image::popClipRect();
    endGame();
}

}  // namespace

BENCHMARK(showLots)->Unit(benchmark::kMillisecond);
