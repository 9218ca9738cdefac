/*
 * Turns mark-up into paragraphs made of word widgets. setText resets the shared state and hands
 * the text to processBlocks, which cuts it into blocks and gives each to the handler for its
 * brackets; handlers may send their inner text through processBlocks again. Words end in
 * addVisible, which puts them on the current line, while HTML tags change the stack of decorations
 * that createWord reads or end the line. Handlers therefore have to run in reading order.
 */
#include "game/gui/text/rich_text_view.h"

#include <boost/algorithm/string/trim.hpp>
#include <map>
#include <string_view>
#include <utility>

#include "game/core/html_color.h"
#include "game/core/utils.h"
#include "game/gui/widgets/label.h"

namespace {

// Titles can hold tags that name their own record, and players can send anything.
constexpr int MostDepth = 6;
// The budget of one text. addVisible counts it down, and the loops over blocks and words stop at
// 0.
constexpr int MostWidgets = 4000;

/// The characters of the mark-up. In a plain text they are written as others, from Unicode's private use
/// area.
constexpr std::string_view Special = "{}<>(),";
// The first of the three UTF-8 bytes. The other two carry the hidden character: '{', 0x7B, is
// written as EE 81 BB.
constexpr char PrivateUse = '\xEE';

std::string findBoldFont(const std::string& font) {
    const std::string name = Utils::getFileNameWithoutExtension(font);
    if (name.find("bold") != std::string::npos) return font;
    // Looked for in this folder, wherever the given font lies. Without a bold file the text keeps
    // its normal font.
    const std::string bold = "static/data/font/" + name + "_bold.fnt";
    return Utils::isFileExists(bold) ? bold : font;
}

/// Nobody looks for it on the disk twice.
const std::string& boldFont(const std::string& font) {
    // Entries of a map don't move when others are added, so the returned reference stays good.
    static std::map<std::string, std::string> known;
    const auto [entry, isNew] = known.try_emplace(font);
    if (isNew) entry->second = findBoldFont(font);
    return entry->second;
}

}  // namespace

GUIRichTextView* GUIRichTextView::richTextView(const std::string& markup) {
    auto* const view = engine::create<GUIRichTextView>();
    view->setText(markup);
    return view;
}

GUIRichTextView::GUIRichTextView() : GUIRichTextView(engine::Size()) {}

GUIRichTextView::GUIRichTextView(const engine::Size& size, const engine::Point& position) {
    setWidthAndHeight(int(size.width), int(size.height));
    setPosition(int(position.x), int(position.y), Place::BottomLeft);
    setIsAutoHeight(true)->setLayoutAnchor(Place::BottomLeft)->setLayout(Column);
}

std::string GUIRichTextView::plainText(const std::string& text) {
    std::string markup;
    for (const char c : text) {
        if (c == '\n' || c == '\r') {
            // A line break would become a br tag in setText.
            markup += ' ';
        } else if (Special.find(c) == Special.npos) {
            markup += c;
        } else {
            markup += {PrivateUse, char(0x80 | c >> 6), char(0x80 | (c & 0x3F))};
        }
    }
    return markup;
}

std::string GUIRichTextView::readable(const std::string& markup) {
    std::string text;
    for (size_t i = 0; i < markup.size(); ++i) {
        char c = markup[i];
        // Needs both following bytes, so a text cut off in the middle is copied as it is. The same
        // goes for bytes that don't give one of the special characters.
        if (c == PrivateUse && i + 2 < markup.size()) {
            const char hidden = char((markup[i + 1] & 0x3F) << 6 | (markup[i + 2] & 0x3F));
            if (Special.find(hidden) != Special.npos) {
                c = hidden;
                i += 2;
            }
        }
        text += c;
    }
    return text;
}

void GUIRichTextView::setText(const std::string& markup) {
    if (markup == text) return;
    text = markup;
    anchor = decorations.back().allignAsLayoutAnchor();
    // Holds the former content, which stays in the view until the new one is complete.
    const engine::intrusive_ptr<GUIFrame> old(content);

    areas.clear();
    line = nullptr;
    depth = 0;
    widgetsLeft = MostWidgets;
    // The floor of the stack for this text: its closing tags can't remove what was pushed from
    // outside.
    ownDecorations = decorations.size();
    content = GUIFrame::frame(getWidth(), getHeight());
    content->setIsAutoWidth(getIsAutoWidth())->setIsAutoHeight(getIsAutoHeight())->setLayoutAnchor(anchor);
    // The pairs go first; otherwise each would leave a stray '\r' in front of its tag.
    processBlocks(Utils::replaceString(Utils::replaceString(markup, "\r\n", "\n"), "\n", "<br />"));
    // Drops what the text opened and didn't close, as in "<b>one".
    decorations.erase(decorations.begin() + ownDecorations, decorations.end());
    for (const auto& paragraph : content->getWidgets()) {
        // createLine switched this off, so that a paragraph is laid out once with all its words
        // and not after each. The cast relies on createLine putting frames into the content.
        static_cast<GUIFrame*>(paragraph.get())->setInstanceLayout(true);
    }
    content->setLayout(Column);

    // No layout during the exchange, so the old and the new content are never arranged together.
    setLayout(NoLayout);
    removeWidget(old.get(), false, true);
    addWidget(content);
    setLayoutAnchor(anchor);
    setLayout(Column);
}

void GUIRichTextView::updateLines() {
    // There is no content until a text that isn't empty has been set. Words are not made anew
    // here: one that createWord has broken keeps its breaks.
    if (!content) return;
    const auto fit = [this](GUIFrame* frame) {
        frame->setIsAutoWidth(getIsAutoWidth());
        if (!getIsAutoWidth()) frame->setWidth(getWidth());
    };
    for (const auto& paragraph : content->getWidgets()) fit(static_cast<GUIFrame*>(paragraph.get()));
    fit(content);
}

TextDecoration GUIRichTextView::popDecoration() {
    const TextDecoration top = decorations.back();
    // The lowest decoration is returned but stays, because other methods read back() without
    // asking.
    if (decorations.size() > 1) decorations.pop_back();
    return top;
}

void GUIRichTextView::listTouchable(const engine::Point& parent, const engine::Rect& room,
                                    std::vector<Gui::Touchable>& list) {
    // A view without links that is its own delegate has no use for touches and leaves them to
    // others.
    if (!areas.empty() || getDelegate() != this) GUIFrame::listTouchable(parent, room, list);
}

// The pointer leads into areas and is good until the next setText.
const RichTextActiveArea* GUIRichTextView::hitTest(const engine::Point& world) const {
    for (const RichTextActiveArea& area : areas) {
        if (area.widget->isIntersect(world)) return &area;
    }
    return nullptr;
}

// Blocks.

void GUIRichTextView::getTextToBlocks(std::list<std::string>& out, const std::string& markup) {
    size_t next = 0;
    while (next < markup.size()) {
        // Blocks don't nest here; the first matching closer ends one. "You {item 15}!" gives "You
        // ", "{item 15}" and "!", but "{a {b} c}" gives "{a {b}" and " c}".
        const size_t opener = markup.find_first_of("{<(", next);
        if (opener > next) out.push_back(markup.substr(next, opener - next));
        if (opener == std::string::npos) return;
        const char closer = markup[opener] == '{' ? '}' : markup[opener] == '<' ? '>' : ')';
        const size_t end = markup.find(closer, opener);
        // Without a closer the block takes the rest of the text, and nothing is added to the
        // length, which would overflow.
        out.push_back(markup.substr(opener, end - opener + (end != std::string::npos)));
        if (end == std::string::npos) return;
        next = end + 1;
    }
}

bool GUIRichTextView::isEnclosed(const std::string& block, char opener, char closer) {
    return block.size() >= 2 && block.front() == opener && block.back() == closer;
}

GUIRichTextView::Widgets GUIRichTextView::processBlocks(const std::string& markup) {
    // At this depth brackets are no longer read but shown as words, which ends the recursion of a
    // text that contains itself.
    if (depth == MostDepth) return processText(markup);
    ++depth;
    std::list<std::string> blocks;
    getTextToBlocks(blocks, markup);
    Widgets widgets;
    for (const std::string& block : blocks) {
        if (widgetsLeft == 0) break;
        const Widgets added = processBlock(block);
        widgets.insert(widgets.end(), added.begin(), added.end());
    }
    --depth;
    return widgets;
}

GUIRichTextView::Widgets GUIRichTextView::processBlock(const std::string& block) {
    const auto inner = [&] { return block.substr(1, block.size() - 2); };
    if (isTag(block)) return processTag(inner());
    if (isHtmlTag(block)) return processHtmlTag(inner());
    if (isSmile(block)) return processSmile(inner());
    return processText(block);
}

GUIRichTextView::Widgets GUIRichTextView::processEnclosed(const std::string& opener, const std::string& inner,
                                                          const std::string& closer) {
    Widgets widgets = processText(opener);
    // The elements of a braced list are evaluated from left to right, so the inner widgets join
    // the line before the closer.
    for (const Widgets& more : {processBlocks(inner), processText(closer)}) {
        widgets.insert(widgets.end(), more.begin(), more.end());
    }
    return widgets;
}

GUIRichTextView::Widgets GUIRichTextView::processBlocksIn(const TextDecoration& style,
                                                          const std::string& markup) {
    decorations.push_back(style);
    // The floor now lies above the style, so closing tags inside can't remove it. With one
    // decoration below, the style makes two and the floor is 2; an unclosed "<b>" makes three, and
    // the erase from index 1 leaves the first alone.
    const size_t outer = std::exchange(ownDecorations, decorations.size());
    Widgets widgets = processBlocks(markup);
    decorations.erase(decorations.begin() + ownDecorations - 1, decorations.end());
    ownDecorations = outer;
    return widgets;
}

GUIRichTextView::Widgets GUIRichTextView::processHtmlTag(const std::string& inner) {
    const std::vector<std::string> parts = Utils::split(inner, ' ');
    const std::string name = parts.empty() ? "" : Utils::strlwr(parts[0]);
    if (name == "br" || name == "br/") {
        // The next widget opens a new paragraph. Two breaks in a row therefore leave no empty one.
        line = nullptr;
    } else if (name == "/b" || name == "/font") {
        // Either closing tag removes the top decoration, whichever tag pushed it.
        if (decorations.size() > ownDecorations) popDecoration();
    } else if (name == "b") {
        // A copy of the top, so bold keeps the colour around it.
        TextDecoration style = decorations.back();
        style.bold = true;
        pushDecoration(style);
    } else if (name == "font") {
        for (const std::string& part : parts) {
            if (part.find("color=") == std::string::npos) continue;
            const std::vector<std::string> pieces = Utils::split(part, '=');
            if (pieces.size() < 2) continue;
            TextDecoration style = decorations.back();
            style.color = HtmlColor(boost::trim_copy(pieces[1]));
            pushDecoration(style);
        }
    } else {
        // An unknown tag loses its brackets, and its inside is treated as mark-up.
        return processBlocks(inner);
    }
    return {};
}

// Words.

GUIRichTextView::Widgets GUIRichTextView::processText(const std::string& words) {
    Widgets widgets;
    for (const std::string& word : Utils::split2(words, ' ')) {
        if (widgetsLeft == 0) break;
        // Hidden characters are restored here, after the blocks have been cut, so they can't act
        // as mark-up.
        widgets.push_back(addVisible(createWord(readable(word))).front());
    }
    return widgets;
}

GUIWidget* GUIRichTextView::createWord(const std::string& word) {
    const TextDecoration& style = decorations.back();
    GUILabel* const label = GUILabel::labelWithString(word, style.bold ? boldFont(style.font) : style.font);
    label->setColor(style.color);
    // The layout wraps between words; a single word wider than the view has to be broken within
    // itself.
    const bool isTooLong = !getIsAutoWidth() && label->getWidth() > getWidth();
    if (isTooLong) label->setStringWithAlign(word, getWidth(), Left, true);
    return label;
}

GUIRichTextView::Widgets GUIRichTextView::addVisible(GUIWidget* widget) {
    if (!line) line = createLine();
    line->addWidget(widget);
    // Must not pass 0: the loops compare with exactly 0 and would go on.
    if (widgetsLeft > 0) --widgetsLeft;
    return {widget};
}

GUIFrame* GUIRichTextView::createLine() {
    // The paragraph takes just the horizontal part of the text's anchor, and its height grows with
    // its rows.
    GUIFrame* const made = GUIFrame::frame(getIsAutoWidth() ? 0 : getWidth(), 0);
    made->setInstanceLayout(false)
        ->setIsAutoWidth(getIsAutoWidth())
        ->setIsAutoHeight(true)
        ->setLayoutAnchor((anchor & (Place::Left | Place::CentreX | Place::Right)) | Place::Bottom)
        ->setLayout(Block, int(interwordSpace));
    content->addWidget(made, 1, content->getWidgetCount());
    return made;
}
