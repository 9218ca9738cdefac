#pragma once

#include <array>
#include <boost/smart_ptr/shared_ptr.hpp>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class FightUserVO;
class GUIFightAttackButton;
class GUIFightTurnButton;
class GUIProgressBar;
struct ItemTpl;

/// The buttons with which the player strikes, in his turn. It follows the fighter whom he steers: a stunned
/// one can only end his turn.
class GUIFightBaseControl : public GUIFrame, public EventListener {
public:
    GUIFightBaseControl();

    /// Also shows his mana in that bar.
    virtual void followUser(const boost::shared_ptr<FightUserVO>& user, GUIProgressBar* bar);
    virtual void show();
    virtual void hide();
    /// Follows nobody any more.
    virtual void clear();

    /// The turn brings new ids for the blows.
    virtual void setNextStands() {}
    void setHintsVisible(bool visible);

    void setIsVisible(bool visible) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

protected:
    /// -1 without an item.
    static long manaCostByItem(const ItemTpl* item);
    void addButton(size_t position, GUIFightAttackButton* button);
    const boost::shared_ptr<FightUserVO>& getFighter() const { return fighter; }

    std::array<GUIFightAttackButton*, 3> buttons{};

private:
    void setCompleteTurnButtonVisible(bool visible);
    void showMana();
    void turnHandler();
    void sendAttackCommand(long srcId);

    boost::shared_ptr<FightUserVO> fighter;
    GUIFightTurnButton* turnButton;
    GUIProgressBar* manaBar = nullptr;
    bool isShown = false;
    long lastMana = 0;
};
