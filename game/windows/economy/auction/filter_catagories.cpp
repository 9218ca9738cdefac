#include "game/windows/economy/auction/filter_catagories.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/image.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/windows/economy/auction_button.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr int BranchSpace = 4, KindTitleX = 20, CategoryTitleX = 80;

}  // namespace

// A kind

GUIKindButton* GUIKindButton::kindButton(GUICategoryButton* category, int width, const ItemKind& kind) {
    return engine::create<GUIKindButton>(category, width, kind);
}

GUIKindButton::GUIKindButton(GUICategoryButton* category, int width, const ItemKind& kind)
    : GUIFrame(width, 0),
      category(category),
      kindId(kind.id),
      lastBranch(GUISprite::spriteWithName("static/data/gui/auction/auction_connecter_end.png")),
      branch(GUISprite::spriteWithName("static/data/gui/auction/auction_connecter.png")) {
    setClientMargin(8, 0, 8, 0)->setLayoutAnchor(Place::Left | Place::CentreY);
    setIsAutoHeight(true)->setLayout(Row, BranchSpace);
    button = GUIAuctionButton::buttonWithIcon(getClientWidth() - branch->getWidth() - BranchSpace, "",
                                              kind.title, KindTitleX, false, Font::normalBold());
    button->setDelegate(this, 0);
    addWidget(lastBranch)->addWidget(branch)->addWidget(button);
    setIsLast(true);
}

void GUIKindButton::setIsLast(bool last) {
    lastBranch->setIsVisible(last);
    branch->setIsVisible(!last);
}

void GUIKindButton::setIsPressed(bool pressed) { button->setIsPressed(pressed); }
bool GUIKindButton::getIsPressed() const { return button->getIsPressed(); }

void GUIKindButton::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == button && action == Click) category->selectKind(getIsPressed() ? nullptr : this);
}

// A category

GUICategoryButton* GUICategoryButton::categoryButton(GUIFilterCatagories* filter,
                                                     const ItemCategory& category, int width) {
    return engine::create<GUICategoryButton>(filter, category, width);
}

GUICategoryButton::GUICategoryButton(GUIFilterCatagories* filter, const ItemCategory& category, int width)
    : GUIFrame(width, 0),
      filter(filter),
      categoryId(category.getId()),
      kinds(frame(width, 0)),
      button(GUIAuctionButton::buttonWithIcon(width, category.getPicture(), category.getTitle(),
                                              CategoryTitleX, Image::m_retina, Font::normalBold())) {
    setIsAutoHeight(true)->setLayout(Column, 2);
    kinds->setIsAutoHeight(true)->setLayout(Column);
    kinds->setIsVisible(false);
    button->setDelegate(this, 0);
    addWidget(kinds)->addWidget(button);
    for (const auto& [id, kind] : world().itemKinds) {
        if (kind.categoryId == categoryId) addKindButton(kind);
    }
}

/// Above the earlier ones.
void GUICategoryButton::addKindButton(const ItemKind& kind) {
    GUIKindButton* const made = GUIKindButton::kindButton(this, kinds->getClientWidth(), kind);
    made->setIsLast(kinds->getWidgetCount() == 0);
    kinds->addWidget(made);
}

void GUICategoryButton::selectKind(GUIKindButton* kind) {
    chosenKind = kind;
    for (const auto& it : kinds->getWidgets())
        static_cast<GUIKindButton*>(it.get())->setIsPressed(it.get() == kind);
}

void GUICategoryButton::setIsOpened(bool opened) {
    button->setIsPressed(opened);
    kinds->setIsVisible(opened);
    unselectAllKinds();
}

void GUICategoryButton::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == button && action == Click)
        filter->openCategory(filter->getOpenCategory() == this ? nullptr : this);
}

// All of them

GUIFilterCatagories* GUIFilterCatagories::filterCatagories(int width) {
    return engine::create<GUIFilterCatagories>(width);
}

GUIFilterCatagories::GUIFilterCatagories(int width) : GUIListPanel(false) {
    setWidthAndHeight(width, 0);
    addTileset(Tileset::tilesetWithRow(0, "", "", "static/data/gui/panels/defaultR.png"));
    setClientMargin(4, 0, 8, 0);
    for (const auto& [id, category] : world().itemCategories)
        addListItem(GUICategoryButton::categoryButton(this, category, getListClientWidth()));
}

void GUIFilterCatagories::openCategory(GUICategoryButton* category) {
    openedCategory = category;
    for (const auto& it : getContent()->getWidgets())
        static_cast<GUICategoryButton*>(it.get())->setIsOpened(it.get() == category);
}

long GUIFilterCatagories::getCategory() const {
    return openedCategory && !getKind() ? openedCategory->getCategoryId() : 0;
}

long GUIFilterCatagories::getKind() const { return openedCategory ? openedCategory->getKindId() : 0; }
