#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

struct Level;
struct LevelInfo;

namespace Gui::Levelup {

/// Congratulates the player on a new level, and tells what it brings. After a fight, if he is in one.
class Window : public GUIWindow2 {
public:
    Window();

    /// It is open, or waits for the end of a fight.
    bool isExpected() const { return expected; }

    void open() override;
    void onOpen() override;
    void onClose() override;

private:
    void clear();
    void setupWidgets(const Level& level);
    GUIFrame* createItems(const Level& level, int width) const;
    GUIFrame* createInfoTable(const Level& level, int room);
    GUIFrame* createMoneyBlock(const Level& level, int width, bool isHalf) const;
    GUIFrame* createInfoBlock(const LevelInfo& info, int width) const;
    void addDecor();

    GUIFrame* content = nullptr;  // null while it is closed
    long gained = 0;              // the last new level that the tables know
    bool expected = false;
    Gui::News news;
};

}  // namespace Gui::Levelup
