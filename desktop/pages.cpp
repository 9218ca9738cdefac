#include "desktop/pages.h"

#include <string_view>

#include "desktop/find_shown.h"
#include "desktop/java_vm.h"
#include "engine/loop.h"
#include "game/app/world.h"
#include "game/gui/dialogs/web_window.h"
#include "game/screens/main/main_gui.h"

namespace desktop {

namespace {

/// The system would open anything: files and programs, too.
bool isPage(const std::string& address) {
    return address.starts_with("http://") || address.starts_with("https://");
}

}  // namespace

void showPages(const std::function<bool(const std::string& address)>& browse) {
    constexpr std::string_view Request = "webViewLoadRequest(";
    for (const std::string& call : Activity::takeCalls()) {
        if (!call.starts_with(Request)) continue;
        const std::string address = call.substr(Request.size(), call.size() - Request.size() - 1);
        auto* const window =
            findShown<GUIWebWindow>(engine::Loop::shared().scene(), [](const auto&) { return true; });
        if (window) window->close();
        if (isPage(address) && browse(address)) continue;
        World::sharedInstance()->gui()->showAlert(TRANSLATE("Информация"), address);
    }
}

}  // namespace desktop
