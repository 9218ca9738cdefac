#pragma once

#include <boost/optional.hpp>
#include <optional>
#include <string>
#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/model/task_vo.h"
#include "game/screens/main/game_window.h"
#include "game/windows/items/info/item_info_buttons.h"
#include "game/windows/items/info/item_info_state.h"
#include "game/windows/items/info/shown_item.h"

class GUIItemCount;
class GUILazySprite;
class GUIListPanel;

/// The window of a single item: what it is, and what the player can do with it, there where he looks at it.
/// The rules stand in item_info_rules.cpp, the deeds in item_info_actions.cpp.
class GUIItemInfo : public Gui::Showing<GUIWindow2>, public GameWindow {
public:
    static GUIItemInfo* itemInfo();
    GUIItemInfo();

    /// One of the player's things, beside the trade dialog.
    void openFromTrade(const ItemData& item);
    /// A thing in a chest, or beside an open one.
    void openFromHouse(long chestId, const std::string& place, long itemTplId, const ItemData& item);
    void openFromStore(const NpcItem& offer, long npcId);
    /// What is in an enchant slot.
    void openFromEnchant(long itemTplId, const std::string& slot, long value);
    /// count: how many it offers to buy or sell.
    void openFromPlace(const std::string& place, long itemTplId, const ItemData& item, const NpcItem& offer,
                       const boost::optional<GUIItemInfoState>& state, const boost::optional<long>& count);
    void openFromBuff(const GUIBuffData& buff);

    /// How many it offers to buy or sell from its next state on; else one.
    void setDefaultBuiInStoreCountOptional(const boost::optional<long>& number) { preset = number; }
    void setInfoState(GUIItemInfoState newState);
    const ShownItem& getShown() const { return shown; }

    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;
    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    void show(const ShownItem& what, GUIItemInfoState newState, const boost::optional<long>& count = {});
    /// False when the thing is gone, or has left its place.
    bool refreshItem();
    void fillText();
    void addText(int marginRight);
    void fillCharge();
    std::optional<int> mostPieces() const;
    void fillCount(int number);
    void fillButtons();
    void hilightButtons();
    std::string getGoalAction() const;
    std::string chooseTip() const;

    // What the player does. Each answers whether the window closes.
    bool act(ItemInfoButton id);
    /// Otherwise the player reads the refusal.
    bool requireLevel(const std::string& refusal) const;
    bool takeOff();
    bool toBelt();
    bool toMoroksBelt();
    bool use();
    bool equip();
    bool drop(long count, bool destruct);
    bool confirm();
    bool dropBuff();
    bool toChest(long count, bool ask);
    bool fromChest(long count);
    bool showCollection();
    bool showBestItems();
    bool showBestEnchants();
    /// The command is about one of several pieces; the window closes when none is left.
    bool isLastPieceSent(long command) const;

    ShownItem shown;
    GUIItemInfoState state = InfoStateInfo;
    boost::optional<long> preset;  // of the count
    std::optional<int> shownMost;
    bool isTextStale = true;
    bool isThing = false;  // of the player, or of his clan: it can go away
    std::vector<ItemInfoButtons::BtnParams> shownButtons;
    TargetObjectVO goal;
    std::string tip;  // the action that a lesson is about

    GUILazySprite* icon;
    GUIListPanel* text;
    GUIItemCount* count;
    GUIFrame* charge;
    GUIFrame* buttons;
};
