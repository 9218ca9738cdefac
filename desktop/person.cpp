#include "desktop/person.h"

#include <stdexcept>
#include <thread>

#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/core/utils.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/text/rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/net/shard_descriptions.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

using engine::Node;
using engine::Screen;
using Clock = std::chrono::steady_clock;

namespace desktop {

namespace {

constexpr std::chrono::seconds Patience(60);

bool isShown(const Node& node) {
    const auto* const widget = dynamic_cast<const GUIWidget*>(&node);
    return node.getIsVisible() && !(widget && widget->getIsHidden());
}

/// The first one that can be seen; null when there is none. enabled: and that takes touches.
template <class T, class Condition>
T* find(Node* node, const Condition& fits, bool enabled = false) {
    if (!node || !isShown(*node)) return nullptr;
    const auto* const widget = dynamic_cast<GUIWidget*>(node);
    if (enabled && widget && !widget->getIsEnabled()) return nullptr;
    if (T* const candidate = dynamic_cast<T*>(node); candidate && fits(*candidate)) return candidate;
    for (const auto& child : node->children()) {
        if (T* const found = find<T>(child.get(), fits, enabled)) return found;
    }
    return nullptr;
}

Node* scene() { return engine::Loop::shared().scene(); }

template <class Button>
Button* findInAlert() {
    const auto any = [](const auto&) { return true; };
    return find<Button>(find<GUIAlert>(scene(), any), any);
}

/// While the game's hourglass turns, no touch gets through.
bool isBusy() {
    const MainGUI* const gui = World::sharedInstance()->gui();
    const GUIWidget* const hourglass = gui ? gui->window(MainGUI::Window::LoaderTimer) : nullptr;
    return hourglass && hourglass->getIsOpen();
}

std::string translate(const std::string& text) { return World::sharedInstance()->translate(text); }

}  // namespace

void Person::start() {
    lastTouch = Clock::now();
    host.emplace(options);
}

void Person::end() {
    if (host) host->leave();
    host.reset();
}

// What he sees

bool Person::sees(const std::string& text) const { return seesExactly(translate(text)); }

bool Person::seesExactly(const std::string& text) const {
    const std::string inCapitals = Utils::to_upper_copy(text);  // as titles are
    const auto isIn = [&](const std::string& shown) {
        return shown.find(text) != std::string::npos || shown == inCapitals;
    };
    return find<GUILabel>(scene(), [&](const GUILabel& label) { return isIn(label.getString()); }) ||
           find<GUIRichTextView>(scene(), [&](const GUIRichTextView& view) { return isIn(view.getText()); });
}

void Person::see(const std::string& text) {
    waitFor(text, [&] { return sees(text); });
}

void Person::seeExactly(const std::string& text) {
    waitFor(text, [&] { return seesExactly(text); });
}

void Person::seeGame() {
    waitFor("the game", [] {
        const MainGUI* const gui = World::sharedInstance()->gui();
        return gui && gui->getState() == MainGUI::Normal && VeskoServer::shared()->serverTime > 0;
    });
}

// What he does

void Person::tap(const std::string& text) { tapExactly(translate(text)); }

void Person::tapExactly(const std::string& text) {
    GUILabel* label = nullptr;
    const auto findLabel = [](const std::string& shown) {
        return find<GUILabel>(scene(), [&](const GUILabel& it) { return it.getString() == shown; }, true);
    };
    waitFor(text, [&] {
        if (isBusy()) return false;
        label = findLabel(text);
        if (!label) label = findLabel(Utils::to_upper_copy(text));  // as some buttons have it
        return label != nullptr;
    });
    touch(label);
}

void Person::type(const std::string& placeholder, const std::string& text) {
    const std::wstring shown = World::sharedInstance()->translate_w(placeholder);
    GUITextEdit* field = nullptr;
    waitFor(placeholder, [&] {
        field = find<GUITextEdit>(
            scene(), [&](const GUITextEdit& it) { return it.getPlaceHolder() == shown; }, true);
        return field != nullptr;
    });
    touch(field);
    Screen::shared().type(text);
    host->frame();
}

void Person::closeAlert() {
    touch(findInAlert<GUISpriteButton>());
    play(0.5);  // a button that was touched just now would take the next touch for a double click
}

void Person::answerAlert() { touch(findInAlert<GUISetButton>()); }

void Person::touch(const Node* node) {
    if (!node) throw std::runtime_error("there is nothing to touch");
    const engine::Size size = node->getContentSize();
    const engine::Point at = Screen::shared().toView(node->toWorld({size.width / 2, size.height / 2}));
    if (at.x < 0 || at.y < 0 || at.x >= options.width || at.y >= options.height) {
        throw std::runtime_error("no finger reaches what lies beside the screen");
    }
    Screen::shared().touch(engine::TouchPhase::Began, 0, at.x, at.y);
    host->frame();
    Screen::shared().touch(engine::TouchPhase::Ended, 0, at.x, at.y);
    lastTouch = Clock::now();
    host->frame();
    host->frame();  // the widget's owner hears of it now
}

double Person::timeSinceLastTouch() const {
    return std::chrono::duration<double>(Clock::now() - lastTouch).count();
}

void Person::order(const std::string& order) {
    const auto& server = Vesko::Shard::Default::getDescriptions().getPrimaryDescription();
    VeskoServer::shared()->sendGenericGetRequest("http://" + server.game_domain + "/control/" + order);
    play(0.5);
}

void Person::play(double seconds) {
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    while (Clock::now() < end) {
        host->frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

void Person::waitFor(const std::string& what, const std::function<bool()>& isTrue) {
    const auto end = Clock::now() + Patience;
    while (!isTrue()) {
        if (Clock::now() > end) throw std::runtime_error("waited in vain for: " + what);
        play(0.01);
    }
}

}  // namespace desktop
