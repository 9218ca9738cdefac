#pragma once

#include "game/data/bots.h"
#include "game/gui/widgets/frame.h"

class GUILazySprite;
class GUISprite;

/// The small round portrait of a dragon or a mount. Its widget id is that of the template.
class GUIVuroduAvatar : public GUIFrame {
public:
    /// withGender: with the mark of its gender.
    static GUIVuroduAvatar* vuroduAvatar(const BotTpl& tpl, bool withGender);
    static GUIVuroduAvatar* vuroduAvatar(bool withGender);
    explicit GUIVuroduAvatar(bool withGender);

    /// The scales are those of the circle that is cut out, and of the result.
    void initWithBotTpl(const BotTpl& tpl, float newMaskScale = 1, float newPortraitScale = 0.7f);

    /// A ring around it, in the colour of its gender.
    void setIsSelected(bool selected) override;
    void setIsTouched(bool touched) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUILazySprite* portrait = nullptr;
    GUISprite* genderMark = nullptr;
    GUISprite* selectionRing;
    float maskScale = 1, portraitScale = 0.7f;
};
