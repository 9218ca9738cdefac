#pragma once

#include <functional>
#include <string>

#include "game/gui/widgets/frame.h"
#include "game/net/replies.h"

class BotObject2;
class GUILabel;
class GUILazySprite;
class GUISprite;
struct BotTpl;

/// The beast that the player has touched on the map: what it is, and the ways into a fight with it. It opens
/// with the beast's portrait, or without one that takes too long.
class GUIBotPanel : public GUIFrame {
public:
    static GUIBotPanel* botPanel();
    GUIBotPanel();

    /// Does nothing for a beast that the tables lack.
    void openWithBotInfo(const BotObject2* bot, const engine::Point& at);

    void update(float dt) override;
    void updateClosed(float dt) override;
    void onOpen() override;
    void onClose() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    /// Whom a command means, and where he was seen.
    struct Target {
        long botId = 0;
        long areaLinkId = 0;  // the way that it guards; 0 for none
        long areaId = 0;

        /// As it is now; null when it is gone, or the player.
        const BotObject2* find() const;
    };

    void buildBack(int x, int y);
    void buildPortrait(const engine::Point& middle);
    void placeOnScreen();

    void showPortrait(const BotTpl& bot);
    void refreshAvatar();
    void openIfStillThere();
    void offerKill(const BotTpl& bot);
    bool isKillReady() const;

    void attack(const Target& whom);
    void askAndAttack();
    void kill();
    void openLibrary() const;
    const BotTpl* getBotTpl() const;

    GUIFrame* backFrame = nullptr;
    GUIFrame* attackButton = nullptr;
    GUIFrame* instantKillButton = nullptr;
    GUISprite *normalFrame = nullptr, *eliteFrame = nullptr, *bossFrame = nullptr;
    GUILazySprite* avatar = nullptr;
    GUISprite* hpBadge = nullptr;
    GUILabel* nameLabel = nullptr;
    GUILabel* hpLabel = nullptr;

    long botTplId = 0;
    Target target;
    float untilOpen = 0;  // seconds that it still waits for the portrait
    std::function<void()> expectPanel;
    LatestReply killing;
};
