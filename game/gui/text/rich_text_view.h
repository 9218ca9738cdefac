#pragma once

#include <list>
#include <string>
#include <vector>

#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/text_decoration.h"

/// A part of a text that leads somewhere; what kind and value mean is the view's business.
struct RichTextActiveArea {
    GUIWidget* widget = nullptr;  // of the view; lives as long as the text
    long kind = 0;
    long value = 0;
    std::string text;
};

/// Text with mark-up: <b>, <font color=#ff8000>, <br> and line breaks. Derived views also know tags in braces
/// and smileys in parentheses; here these show nothing.
///
///     GUIRichTextView* const view = GUIRichTextView::richTextView("<b>" + title + "</b>\n" + description);
///
/// What players write is data: put it into a text with plainText(). Whatever a text does to the style ends
/// with it.
class GUIRichTextView : public GUIFrame {
public:
    static GUIRichTextView* richTextView(const std::string& markup);
    GUIRichTextView();
    /// The height grows with the text.
    explicit GUIRichTextView(const engine::Size& size, const engine::Point& position = {});

    /// Shows the text and nothing else, also as an argument of a tag.
    static std::string plainText(const std::string& text);

    void setText(const std::string& markup);
    const std::string& getText() const { return text; }
    /// Wraps the text again, after the view has got another width.
    void updateLines();

    // The style of the texts that follow. To change something, push a changed copy of the current one.
    void pushDecoration(const TextDecoration& decoration) { decorations.push_back(decoration); }
    TextDecoration* getDecoration() { return &decorations.back(); }
    /// The last one stays.
    TextDecoration popDecoration();
    /// For the texts that follow.
    void setInterwordSpace(long points) { interwordSpace = points; }

    /// The first area at a point of the screen, or null.
    const RichTextActiveArea* hitTest(const engine::Point& world) const;
    /// Without one he means what the text lies on.
    void listTouchable(const engine::Point& parent, const engine::Rect& room,
                       std::vector<Gui::Touchable>& list) override;

    /// Cuts a text into tags, smileys and what lies between. What is never closed is text.
    static void getTextToBlocks(std::list<std::string>& out, const std::string& markup);
    static bool isTag(const std::string& block) { return isEnclosed(block, '{', '}'); }
    static bool isHtmlTag(const std::string& block) { return isEnclosed(block, '<', '>'); }
    static bool isSmile(const std::string& block) { return isEnclosed(block, '(', ')'); }

protected:
    using Widgets = std::vector<GUIWidget*>;

    // Each adds to the text what it makes, and answers it.
    Widgets processBlocks(const std::string& markup);
    Widgets processBlocksIn(const TextDecoration& style, const std::string& markup);
    virtual Widgets processText(const std::string& words);
    virtual Widgets processTag(const std::string& /*inner*/) { return {}; }
    virtual Widgets processHtmlTag(const std::string& inner);
    virtual Widgets processSmile(const std::string& /*inner*/) { return {}; }
    /// What turned out to be no tag or smiley, between its delimiters.
    Widgets processEnclosed(const std::string& opener, const std::string& inner, const std::string& closer);
    Widgets addVisible(GUIWidget* widget);

    void addActiveArea(const RichTextActiveArea& area) { areas.push_back(area); }
    /// Undoes plainText().
    static std::string readable(const std::string& markup);

private:
    static bool isEnclosed(const std::string& block, char opener, char closer);
    Widgets processBlock(const std::string& block);
    GUIWidget* createWord(const std::string& word);
    GUIFrame* createLine();

    std::string text;
    std::vector<TextDecoration> decorations{TextDecoration()};
    size_t ownDecorations = 1;  // those that tags can't end
    std::vector<RichTextActiveArea> areas;
    GUIFrame* content = nullptr;
    GUIFrame* line = nullptr;  // a paragraph; it wraps its words itself
    int anchor = 0;            // the alignment of the text that is being set
    long interwordSpace = 0;
    int depth = 0;        // of texts in texts
    int widgetsLeft = 0;  // for the text that is being set
};
