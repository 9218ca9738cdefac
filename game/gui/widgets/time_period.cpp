/*
 * Shows a duration as one label inside a frame that fits its content. formatPeriod() builds the
 * text, and setPeriod() creates the label at its first call and only changes its text afterwards.
 */
#include "game/gui/widgets/time_period.h"

#include "game/core/services.h"
#include "game/gui/widgets/label.h"

GUITimePeriod* GUITimePeriod::timePeriod(long seconds) {
    return engine::create<GUITimePeriod>(seconds, TextDecoration());
}

GUITimePeriod::GUITimePeriod(long seconds, const TextDecoration& decoration) : GUITimePeriod(decoration) {
    // The colour must be set before setPeriod(), which creates the label from the decoration. The
    // parameter hides the member, hence this->.
    this->decoration.color = {73, 51, 26};
    setPeriod(seconds);
}

GUITimePeriod::GUITimePeriod(const TextDecoration& decoration) : decoration(decoration) {
    setLayout(Row)->setIsAutoWidth(true)->setIsAutoHeight(true);
}

void GUITimePeriod::setPeriod(long seconds) {
    const std::string text = formatPeriod(seconds);
    if (label) return label->setString(text);
    label = GUIHelper::createLabel(text, decoration);
    addWidget(label);
}

std::string GUITimePeriod::formatPeriod(long seconds) {
    constexpr struct {
        long inNext;  // 0 for the largest
        const char* name;
    } Units[] = {{60, "с."}, {60, "м."}, {24, "ч."}, {7, "д."}, {4, "н."}, {0, "мес."}};

    std::string text;
    long left = seconds;
    // Goes from the smallest unit up and puts each part in front. 2419200 seconds leave no
    // remainder down to the weeks, where 4 % 4 is 0 and one month is carried over. Below one
    // second the text is empty.
    for (const auto& unit : Units) {
        if (left < 1) break;
        const long count = unit.inNext ? left % unit.inNext : left;
        if (count) text = std::to_string(count) + core::services().translate(unit.name) + text;
        if (unit.inNext) left /= unit.inNext;
    }
    return text;
}
