#include "game/windows/character/hero_view.h"

GUIHeroView* GUIHeroView::heroView(bool otherPlayer) { return engine::create<GUIHeroView>(otherPlayer); }

GUIHeroView::GUIHeroView(bool otherPlayer)
    : CharacterViewBase("slots", "static/data/gui/userInfo/userInfoHall.jpg", 422, 410, otherPlayer) {
    slotsFrame->addWidget(createSlots());
}

GUIFrame* GUIHeroView::createSlots() {
    constexpr int Space = -2, TopLeft = Place::Left | Place::Top, TopRight = Place::Right | Place::Top;
    const auto slot = [this](HeroSlotCell::CellType type) {
        return [this, type](const char* name, const char* shadow) {
            return addSlot("slotMask", name, shadow, type);
        };
    };
    const auto small = slot(HeroSlotCell::Small), big = slot(HeroSlotCell::Big);
    const auto group = [](int layout, int anchor, const std::vector<GUIWidget*>& widgets) {
        return layoutFrame(layout, anchor, Space, widgets);
    };

    GUIFrame* const rings =
        group(Row, Place::BottomLeft, {small("ring1", "ring_01.png"), small("ring2", "ring_01.png")});
    GUIFrame* const left =
        group(Column, TopLeft,
              {rings, big("brace", "brace.png"), big("boot", "boot.png"), big("glove", "glove.png"),
               big("shoulder", "shoulder.png"), big("head", "head.png"), big("regal1", "regal1.png")});
    GUIFrame* const bags = group(Column, TopLeft, {small("bag1", "bag_01.png"), small("mech", "mech.png")});
    GUIFrame* const tools = group(Column, TopLeft, {small("bag2", "bag_01.png"), small("tool", "tool.png")});
    leftHandCell = big("leftHand", "lefthand.png");
    rightHandCell = big("rightHand", "righthand.png");
    twoHandCell = slot(HeroSlotCell::Long)("leftHand", "");
    twoHandCell->setIsVisible(false);
    GUIFrame* const hands = group(Row, TopLeft, {leftHandCell, rightHandCell, twoHandCell});
    GUIFrame* const belts =
        group(Column, TopLeft, {small("morok1", "morok1.png"), small("belt1", "belt_02.png")});
    GUIFrame* const otherBelts =
        group(Column, TopLeft, {small("morok2", "morok2.png"), small("belt2", "belt_03.png")});
    GUIFrame* const earrings =
        group(Row, Place::BottomLeft, {small("ear1", "ear_02.png"), small("ear2", "ear_02.png")});
    GUIFrame* const right =
        group(Column, TopRight,
              {earrings, big("accessory", "accessory.png"), big("trousers", "trousers.png"),
               big("body", "body.png"), big("amulet", "amulet.png"), big("neck", "chain.png"),
               big("regal2", "regal2.png")});
    return group(Row, Place::BottomLeft, {left, bags, tools, hands, belts, otherBelts, right});
}
