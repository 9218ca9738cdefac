#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUIInputNumber;
class GUILabel;
class GUILazySprite;

/// Keys to enter a number with. The accepted one goes to whoever asked, as NumberAccepted.
class GUINumpad : public GUIFrame {
public:
    /// Closed; initWith() prepares it, open() shows it.
    static GUINumpad* createNumpad();
    GUINumpad();

    /// maximum: 0 for none, below 0 nothing can be typed. The first key replaces the value.
    void initWith(const std::string& title, const std::string& icon, int newValue, int newMaximum,
                  GUIWidget* target);
    void setValue(int number);
    int getValue() const { return value; }
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    enum Key { Cancel = -1, Accept = -2, Delete = -3 };  // digits are their own keys

    void addKeys();
    void addValueRow();
    GUIWidget* createKey(const std::string& picture, int key);
    void pressDigit(int digit);
    void pressDelete();
    void startTyping();

    GUIInputNumber* field = nullptr;
    GUILazySprite* icon = nullptr;
    GUILabel* title = nullptr;
    int value = 0, maximum = 0;
    bool fresh = false;  // nothing was typed yet
};
