#pragma once

#include "engine/clock.h"
#include "game/app/end_game.h"
#include "game/net/client.h"
#include "tests/assets/files_fixture.h"
#include "tests/stage/server.h"

/// With a server that the game downloads from.
class DownloadTest : public FilesTest {
protected:
    DownloadTest() {
        assetServices().domains = [this] { return AssetServices::Domains{domain, domain}; };
    }
    ~DownloadTest() override { endGame(); }  // while there still is a server

    void frame() override {
        FilesTest::frame();
        engine::Clock::pass(0.01);
    }

    void publish(const std::string& name, const std::string& content) {
        server.control("file?name=" + name, content);
    }
    /// What the server was asked for since the last question, one file a line.
    std::string requests() { return server.control("received?kind=file"); }
    std::vector<std::string> requestedFiles() {
        std::vector<std::string> names;
        std::istringstream lines(requests());
        for (std::string line; std::getline(lines, line);) {
            const size_t begin = line.find("\"name\": \"") + 9;
            names.push_back(line.substr(begin, line.find('"', begin) - begin));
        }
        return names;
    }
    /// Returns when everything is written that has come: files are handled one after another.
    void settle() {
        ResourceManager::sharedInstance()->readFile("static/last");
        const auto isLast = [](const auto& answer) { return answer.first == "static/last"; };
        runUntil([&] { return std::erase_if(answers, isLast) > 0; });
    }
    std::vector<std::string> stored() { return filesOnDisk("cache/" + server.address()); }

    Server server;
    const std::string domain = "http://" + server.address() + "/";
};
