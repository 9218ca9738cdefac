#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUILabel;
struct MoneyType;

// Small pictures with a number beside them.

/// So many pieces of an item that shops take for money.
class GUIBadge : public GUIFrame {
public:
    static GUIBadge* createBadge(long badgeId, long value);
    GUIBadge(long badgeId, long value);
};

class GUIExp : public GUIFrame {
public:
    explicit GUIExp(bool big);
    GUIExp(bool big, const std::string& font);
    void setExp(int value);

private:
    GUILabel* label;
};

/// Honour of the first or the second kind.
class GUIHonor : public GUIFrame {
public:
    static GUIHonor* createHonor(bool big, bool second);
    GUIHonor(bool big, bool second);
    void setHonor(int value);

private:
    GUILabel* label;
};

namespace Gui::Money {

/// An amount in a kind of money that the tables name.
class Frame : public GUIFrame {
public:
    enum Type { Game = 0, Real = 1 };

    /// Shows nothing without a type, or in a kind of money that this client doesn't know.
    Frame(const MoneyType* type, long amount, bool big);
    /// Null when the tables lack it.
    static const MoneyType* moneyTypeFromType(Type type);
};

}  // namespace Gui::Money
