/*
 * Shows the loading as a list with one line for each step, orange while it runs and green once the
 * next step begins. The loader drives it: onNextLoadItemInterface opens a step and creates its
 * labels, then setLoadProgress updates the count, so it must not come first. The button's request
 * to postpone goes the other way, through laterRequested, and reaches the loader with the next
 * progress call.
 */
#include "game/screens/login/pages/loading.h"

#include <utility>

#include "game/core/services.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/kit/layout.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/screens/login/page_widgets.h"

namespace Modules::Login::Page::Loading {

using namespace Page::Detail;

namespace {

constexpr engine::Rgb UnderWay{255, 140, 0}, Done{107, 142, 35};

std::string getProgressLabelText(unsigned done, unsigned total) {
    return std::to_string(done) + "/" + std::to_string(total);
}

}  // namespace

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Загрузка")) { setupWidgets(); }

void Frame::setupWidgets() {
    steps = GUIListPanel::listPanel(false);
    steps->setWidth(getClientWidth());
    later = createLaterFrame();
    later->setIsVisible(false);
    GUIWidget* const gear = GUISimpleGear::simpleGear();
    // Pinned, so the gear turns in the middle of the page without taking room from the list.
    gear->setIsPined(true);
    gear->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    stack(this, {steps, later, gear});
    Gui::Layout::setWidgetHeightToMax(steps);
}

GUIFrame* Frame::createLaterFrame() {
    GUIFrame* const frame = GUIFrame::column(10, Place::CentreX | Place::Top);
    frame->setIsAutoWidth(false)->setWidth(getClientWidth());
    using namespace Gui::Default::Button::Detail;
    laterButton =
        createThinButtonFrame(thinButtonNormalTilesetPatternName(), thinButtonPressedTilesetPatternName(),
                              TRANSLATE("Загрузить обновления позже"), [this] {
                                  // Hiding the button limits it to a single press. The request has
                                  // to wait in a flag, because skip exists only while
                                  // setLoadProgress runs.
                                  laterButton->setIsVisible(false);
                                  laterRequested = true;
                              });
    GUIWidget* const advice =
        createText(TRANSLATE("Рекомендуем загружать все обновления для более комфортной игры."),
                   frame->getClientWidth(), Centre);
    stack(frame, {advice, laterButton});
    return frame;
}

void Frame::onNextLoadItemInterface(const std::string& newCaption, unsigned totalFiles, bool canSkip) {
    total = totalFiles;
    later->setIsVisible(canSkip);
    // A repeated caption reuses its line and starts the count again: 5/12 becomes 0/12, or 0/10 if
    // the total has changed.
    if (captionLabel && newCaption == caption) {  // it has failed, and is tried again
        countLabel->setString(getProgressLabelText(0, total));
        return;
    }
    // Must precede the new caption, since showStepAsDone writes the old one into the finished
    // line. Before the first step there is no line to finish.
    if (captionLabel) showStepAsDone();
    caption = newCaption;
    // The frame with the button may just have appeared or gone, which changes the height left for
    // the list.
    Gui::Layout::setWidgetHeightToMax(steps);

    captionLabel = createLabel(TRANSLATE("Загружается") + ": " + caption, UnderWay);
    countLabel = createLabel(getProgressLabelText(0, total), UnderWay);
    GUIFrame* const line = GUIFrame::frame(steps->getListClientWidth(), 0);
    line->setLayout(StretchRow)->setIsAutoHeight(true);
    line->addWidget(captionLabel)->addWidget(countLabel);
    steps->addListItem(line);
}

void Frame::showStepAsDone() {
    captionLabel->setString(TRANSLATE("Загружено") + ": " + caption);
    captionLabel->setColor(Done);
    countLabel->setColor(Done);
}

void Frame::setLoadProgress(bool& skip, unsigned, unsigned receivedFiles) {
    // Reads and clears the request in one go, so one press skips once. Without a request skip
    // keeps the value the caller gave it.
    if (std::exchange(laterRequested, false)) skip = true;
    countLabel->setString(getProgressLabelText(receivedFiles, total));
}

}  // namespace Modules::Login::Page::Loading
