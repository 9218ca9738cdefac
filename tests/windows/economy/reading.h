#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "game/gui/kit/resting_frame.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "paths.h"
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

/// What the window shows and the player can't read: texts that stand out of it. Lists scroll.
inline std::vector<std::string> textsOutside(const GUIWidget& window) {
    std::vector<std::string> outside;
    const engine::Point corner = window.toWorld({});
    GameStage::findIn<GUILabel>(&window, [&](GUILabel& label) {
        const auto isList = [](const GUIWidget* it) {
            return dynamic_cast<const GUIListPanel*>(it) != nullptr;
        };
        const GUIWidget* it = &label;
        while (it && it != &window && !isList(it)) it = it->getParentFrame();
        const engine::Point at = label.toWorld({}) - corner;
        const bool isInside = at.x >= 0 && at.y >= 0 && at.x + label.getWidth() <= window.getWidth() &&
                              at.y + label.getHeight() <= window.getHeight();
        if (!isList(it) && !isInside && !label.getString().empty()) outside.push_back(label.getString());
        return false;
    });
    return outside;
}

/// Where the player enters an amount.
inline GUIMoney& moneyEntry(const GUIWidget& window) {
    return *GameStage::findIn<GUIMoney>(
        &window, [](GUIMoney& it) { return dynamic_cast<GUIRestingFrame*>(it.getParentFrame()) != nullptr; });
}
