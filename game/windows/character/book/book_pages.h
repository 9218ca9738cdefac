#pragma once

#include "game/gui/tabs/property_sheet.h"

class GUIListPanel;
struct DmgType;

namespace Gui::Book {

class Window;

/// The player's schools at a glance; a tap on one shows its page.
namespace Trends {
class Page : public GUIPropertyPage {
public:
    explicit Page(Window& window);
    void onLoad() override;

private:
    void showMessage(const std::string& text, bool withLinks);
    GUIFrame* createPanel(const DmgType& school, int width, int height);

    Window& window;
};
}  // namespace Trends

/// A school, how good the player is at it, and its spells.
namespace Trend {
class Page : public GUIPropertyPage {
public:
    Page(const DmgType& school, Window& window);
    const DmgType& getSchool() const { return school; }
    void onLoad() override;

private:
    std::string getWarningText() const;
    GUIFrame* createHeader(int width) const;

    const DmgType& school;
    Window& window;
    GUIListPanel* list = nullptr;
};
}  // namespace Trend

}  // namespace Gui::Book
