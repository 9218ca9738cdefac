#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "game/gui/kit/resting_frame.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "tests/stage/game_stage.h"

/// Has the game speak another language, with new windows: "ru", "en" or "de".
inline void speak(GameStage& stage, const std::string& language) {
    for (const auto& entry :
         std::filesystem::directory_iterator(PACKAGE_DIR "/assets/static/precache/shared/mob/" + language)) {
        std::ifstream file(entry.path(), std::ios::binary);
        const std::string bytes{std::istreambuf_iterator<char>(file), {}};
        stage.world.install("translation", bytes.data(), bytes.size());
    }
    stage.screen.setState(MainGUI::Login);
    stage.screen.setState(MainGUI::Normal);
    stage.enter();
    stage.load();
    stage.sent();
}

/// Whether these words can be read there, within a line.
inline bool reads(const engine::Node& where, const std::string& words) {
    return std::ranges::any_of(GameStage::texts(&where), [&](const std::string& line) {
        return line.find(words) != std::string::npos;
    });
}

/// What can be read there and doesn't lie within the widget, or is cut by the screen.
inline std::vector<std::string> textsOutside(GameStage& stage, GUIWidget& window) {
    std::vector<std::string> outside;
    GameStage::findIn<GUILabel>(&window, [&](GUILabel& label) {
        const float half = label.getWidth() / 2.f, left = label.getWorldCenter().x - half;
        const float y = label.getWorldCenter().y;
        const engine::Point corner = window.toWorld({});
        const bool isInside = left >= corner.x && left + 2 * half <= corner.x + window.getWidth() && y >= 0 &&
                              y <= stage.screen.getHeight();
        if (!isInside && !label.getString().empty()) outside.push_back(label.getString());
        return false;
    });
    return outside;
}

/// Where the player enters an amount.
inline GUIMoney& moneyEntry(const GUIWidget& window) {
    return *GameStage::findIn<GUIMoney>(
        &window, [](GUIMoney& it) { return dynamic_cast<GUIRestingFrame*>(it.getParentFrame()) != nullptr; });
}
