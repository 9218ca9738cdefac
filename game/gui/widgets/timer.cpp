/*
 * Advances a clock with each update and shows it in a child label. The label is rewritten when the
 * whole second changes, or when hideTime() or setText() has emptied writtenSeconds. write() also
 * fits the widget to the label, so a new text may resize it.
 */
#include "game/gui/widgets/timer.h"

#include <algorithm>

#include "game/core/format.h"
#include "game/gui/widgets/label.h"

GUITimer* GUITimer::timerWithText(const std::string& text, const std::string& font) {
    return engine::create<GUITimer>(text, font);
}

GUITimer::GUITimer(const std::string& text, const std::string& font)
    : text(text), label(GUILabel::labelWithString(text, font)) {
    addChild(label);
    write();
}

void GUITimer::update(float dt) {
    GUIWidget::update(dt);
    if (!running) return;
    time += countDown ? -dt : dt;
    // Only a countdown ends by itself. One started at zero ends with its first update.
    if (countDown && time <= 0) {
        time = 0;
        running = false;
        if (GUIWidget* const owner = getDelegate())
            owner->addWidgetAction(this, getDelegateId(), TimerEnded, 0);
    }
    // An emptied optional differs from every number, which forces the rewrite.
    if (writtenSeconds != wholeSeconds()) write();
}

void GUITimer::setTime(double seconds) {
    time = seconds;
    write();
}

void GUITimer::setTimeFormat(int value) {
    format = value;
    write();
}

void GUITimer::startTime(bool down) {
    // To turn a running clock round, stop it first.
    if (running) return;
    countDown = down;
    running = true;
}

void GUITimer::setTextColor(const engine::Rgb& color) { label->setColor(color); }
void GUITimer::setTextOpacity(int opacity) { label->setOpacity(opacity); }

int GUITimer::wholeSeconds() const {
    // The cap keeps the conversion within the range of int. Fractions are dropped, so 0.9 seconds
    // left already reads as 0.
    constexpr double Longest = 1e9;
    return time > 0 ? int(std::min(time, Longest)) : 0;
}

void GUITimer::write() {
    writtenSeconds = wholeSeconds();
    label->setString(timeHidden ? text : formatTime());
    setWidthAndHeight(label->getWidth(), label->getHeight());
}

std::string GUITimer::formatTime() const {
    const int all = wholeSeconds();
    // 93784 seconds split into 1 day, 2 hours, 3 minutes and 4 seconds, which Units shows as "1d,
    // 2h".
    const int seconds = all % 60, minutes = all / 60 % 60, hours = all / 3600 % 24, days = all / 86400;
    switch (format) {
        case Units:
            if (days) return text + Vesko::format("%id, %ih", days, hours);
            if (hours) return text + Vesko::format("%ih, %im", hours, minutes);
            return text + Vesko::format("%im, %is", minutes, seconds);
        case Seconds: return text + Vesko::format("%02i", seconds);
        case MinutesSeconds: return text + Vesko::format("%02i:%02i", minutes, seconds);
        case HoursMinutesSeconds: return text + Vesko::format("%02i:%02i:%02i", hours, minutes, seconds);
        case HoursMinutes: return text + Vesko::format("%02i:%02i", hours, minutes);
        // An unlisted format hides the leading text as well.
        default: return "";
    }
}
