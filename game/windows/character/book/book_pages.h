#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/windows/character/book/spell_data.h"

class GUIListPanel;

namespace Gui::Book {

class Window;

/// The player's schools at a glance; a tap on one shows its page.
namespace Trends {
class Page : public Gui::Showing<GUIPropertyPage> {
public:
    explicit Page(Window& window);
    void onLoad() override;

protected:
    void fill() override;

private:
    void showMessage(const std::string& text, bool withLinks);
    GUIFrame* createPanel(const DmgType& school, int width, int height);

    Window& window;
    Detail::Knowledge shown;
};
}  // namespace Trends

/// A school, how good the player is at it, and its spells.
namespace Trend {
class Page : public Gui::Showing<GUIPropertyPage> {
public:
    Page(const DmgType& school, Window& window);
    const DmgType& getSchool() const { return school; }
    void onLoad() override;

protected:
    void fill() override;

private:
    std::string getWarningText() const;
    GUIFrame* createHeader(int width) const;

    const DmgType& school;
    Window& window;
    GUIListPanel* list = nullptr;
    Detail::Knowledge shown;
};
}  // namespace Trend

}  // namespace Gui::Book
