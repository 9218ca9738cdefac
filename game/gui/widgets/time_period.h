#pragma once

#include <string>

#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/text_decoration.h"

class GUILabel;

/// A duration in short: "1ч.2м.5с.".
class GUITimePeriod : public GUIFrame {
public:
    static GUITimePeriod* timePeriod(long seconds);
    /// In brown, whatever the decoration says.
    GUITimePeriod(long seconds, const TextDecoration& decoration);
    /// Empty until the first period.
    explicit GUITimePeriod(const TextDecoration& decoration);

    void setPeriod(long seconds);
    /// The largest unit first, without those that are zero. A month has four weeks.
    static std::string formatPeriod(long seconds);

private:
    TextDecoration decoration;
    GUILabel* label = nullptr;
};
