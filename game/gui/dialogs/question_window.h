#pragma once

#include <boost/function.hpp>

#include "game/gui/widgets/window.h"

/// A window that is made once and asks many questions. An answer may already ask the next one.
class GUIQuestionWindow : public GUIWindow2 {
public:
    using Answer = boost::function<void()>;
    using GUIWindow2::GUIWindow2;

    /// Does what was answered, and closes the window unless that has asked again.
    virtual void answer(const Answer& callback);

protected:
    /// Opens the window, with the new question in it.
    void ask();

private:
    int questions = 0;
};

/// Darkens the whole screen: drawn before a window that wants all attention.
void drawVeil(float darkness = 0.7f);
