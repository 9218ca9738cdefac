#pragma once

#include "game/gui/widgets/frame.h"

class GUILabel;
class GUIProgressBar;

/// How much of a belt its things take.
class GUIBeltProgress : public GUIFrame {
public:
    static GUIBeltProgress* beltProgress();
    GUIBeltProgress();

    void refreshBeltProgress(int used, int limit);
    /// Where there is little room the texts go first.
    void setLength(float width);

private:
    GUIProgressBar* bar;
    GUILabel* word;
    GUILabel* counts;
};
