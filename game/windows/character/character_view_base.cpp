#include "game/windows/character/character_view_base.h"

#include <algorithm>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/assets/figures/battle_sprite.h"
#include "game/assets/figures/figure_caches.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/data/item_classes.h"
#include "game/data/npcs.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/empty_slot_descr_window.h"
#include "game/windows/items/item_place.h"

namespace {

const std::string Pictures = "static/data/gui/userInfo/";
constexpr long BothHands = 7, LeftHand = 4;
constexpr int MinWidth = 410, MinHeight = 402;
enum Depth { Background = 1, FigureDepth = 5, Slots = 10, Gear };

float screenScale() { return isTallScreen() ? 1 : 0.75f; }

void resize(GUISprite& sprite, float scale) {
    sprite.setSpriteScale(scale);
    if (scale != 1) sprite.setSpriteAntiAlias(true);
}

}  // namespace

bool isTallScreen() { return world().gui() && world().gui()->getHeight() >= 720; }

// A slot

HeroSlotCell* HeroSlotCell::slotCell(const std::string& enumSection, const std::string& slot,
                                     const std::string& shadow, CellType type, bool otherPlayer) {
    return engine::create<HeroSlotCell>(enumSection, slot, shadow, type, otherPlayer);
}

HeroSlotCell::HeroSlotCell(const std::string& enumSection, const std::string& slot, const std::string& shadow,
                           CellType type, bool otherPlayer)
    : GUIItemCell("", ItemPlace::Slots),
      enumSection(enumSection),
      slot(slot),
      mask(world().getEnum(enumSection, slot)),
      type(type),
      otherPlayer(otherPlayer) {
    static const std::string backgrounds[] = {"cellSmall.png", "cellBig.png", "cellLong.png"};
    setBackground(Pictures + backgrounds[type], screenScale());
    setIsWPicture(type == Long);
    setShadow(shadow);
    setIsVisibleQuantityLabel(false);
    setIsEnabled(true);
}

GUISprite* HeroSlotCell::addPicture(const std::string& path) {
    GUISprite* const picture = GUISprite::spriteWithName(path);
    resize(*picture, screenScale());
    picture->setIsPined(true);
    picture->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    addWidget(picture);
    return picture;
}

void HeroSlotCell::setShadow(const std::string& picture) {
    if (shadow) return void(shadow->setSprite(Pictures + picture));
    shadow = addPicture(Pictures + picture);
    if (!otherPlayer && world().user()->isSlotWithQuestionMark(enumSection, slot)) {
        questionMark = addPicture(type == Small ? "static/data/gui/slots/smallQuestionIcon.png"
                                                : "static/data/gui/slots/bigQuestionIcon.png");
    }
}

void HeroSlotCell::clearCell(const std::string& place) {
    GUIItemCell::clearCell(place);
    setIsEnabled(true);
}

void HeroSlotCell::defaultAction(bool use) {
    forgetQuestionMark();
    if (isEmptyCell()) return describeEmptySlot();
    if (!otherPlayer) return GUIItemCell::defaultAction(use);
    world().gui()->showItemInfo(getPlace(), getItemTplId(), getItem(), getNpcItem());
}

/// Behind a thing that is worn they would peep out.
void HeroSlotCell::showHints(bool isEmpty) {
    shadow->setIsVisible(isEmpty);
    if (questionMark) questionMark->setIsVisible(isEmpty);
}

void HeroSlotCell::forgetQuestionMark() {
    if (!questionMark) return;
    std::exchange(questionMark, nullptr)->setIsVisible(false);
    world().user()->saveSlotWithoutQuestionMark(enumSection, slot);
}

void HeroSlotCell::describeEmptySlot() {
    Gui::Popup* const popup = world().gui()->getPopup();
    if (otherPlayer || !popup) return;
    std::vector<const Slot*> slots;
    if (enumSection == "slotMask") slots = world().getSlotsByBitValue(mask);
    if (enumSection == "vuroduSlotMask") slots = {world().getSlotByVuroduMask(mask)};
    if (enumSection == "mountSlotMask") slots = {world().getSlotByMountMask(mask)};
    std::erase(slots, nullptr);
    if (slots.empty()) return;
    popup->open(GUIEmptySlotDescrWindow::createEmptySlotWindow(slots), this, Place::Left | Place::CentreY);
}

// The view

CharacterViewBase::CharacterViewBase(const std::string& slotsName, const std::string& background, int width,
                                     int height, bool otherPlayer)
    : player(otherPlayer), scale(screenScale()), slotsName(slotsName), gear(GUISimpleGear::simpleGear()) {
    setWidthAndHeight(int(scale * std::max(width, MinWidth)), int(scale * std::max(height, MinHeight)));
    setClientMargin(2, 2, 2, 2)->setIsClipChildren(true, true);
    addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/ListFrame"));

    GUISprite* const back = GUILazySprite::lazySprite(background);
    resize(*back, scale);
    back->setPosition(getWidth() / 2, getHeight() - 1, Place::CentreX | Place::Top);
    slotsFrame = GUIFrame::frame(getWidth(), getHeight());
    gear->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    addWidget(back, Background)->addWidget(slotsFrame, Slots)->addWidget(gear, Gear);
    follow({EvtUserFullPubDataReply, EvtUserEntered, EvtBagChanged, EvtItemDropped, EvtVuroduInfoChanged,
            EvtBuffsChanged});
}

CharacterViewBase::~CharacterViewBase() = default;

GUIFrame* CharacterViewBase::layoutFrame(int layout, int anchor, int space,
                                         const std::vector<GUIWidget*>& widgets) {
    GUIFrame* const frame = GUIFrame::frameAuto();
    frame->setLayoutAnchor(anchor)->setLayout(layout, space);
    for (GUIWidget* const widget : widgets) frame->addWidget(widget);
    return frame;
}

HeroSlotCell* CharacterViewBase::addSlot(const std::string& enumSection, const std::string& slot,
                                         const std::string& shadow, HeroSlotCell::CellType type) {
    cells.push_back(HeroSlotCell::slotCell(enumSection, slot, shadow, type, player.isOther()));
    return cells.back();
}

void CharacterViewBase::addSlotRow(const std::string& enumSection,
                                   const std::vector<std::pair<std::string, std::string>>& slotsAndShadows) {
    std::vector<GUIWidget*> row;
    for (const auto& [slot, shadow] : slotsAndShadows)
        row.push_back(addSlot(enumSection, slot, shadow, HeroSlotCell::Big));
    GUIFrame* const frame = layoutFrame(Row, Place::Left | Place::Top, 3, row);
    frame->setPosition(5, 6, Place::BottomLeft);
    slotsFrame->addWidget(frame);
}

void CharacterViewBase::setSlotsName(const std::string& name) {
    slotsName = name;
    refresh();
}

void CharacterViewBase::fill() {
    updateSlots();
    if (figure) refreshFigure();
}

/// Of several things in one slot the last one is seen.
void CharacterViewBase::updateSlots() {
    std::map<long, const ItemData*> worn;
    for (const auto& [id, item] : player.items()) {
        if (item.getPlaceCount(slotsName) != 0) worn[item.getSlot()] = &item;
    }
    const auto twoHanded = worn.find(BothHands);
    const bool showsBoth = twoHandCell && twoHanded != worn.end();
    if (showsBoth) worn[LeftHand] = twoHanded->second;
    if (twoHandCell) {
        twoHandCell->setIsVisible(showsBoth);
        leftHandCell->setIsVisible(!showsBoth);
        rightHandCell->setIsVisible(!showsBoth);
    }
    for (HeroSlotCell* const cell : cells) {
        const auto item = worn.find(cell->getMask());
        const bool isEmpty = item == worn.end() || !item->second->getArticle();
        if (isEmpty || cell->getPlace() != slotsName) cell->clearCell(slotsName);
        if (!isEmpty) cell->setItem(*item->second, 1);
        cell->showHints(isEmpty);
    }
}

// The figure

void CharacterViewBase::load() {
    if (!figure) {
        figure = engine::adopt(BattleSprite::battleSpriteThreadSafe(nullptr));
        figure->setAnchorPoint({0.5f, 0});
        figure->setFramesOffset(0, 0);
        figure->setScale(scale);
        const engine::Point offset = figureOffset();
        figure->setPosition({getWidth() / 2 + offset.x * scale, offset.y * scale});
        addChild(figure.get(), FigureDepth);
    }
    refresh();
}

void CharacterViewBase::unload() {
    if (figure) figure->clear();
    shown = {};
    SkeletonAnimationManager::sharedInstance()->removeUnusedAnimations();
    SkeletonDecorationManager::sharedInstance()->removeUnusedDecorators();
    Image::removeUnusedTextures();
}

void CharacterViewBase::update(float dt) {
    Showing::update(dt);
    if (!figure) return;
    gear->setIsVisible(figure->getLoadState() == BattleSprite::Empty);
    if (figure->getLoadState() != BattleSprite::Ready) return;
    figure->update(dt);
    if (figure->isAnimationEnded()) figure->playAnim(idleAction, 0, 0);
}

/// False when it is shown already: to ask for the same figure again would stop it.
bool CharacterViewBase::takeFigure(const Figure& wanted) {
    if (wanted == shown && figure->getLoadState() != BattleSprite::Failed) return false;
    shown = wanted;
    return true;
}

void CharacterViewBase::showHero(const std::string& mount) {
    const UserLooks& looks = player.looks();
    if (!takeFigure({mount, player.gender(), looks.getLooks(), player.parts()})) return;
    figure->initFromSkeletonName(player.gender(), looks, player.parts(), mount);
}

void CharacterViewBase::showBeast(const std::string& bundle) {
    if (takeFigure({bundle, 0, {}, {}})) figure->initFromSkeletonName(bundle);
}
