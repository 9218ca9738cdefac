/*
 * Shows what a hit did as a row of pictures that rises from a fighter and fades, and gained mana
 * as a rising label. The constructor picks pictures by the keys of the hit, then counts the new
 * text among those over the same target, and a crowd sends its later texts wider and higher. After
 * that, update() lets a Flight turn frame time into steps, and each new step moves and fades the
 * row by the Rise and Fade tables. The count per target is shared by all FlightSymbols, so the
 * destructor has to give its place back.
 */
#include "game/fight/view/scene/flight_symbols.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "game/app/world.h"
#include "game/assets/figures/battle_sprite.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/data/spells.h"
#include "game/fight/read_key.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

namespace {

constexpr float Rise[Flight::Steps] = {0,      8.7f,   15.45f, 20.3f,  23.2f,  24.15f, 24.15f, 24.3f,  24.4f,
                                       24.65f, 25.05f, 25.35f, 25.85f, 26.4f,  27,     27.7f,  28.4f,  29.2f,
                                       30.15f, 31.05f, 32.1f,  33.2f,  34.35f, 35.55f, 36.9f,  38.25f, 39.7f,
                                       41.25f, 42.8f,  44.55f, 46.25f, 48.05f, 49.9f,  51.9f,  53.85f, 55.95f,
                                       58.15f, 60.4f,  62.7f,  65.05f, 67.5f,  70};
constexpr float Fade[Flight::Steps] = {
    0,     0.35f, 0.63f, 0.83f, 0.95f, 1,     1,     1,    0.98f, 0.98f, 0.97f, 0.96f, 0.95f, 0.94f,
    0.93f, 0.91f, 0.9f,  0.89f, 0.87f, 0.85f, 0.83f, 0.8f, 0.78f, 0.75f, 0.72f, 0.69f, 0.66f, 0.63f,
    0.59f, 0.55f, 0.52f, 0.48f, 0.44f, 0.39f, 0.35f, 0.3f, 0.26f, 0.21f, 0.16f, 0.11f, 0.05f, 0};

constexpr float Easing = 0.25f;
constexpr int Crowd = 6;  // so many texts over one fighter spread out
constexpr char Pictures[] = "static/data/gui/fight/";
const std::string Digits = std::string(Pictures) + "nums/";

/// The texts that rise from each fighter now.
std::map<long, int>& textsByTarget() {
    static std::map<long, int> texts;
    return texts;
}

// The last matching key wins: a hit with both "dodge" and "stun" gets disorientation.png. An empty
// answer makes the constructor skip addIcons() altogether.
std::string iconOf(const core::Amf& hit) {
    std::string icon;
    if (hit.find("dodge")) icon = "dodge.png";
    if (hit.find("reflect")) icon = "reflection.png";
    if (hit.find("block")) icon = readKey<long>(hit, "dmgType") >= 2 ? "absorption.png" : "block.png";
    if (hit.find("mastery")) icon = "mastery.png";
    if (hit.find("stun")) icon = "disorientation.png";
    return icon;
}

}  // namespace

// Takes one step a call at most. The timer is reset rather than carried over, so a long frame
// slows the flight instead of skipping steps. It starts at 0, so the first call already leads to
// step 1. Reaching step 42 answers false, which leaves step 41, where Fade is 0, as the last one
// drawn.
bool Flight::update(float dt) {
    if (isDone()) return false;
    timer -= dt;
    if (timer > 0) return false;
    timer = BattleSprite::FIGHT_FRAME_TIME;
    ++step;
    return !isDone();
}

// Clamped because step ends at 42, one past the last entry.
float Flight::rise() const { return Rise[std::min(step, Steps - 1)]; }
float Flight::visibility() const { return Fade[std::min(step, Steps - 1)]; }

FlightSymbols* FlightSymbols::flightSymbols(const core::Amf& hit, int side, float height) {
    return engine::create<FlightSymbols>(hit, side, height);
}

FlightSymbols::FlightSymbols(const core::Amf& hit, int side, float height)
    : side(side),
      height(height),
      targetId(readKey<long>(hit, "targetId")),
      scale(0.7f + 0.8f * Utils::mathRandom()),
      row(frameAuto()) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row);
    row->setLayout(Row);
    if (hit.find("mountHp")) {
        targetX = float(side) * std::floor(70 * Utils::mathRandom() + 10);
        scale *= 2;
    } else if (const std::string icon = iconOf(hit); !icon.empty()) {
        addIcons(hit, icon);
    }
    addAmount(hit);
    addWidget(row);
    reposition();
    makeRoom();
}

FlightSymbols::~FlightSymbols() {
    const auto texts = textsByTarget().find(targetId);
    // Undoes the count from makeRoom(), and drops the entry at zero so that the next text over
    // this target is a first one again.
    if (texts != textsByTarget().end() && --texts->second <= 0) textsByTarget().erase(texts);
}

/// On the mirrored side they are mirrored back, and the first one stands at the other end.
void FlightSymbols::addSprite(const std::string& picture) {
    GUISprite* const sprite = GUISprite::spriteWithName(picture);
    sprite->setSpriteScaleX(float(side));
    row->addWidget(sprite, 0, side >= 1 ? 0 : row->getWidgetCount());
}

void FlightSymbols::addIcons(const core::Amf& hit, const std::string& icon) {
    const World& world = *World::sharedInstance();
    if (hit.find("vuroduExp")) addSprite(std::string(Pictures) + "vurodu.png");
    addSprite(world.localizedResource("gui/" + icon));
    if (!hit.find("dmgType") || !hit.find("mastery")) return;
    addSprite(Digits + "s_wplus.png");
    addSprite(Digits + "s_w1.png");
    const DmgType* const school = world.dmgTypes.get(readKey<long>(hit, "dmgType"));
    if (!school) return;
    masteryIcon = GUILazySprite::lazySprite(school->bigIcon, Image::m_retina);
    masteryIcon->setSpriteScaleX(float(side));
    // Goes into the frame itself and not into row: reposition() casts each widget of row to
    // GUISprite, so row may hold only what addSprite() makes.
    addWidget(masteryIcon);
}

// Zero adds nothing. Damage with hp -125 and no other keys gets the font "s_w", so s_wminus.png,
// s_w1.png, s_w2.png and s_w5.png are added in that order.
void FlightSymbols::addAmount(const core::Amf& hit) {
    const long hp = readKey<long>(hit, hit.find("mountHp") ? "mountHp" : "hp");
    if (!hp) return;
    const bool isDamage = readKey<std::string>(hit, "evt") == "damage";
    const bool isSmall = hit.find("mountHp") || (hp < 0 && !hit.find("inCast") && !hit.find("inDmg"));
    std::string color = isDamage ? "w" : "g";
    if (hit.find("armor")) color = "y";
    if (hit.find("crit")) color = hit.find("armor") ? "c" : "r";

    if (hit.find("mountHp")) {
        addSprite(std::string(Pictures) + "mount_damage.png");
    } else if (hit.find("resist")) {
        addSprite(std::string(Pictures) + "shield.png");
    }
    const std::string font = Digits + (isSmall ? "s_" : "") + color;
    addSprite(font + (hp > 0 ? "plus" : "minus") + ".png");
    for (const char digit : std::to_string(std::abs(hp))) addSprite(font + digit + ".png");
}

// The first text over a target aims at x 0, even if it had a mount offset; the second to fifth
// keep what the constructor chose. The sixth aims 20 to the side (4 * 6 - 4) with its scale times
// 2.4, and from the ninth on both limits, 30 and 2.5, hold.
void FlightSymbols::makeRoom() {
    const int texts = ++textsByTarget()[targetId];
    if (texts == 1) targetX = 0;
    if (texts < Crowd) return;
    targetX = float(side * std::min(4 * texts - 4, 30));
    scale *= std::min(0.4f * float(texts), 2.5f);
}

void FlightSymbols::update(float dt) {
    GUIFrame::update(dt);
    if (flight.update(dt)) reposition();
}

// Here scale stretches the climb and the opacity, not the size: at step 3 with scale 2, 0.83 * 2 *
// 255 is cut to 255 and the climb is 40.6. x closes a quarter of the gap at each step, so from 0
// towards 20 it goes 5, 8, 11.
void FlightSymbols::reposition() {
    const int opacity = std::min(int(flight.visibility() * scale * 255), 255);
    for (const auto& widget : row->getWidgets())
        static_cast<GUISprite*>(widget.get())->setSpriteOpacity(opacity);
    if (masteryIcon) masteryIcon->setSpriteOpacity(opacity);
    float x = float(getX());
    if (std::abs(x - targetX) > 1) x -= (x - targetX) * Easing;
    setPosition(int(x), int(height + flight.rise() * scale), getPlaceFlags());
}

FlightMana::FlightMana(long mana)
    : label(GUILabel::labelWithString("+" + std::to_string(mana), Gui::Default::Font::normalOutlined())) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row);
    label->setColor({98, 190, 255});
    addWidget(label);
}

void FlightMana::update(float dt) {
    GUIFrame::update(dt);
    if (!flight.update(dt)) return;
    label->setOpacity(int(flight.visibility() * 255));
    setPosition(getX(), int(flight.rise()), getPlaceFlags());
}
