#pragma once

#include <string>

#include "game/assets/loading/load_controller.h"
#include "game/screens/login/page_base.h"

class GUILabel;
class GUIListPanel;

namespace Modules::Login::Page::Loading {

/// How far the game's data is: a line for each step of the loading. Steps that can wait have a button for it.
class Frame : public PageBase, public LoadViewInterface {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

    void onNextLoadItemInterface(const std::string& caption, unsigned totalFiles, bool canSkip) override;
    void setLoadProgress(bool& skip, unsigned totalPercent, unsigned receivedFiles) override;

private:
    void setupWidgets();
    GUIFrame* createLaterFrame();
    void showStepAsDone();

    GUIListPanel* steps = nullptr;
    GUIFrame* later = nullptr;
    GUIWidget* laterButton = nullptr;  // gone once it was used
    /// Of the newest step; null before the first one.
    GUILabel *captionLabel = nullptr, *countLabel = nullptr;
    std::string caption;
    unsigned total = 0;
    bool laterRequested = false;
};

}  // namespace Modules::Login::Page::Loading
