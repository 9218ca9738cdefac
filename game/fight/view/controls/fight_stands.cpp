#include "game/fight/view/controls/fight_stands.h"

#include <map>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/data/spells.h"
#include "game/fight/fight_model.h"
#include "game/fight/view/scene/flight_symbols.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"

namespace {

const std::string Pictures = "static/data/gui/fight/";
const std::string Guard = Pictures + "buttons/stanceGuard.png";
constexpr int SideSpace = 16;  // the stances stand out at both ends
constexpr int FramesBetweenTexts = 17;

}  // namespace

GUIFightStands::GUIFightStands() {
    const GUISprite* const size = GUISprite::spriteWithName(Pictures + "fightPanelManaBg.png");
    setWidthAndHeight(size->getWidth(), size->getHeight());
    manaBar = GUIProgressBar::progressBar(getWidthAndHeight());
    manaBar->addTileset(Tileset::tilesetWithBody(0, Pictures + "fightPanelManaBg.png"));
    manaBar->setFillTileset(Tileset::tilesetWithBody(0, Pictures + "fightPanelManaFill.png"));
    for (const bool isLeft : {true, false}) {
        GUISprite* const cap = GUISprite::spriteWithName(Pictures + "fight_manabar_left.png");
        cap->setPosition(isLeft ? -2 : getWidth() + 2, getHeight() / 2, Place::Centre);
        if (!isLeft) cap->setSpriteScaleX(-1);
        manaBar->addChild(cap, 2);
    }
    addWidget(manaBar, 2);
    mine = createSide(true);
    his = createSide(false);
    FightModel::shared()->addEventListener(EvtFightManaChanged, EventListener::weakFromThis());
}

GUIFightStands::Side GUIFightStands::createSide(bool isLeft) {
    Side side{GUISprite::spriteWithName(Pictures + "back_stance_hint.png"),
              GUILabel::labelWithString("", Gui::Default::Font::small()), GUISprite::spriteWithName(Guard)};
    const int x = isLeft ? -SideSpace : getWidth() + SideSpace;
    side.plate->setPosition(x, 0, Place::Bottom | (isLeft ? Place::Left : Place::Right));
    if (!isLeft) side.plate->setSpriteScaleX(-1);
    addWidget(side.plate);
    side.title->setColor({254, 229, 106});
    side.title->setPosition(side.plate->getWidth() / 2 + (isLeft ? 2 : -2),
                            side.plate->getHeight() / 2 + side.plate->getHeight() / 4, Place::Centre);
    side.plate->addChild(side.title, 1);
    side.icon->setPosition(x, 0, Place::CentreX | Place::Bottom);
    addWidget(side.icon, 3);
    return side;
}

void GUIFightStands::Side::show(const FightStand* stand) const {
    if (!stand) return;
    static const std::map<std::string, std::string> icons = {
        {"attack", "stanceAttack.png"}, {"defend", "stanceGuard.png"}, {"magic", "stanceMagic.png"}};
    const auto it = icons.find(World::sharedInstance()->getFightConstKey("standType", stand->type));
    if (it != icons.end()) icon->setSprite(Pictures + "buttons/" + it->second);
    title->setString(stand->title);
}

void GUIFightStands::clear() {
    waiting.clear();
    for (const Side& side : {mine, his}) {
        side.icon->setSprite(Guard);
        side.title->setString("");
    }
}

void GUIFightStands::Side::setIsVisible(bool visible) const {
    plate->setIsVisible(visible);
    icon->setIsVisible(visible);
}

int GUIFightStands::getStateButtonSpace() const {
    return getWidth() + 2 * SideSpace - mine.plate->getWidth() - his.plate->getWidth();
}

void GUIFightStands::onEvent(Evt, EventDispatcher&, const EventParams& params) {
    if (const long* const gain = findEventParam<long>(params, "mp"))
        waiting.emplace_back(FlightMana::flightMana(*gain));
}

void GUIFightStands::update(float dt) {
    if (framesToNext > 0)
        --framesToNext;
    else if (!waiting.empty())
        startNextText();
    std::erase_if(rising, [&](const auto& text) {
        text->update(dt);
        if (text->isDone()) manaBar->removeChild(text.get());
        return text->isDone();
    });
    GUIFrame::update(dt);
}

void GUIFightStands::startNextText() {
    const auto text = waiting.front();
    waiting.erase(waiting.begin());
    text->setPosition(manaBar->getWidth() * manaBar->getProgress() / 100, -7, Place::BottomLeft);
    manaBar->addChild(text.get());
    rising.push_back(text);
    framesToNext = FramesBetweenTexts;
}
