/*
 * Draws one fighter as a row with name, level, clan icon and bars, either in a team's list or as
 * the chosen target. The constructor lays out the widgets, subscribes to the fighter and calls
 * refresh, which sets everything anew; later events run refresh or just the part that is needed.
 * Only a list row takes taps, follows the target events and has the second, chosen background.
 * FighterTitle and createFighterBar are also used by the cards of the observed duel, so a change
 * to them shows there too.
 */
#include "game/fight/view/teams/team_user.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/faction.h"
#include "game/data/bots.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::ProgressBar;

namespace {

constexpr engine::Rgb Own{0, 56, 0}, Plain{73, 51, 26};
constexpr float ClanIconScale = 0.45f;  // above the bars
const std::string Background = "static/data/gui/fight/FighterInfoBackground";

FightModel& fight() { return *FightModel::shared(); }

// Being a bot or invisible counts only together with a bot article. Such a fighter gets the plain
// colour and no clan icon.
bool isLikeBot(const FightUserVO& fighter) {
    return (fighter.getBot() || fighter.getInvis()) && fighter.getBotArticle();
}

engine::Rgb colorOf(const FightUserVO& fighter) {
    // The player's own colour comes before the other checks, whatever his faction. A kind of zero
    // has no faction colour and falls back to the plain one.
    if (fighter.isMe()) return Own;
    if (isLikeBot(fighter) || !fighter.getKind()) return Plain;
    return factionColour(fighter.getKind());
}

}  // namespace

FighterTitle::FighterTitle(const FightUserVO& fighter) : name(fighter.getNick()) {
    // The world's user is dereferenced unchecked, so he has to exist before any title is made.
    const UserVO& user = *World::sharedInstance()->user();
    const BotTpl* bot = fighter.getBotArticle();
    level = std::to_string(fighter.getLevel());
    // The branches exclude each other, so the "?" of a bot that hides its level can't reach the
    // player or his dragon. The dragon's level comes from its article, and is 0 when neither
    // record has one.
    if (fighter.isMyVurodu()) {
        name = user.vurodu.getNick();
        if (user.vurodu.getArticle()) bot = user.vurodu.getArticle();
        level = std::to_string(bot ? bot->level : 0);
    } else if (fighter.isMe()) {
        name = user.nick;
        level = std::to_string(user.getLevel());
    } else if (bot && bot->hideFightLevel) {
        level = "?";
    }
    // This stands after the branches, so an empty nick of the dragon also falls back to the
    // article's title.
    if (name.empty() && bot) name = bot->title;
}

GUIProgressBar* createFighterBar(int width, bool isMana) {
    return GUIProgressBar::progressBar(float(width), isMana ? Skin::fightBackMana() : Skin::fightBackHP(),
                                       isMana ? Skin::fightFillMana() : Skin::fightFillHP());
}

GUITeamUser::GUITeamUser(const boost::shared_ptr<FightUserVO>& fighter, bool isTarget)
    : fighter(fighter),
      isTarget(isTarget),
      nameLabel(GUILabel::labelWithString("", Font::smallBold())),
      levelLabel(GUILabel::labelWithString("", Font::smallOutlined())),
      clanIcon(GUILazySprite::lazySprite("")) {
    setId(int(fighter->getId()));
    addBackgrounds();
    const int width = getWidth(), height = getHeight();
    addWidget(nameLabel, 1);
    addChild(levelLabel, 1);
    clanIcon->setSpriteScale(ClanIconScale);
    clanIcon->setPosition(5, height - 2, Place::Left | Place::Top);
    addWidget(clanIcon, 1);
    mana = createFighterBar(width - 16, true);
    mana->setPosition(width / 2, height - 32, Place::CentreX | Place::Bottom);
    addChild(mana, 1);
    health = createFighterBar(width - 16, false);
    // Health stands 2 points above mana. With a mana bar 8 high, mana fills height - 32 to height
    // - 24 and health begins at height - 22.
    health->setPosition(width / 2, height - 30 + mana->getHeight(), Place::CentreX | Place::Bottom);
    addChild(health, 1);

    fighter->addEventListener(EvtFightUserChanged, EventListener::weakFromThis());
    refresh();
    // The target's row ends here: it takes no taps, and without a chosen background it has no use
    // for the target events.
    if (isTarget) return;
    setIsTransparent(false);
    setDelegate(this, 0);
    for (const Evt evt : {EvtFightTargetData, EvtFightTargetInfo})
        fight().addEventListener(evt, EventListener::weakFromThis());
}

void GUITeamUser::addBackgrounds() {
    background = GUISprite::spriteWithName(Background + ".png");
    setWidthAndHeight(background->getWidth(), background->getHeight());
    // The target's row takes only its size from the picture, which isn't added, and
    // chosenBackground stays null. Code that touches chosenBackground must therefore run for list
    // rows only.
    if (isTarget) return;
    chosenBackground = GUISprite::spriteWithName(Background + "Selected.png");
    for (GUISprite* const sprite : {background, chosenBackground}) {
        if (!fighter->isFriend()) sprite->setSpriteScaleX(-1);
        addChild(sprite, -1);
    }
}

void GUITeamUser::refresh() {
    const FighterTitle title(*fighter);
    showName(title.name, colorOf(*fighter));
    showLevel(title.level);
    // An empty path stands for no icon, so a fighter who was shown with one loses it here.
    clanIcon->loadImage(isLikeBot(*fighter) ? "" : readKey<std::string>(fighter->getClan(), "icon"));
    updateHpMp();
    updateState();
}

void GUITeamUser::showName(const std::string& name, const engine::Rgb& color) {
    nameLabel->setColor(color);
    constexpr int BesideName = 22;  // for the clan's icon, and the level
    // The name is centred, so the room is kept on both sides: a row 200 wide leaves 156 for it.
    Gui::Kit::fitText(*nameLabel, name, getWidth() - 2 * BesideName);
    nameLabel->setPosition(getWidth() / 2, getHeight() - 4, Place::CentreX | Place::Top);
}

void GUITeamUser::showLevel(const std::string& level) {
    levelLabel->setString(level);
    levelLabel->setPosition(getWidth() - 8, getHeight() - 4, Place::Right | Place::Top);
}

void GUITeamUser::updateHpMp() {
    // A dead fighter's bar is empty whatever rate his record still holds.
    health->setProgress(fighter->getDead() ? 0 : int(fighter->getHpRate()));
    mana->setProgress(int(fighter->getMpRate()));
}

void GUITeamUser::updateState() {
    if (isTarget) return;
    // Both backgrounds lie in the same place, so exactly one of them may be visible.
    chosenBackground->setIsVisible(fighter->inTarget());
    background->setIsVisible(!fighter->inTarget());
}

void GUITeamUser::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    // Events other than the fighter's own concern only the choice of target. For his own, the mere
    // presence of "fullChange" asks for a full refresh, whatever its value; otherwise the bars are
    // enough.
    if (evt != EvtFightUserChanged) return updateState();
    params.count("fullChange") ? refresh() : updateHpMp();
}

void GUITeamUser::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == this && action == Click) onMouseClick();
}

/// It looks chosen at once; the server has the last word.
void GUITeamUser::onMouseClick() {
    if (!fight().inFight() || fighter->getUnbound()) return;
    // The click is announced before the command goes out, so the panel of that side can begin to
    // wait before an answer ends the wait.
    fight().dispatchEvent(EvtFightTeamUserClicked, {{"persId", fighter->getId()}});
    // A second tap on a chosen fighter shows him as dropped. The next target event runs
    // updateState, which puts back what the model says.
    chosenBackground->setIsVisible(!chosenBackground->getIsVisible());
    background->setIsVisible(!chosenBackground->getIsVisible());
    fight().setTargetCommand(fighter);
}
