// How the game forgets: a player who goes back to the login menu, and the end of it all. A part of the game
// that keeps something from one of them to the next is named here.

#include "game/app/end_game.h"

#include "engine/loop.h"
#include "engine/screen.h"
#include "engine/sound.h"
#include "engine/texture.h"
#include "game/app/main_layer.h"
#include "game/app/messanger.h"
#include "game/app/world.h"
#include "game/assets/asset_services.h"
#include "game/assets/figures/binary_battle_manager.h"
#include "game/assets/figures/figure_caches.h"
#include "game/assets/loading/load_controller.h"
#include "game/assets/resources/resource_manager.h"
#include "game/assets/swf/animations_manager.h"
#include "game/chat/chat_message_data.h"
#include "game/chat/chat_users_data.h"
#include "game/core/background_tasks.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/world_queries.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/gui/game_services.h"
#include "game/model/player_services.h"
#include "game/model/user_vo.h"
#include "game/net/client.h"
#include "game/net/connection_keeper.h"
#include "game/net/net_services.h"
#include "game/net/shard_descriptions.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

namespace {

/// What both ends have in common.
void endSession() {
    Messanger::resetSharedInstance();
    ConnectionKeeper::resetSharedInstance();
    VeskoServer::resetSharedInstance();
    Vesko::Network::Default::resetClient();
    BinaryBattleManager::sharedInstance()->clear();
    SkeletonDecorationManager::sharedInstance()->clear();
    SkeletonAnimationManager::sharedInstance()->clear();
}

void forgetCallbacks() {
    worldTables = nullptr;
    core::services() = core::Services();
    netServices() = NetServices();
    assetServices() = AssetServices();
    playerServices() = PlayerServices();
    Gui::game() = Gui::GameServices();
}

}  // namespace

void World::reset() {
    FightController::shared()->clear();  // first, or figures that go would start its next command
    FightModel::shared()->clear();
    ResourceManager::sharedInstance()->reset();
    endSession();

    Tables::reset();
    config.undef();
    introTime = 0;
    localeAtlasToRelease.reset();
    loginLoading.reset();
    player.reset();
    chatUsers.reset();
    chatMessages.reset();

    engine::Sound::shared().stopMusic();
    Image::removeUnusedTextures();
    Image::removeUnusedSpriteFrames();
}

void World::removeServices() { forgetCallbacks(); }

void World::resetSharedInstance() {
    if (!m_sharedInstanceRawPtr) return;
    World& world = *m_sharedInstanceRawPtr;
    world.reset();
    if (world.root) world.mainLayer->removeChild(world.root.get());
    world.root = nullptr;  // while there still is a world to ask
    world.removeServices();
    delete std::exchange(m_sharedInstanceRawPtr, nullptr);
}

void endGame() {
    World::resetSharedInstance();
    engine::Loop::shared().reset();

    // Without a world its workers and its connection may run, too.
    ResourceManager::resetSharedInstance();
    BackgroundTasks::resetSharedInstance();
    endSession();
    TAnimationsManager::ResetSharedInstance();
    Vesko::Shard::Default::resetDescriptions();
    Model::resetSharedInstance();
    forgetCallbacks();

    Image::m_retina = false;
    engine::FrameStore::shared().removeAll();
    engine::TextureStore::shared().removeAll();
    engine::Screen::shared().close();
}
