#pragma once

#include "game/gui/text/rich_text_view.h"

/// Rich text that names the things of the game: "You found {item 15} and {money 250} (smile)". Names lead to
/// what they name. A tag that can't be understood is shown as text. All tags are in tags.cpp.
class GUICustomRichTextView : public GUIRichTextView {
public:
    static GUICustomRichTextView* customRichText(const engine::Size& size);
    GUICustomRichTextView();
    explicit GUICustomRichTextView(const engine::Size& size, const engine::Point& position = {});

    /// Follows the link under a finger, unless another delegate hears of the touches.
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    Widgets processTag(const std::string& tag) override;
    Widgets processSmile(const std::string& inner) override;

private:
    class Tag;

    /// Where links lead, and what their area carries.
    enum Link : long {
        Item = 1,    // template, and perhaps the player's item
        Page = 2,    // address
        Player = 3,  // nick
        Bank = 4,
        Object = 5,   // type and id; nowhere
        Fight = 6,    // id
        Auction = 7,  // item template
        Event = 8,    // id of the result
    };
    static void follow(const RichTextActiveArea& link);
};
