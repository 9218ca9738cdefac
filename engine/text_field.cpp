#include "engine/text_field.h"

#include "engine/containers.h"
#include "engine/log.h"
#include "engine/screen.h"

namespace engine {

namespace {

constexpr float ReadableSeconds = 1;

void showKeyboard(bool open) {
    const auto& show = Screen::shared().onKeyboard;
    if (show) show(open);
}

}  // namespace

TextField* TextField::holder = nullptr;

TextField::TextField(const std::string& placeholder, int alignment, float wrapWidth,
                     const std::string& fontFile)
    : hint(placeholder), shown(Label::create("", fontFile, wrapWidth, alignment, true)) {
    if (!shown) log("text field without its font: %s", fontFile.c_str());
    refresh();
}

TextField::~TextField() {
    if (holder != this) return;
    holder = nullptr;
    showKeyboard(false);
}

void TextField::setContent(const std::wstring& text) {
    typed = text;
    readable = 0;
    refresh();
}

void TextField::setText(const std::string& utf8) {
    if (!shown) return;
    shown->setColor(colour);
    shown->setText(utf8);
    resize();
}

void TextField::setPlaceholder(const std::string& utf8) {
    hint = utf8;
    refresh();
}

void TextField::setPasswordMode(bool on) {
    password = on;
    readable = 0;
    refresh();
}

void TextField::setColor(const Rgb& value) {
    colour = value;
    refresh();
}

void TextField::setOpacity(int opacity) {
    if (shown) shown->setOpacity(opacity);
}

void TextField::refresh() {
    if (!shown) return;
    shown->setColor(typed.empty() ? hintColour : colour);
    if (typed.empty()) {
        shown->setText(hint);
    } else if (password) {
        std::wstring masked(typed.size(), L'*');
        if (readable > 0) masked.back() = typed.back();
        shown->setWideText(masked);
    } else {
        shown->setWideText(typed);
    }
    resize();
}

void TextField::resize() {
    const Size size = shown->getContentSize();
    if (size == getContentSize()) return;
    setContentSize(size);
    if (listener) listener->onTextFieldResized(this);
}

bool TextField::attach() {
    if (holder == this) {
        showKeyboard(true);
        return true;
    }
    if (holder && !holder->release()) return false;
    holder = this;
    if (listener && listener->onTextFieldAttachWithIME(this)) {
        if (holder == this) holder = nullptr;
        showKeyboard(holder != nullptr);
        return false;
    }
    showKeyboard(true);
    return true;
}

bool TextField::detach() {
    if (holder != this || !release()) return false;
    if (!holder) showKeyboard(false);
    return true;
}

/// The holder is cleared before its delegate hears of it, so that a delegate may detach once more.
bool TextField::release() {
    holder = nullptr;
    if (!listener || !listener->onTextFieldDetachWithIME(this)) return true;
    holder = this;
    return false;
}

void TextField::insert(const std::wstring& text) {
    const intrusive_ptr<TextField> alive(this);  // a delegate may replace the field
    size_t first = 0;
    while (first < text.size() && holder == this) {
        const size_t end = std::min(text.find_first_of(L"\n\t", first), text.size());
        if (end > first) insertPart(text.substr(first, end - first));
        if (end < text.size() && listener) {
            text[end] == L'\n' ? listener->onReturnPressed(this) : listener->onTabPressed(this);
        }
        first = end + 1;
    }
}

void TextField::insertPart(const std::wstring& part) {
    if (listener && listener->onTextFieldInsertText(this, part, static_cast<int>(part.size()))) return;
    typed += part;
    readable = password ? ReadableSeconds : 0;
    refresh();
}

void TextField::deleteBackward() {
    if (typed.empty()) return;
    const intrusive_ptr<TextField> alive(this);
    if (listener && listener->onTextFieldDeleteBackward(this, typed.back())) return;
    if (typed.empty()) return;  // the delegate emptied it
    typed.pop_back();
    readable = 0;
    refresh();
}

void TextField::update(float dt) {
    if (readable <= 0) return;
    readable -= dt;
    if (readable <= 0) refresh();
}

void TextField::draw() {
    if (listener && listener->onDraw(this)) return;
    if (shown) shown->visit();
}

}  // namespace engine
