#include "game/gui/entry/text_edit.h"

#include <algorithm>
#include <boost/algorithm/string/trim.hpp>

#include "engine/containers.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"
#include "game/gui/game_services.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/push_button.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"

using engine::TextField;

namespace {

constexpr int Margin = 5;         // beside the text
constexpr int MinTextWidth = 30;  // what long prompts leave
constexpr int PromptSpace = 2;
constexpr int ScrollToEnd = 100500;

// What the chat panel hears of.
enum { LanguageFlag = -168, Lock = -157, Smileys = -156, OnlyMyMessages = -155, Clear = -154 };

bool isInSight(const GUIWidget& widget) {
    const GUIWidget* it = &widget;
    while (it && it->getIsVisible()) it = it->getParentFrame();
    return !it;
}

GUIPushButton* chatButton(const std::string& name, bool toggle, GUIWidget* panel, int id) {
    const std::string picture = "static/data/gui/chat/buttons/" + name;
    auto* const button =
        GUIPushButton::createWithPng(picture + "Unpressed.png", picture + "Pressed.png", toggle);
    button->setDelegate(panel, id);
    return button;
}

}  // namespace

GUITextEdit* GUITextEdit::textEdit(const engine::Size& size, bool detachOnReturn, bool multiLine,
                                   const TextDecoration& decoration) {
    return engine::create<GUITextEdit>(size, detachOnReturn, multiLine, decoration);
}

GUITextEdit::GUITextEdit(const engine::Size& size, bool detachOnReturn, bool multiLine,
                         const TextDecoration& decoration)
    : holder(GUIFrame::frame(size)),
      flag(GUIFrame::row()),
      prompt(GUIListPanel::listPanel(true)),
      decoration(decoration),
      detachOnReturn(detachOnReturn),
      multiLine(multiLine) {
    flag->setClientMargin(Margin, 0, 0, 0);
    prompt->setLowShadow(nullptr, nullptr);
    prompt->setHighShadow(nullptr, nullptr);
    prompt->setScrollMode(GUIScroll::Hidden);
    prompt->setListMargin(Margin, 0, 0, 0);
    prompt->setListSpace(PromptSpace);
    holder->setIsClipChildren(true, true);
    holder->setDelegate(this, 0);
    addWidget(flag)->addWidget(prompt)->addWidget(holder);
    makeField();
    setWidthAndHeight(int(size.width), int(size.height));
}

GUITextEdit::~GUITextEdit() { field->setDelegate(nullptr); }

void GUITextEdit::makeField() {
    const auto make = [&](const std::string& font) {
        return engine::create<TextField>("", engine::Label::Left, 0, font);
    };
    field = make(Image::m_retina ? Utils::getRetinaName(decoration.font) : decoration.font);
    if (Image::m_retina && field->label()) field->setScale(Image::m_retinaSpriteScale);
    if (Image::m_retina && !field->label()) field = make(decoration.font);
    field->setColor(decoration.color);
    field->setDelegate(this);
    holder->addChild(field.get());
}

void GUITextEdit::setDecoration(const TextDecoration& newDecoration) {
    decoration = newDecoration;
    const engine::intrusive_ptr<TextField> old = field;
    old->setDelegate(nullptr);
    old->removeFromParent();
    makeField();
    field->setPasswordMode(old->isPasswordMode());
    field->setPlaceholder(old->placeholder());
    field->setContent(old->content());
    if (old->isAttached()) {  // the player types on
        field->setDelegate(nullptr);
        field->attach();
        field->setDelegate(this);
    }
    doLayout();
}

// The text.

void GUITextEdit::setWString(const std::wstring& text) { field->setContent(text); }
std::wstring GUITextEdit::getWString() const { return field->content(); }
std::wstring GUITextEdit::getTrimmed() const { return boost::trim_copy(getWString()); }
void GUITextEdit::setString(const std::string& utf8) { field->setText(utf8); }
void GUITextEdit::setPasswordMode(bool on) { field->setPasswordMode(on); }
void GUITextEdit::setPlaceHolder(const std::wstring& text) { field->setPlaceholder(engine::toUtf8(text)); }
std::wstring GUITextEdit::getPlaceHolder() const { return engine::toWide(field->placeholder()); }

// The keyboard.

void GUITextEdit::attachWithIME() { field->attach(); }
void GUITextEdit::detachWithIME() { field->detach(); }

void GUITextEdit::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == holder && (action == Click || action == DoubleClick)) attachWithIME();
}

bool GUITextEdit::onTextFieldAttachWithIME(TextField*) {
    clearOnNextKey = true;
    showSkin(true);
    dispatchAction(getDelegateId(), KeyboardAttached, 1);
    return false;
}

bool GUITextEdit::onTextFieldDetachWithIME(TextField*) {
    showSkin(false);
    dispatchAction(getDelegateId(), KeyboardDetached, 1);
    return false;
}

bool GUITextEdit::onTextFieldInsertText(TextField*, const std::wstring&, int) {
    clearOldText();
    return false;
}

bool GUITextEdit::onTextFieldDeleteBackward(TextField*, wchar_t) {
    clearOldText();
    return false;
}

void GUITextEdit::clearOldText() {
    if (clearOnNextKey) field->setContent(L"");
    clearOnNextKey = false;
}

bool GUITextEdit::onReturnPressed(TextField*) {
    if (returnKeyType != Done) return false;
    dispatchAction(getDelegateId(), ReturnPressed, 1);
    if (detachOnReturn) detachWithIME();
    return false;
}

// Layout.

void GUITextEdit::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    doLayout();
}

void GUITextEdit::doLayout() {
    const int height = getHeight();
    const int start = flag->getWidth();
    const int end = getWidth() - (chatButtons ? chatButtons->getWidth() : 0) - Margin;
    int promptWidth = promptItems.empty() ? 0 : Margin - PromptSpace;
    for (const auto& item : promptItems) promptWidth += item->getWidth() + PromptSpace;
    promptWidth = std::min(promptWidth, end - start - MinTextWidth - Margin);

    flag->setPosition(0, height / 2, Place::Left | Place::CentreY);
    prompt->setWidthAndHeight(promptWidth, height);
    prompt->setPosition(start, height / 2, Place::Left | Place::CentreY);
    prompt->setScrollPosition(ScrollToEnd);
    const int textStart = start + std::max(promptWidth, 0) + Margin;
    holder->setWidthAndHeight(end - textStart, height);
    holder->setPosition(textStart, 0, Place::BottomLeft);
    if (chatButtons) chatButtons->setPosition(getWidth() - 1, height / 2, Place::Right | Place::CentreY);

    if (multiLine && field->label()) {
        const float width = holder->getWidth() / field->getScale();
        field->label()->setText("", width, engine::Label::Left, true);
        field->setContent(field->content());
    }
    placeText();
}

bool GUITextEdit::onTextFieldResized(TextField*) {
    placeText();
    return false;
}

/// What is typed last stays in sight.
void GUITextEdit::placeText() {
    const float scale = field->getScale();
    const int roomX = holder->getWidth() - int(field->getContentSize().width * scale);
    const int roomY = holder->getHeight() - int(field->getContentSize().height * scale);
    const bool centred = !field->placeholder().empty();
    const int x = roomX < 0 ? roomX : centred ? roomX / 2 : 0;
    const int y = multiLine ? std::max(roomY, 0) : roomY / 2;
    field->setPosition({float(x), float(y)});
}

/// The keyboard leaves with the window, or with the page of it.
void GUITextEdit::update(float dt) {
    if (getIsAttached() && !isInSight(*this)) detachWithIME();
    field->update(dt);
    GUIFrame::update(dt);
}

// Skins.

void GUITextEdit::setSkin(int id, Tileset* tileset) {
    removeTileset(id);
    hasSkin[id] = tileset != nullptr;
    if (tileset) tileset->setId(id);
    addTileset(tileset);
    showSkin(getIsAttached());
}

/// A single one never changes. Owners may have added others under these ids.
void GUITextEdit::showSkin(bool isActive) {
    const bool active = isActive && hasSkin[NormalSkin];
    if (hasSkin[ActiveSkin]) {
        active ? hideTileset(NormalSkin) : showTileset(NormalSkin);
        active ? showTileset(ActiveSkin) : hideTileset(ActiveSkin);
    }
}

// In front of the text, and behind it.

void GUITextEdit::addToPrompt(GUIWidget* widget) {
    promptItems.push_back(widget);
    prompt->addListItem(widget);
    doLayout();
}

void GUITextEdit::removeFromPrompt(GUIWidget* widget) {
    if (std::erase(promptItems, widget) == 0) return;
    prompt->removeListItem(widget);
    doLayout();
}

void GUITextEdit::clearPrompt() {
    promptItems.clear();
    prompt->clearList();
    doLayout();
}

void GUITextEdit::setCurLangBit(long bit) {
    flag->removeAllWidgets();
    const std::string language = nameOf(Gui::game().tables().enums, "langs", bit);
    if (!language.empty()) {
        flag->addWidget(
            GUISprite::spriteWithName("static/data/gui/globalsettings/flag_" + language + ".png"));
    }
    doLayout();
}

void GUITextEdit::addChatButtons(GUIWidget* panel) {
    if (chatButtons) return;
    lockButton = chatButton("lockButton", true, panel, Lock);
    onlyMyMessagesButton = chatButton("onlyMyMessagesButton", true, panel, OnlyMyMessages);
    chatButtons = GUIFrame::row();
    chatButtons->setIsPined(true);
    chatButtons->addWidget(lockButton)
        ->addWidget(chatButton("smilesButton", false, panel, Smileys))
        ->addWidget(onlyMyMessagesButton)
        ->addWidget(chatButton("clearButton", false, panel, Clear));
    addWidget(chatButtons);
    flag->setDelegate(panel, LanguageFlag);
    doLayout();
}
