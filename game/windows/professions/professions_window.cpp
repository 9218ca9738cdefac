#include "game/windows/professions/professions_window.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/crafting.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/label.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/professions/craft_page.h"
#include "game/windows/professions/farm_page.h"

using namespace Gui::Kit;

namespace {

std::vector<const Prof*> getProfessions(const std::string& type) {
    std::vector<const Prof*> professions;
    for (const auto& [id, prof] : world().profs) {
        if (prof.type == type) professions.push_back(&prof);
    }
    std::ranges::stable_sort(professions, {}, &Prof::order);
    return professions;
}

}  // namespace

Gui::Professions::Window::Window() : GUIWindow2(Big) {
    setIsStayAlone(true);
    setIsHideChat(true);
    setSoundForAction(Opened, "professions.mp3");
    setSuperTitle(TRANSLATE("Профессии"));
    setDefaultSizeAndPlace();
    setLayout(Column);
    sheet = GUIPropertySheet::propertySheet({getClientWidth(), getClientHeight()}, true, 0, 0);
    addWidget(sheet);
    const int width = sheet->getPageContainer()->getClientWidth();
    const int height = sheet->getPageContainer()->getClientHeight();
    setupFarmProfPropertyTabs(getProfessions("farm"), width, height);
    setupCraftProfPropertyTabs(getProfessions("craft"), width, height);
}

void Gui::Professions::Window::setupFarmProfPropertyTabs(const std::vector<const Prof*>& profs, int width,
                                                         int height) {
    sheet->addPage(engine::create<Farm::Page>(this, profs, width, height));
}

void Gui::Professions::Window::setupCraftProfPropertyTabs(const std::vector<const Prof*>& profs, int width,
                                                          int height) {
    for (const Prof* const prof : profs)
        sheet->addPage(engine::create<Craft::Page>(this, width, height, prof));
}

void Gui::Professions::Window::onOpen() {
    GUIWindow2::onOpen();
    showHilightedPageIfNeed();
}

Gui::Professions::Craft::Page* Gui::Professions::Window::getCraftPage(long profId) const {
    for (int i = 0; i < sheet->getPagesCount(); ++i) {
        auto* const page = dynamic_cast<Craft::Page*>(sheet->getPageByIndex(i));
        if (page && page->getProf()->id == profId) return page;
    }
    return nullptr;
}

void Gui::Professions::Window::showHilightedPageIfNeed() {
    if (!goalHilight || goalHilight->getSubType() != "craftItem" || goalHilight->getIds().empty()) return;
    const Recipe* const recipe = world().recipes.get(goalHilight->getIds().front());
    Craft::Page* const page = recipe ? getCraftPage(recipe->profId) : nullptr;
    if (!page) return;
    sheet->selectPage(page);
    page->showRecipeByRecipeId(recipe->id, true);
}

void Gui::Professions::Window::showCraftRecipeByItemTplId(long itemTplId) {
    const auto& recipes = world().getRecipesByItemTplId(itemTplId);
    Craft::Page* const page = recipes.empty() ? nullptr : getCraftPage(recipes.front()->profId);
    if (!page) return;
    open();
    sheet->selectPage(page);
    page->showRecipeByItemTplId(itemTplId);
}

void Gui::Professions::Window::setPropertySheetHeader(GUIWidget* content, const std::string& link,
                                                      const std::string& buttonTitle,
                                                      const boost::function<void()>& onButton) {
    GUIFrame* const header = sheet->getCaptionFrame();
    header->removeAllWidgets(false);
    header->setClientMargin(10, 0, 10, 0);
    header->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row);
    header->addWidget(content);
    removeAllWindowButtons();
    if (!buttonTitle.empty()) addWindowButton(buttonTitle, onButton);
    addWindowButton(TRANSLATE("Подробнее"),
                    [link] { world().gui()->showWebWindow(TRANSLATE("Профессия"), link); });
    sheet->setTabPanelButtonOffset(0, getRightButtonsWidth());
}

void Gui::Professions::Window::setPropertySheetHeader(const std::string& title, const std::string& link,
                                                      const std::string& buttonTitle,
                                                      const boost::function<void()>& onButton) {
    setPropertySheetHeader(createLabel(title, Brown, Default::Font::largeBold()), link, buttonTitle,
                           onButton);
}
