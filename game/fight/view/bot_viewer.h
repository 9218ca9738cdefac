/*
 * Declares the window that lists the bots and plays their animations. It is its own figure's
 * delegate, by private inheritance, so the figure's callbacks are no part of its public face.
 */
#pragma once

#include <string>

#include "game/assets/figures/battle_sprite.h"
#include "game/gui/widgets/window.h"

class GUIBotInfoFrame;
class GUIListPanel;
struct BotTpl;

/// For those who draw the beasts: every figure that fights, and all that it can do. Nothing in the game opens
/// it.
class GUIBotViewer : public GUIWindow2, private BattleSpriteDelegate {
public:
    static GUIBotViewer* botViewer() { return engine::create<GUIBotViewer>(); }
    GUIBotViewer();
    ~GUIBotViewer() override;

    /// Without folders and version.
    static std::string helperCutURL(const std::string& url);
    void playAnim(const std::string& name);

    void update(float dt) override;
    void onClose() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void setupWidgets();
    void fillLists();
    void showBot(const BotTpl& bot);
    void createAnimButtons();
    void refreshAnimInfo(const std::string& name);
    void cleanContent();

    void onLoad(BattleSprite* sprite, bool success) override;
    void onLoop(BattleSprite* sprite) override;
    // Nothing has to happen when a blow lands here; refreshAnimInfo reads the key frames from the
    // figure instead.
    void onContact(BattleSprite*) override {}
    void onEffect(BattleSprite*) override {}
    void onCenterMove(BattleSprite*, const engine::Point&) override {}

    // These four are null until setupWidgets, which the constructor runs.
    GUIListPanel* bots = nullptr;
    GUIBotInfoFrame* botInfo = nullptr;
    GUIFrame* actions = nullptr;
    GUIFrame* animInfo = nullptr;
    // Set once and kept for the window's life; showBot loads another skeleton into the same
    // object.
    const engine::intrusive_ptr<BattleSprite> figure;
    // True from showBot until onLoad or cleanContent.
    bool isLoading = false;
};
