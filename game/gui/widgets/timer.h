#pragma once

#include <optional>
#include <string>

#include "game/gui/widgets/widget.h"

class GUILabel;

/// A running clock behind a text. Counting down it stops at zero and reports TimerEnded.
class GUITimer : public GUIWidget {
public:
    enum Format {
        Units = 0,  // the two largest: "1d, 2h"
        Seconds = 1,
        MinutesSeconds = 2,
        HoursMinutesSeconds = 3,
        HoursMinutes = 4,
    };

    static GUITimer* timerWithText(const std::string& text, const std::string& font);
    GUITimer(const std::string& text, const std::string& font);

    void update(float dt) override;

    void setTime(double seconds);
    double getTime() const { return time; }
    void setTimeFormat(int value);
    /// A clock that runs keeps its direction.
    void startTime(bool down);
    void stopTime() { running = false; }
    bool isRunning() const { return running; }

    // Both are seen with the next update of a running clock.
    void hideTime(bool value) {
        timeHidden = value;
        writtenSeconds.reset();
    }
    void setText(const std::string& value) {
        text = value;
        writtenSeconds.reset();
    }

    void setTextColor(const engine::Rgb& color);
    void setTextOpacity(int opacity);

private:
    int wholeSeconds() const;
    void write();
    std::string formatTime() const;

    std::string text;
    GUILabel* label;
    double time = 0;  // in seconds
    std::optional<int> writtenSeconds;
    int format = Units;
    bool running = false, countDown = true, timeHidden = false;
};
