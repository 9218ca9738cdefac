#pragma once

#include <functional>
#include <list>
#include <string>

class GUIWidget;

/// The cheapest way to an area, for those who pay instead of walking.
struct PaidRoute {
    long areaId = 0;
    long cost = 0;  // in coins; 0 when there is no way
    std::list<long> links;

    /// From where the player is, for his price.
    static PaidRoute to(long areaId);
    bool isAffordable() const;

    enum Outcome { Refused, NeedsItem, Left };
    /// Goes there, or to the defence of a farm point. Tells the player why he can't, and offers him the item
    /// that he needs for it.
    Outcome travel(long farmPointId = 0) const;
    /// caption: with "%s" for the price.
    GUIWidget* createButton(const std::string& caption, const std::function<void()>& onClick) const;
};

/// With the way to the bank.
void showPoorAlert(const std::string& text);
void showPoorAlert();
