#include "game/net/connection_keeper.h"

#include "game/core/services.h"
#include "game/events/base_event.h"
#include "game/net/login_events.h"
#include "game/net/net_services.h"
#include "game/net/refusal.h"
#include "game/net/vesko_server.h"

namespace {

// In seconds.
constexpr float PingInterval = 30;
constexpr float MaxSilence = 40;
/// The server needs a moment between letting the player in and his first command.
constexpr float ReenterPause = 1;

std::string translate(const std::string& text) { return core::services().translate(text); }

/// An alert with one way out.
void ask(const std::string& text, const std::string& button, int tag) {
    core::services().showAlert({translate("Информация"), text, translate(button), "Green", tag, true});
}

std::string getVersion(const std::string& config) {
    const size_t mark = config.rfind('?');
    return mark == std::string::npos ? "" : config.substr(mark + 1);
}

}  // namespace

std::unique_ptr<ConnectionKeeper>& ConnectionKeeper::sharedInstancePtr() {
    static std::unique_ptr<ConnectionKeeper> instance;
    return instance;
}

ConnectionKeeper* ConnectionKeeper::sharedInstance() {
    if (!sharedInstancePtr()) sharedInstancePtr().reset(new ConnectionKeeper);
    return sharedInstancePtr().get();
}

void ConnectionKeeper::resetSharedInstance() { sharedInstancePtr().reset(); }

void ConnectionKeeper::start() {
    if (state == State::Idle) state = State::Running;
}

void ConnectionKeeper::update(float dt) {
    if (state != State::Running) return;

    if (reenterDelay) {
        *reenterDelay += dt;
        if (*reenterDelay <= ReenterPause) return;
        reenterDelay.reset();
        VeskoServer::shared()->enter();
        return;
    }

    pingTimer += dt;
    silenceTimer += dt;
    if (silenceTimer >= MaxSilence) {
        loseConnection();
    } else if (pingTimer >= PingInterval) {
        pingTimer = 0;
        VeskoServer::shared()->ping();
    }
}

void ConnectionKeeper::reconnect() {
    VeskoServer::shared()->reconnect();
    state = State::Reconnecting;
    core::services().showLoader(translate("Авторизация"), 0);
    isLoaderShown = true;
}

void ConnectionKeeper::loseConnection() {
    endSession();
    ask(getDefaultReconnectMessage(), "Востановить", NetServices::ReconnectTag);
}

void ConnectionKeeper::onRefusal(const std::optional<std::string>& reason) {
    endSession();
    netServices().onRefusedReturn(reason.value_or(translate("Не удалось авторизоваться")));
}

void ConnectionKeeper::endSession() {
    state = State::Lost;
    isLoaderShown = true;  // whoever waited for anything: it doesn't come any more
    hideLoader();
    VeskoServer::shared()->reset(VeskoServer::ResetKeepLogin);
}

void ConnectionKeeper::showRelogin() {
    hideLoader();
    VeskoServer::shared()->reset(VeskoServer::ResetKeepLoginClearClock);
    ask(translate("В игре произошли изменения. Необходимо заново войти в игру."), "Заново войти в игру",
        NetServices::ReloginTag);
}

std::string ConnectionKeeper::getDefaultReconnectMessage() const {
    return translate("Потеряно соединение с сервером. Нажмите восстановить.");
}

void ConnectionKeeper::hideLoader() {
    if (isLoaderShown) core::services().hideLoader();
    isLoaderShown = false;
}

void ConnectionKeeper::onServerEvent(BaseEvent* event, engine::Array*) {
    switch (event->getType()) {
        case BaseEvent::TypePing:
            if (event->getStatus()) silenceTimer = 0;
            return;
        case BaseEvent::TypeNewLogin:
            if (state == State::Running) loseConnection();
            return;
        case BaseEvent::TypeActionEnter:
            if (const auto* answer = dynamic_cast<Vesko::Login::Event::ActionEnter*>(event))
                onEnterAnswer(*answer);
            return;
        case BaseEvent::TypeEnter:
            if (event->getStatus()) return hideLoader();
            if (state == State::Running) onRefusal(getRefusalReason(event->getAmf()));
            return;
        default: return;
    }
}

void ConnectionKeeper::onEnterAnswer(const Vesko::Login::Event::ActionEnter& answer) {
    if (!isRestoring()) return;
    if (!answer.status) return onRefusal(answer.error);

    const std::string version = getVersion(answer.config);
    if (configVersion && *configVersion != version) return showRelogin();
    configVersion = version;
    state = State::Running;
    reenterDelay = 0;
    pingTimer = silenceTimer = 0;
}

void ConnectionKeeper::onServerError(long, const std::string&) {
    if (state == State::Running || state == State::Reconnecting) loseConnection();
}
