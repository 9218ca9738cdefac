#include "game/screens/main/log_window.h"

#include "game/core/log.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"

using namespace Gui::Kit;

Modules::Log::Window::Window() : GUIWindow2(BigTitled), lines(GUIListPanel::listPanel(false)) {
    setDefaultSizeAndPlace();
    setTitle("Log");
    lines->setWidthAndHeight(getClientWidth(), getClientHeight());
    lines->setPosition(getClientLeft(), getClientBottom(), Place::BottomLeft);
    addWidget(lines);
}

void Modules::Log::Window::onOpen() {
    lines->clearList();
    for (const auto& record : Vesko::Log::Default::getLogger()->getRecordSharedPtrs()) {
        lines->addListItem(
            createText(record->getString(), lines->getListClientWidth(), Left, Gui::Default::Font::small()));
    }
    lines->setScrollPosition(lines->getScrollLength());
    GUIWindow2::onOpen();
}
