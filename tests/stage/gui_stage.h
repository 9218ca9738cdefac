#pragma once

#include <string>

#include "game/gui/widgets/frame.h"
#include "tests/stage/stage.h"

/// The stage with a main screen on it: a frame as large as the window that gets the touches and the updates,
/// and the pictures of the interface's atlases.
///
///     GuiStage stage;
///     stage.root.addWidget(button);
///     button->setDelegate(&listener, 5);
///     stage.tap(button);
///
/// The clock is still but for the moments between taps: set it with stage.clock = 1.5. Retina doubles the
/// pixels, never the points.
class GuiStage : public Stage {
public:
    explicit GuiStage(int width = 1024, int height = 768, bool retina = false);
    ~GuiStage();

    GUIFrame& root;
    /// In seconds, as the server has it.
    double clock = 100;

private:
    void rest() override;
    void loadAtlas(const std::string& name);

    double lastTap = 0;
};

/// Remembers what widgets report to it.
class Listener : public GUIWidget {
public:
    struct Heard {
        int id, action, param;
        GUIWidget* sender;
    };

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override {
        heard.push_back({id, action, param, sender});
    }
    /// The action codes since the last call.
    std::vector<int> actions();

    std::vector<Heard> heard;
};
