#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

#include "engine/files.h"

/// Where the game writes; gone with this object.
class Home {
public:
    Home() { engine::Files::setWritablePath(path); }
    ~Home() { std::filesystem::remove_all(path); }
    Home(const Home&) = delete;
    Home& operator=(const Home&) = delete;

    const std::string path =
        std::filesystem::temp_directory_path() / ("vesko-home-" + std::to_string(getpid()));
};
