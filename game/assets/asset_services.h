#pragma once

#include <functional>
#include <string>

namespace core {
class Amf;
}

/// What files, loading queues and figures ask of the game above them. The world installs its answers when it
/// starts; until then there is no session and no configuration.
struct AssetServices {
    AssetServices();

    /// Where the session's files lie, in the form "http://host/". Both empty without a session.
    struct Domains {
        std::string info, game;
    };
    std::function<Domains()> domains;
    /// The name of the session's configuration file.
    std::function<std::string()> configName;

    std::function<void(const core::Amf& config)> setConfig;
    std::function<const core::Amf&()> config;

    /// How late the fighters are, in seconds: a slow device shows their frames one by one all the same.
    std::function<void(float seconds)> setAnimLag;
};

AssetServices& assetServices();
