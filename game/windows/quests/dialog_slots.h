#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUICustomRichTextView;
class GUILabel;
class GUISprite;
struct QuestDescription;

// The rows of a talk with an NPC.

/// "availableTalk" and the other states of a quest, as pictures.
std::string questStatusPicture(long status);
/// Screens of at least 720 points have larger letters.
const std::string& dialogFont();

/// A quest that the NPC offers.
class GUIDialogSlot : public GUIWidget {
public:
    static GUIDialogSlot* dialogSlot(int width);
    explicit GUIDialogSlot(int width);
    void setData(const QuestDescription& quest);
    void setIsTouched(bool touched) override;

private:
    engine::intrusive_ptr<Tileset> skin;
    engine::intrusive_ptr<GUISprite> statusIcon;
    engine::intrusive_ptr<GUILabel> titleLabel;
};

/// What was said, with the speaker's name and picture.
class GUIConversationSlot : public GUIFrame {
public:
    static GUIConversationSlot* conversationSlot(int width);
    explicit GUIConversationSlot(int width);
    /// icon: may be null.
    void setData(const std::string& text, bool isPlayer, const std::string& name, GUISprite* icon);
    void setNpcIcon(GUISprite* icon, bool isPlayer);

private:
    GUIFrame* textFrame;
    GUIFrame* nameFrame;
    GUISprite* icon = nullptr;
};

/// What the player can say.
class GUIAnswerSlot : public GUIFrame {
public:
    static GUIAnswerSlot* createAnswerSlot(int width);
    explicit GUIAnswerSlot(int width);
    void setData(const std::string& text, long id);
    long getAnswerId() const { return answerId; }
    const std::string& getText() const { return text; }
    void setIsTouched(bool touched) override;

private:
    Tileset* skin;
    GUICustomRichTextView* textView;
    long answerId = 0;
    std::string text;
};
