#include "game/windows/economy/store.h"

#include <gmock/gmock.h>

#include "game/data/game_settings.h"
#include "game/data/npcs.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

TEST(Store, ShowsWhatAnNpcSellsAndTheGlobalStoreTheRest) {
    for (const int height : {768, 600}) {
        GameStage stage(MainGUI::Normal, 1024, height);
        const long globalStore = stage.world.getSettings().globalStoreNpc;
        long npcId = 0;
        for (const auto& [id, offer] : stage.world.npcItems) {
            if (offer.npcId != globalStore) npcId = offer.npcId;
        }
        stage.screen.openStoreWithNpcId(npcId);
        EXPECT_THAT(stage.sent(), Contains(HasSubstr("processStore")));
        stage.load();
        stage.run(0.3f);
        stage.picture("store_npc_" + std::to_string(height));
        EXPECT_TRUE(stage.screen.getStoreWindow()->getIsOpen());
        stage.screen.getStoreWindow()->close();
        stage.screen.onButtonStore();
        stage.load();
        stage.run(0.3f);
        stage.picture("store_global_" + std::to_string(height));
    }
}

}  // namespace
