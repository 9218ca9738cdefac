#pragma once

#include <memory>
#include <optional>
#include <string>

#include "game/net/vesko_server_listener.h"

namespace Vesko::Login::Event {
class ActionEnter;
}

/// Keeps the player in the game: asks the server for signs of life, and offers to restore a lost connection.
class ConnectionKeeper : public VeskoServerListener {
public:
    static ConnectionKeeper* sharedInstance();
    static void resetSharedInstance();

    /// The game has begun.
    void start();
    /// Once in each frame, after the session's.
    void update(float dt);
    /// The player wants back in.
    void reconnect();
    /// The connection is lost, and not yet restored.
    bool isRestoring() const { return state == State::Lost || state == State::Reconnecting; }

    std::string getDefaultReconnectMessage() const;

    void onServerEvent(BaseEvent* event, engine::Array* batch) override;
    void onServerError(long code, const std::string& description) override;

private:
    enum class State { Idle, Running, Lost, Reconnecting };

    ConnectionKeeper() = default;
    static std::unique_ptr<ConnectionKeeper>& sharedInstancePtr();

    // These end the session, and offer the player a way to go on.
    void loseConnection();
    void onRefusal(const std::optional<std::string>& reason);
    void showRelogin();

    void endSession();
    void onEnterAnswer(const Vesko::Login::Event::ActionEnter& answer);
    void hideLoader();

    State state = State::Idle;
    /// Until the player is back in the world, or has something to decide.
    bool isLoaderShown = false;
    // In seconds.
    float pingTimer = 0, silenceTimer = 0;
    /// Time since the server has let the player in again, until his first command.
    std::optional<float> reenterDelay;
    /// Since the first reconnection: another one means other tables and pictures.
    std::optional<std::string> configVersion;
};
