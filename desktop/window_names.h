#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/screens/main/windows.h"

namespace desktop {

/// "Auction" for Window::Auction: the compiler knows it.
template <Modules::MainWindow::Window window>
std::string windowName() {
    const std::string_view text = __PRETTY_FUNCTION__;  // "... [with ... window = ...::Window::Auction; ..."
    const size_t end = text.find_first_of(";]", text.find("window = "));
    const size_t begin = text.rfind(':', end) + 1;
    return std::string(text.substr(begin, end - begin));
}

/// In the order of the windows.
inline std::vector<std::string> windowNames() {
    return []<size_t... numbers>(std::index_sequence<numbers...>) {
        return std::vector{windowName<Modules::MainWindow::Window(numbers)>()...};
    }
    (std::make_index_sequence<size_t(Modules::MainWindow::Window::Count)>());
}

}  // namespace desktop
