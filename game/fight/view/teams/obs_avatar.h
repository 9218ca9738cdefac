#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>

#include "game/fight/fight_views.h"
#include "game/fight/view/teams/effects_list.h"
#include "game/gui/widgets/frame.h"

class FightUserVO;
class GUILabel;
class GUIProgressBar;
class GUISprite;
class GUISpriteButton;

/// A fighter of the duel that the player watches. A touch makes him the target.
class GUIObsAvatar : public GUIFrame, public GUIFightIndices, public EventListener {
public:
    static GUIObsAvatar* obsAvatar(bool closesRight) { return engine::create<GUIObsAvatar>(closesRight); }
    explicit GUIObsAvatar(bool closesRight);
    ~GUIObsAvatar() override;

    /// Empty for nobody.
    void setUser(const boost::shared_ptr<FightUserVO>& user);
    bool isShowing(const boost::shared_ptr<FightUserVO>& user) const { return user && user == fighter; }

    void setIndices(const boost::shared_ptr<FightUserVO>& user) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void addEffects();
    void showName();

    boost::shared_ptr<FightUserVO> fighter;
    bool isLevelLate = false;  // it comes after him, and is shown whoever he is
    GUISprite* background;
    GUILabel* nameLabel = nullptr;
    GUIProgressBar* health = nullptr;
    GUIProgressBar* mana = nullptr;
    GUIBuffFrame* buffs;
    GUIEffectsList effects;
    GUISpriteButton* closeButton;
};

/// The two who fight in the distant pair: the player's side left, the other right.
class GUIObsAvatarsPad : public GUIFrame, public GUIFightObservers {
public:
    static GUIObsAvatarsPad* obsAvatarsPad() { return engine::create<GUIObsAvatarsPad>(); }
    GUIObsAvatarsPad();

    void clear();
    void charLoading(long persId) override;
    void charUnloaded(long persId) override;

private:
    GUIObsAvatar* const ally;
    GUIObsAvatar* const enemy;
};
