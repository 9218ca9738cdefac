#pragma once

#include <string>

#include "game/gui/kit/showing.h"

class GUILabel;
class GUILazySprite;
class GUIProgressBar;

/// How far the player has come from one level or rank to the next. A touch opens the page that explains them.
class GUITopIndicator : public Gui::Showing<GUIFrame> {
public:
    enum Kind { Experience, Honour, Honour2 };

    explicit GUITopIndicator(Kind kind);

    /// Of the bar; the badge lies over its left end.
    void resizeWidth(int width);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    struct Look;
    static const Look& lookOf(Kind kind);
    void addBadge();
    template <class Steps, class Threshold>
    void show(const Steps& steps, long step, long points, Threshold threshold);
    void showRankIcon(const std::string& icon);

    Kind kind;
    GUIProgressBar* bar;
    GUILazySprite* rankIcon = nullptr;
    GUILabel* levelLabel = nullptr;
};

/// Experience above, both kinds of honour below it.
class GUITopIndicators : public GUIFrame {
public:
    GUITopIndicators();

    void resizeWidth(int width);

private:
    GUITopIndicator* honour;
    GUITopIndicator* honour2;
    GUITopIndicator* experience;
};
