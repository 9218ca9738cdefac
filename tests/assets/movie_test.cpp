#include <gtest/gtest.h>

#include "game/assets/swf/animations_manager.h"
#include "game/assets/swf/swf_player.h"
#include "tests/stage/stage.h"

using namespace engine;

namespace {

TSWFDefinition* open(const std::string& name) {
    auto* definition = TAnimationsManager::GetSharedInstance()->AddDefinition(MOVIES_DIR "/" + name + ".swf");
    if (definition) definition->PrepareTextures(false, false);
    return definition;
}

}  // namespace

TEST(Look, All) {
    for (const char* name : {"pictures", "timeline", "layers", "drawings", "wide"}) {
        Stage stage(400, 300);
        auto* definition = open(name);
        ASSERT_TRUE(definition) << name;
        const auto& exports = definition->GetMovie()->exports();
        auto* player = TSWFPlayer::swfPlayer(definition, exports.front().first, "", "");
        ASSERT_TRUE(player);
        player->Play("", true, false);
        player->update(1);
        stage.add(player, 200, 150);
        stage.frame();
        stage.save(std::string("movie_") + name);
        TAnimationsManager::ResetSharedInstance();
    }
}
