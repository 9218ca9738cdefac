#include "game/screens/main/hud/top_buffs.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/events/records/buff_data.h"
#include "game/gui/kit/look.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/windows/items/cells/buff_frame.h"

namespace Skin = Gui::Default::Tileset::TopPanel;

namespace {

constexpr int Step = 32;  // one icon

std::string arrowPicture(bool more) {
    return std::string("static/data/gui/toppanel/buf_arrow") + (more ? "1.png" : "0.png");
}

}  // namespace

GUITopBuffs::GUITopBuffs(int width, bool own)
    : leftArrow(createArrow(1)), rightArrow(createArrow(-1)), isOwn(own) {
    Tileset* const back =
        Tileset::tilesetWithPattern(0, own ? Skin::bottomLeftBackground() : Skin::bottomRightBackground());
    setIsTransparent(false);
    setLayout(Row)->setClientMargin(own ? width / 4 : 0, 0, own ? 0 : width / 4, 0);
    setWidthAndHeight(width, back->getTilesetHeight());
    addTileset(back);
    if (own) addCaption();

    list = GUIListPanel::listPanel(true);
    list->setWidthAndHeight(getClientWidth() - leftArrow->getWidth() - rightArrow->getWidth(),
                            getClientHeight());
    list->setScrollMode(GUIScroll::Hidden);
    list->setLowShadow(nullptr, nullptr);
    list->setHighShadow(nullptr, nullptr);
    list->setDelegate(this, 0);
    addWidget(leftArrow)->addWidget(list)->addWidget(rightArrow);
    addIcons();
    if (own) follow({EvtBuffsChanged, EvtUserEntered});
}

void GUITopBuffs::addCaption() {
    GUILabel* const caption =
        GUILabel::labelWithString(TRANSLATE("Эффекты") + ":", Gui::Default::Font::small());
    caption->setColor({254, 229, 106});
    caption->setIsPined(true);
    caption->setPosition(22, 6, Place::BottomLeft);
    addWidget(caption);
}

GUISpriteButton* GUITopBuffs::createArrow(float direction) {
    GUISpriteButton* const arrow = GUISpriteButton::buttonWithName(arrowPicture(false));
    arrow->setSpriteScaleX(direction);
    arrow->setDelegate(this, 0);
    return arrow;
}

void GUITopBuffs::addIcons() {
    const std::string cell = "static/data/gui/toppanel/buff_frame.png";
    if (isOwn) list->addListItem(ownBuffs = GUIBuffFrame::buffFrameRow(cell, 0));
    list->addListItem(effects = GUIBuffFrame::buffFrameRow(cell, 0));
    effects->setIsVisible(false);
}

void GUITopBuffs::setFightMode(bool fight) {
    fightMode = fight;
    effects->setIsVisible(fight);
    if (ownBuffs) ownBuffs->setIsVisible(!fight);
    hideIfEmpty();
}

void GUITopBuffs::fill() {
    if (!ownBuffs) return;
    GUIBuffFrame::Buffs buffs;
    for (const auto& [id, buff] : World::sharedInstance()->user()->buffs) buffs[buff.getId()] = buff;
    ownBuffs->setBuffs(buffs, true);
    hideIfEmpty();
}

/// Only outside a fight.
void GUITopBuffs::hideIfEmpty() { setIsHidden(!fightMode && (!ownBuffs || ownBuffs->getBuffsCount() == 0)); }

void GUITopBuffs::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == list && action == ShadowsChanged) {
        leftArrow->setSprite(arrowPicture(param & 1));
        rightArrow->setSprite(arrowPicture(param & 2));
    }
    if (action != Click) return;
    if (sender == leftArrow) list->setScrollPosition(list->getScrollPosition() - Step);
    if (sender == rightArrow) list->setScrollPosition(list->getScrollPosition() + Step);
}

GUITopBuffsPanel::GUITopBuffsPanel(int width) {
    const int margin = width / 5 + 10;
    setLayout(Row, -2)->setLayoutAnchor(Place::CentreX | Place::Bottom)->setIsAutoHeight(true);
    setClientMargin(margin, 2, margin, 0);
    setWidth(width);
    ownStrip = engine::create<GUITopBuffs>(getClientWidth() / 2, true);
    oppStrip = engine::create<GUITopBuffs>(getClientWidth() / 2, false);
    addWidget(ownStrip)->addWidget(oppStrip);
}

void GUITopBuffsPanel::setFightMode(bool fight) {
    ownStrip->setFightMode(fight);
    oppStrip->setFightMode(fight);
}
