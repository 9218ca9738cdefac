#pragma once

#include <boost/function.hpp>
#include <optional>
#include <string>

#include "game/gui/widgets/frame.h"

class GUIItemCell;
struct ItemData;
struct PartyItem;

enum DropMode : long { DropAtRandom = 1, LeaderDecides, Voting };

/// How a party shares a thing out, and how many pieces.
struct LootShare {
    long dropMode = 0;
    long count = 0;
};
/// Nothing for what lies elsewhere.
std::optional<LootShare> lootShareOf(const ItemData& item);

/// A thing that the party has found: its members vote on it, or the leader hands it out.
class GUIPartyItem : public GUIFrame {
public:
    static GUIPartyItem* item(const PartyItem& item, int width);
    GUIPartyItem(const PartyItem& item, int width);

    void setItem(const PartyItem& item);

private:
    /// What the player can do with it, or why he can't.
    struct State {
        long dropMode = -1;
        bool isLeader = false;
        long vote = 0;

        bool operator==(const State&) const = default;
    };

    void showActions();
    void showText(const std::string& text);
    void addButton(const std::string& text, const boost::function<void()>& onClick);
    void addVote(const char* text, long vote);
    void chooseReceiver();
    int getTextWidth() const;

    const std::string itemId;
    State state;
    GUIItemCell* cell;
    GUIFrame* texts = nullptr;
    GUIFrame* actions;
};
