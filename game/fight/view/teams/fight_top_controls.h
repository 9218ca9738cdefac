#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>

#include "game/fight/view/teams/effects_list.h"
#include "game/gui/kit/showing.h"

class FightUserVO;
class GUIBuffFrame;
class GUIListPanel;
class GUISimpleGear;
class GUISprite;
class GUISpriteButton;
class GUITeamUser;

/// The target that the player has chosen on one side, with the effects on it. The button beside it lets him
/// watch that fighter.
class GUIFightTopControls : public Gui::Showing<GUIFrame> {
public:
    static GUIFightTopControls* topControls(bool isMine) {
        return engine::create<GUIFightTopControls>(isMine);
    }
    explicit GUIFightTopControls(bool isMine);
    ~GUIFightTopControls() override;

    void clear();
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    using User = boost::shared_ptr<FightUserVO>;

    void addTexts();
    void addEffects();
    GUISprite* addArrow(bool isLeft);
    void addObserveButton();
    void setTarget(const User& user);
    bool canObserve() const;

    const bool isMine;
    bool isWaiting = false;  // a choice is on its way to the server
    User target;
    GUIFrame* hint = nullptr;
    GUITeamUser* row = nullptr;
    GUIBuffFrame* buffs;
    GUIEffectsList effects;
    GUIListPanel* strip = nullptr;
    GUISprite* leftArrow = nullptr;
    GUISprite* rightArrow = nullptr;
    GUISpriteButton* observeButton = nullptr;
    GUISimpleGear* gear;
};
