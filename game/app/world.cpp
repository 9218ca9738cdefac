#include "game/app/world.h"

#include <filesystem>

#include "engine/containers.h"
#include "engine/files.h"
#include "game/app/main_layer.h"
#include "game/app/shortcuts.h"
#include "game/assets/loading/load_controller.h"
#include "game/assets/resources/resource_manager.h"
#include "game/chat/chat_message_data.h"
#include "game/chat/chat_users_data.h"
#include "game/core/amf_map.h"
#include "game/core/image.h"
#include "game/core/locale.h"
#include "game/core/md5.h"
#include "game/data/game_settings.h"
#include "game/data/vurodu.h"
#include "game/model/user_vo.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

namespace {

/// Leaves a note for the next start.
bool isFirstStart() {
    const std::string path = engine::Files::writablePath() + "cache/log.amf";
    core::Amf log;
    if (log.load(path)) return core::as<long>(log["version"]) != 0 || log["data"]["isFirstGameLoad"];
    log.undef();
    log["version"] = 0L;
    log["data"]["isFirstGameLoad"] = false;
    log.save(path);
    return true;
}

}  // namespace

World* World::m_sharedInstanceRawPtr = nullptr;

World* World::sharedInstance() {
    if (!m_sharedInstanceRawPtr) {
        m_sharedInstanceRawPtr = new World;
        m_sharedInstanceRawPtr->installServices();
    }
    return m_sharedInstanceRawPtr;
}

// Nothing here may ask for the world: it isn't there yet.
World::World() {
    std::error_code error;
    std::filesystem::create_directories(engine::Files::writablePath() + "cache", error);
    firstGameLoad = isFirstStart();

    core::Amf texts;
    if (texts.load(ResourceManager::sharedInstance()->getSavedTranslationPath(Vesko::Locale::getLanguage())))
        translations = AmfMap<std::string>(texts);
}

World::~World() { Image::free(); }

UserVO* World::user() {
    if (!player) player = std::make_unique<UserVO>();
    return player.get();
}

ChatUsersData* World::getChatUsersData() {
    if (!chatUsers) chatUsers = std::make_unique<ChatUsersData>();
    return chatUsers.get();
}

ChatMessageData* World::getChatMessageData() {
    if (!chatMessages) chatMessages = std::make_unique<ChatMessageData>();
    return chatMessages.get();
}

void World::setConfig(const core::Amf& value) {
    config = value;
    const core::Amf* const common = config.find("settings");
    const core::Amf* const offset = common ? common->find("timezoneOffset") : nullptr;
    if (offset) timezoneOffset = *offset;
}

void World::LOG(const std::string& text) {
    if (MainGUI* gui = sharedInstance()->gui()) gui->print(text);
}

void World::stopLogo() {
    if (mainLayer) mainLayer->removeBack();
}

void World::touchesBegan(engine::TouchSet* touches, engine::Event* event) {
    if (root) root->touchesBegan(touches, event);
}

void World::touchesMoved(engine::TouchSet* touches, engine::Event* event) {
    if (root) root->touchesMoved(touches, event);
}

void World::touchesEnded(engine::TouchSet* touches, engine::Event* event) {
    if (root) root->touchesEnded(touches, event);
}

// Texts

std::string World::translate(const std::string& text) const {
    MD5 digest;
    digest.update(reinterpret_cast<const unsigned char*>(text.data()), static_cast<unsigned>(text.size()));
    digest.finalize();
    const std::string* const translation = translations.get(digest.hex_digest());
    return translation ? *translation : text;
}

std::wstring World::translate_w(const std::string& text) const { return engine::toWide(translate(text)); }

std::string World::localizedResource(const std::string& name) const {
    auto ofServer = root ? root->getServerLanguageOptional() : std::nullopt;
    // The game's windows are made while the login still shows.
    const SessionDescriptor* const session = VeskoServer::shared()->getSession();
    if (session && loginLoading && loginLoading->isFinish()) ofServer = session->lang;
    const std::string& language = ofServer ? *ofServer : Vesko::Locale::getLocalizedResourceLanguage();
    return "static/data/locale_" + language + "/" + name;
}

// Shortcuts

World& world() { return *World::sharedInstance(); }
UserVO& user() { return *world().user(); }
MainGUI& screen() { return *world().gui(); }
