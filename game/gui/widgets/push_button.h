#pragma once

#include "game/gui/widgets/frame.h"

class GUISprite;

/// A button with two pictures, one for each state; it is as large as the one that is seen.
class GUIPushButton : public GUIFrame {
public:
    /// toggle: it looks pressed while it is selected.
    static GUIPushButton* createWithPng(const std::string& normal, const std::string& pressed, bool toggle);
    GUIPushButton(const std::string& normal, const std::string& pressed, bool toggle);

    /// Only the look.
    void setIsPressed(bool isPressed);
    bool getIsPressed() const;
    void setIsTouched(bool touched) override;
    void setIsSelected(bool selected) override;

private:
    GUISprite* normal;
    GUISprite* pressed;
    bool toggle;
};
