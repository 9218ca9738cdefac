#pragma once

#include <functional>
#include <string>

namespace core {
class Amf;
}

/// What files and loading queues ask of the game above them. The world installs its answers about the
/// configuration when it starts; until then there is none.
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
};

AssetServices& assetServices();
