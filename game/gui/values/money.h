#pragma once

#include <boost/function.hpp>
#include <string>

#include "game/gui/widgets/frame.h"

class GUIInputNumber;
class GUILabel;
class GUISprite;

/// An amount of money: coins of gold, silver and bronze, 100 of one kind for the next, or real money in
/// hundredths. An editable one opens the number pad when it is touched.
class GUIMoney : public GUIFrame {
public:
    /// onChange: the player has entered an amount.
    static GUIMoney* createMoneyWithSize(bool big, bool editable = false,
                                         const boost::function<void()>& onChange = {});
    GUIMoney(bool big, bool editable, const boost::function<void()>& onChange);

    /// In bronze. hideZeroParts: only the coins that there are.
    void setMoney(int amount, bool hideZeroParts);
    int getMoney() const;
    void setReal(int hundredths);
    int getReal() const;

    /// Only the first coin keeps its picture, the others follow after dots; until the next setMoney().
    void minimizeWidth();
    void setIsAutosize(bool on);
    /// No more than the player has can be entered.
    void setMaxHeroMoney(bool on) { maxHeroMoney = on; }
    /// From the touched number to where the number pad opens.
    void setNumpadOffset(const engine::Point& offset) { numpadOffset = offset; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    /// One kind of money: its picture and its number.
    struct Part {
        int place = 0;  // in the row: the highest one is the first
        engine::Rgb color{};
        std::string bigIcon{};
        GUISprite* icon = nullptr;
        GUIInputNumber* field = nullptr;
        GUILabel* dot = nullptr;  // stands for the picture when there is little room

        void setIsVisible(bool visible) const;
    };

    Part createPart(const std::string& name, int place, const std::string& text, const engine::Rgb& color);
    /// Made when it is first needed: few amounts are in real money.
    Part& realPart();
    void showDot(Part& part);
    void showNumpad(const Part& part);
    int maximum(const Part& part) const;

    Part real, gold, silver, bronze;
    GUIInputNumber* edited = nullptr;
    boost::function<void()> onChange;
    engine::Point numpadOffset;
    const std::string& font;
    bool big, editable;
    bool isReal = false;
    bool maxHeroMoney = false;
};
