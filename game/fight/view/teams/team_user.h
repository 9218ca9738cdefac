#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <string>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class FightUserVO;
class GUILabel;
class GUILazySprite;
class GUIProgressBar;
class GUISprite;

/// The bars of a fighter's health and mana, as long as that.
GUIProgressBar* createFighterBar(int width, bool isMana);

/// On one line, smaller when that is too long.
void fitName(GUILabel& label, const std::string& name, int width);

/// A fighter of one side, with his health and mana. In a list a tap makes him the target, or drops him.
class GUITeamUser : public GUIFrame, public EventListener {
public:
    /// isTarget: shown as the chosen target, not in a list.
    static GUITeamUser* teamUser(const boost::shared_ptr<FightUserVO>& fighter, bool isTarget) {
        return engine::create<GUITeamUser>(fighter, isTarget);
    }
    GUITeamUser(const boost::shared_ptr<FightUserVO>& fighter, bool isTarget);

    const boost::shared_ptr<FightUserVO>& getFightUser() const { return fighter; }
    void refresh();
    void updateHpMp();
    /// Whether he is a target.
    void updateState();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void addBackgrounds();
    void showName(const std::string& name, const engine::Rgb& color);
    void showLevel(const std::string& level);
    void onMouseClick();

    const boost::shared_ptr<FightUserVO> fighter;
    const bool isTarget;
    GUISprite* background = nullptr;
    GUISprite* chosenBackground = nullptr;
    GUILabel* nameLabel;
    GUILabel* levelLabel;
    GUILazySprite* clanIcon;
    GUIProgressBar* health = nullptr;
    GUIProgressBar* mana = nullptr;
};

/// How a fighter is called, and his level as it is shown: the player's dragon isn't known by its own record.
struct FighterTitle {
    explicit FighterTitle(const FightUserVO& fighter);

    std::string name, level;
};
