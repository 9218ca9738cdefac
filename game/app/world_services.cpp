// What the world answers to the parts of the game below it, from its construction on; end_game.cpp takes it
// back.

#include "engine/files.h"
#include "engine/jvm.h"
#include "game/app/messanger.h"
#include "game/app/vesko_platforms.h"
#include "game/app/vesko_store.h"
#include "game/app/world.h"
#include "game/assets/asset_services.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/amf_map.h"
#include "game/core/services.h"
#include "game/data/interface.h"
#include "game/data/world_queries.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/game_services.h"
#include "game/model/player_services.h"
#include "game/model/user_vo.h"
#include "game/net/net_services.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

void World::installServices() {
    worldTables = this;
    MainGUI::installServices();
    FightModel::installServices();

    core::services().showLine = LOG;
    core::services().serverTime = [] { return VeskoServer::shared()->serverTime; };
    core::services().translate = [this](const std::string& text) { return translate(text); };

    NetServices& net = netServices();
    net.onSessionReset = [this] {
        FightController::shared()->clear();
        FightModel::shared()->clear();
        ResourceManager::sharedInstance()->restartDownloads();
        Messanger::sharedInstance()->forgetAll();
        if (player) player->onSessionReset();
    };
    net.onRefusedReturn = [this](const std::string& reason) {
        root->showAlert(translate("Информация"), reason,
                        {{translate("Востановить"), "Green", NetServices::ReconnectTag},
                         {translate("Заново войти в игру"), "Green", NetServices::ReloginTag}},
                        true);
    };
    net.awaitEffect = [this]() -> std::function<void()> {
        if (!root) return [] {};  // nobody taps
        return root->awaitEffect();
    };
    net.hasTappedOn = [this](long& since) { return root && root->hasTappedOn(since); };
    net.hasTriedOn = [this](long& since) { return root && root->hasTriedOn(since); };
    net.onValidateResult = [](const core::Amf& answer) {
        VeskoStore::sharedInstance()->onValidateResult(answer);
    };
    net.getBundleVersion = VeskoPlatforms::getBundleVersion;
    net.getUdid = engine::Device::id;

    AssetServices& assets = assetServices();
    assets.domains = [] {
        const SessionDescriptor* const session = VeskoServer::shared()->getSession();
        return session ? AssetServices::Domains{session->info_domain, session->game_domain}
                       : AssetServices::Domains();
    };
    assets.configName = [] {
        const SessionDescriptor* const session = VeskoServer::shared()->getSession();
        return session ? session->config : std::string();
    };
    assets.setConfig = [this](const core::Amf& value) { setConfig(value); };
    assets.config = [this]() -> const core::Amf& { return config; };

    PlayerServices& ofPlayer = playerServices();
    ofPlayer.finishedPurchase = [](const std::string& transaction) {
        const VeskoStore& store = *VeskoStore::sharedInstance();
        return store.isTransactionComplete(transaction) ? store.getProductIdByTransactionId(transaction) : "";
    };
    ofPlayer.setIntroMusicDisabled = VeskoPlatforms::setIntroMusicDisabled;

    Gui::GameServices& ofWidgets = Gui::game();
    ofWidgets.isSoundEnabled = [this] { return user()->isMusicEnabled(); };
    ofWidgets.money = [this] { return user()->gameCoins; };
    ofWidgets.realMoney = [this] { return user()->realCoins; };
    ofWidgets.tables = [this]() -> const Tables& { return *this; };
    ofWidgets.titleOf = [this](const std::string& table, long id) { return getTplElementTitle(table, id); };
}

/// Keeps what the next start shows before the player logs in.
void World::onTableInstalled(const std::string& table, const std::string& file) {
    if (table == "translation") {
        if (const SessionDescriptor* session = VeskoServer::shared()->getSession())
            ResourceManager::sharedInstance()->saveTranslationPath(session->lang, file);
    } else if (table == "introVideos") {
        core::Amf videos = core::Amf::Type::Array;
        for (const auto& [id, intro] : introVideos) videos.add(intro.video);
        videos.save(engine::Files::writablePath() + "cache/intro_videos.amf");
    }
}
