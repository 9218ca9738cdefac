#pragma once

#include <functional>
#include <vector>

#include "game/gui/widgets/frame.h"

namespace Modules::MainWindow {

/// What came onto the main screen for one period: the loading page, the login or the game. It leaves with the
/// holder, which also clears the pointers that keep it. They may be members of widgets that leave later.
class WidgetsHolder {
public:
    explicit WidgetsHolder(GUIFrame* screen) : screen(screen) {}
    ~WidgetsHolder() {
        for (const auto& remove : removers) remove();
    }
    WidgetsHolder(const WidgetsHolder&) = delete;
    WidgetsHolder& operator=(const WidgetsHolder&) = delete;

    template <class T>
    void addWidget(engine::intrusive_ptr<T>& member, T* widget, int z = 0) {
        member = widget;
        screen->addWidget(widget, z);
        removers.push_back([this, &member, kept = member] {
            screen->removeWidget(kept.get(), false);
            member = nullptr;
        });
    }
    /// For a widget of another frame, which leaves with that one; parent may be null.
    template <class T>
    void addWidgetWithoutRemove(engine::intrusive_ptr<T>& member, GUIFrame* parent, T* widget, int z = 0) {
        member = widget;
        if (parent) parent->addWidget(widget, z);
        removers.push_back([&member] { member = nullptr; });
    }

private:
    GUIFrame* screen;
    std::vector<std::function<void()>> removers;
};

}  // namespace Modules::MainWindow
