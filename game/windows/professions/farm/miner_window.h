#pragma once

#include <string>

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/button_color.h"
#include "game/gui/widgets/window.h"

class GUIItemCell;
struct FarmPoint;

/// One deposit: who works there, and what the player can do.
class GUIMinerListItem : public GUIFrame {
public:
    GUIMinerListItem(long farmPointId, int width);
    /// Shows how things stand there now.
    void refresh();

private:
    enum Action { None, Start, Collect, Attack, Defend };
    struct Content {
        std::string first, second;
        double end = 0;  // of the player's work
        std::string button;
        ButtonColor color = ButtonColor::Yellow;
        Action action = None;
        long itemTplId = 0;
        bool isReady = false, isFollowed = false;
        bool operator==(const Content&) const = default;
    };

    static Content contentOf(const FarmPoint& point);
    GUIWidget* createButton();
    void act();

    const long farmPointId;
    Content content;
    GUIItemCell* cell;
    GUIFrame* texts;
    GUIFrame* body;
};

/// The deposits of a mine.
class GUIMinerWindow : public Gui::Showing<GUIWindow2> {
public:
    static GUIMinerWindow* minerWindow();
    GUIMinerWindow();

    void openWithFarmGroupId(long groupId);
    void onClose() override;

protected:
    void fill() override;

private:
    long farmGroupId = 0;
    GUIListPanel* list;
    Gui::Rows<GUIMinerListItem> rows;
};
