#pragma once

#include <string>

#include "game/gui/widgets/frame.h"
#include "game/screens/login/frame_base.h"

namespace Modules::Login::Page {

/// One page of the login. All live as long as the login frame, which shows the newest of those that the
/// player went through.
class PageBase : public GUIFrame {
public:
    /// frame: may be null; otherwise the page takes its size.
    PageBase(Login::Detail::FrameBase* frame, const std::string& title) : frame(frame), title(title) {
        setLayout(Column, 10)->setLayoutAnchor(Place::CentreX | Place::Top);
        if (!frame) return;
        const engine::Size size = frame->getMainPageFrameClientSize();
        setWidthAndHeight(int(size.width), int(size.height));
    }

    const std::string& getTitleText() const { return title; }
    Login::Detail::FrameBase* getLoginFrameBase() const { return frame; }

private:
    Login::Detail::FrameBase* frame;
    std::string title;
};

}  // namespace Modules::Login::Page
