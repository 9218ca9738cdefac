#pragma once

#include "game/gui/widgets/frame.h"

/// Holds buttons that must wait for the answer to each other's commands: they rest until it is here, or lost
/// with the connection. Any layout will do. That no command is repeated is request.cpp's business.
///
///     auto* const buttons = engine::create<GUIRestingFrame>();
///     buttons->addWidget(createGreenButton44(TRANSLATE("Купить"), [=, this] { buttons->restFor(buy()); }));
class GUIRestingFrame : public GUIFrame {
public:
    /// A row as large as its buttons.
    explicit GUIRestingFrame(int space = 0);

    /// command: its number; one that wasn't sent changes nothing.
    void restFor(long command);
    bool isResting() const { return resting > 0; }

    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;

private:
    int resting = 0;  // commands without an answer
};
