#include "game/windows/character/book/book_window.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/book/book_pages.h"
#include "game/windows/character/book/spell_data.h"

using namespace Gui::Kit;

namespace {

/// First the schools of the player's class alone, then those that he shares; the highest id first.
std::vector<const DmgType*> schoolsOfPages() {
    if (!Gui::Book::Detail::isNeedToShowTrendPages()) return {};
    std::vector<const DmgType*> schools = Gui::Book::Detail::getSchools();
    std::ranges::reverse(schools);
    const long trend = World::sharedInstance()->user()->trend;
    std::ranges::stable_sort(schools, {}, [trend](const DmgType* school) {
        return school->trends == trend ? 0 : (school->trends & trend) == trend ? 1 : 2;
    });
    return schools;
}

}  // namespace

Gui::Book::Window::Window() : Showing(Big) {
    setSuperTitle(TRANSLATE("Книга заклинаний"));
    setDefaultSizeAndPlace();
    setLayout(Column);
    setIsStayAlone(true);
    setIsHideChat(true);
    setSoundForAction(Opened, "book.mp3");
    follow({EvtUserEntered, EvtUserTrendChanged});
}

void Gui::Book::Window::onOpen() {
    Showing::onOpen();
    if (sheet) sheet->load();
    selectGoalPage();
}

void Gui::Book::Window::fill() {
    const std::vector<const DmgType*> schools = schoolsOfPages();
    if (!sheet || schools != shownSchools) setupPropertySheet(schools);
}

void Gui::Book::Window::setupPropertySheet(const std::vector<const DmgType*>& schools) {
    const auto* const page = sheet ? dynamic_cast<Trend::Page*>(sheet->getCurrentPage()) : nullptr;
    const DmgType* const current = page ? &page->getSchool() : nullptr;
    if (sheet) removeWidget(sheet, true, true);
    sheet = GUIPropertySheet::propertySheet({getClientWidth(), getClientHeight()}, true, 0,
                                            getRightButtonsWidth());
    addWidget(sheet);
    sheet->addPage(engine::create<Trends::Page>(*this));
    for (const DmgType* const school : schools) sheet->addPage(engine::create<Trend::Page>(*school, *this));
    shownSchools = schools;
    if (current) selectPage(current);
}

void Gui::Book::Window::selectPage(const DmgType* school) {
    const auto shown = std::ranges::find(shownSchools, school);
    if (shown != shownSchools.end())
        sheet->selectPage(sheet->getPageByIndex(shown - shownSchools.begin() + 1));
}

void Gui::Book::Window::setGoalHilight(const TargetObjectVO& target) { goalSpellIds = target.getIds(); }

void Gui::Book::Window::selectGoalPage() {
    for (const DmgType* const school : shownSchools) {
        for (const long id : goalSpellIds) {
            const Spell* const spell = World::sharedInstance()->spells.get(id);
            if (spell && spell->dmgType == school->code) return selectPage(school);
        }
    }
}

void Gui::Book::Window::setPropertySheetHeader(const std::string& title, const std::string& url) {
    GUIFrame* const caption = sheet->getCaptionFrame();
    caption->removeAllWidgets();
    caption->setLayout(Row);
    caption->addWidget(createLabel(title, Brown, Default::Font::largeBold()));
    removeAllWindowButtons();
    addWindowButton(TRANSLATE("Подробнее"),
                    [url] { World::sharedInstance()->gui()->showWebWindow(TRANSLATE("Подробнее"), url); });
    sheet->setTabPanelButtonOffset(0, getRightButtonsWidth());
}
