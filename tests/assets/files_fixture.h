#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <optional>
#include <thread>

#include "engine/clock.h"
#include "engine/data.h"
#include "engine/files.h"
#include "game/app/end_game.h"
#include "game/assets/asset_services.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "paths.h"

/// A device with a package and a writable folder of its own, and a game that does nothing but ask for files.
class FilesTest : public testing::Test, protected EventListener {
protected:
    FilesTest() {
        engine::Files::setWritablePath(folder);
        engine::Files::setPackage({folder + "package", PACKAGE_DIR});
        Model::sharedInstance()->addEventListener(EvtResourceLoaded, weakFromThis());
    }
    ~FilesTest() override {
        endGame();
        std::filesystem::remove_all(folder);
    }

    /// The process ends without a word, and the player opens the game again.
    void restart() {
        ResourceManager::resetSharedInstance();
        Model::sharedInstance()->clear();
    }

    virtual void frame() {
        Model::sharedInstance()->dispatchAllScheduledEvents();
        ResourceManager::sharedInstance()->update(0);
        if (!engine::Clock::isHeld()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    void runUntil(const std::function<bool()>& done) {
        const auto end = engine::Clock::now() + std::chrono::seconds(60);
        while (!done()) {
            ASSERT_LT(engine::Clock::now(), end) << "it never came";
            frame();
        }
    }
    void onEvent(Evt, EventDispatcher&, const EventParams& params) override {
        const auto* data = findEventParam<boost::intrusive_ptr<engine::Data>>(params, "data");
        EXPECT_EQ(data != nullptr, eventParam<bool>(params, "success"));
        isRetina = eventParam<bool>(params, "retina");
        answers.emplace_back(eventParam<std::string>(params, "url"),
                             data ? std::optional((*data)->text()) : std::nullopt);
    }
    /// The content of a file; none when it can't be had.
    std::optional<std::string> read(const std::string& name) {
        answers.clear();
        ResourceManager::sharedInstance()->readFile(name);
        runUntil([this] { return !answers.empty(); });
        if (answers.empty()) return {};
        EXPECT_EQ(answers[0].first, name);
        return answers[0].second;
    }

    void write(const std::string& name, const std::string& content) const {
        std::filesystem::create_directories(std::filesystem::path(folder + name).parent_path());
        std::ofstream(folder + name, std::ios::binary) << content;
    }
    /// Everything below the writable folder, with paths in it.
    std::vector<std::string> filesOnDisk(const std::string& below) const {
        std::vector<std::string> files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + below)) {
            if (entry.is_regular_file()) files.push_back(entry.path().string().substr(folder.size()));
        }
        return files;
    }

    const std::string folder =
        std::filesystem::temp_directory_path() / ("vesko-files-" + std::to_string(getpid()) + "/");
    std::vector<std::pair<std::string, std::optional<std::string>>> answers;
    bool isRetina = false;
};
