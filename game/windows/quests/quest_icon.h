#pragma once

#include <string>

#include "game/gui/widgets/sprite_button.h"

class GUILabel;

/// The mark of a quest: the NPC who gives it, in a frame whose colour tells its kind, with signs for what is
/// new, can be handed in or is followed, and the time that is left. An unknown quest has an empty one.
class GUIQuestIcon : public GUISpriteButton {
public:
    static GUIQuestIcon* questIcon(long taskId);
    GUIQuestIcon();

    void setTaskId(long id);
    /// The quest has changed.
    virtual void refreshTask();
    virtual void setOpacity(int opacity);
    void setIsTouched(bool touched) override;
    void update(float dt) override;

private:
    void showMark(GUISprite* mark, const std::string& picture, int x, int y, int placeFlags);
    void refreshTimer();

    engine::intrusive_ptr<GUILazySprite> npcPicture;
    engine::intrusive_ptr<GUISprite> checkedMark, eyeMark, newMark;
    engine::intrusive_ptr<GUILabel> timerLabel;
    long expireAt = 0;  // in server time
    long secondsLeft = -1;
    long taskId = 0;
};
