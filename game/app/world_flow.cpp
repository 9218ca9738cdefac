// The frame, and the way from the splash through the login into the game and back.

#include <boost/smart_ptr/make_shared.hpp>
#include <random>

#include "engine/screen.h"
#include "engine/sound.h"
#include "game/app/main_layer.h"
#include "game/app/messanger.h"
#include "game/app/vesko_platforms.h"
#include "game/app/vesko_store.h"
#include "game/app/world.h"
#include "game/assets/loading/atlas_preloaders.h"
#include "game/assets/loading/data_files.h"
#include "game/assets/loading/fonts.h"
#include "game/assets/loading/load_controller.h"
#include "game/assets/loading/tables_loader.h"
#include "game/assets/resources/resource_manager.h"
#include "game/assets/resources/uri.h"
#include "game/chat/chat_message_data.h"
#include "game/chat/chat_users_data.h"
#include "game/core/background_tasks.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/locale.h"
#include "game/core/model.h"
#include "game/data/money.h"
#include "game/fight/fight_controller.h"
#include "game/gui/dialogs/alert.h"
#include "game/model/fight_results_cl.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/net/connection_keeper.h"
#include "game/net/login_events.h"
#include "game/net/message.h"
#include "game/net/replies.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

using engine::Screen;
using engine::Sound;
using Vesko::Locale;

namespace {

constexpr int MessagesPerFrame = 4;
/// Seconds of the intro before the login screen covers it.
constexpr float IntroTime = 2.5f;
constexpr char LobbyMusic[] = "static/data/sounds/vesko_lobby_final.mp3";
constexpr char LoginAtlas[] = "static/data/atlas_login.png";

std::string getLocaleAtlas(const std::string& language) {
    return "static/data/atlas_locale_" + language + ".png";
}

void releaseAtlas(const std::string& name) {
    Image::releaseSpriteFramesFromTexture(Image::getTexture(name));
    Image::deleteTexture(name);
}

/// Where the list of the game's files as it was at the last login is found; empty when there is none.
std::string getOldDataFiles() {
    const URI now = DataFilesLoader::getDataFilesUriFromConfig();
    const URI copy = ResourceManager::sharedInstance()->getLocalUriInFileCache(now);
    if (copy.isEmpty()) return {};
    return URI(now.getFilename(), URI::extractVersion(copy.getFilename()), now.getDomain()).url();
}

/// Where the list is now, when it has changed.
std::string getNewDataFiles() {
    const std::string now = DataFilesLoader::getDataFilesUriFromConfig().url();
    return now == getOldDataFiles() ? "" : now;
}

template <class Event>
void announceLogin(Evt evt, BaseEvent* event) {
    if (auto* answer = dynamic_cast<Event*>(event))
        Model::sharedInstance()->scheduleEvent(evt, {{"event", boost::intrusive_ptr<Event>(answer)}});
}

/// What was paid for while nobody could ask the server waits for its check.
void resumePurchases() {
    VeskoStore* const store = VeskoStore::sharedInstance();
    if (store->isAvailable()) store->beginTransactions();
}

}  // namespace

void World::update(float dt) {
    if (root && !root->dropOldWindows()) return;
    Model::sharedInstance()->dispatchAllScheduledEvents();
    VeskoServer::shared()->update(dt);
    ConnectionKeeper::sharedInstance()->update(dt);
    ResourceManager::sharedInstance()->update(dt);
    if (BackgroundTasks* tasks = BackgroundTasks::getInstance()) tasks->update(dt);
    Replies::update(dt);
    deliverMessages();
    FightController::shared()->update(dt);
    if (VeskoServer::shared()->getSession()) user()->fightResults.update(dt);  // first he has to be back
    tellWhoCallsNow(user()->farmPoints);
    if (root) root->update(dt);
    updateIntro(dt);
    if (startLoading && startLoading->isFinish()) {
        startLoading.reset();
        showLoginMenu();
    }
    if (loginLoading && loginLoading->isFinish() && root->prepareWindows()) {
        if (ResourceManager::sharedInstance()->saveFileCacheIfChanged()) return;  // enough for one frame
        loginLoading.reset();
        startGame();
    }
}

// Messages

/// A burst of news is spread over frames.
void World::deliverMessages() {
    for (int i = 0; i < MessagesPerFrame; ++i) {
        const auto message = Messanger::sharedInstance()->next();
        if (!message) return;
        onMessage(message.get());
    }
}

void World::onMessage(Message* message) {
    if (const auto* news = dynamic_cast<ServerMessage*>(message)) Replies::onEvent(*news->getEvent());
    checkLoginMessage(message);
    if (player) player->onMessage(message);
    FightController::shared()->onMessage(message);
    getChatUsersData()->onMessage(message);
    getChatMessageData()->onMessage(message);
}

void World::checkLoginMessage(Message* message) {
    if (auto* error = dynamic_cast<ServerErrorMessage*>(message))
        Model::sharedInstance()->scheduleEvent(EvtServerError, {{"description", error->getText()}});
    if (auto* news = dynamic_cast<ServerMessage*>(message)) {
        announceLogin<Vesko::Login::Event::ActionLogin>(EvtLoginActionLogin, news->getEvent());
        announceLogin<Vesko::Login::Event::ActionEnter>(EvtLoginActionEnter, news->getEvent());
        if (news->getEvent()->getType() == BaseEvent::TypeEnter) resumePurchases();
    }
}

// The intro

void World::prepareIntro() {
    const std::vector<std::string> videos = ResourceManager::sharedInstance()->getSavedIntroVideoPaths();
    if (!videos.empty()) Screen::shared().prepareIntroVideo(videos[std::random_device()() % videos.size()]);
}

void World::startIntro() {
    Screen::shared().startIntroVideo(MainLayer::splashPicture());
    Sound::shared().stopMusic();
    if (!VeskoPlatforms::getIntroMusicDisabled()) Sound::shared().playMusic(LobbyMusic, true);
}

void World::updateIntro(float dt) {
    switch (intro) {
        case Intro::Requested:
            startIntro();
            stopLogo();
            intro = Intro::Playing;
            break;
        case Intro::Playing:
            introTime += dt;
            if (introTime < IntroTime || !root || startLoading) break;
            root->setState(MainGUI::Login);
            intro = Intro::LoginShown;
            break;
        case Intro::EndRequested:
            Screen::shared().stopIntroVideo();
            Sound::shared().stopMusic();
            intro = Intro::Ended;
            break;
        case Intro::Waiting:
        case Intro::LoginShown:
        case Intro::Ended: break;
    }
}

// From the splash to the login

void World::initWithScene(const boost::intrusive_ptr<MainLayer>& layer) {
    mainLayer = layer;
    Image::init();
    readFonts();
    startLoading = std::make_unique<LoadController>();
    startLoading->startLoad(nullptr,
                            {boost::make_shared<GuiAtlasPreloader>(),
                             boost::make_shared<LocaleAtlasPreloader>(Locale::getLocalizedResourceLanguage()),
                             boost::make_shared<LoginAtlasPreloader>()});
}

void World::showLoginMenu() {
    if (!root) {
        root = engine::create<MainGUI>();
        mainLayer->addChild(root.get());
    }
    if (backToLogin) {
        startIntro();
        return root->setState(MainGUI::Login);
    }
    root->setState(MainGUI::LoadLogin);
    prepareIntro();
    intro = Intro::Requested;
}

// From the login to the game

void World::onLoginButton() {
    const SessionDescriptor* const session = VeskoServer::shared()->getSession();
    if (!session) return;  // lost again already
    LoadController::Items steps{boost::make_shared<ConfigLoader>()};
    if (!firstGameLoad) {
        const auto oldFiles = boost::make_shared<std::vector<std::string>>();
        const auto newFiles = boost::make_shared<std::vector<std::string>>();
        steps.push_back(boost::make_shared<OldDataFilesLoader>(translate("Образуется твердь"),
                                                               getOldDataFiles, oldFiles));
        steps.push_back(
            boost::make_shared<DataFilesLoader>(translate("Появляется вода"), getNewDataFiles, newFiles));
        steps.push_back(boost::make_shared<CompareDataFilesLoader>(oldFiles, newFiles));
    }
    if (const std::string& ofLogin = Locale::getLocalizedResourceLanguage(); ofLogin != session->lang) {
        steps.push_back(boost::make_shared<LocaleAtlasPreloader>(session->lang));
        localeAtlasToRelease = ofLogin;
    }
    steps.push_back(boost::make_shared<TablesLoader>(
        *this, [this](const std::string& table, const std::string& file) { onTableInstalled(table, file); }));

    loginLoading = std::make_unique<LoadController>();
    loginLoading->setOnFailure([this](const std::string&) {
        root->showAlert(translate("Информация"),
                        ConnectionKeeper::sharedInstance()->getDefaultReconnectMessage(),
                        {{translate("Востановить"), "Green", RetryLoadingTag}}, true);
    });
    loginLoading->startLoad(root->getLoginFrameProgressDisplayer(), steps);
}

void World::retryLoading() {
    if (loginLoading) loginLoading->retry();
}

void World::startGame() {
    intro = Intro::EndRequested;

    // The login screens know the hero's faction; everything else comes with his first news.
    const long kind = user()->getKind();
    player = std::make_unique<UserVO>();
    player->setKind(kind);

    releaseAtlas(LoginAtlas);
    if (localeAtlasToRelease) releaseAtlas(getLocaleAtlas(*localeAtlasToRelease));
    localeAtlasToRelease.reset();

    root->setState(MainGUI::Normal);
    VeskoServer::shared()->enter();
    VeskoPlatforms::enterOnline();
    ConnectionKeeper::sharedInstance()->start();

    VeskoStore* const store = VeskoStore::sharedInstance();
    if (!store->isAvailable()) return;
    std::vector<std::string> products;
    for (const auto& [id, payment] : iosPayments) products.push_back(payment.bundleId);
    store->requestProducts(products);
}

// From the game back to the login

void World::resetForLogin() {
    root->setState(MainGUI::LoadLogin);  // the windows of the game can't do without the player
    reset();
    releaseAtlas(LoginAtlas);
    for (const std::string& language : Locale::getAvailableLocalizedResourceLanguages())
        releaseAtlas(getLocaleAtlas(language));
    startLoading = std::make_unique<LoadController>();
    startLoading->startLoad(nullptr,
                            {boost::make_shared<LocaleAtlasPreloader>(Locale::getLocalizedResourceLanguage()),
                             boost::make_shared<LoginAtlasPreloader>()});
    prepareIntro();
    Screen::shared().startIntroVideo(MainLayer::splashPicture());  // nothing else is on the screen yet
    backToLogin = true;
    intro = Intro::LoginShown;
}
