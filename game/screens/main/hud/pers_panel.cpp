#include "game/screens/main/hud/pers_panel.h"

#include <GLES/gl.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/events/records/user_looks.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/screens/main/hud/avatar_circle.h"
#include "game/screens/main/hud/mount_panel.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/character/vurodu/vurodu_avatar.h"
#include "game/windows/items/cells/buff_frame.h"

namespace Id = MainGuiEventId;
namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::TopPanel;

namespace {

bool isInFight() { return FightModel::shared()->inFight(); }

/// The one that he has called into the fight; null when there is none.
boost::shared_ptr<FightUserVO> fightingDragon() {
    FightModel& fight = *FightModel::shared();
    const auto self = isInFight() ? fight.getSelfInfo() : nullptr;
    return self ? fight.getUsers().getUser(self->getSummonedVuroduId()) : nullptr;
}

}  // namespace

/// The dragon's health, as an arc around its portrait.
class GUIArcBar : public GUIWidget {
public:
    GUIArcBar() {
        GUISprite* const back = GUISprite::spriteWithName("static/data/gui/toppanel/vurodu_back.png");
        setWidthAndHeight(back->getWidth(), back->getHeight());
        addChild(back, -1);
        GUISprite* const ring = GUISprite::spriteWithName("static/data/gui/toppanel/vurodu_circle.png");
        ring->setPosition(getWidth() / 2 - ring->getWidth() / 2, getHeight() / 2 - ring->getHeight() / 2 - 2,
                          Place::BottomLeft);
        addChild(ring);
    }

    void setProgress(float value) { percent = value; }

    /// Between the two pictures.
    void draw() override {
        if (!(percent > 0)) return;
        constexpr float Degree = std::numbers::pi_v<float> / 180, Start = 155, End = 360;
        constexpr int Segments = 16;
        glColor4f(0.7f, 0, 0, 1);
        Image::fillArc(getWidth() / 2, getHeight() / 2 + 3, float(getWidth() / 2), Segments, Start * Degree,
                       (Start + percent * (End - Start) / 100) * Degree);
    }

private:
    float percent = 0;
};

GUIPersPanel::GUIPersPanel()
    : avatar(GUIAvatarCircle::avatarCircle(
          GUISprite::spriteWithName("static/data/gui/toppanel/avatarCircle1.png"),
          GUIAvatarCircle::StylePlain)),
      nameLabel(GUILabel::labelWithString("", Font::normalBold())) {
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/toppanel/bar_left.png");
    setWidthAndHeight(back->getWidth(), back->getHeight());
    addWidget(back);
    inset = getWidth() / 4 + 10;

    nameLabel->setColor({79, 50, 30});
    nameLabel->setPosition((getWidth() - 10 + inset) / 2, getHeight() / 2 + 3,
                           Place::CentreX | Place::Bottom);
    addWidget(nameLabel, 1);

    avatar->setDelegate(World::sharedInstance()->gui(), Id::Hero);
    avatar->setPosition(inset / 2 - 1, getHeight() - inset / 2 - 1, Place::Centre);
    addWidget(avatar, 2);
    addBars();
    fightNews.onNews = [this](Evt evt, const EventParams&) { onFightNews(evt); };
    for (const Evt evt : {EvtFightStateApplied, EvtFightFinished}) {
        FightModel::shared()->addEventListener(evt, fightNews.weakFromThis());
    }
    follow({EvtUserEntered, EvtVuroduInfoChanged, EvtBuffsChanged, EvtUserLevelChanged, EvtUserRankChanged,
            EvtUserKindChanged, EvtUserAttrsChanged});
}

void GUIPersPanel::addBars() {
    hpLabel = GUILabel::labelWithString("0000/0000", Font::microOutlined());
    hpLabel->setPosition(getWidth() - 20, getHeight() / 2 - 1, Place::Right | Place::Top);
    addWidget(hpLabel, 3);
    hpBar = GUIProgressBar::progressBar(float(getWidth() - 30 - inset - hpLabel->getWidth()),
                                        Skin::backHealthLeft(), Skin::fillHealthLeft());
    hpBar->setPosition(inset + 10, getHeight() / 2 - 2, Place::Left | Place::Top);
    addWidget(hpBar, 4);
    hpLabel->setString("");

    mountPanel = engine::create<GUIMountPanel>();
    mountPanel->setPosition(inset - 34, getHeight() / 2 - 6, Place::Left | Place::Top);
    addWidget(mountPanel, 5);
}

/// Nothing is shown before the player has entered.
void GUIPersPanel::fill() {
    if (World::sharedInstance()->user()->nick.empty()) return;
    showName();
    mountPanel->refreshMount();
    refreshVurodu();
    if (isInFight()) return;
    showPortrait();
    setMaxHP(int(World::sharedInstance()->user()->getMaxHp()));
}

void GUIPersPanel::showName() {
    const std::string& nick = World::sharedInstance()->user()->nick;
    if (nick == shownNick) return;
    shownNick = nick;
    Gui::Kit::fitText(*nameLabel, nick, getWidth() - inset - 10);
}

void GUIPersPanel::showPortrait() {
    const World& world = *World::sharedInstance();
    const UserVO& user = *World::sharedInstance()->user();
    const long shape = user.invis ? world.getSettings().invisBotTplId : user.getBotTplId();
    if (!shape) {
        return setUserAvatar(user.looks, user.getLevel(), user.getRank(), user.getGender(), user.getKind());
    }
    if (const BotTpl* const bot = world.botTpls.get(shape)) {
        setBotAvatar(bot->avatar, user.getLevel(), user.getRank());
    }
}

void GUIPersPanel::setBotAvatar(const std::string& picture, long level, long rank) {
    avatar->setBotAvatar(picture, level, rank);
}

void GUIPersPanel::setUserAvatar(const UserLooks& looks, long level, long rank, long gender, long kind) {
    avatar->setUserAvatar(looks, level, rank, gender, kind);
}

engine::Texture* GUIPersPanel::getAvatarTexture() { return avatar->getContentTexture(); }

/// After a fight the mount is well again.
void GUIPersPanel::onFightNews(Evt evt) {
    if (evt == EvtFightFinished) mountPanel->restoreHp();
    refresh();
}

void GUIPersPanel::setHP(int value) {
    if (std::exchange(hp, value) != value) updateHp();
}

void GUIPersPanel::setMaxHP(int value) {
    maxHp = value;
    hp = std::min(hp, value);
    updateHp();
}

void GUIPersPanel::updateHp() {
    if (maxHp <= 0) return;
    hpBar->setProgress(int(std::clamp(100LL * hp / maxHp, 0LL, 100LL)));
    hpLabel->setString(Vesko::format("%i/%i", hp, maxHp));
}

void GUIPersPanel::setHideMountPanel(bool hide) { mountPanel->setForceHide(hide); }

void GUIPersPanel::setMountHp(int value) { mountPanel->setHp(value); }

void GUIPersPanel::setMountMaxHp(int value) { mountPanel->setMaxHp(value); }

// The dragon

void GUIPersPanel::refreshVurodu() {
    const VuroduVO& dragon = World::sharedInstance()->user()->vurodu;
    if (!dragon.getArticle()) return;
    if (!arcBar) addVurodu();
    if (vuroduAvatar->getId() != dragon.getArticle()->id) vuroduAvatar->initWithBotTpl(*dragon.getArticle());
    trainMark->setIsVisible(dragon.canTrain());
}

void GUIPersPanel::addVurodu() {
    arcBar = engine::create<GUIArcBar>();
    arcBar->setPosition(2, 37, Place::Left | Place::Top);
    addWidget(arcBar, -1);

    vuroduAvatar = GUIVuroduAvatar::vuroduAvatar(false);
    vuroduAvatar->setPosition(arcBar->getWidth() / 2 - vuroduAvatar->getWidth() / 2 + 2,
                              vuroduAvatar->getHeight() / 2 - arcBar->getHeight() / 2 + 40,
                              Place::Left | Place::Top);
    vuroduAvatar->setDelegate(World::sharedInstance()->gui(), Id::Vurodu);
    addWidget(vuroduAvatar, 2);

    trainMark = GUISprite::spriteWithName("static/data/gui/icons/tabUpgrade.png");
    trainMark->setPosition(vuroduAvatar->getWidth() - 2, 0, Place::Right | Place::Bottom);
    vuroduAvatar->addWidget(trainMark, 4);
}

void GUIPersPanel::updateVuroduHp() {
    const VuroduVO& dragon = World::sharedInstance()->user()->vurodu;
    const auto fighter = fightingDragon();
    const float most = float(fighter ? fighter->getMaxHp() : dragon.getSkill("maxHp"));
    const float now = fighter ? float(fighter->getHp()) : dragon.getHp(core::services().serverTime());
    if (most > 0) arcBar->setProgress(now * 100 / most);
}

/// Once in a second it fades to half its brightness and back.
void GUIPersPanel::pulseTrainMark(float dt) {
    constexpr float Speed = 6;
    pulse = std::fmod(pulse + dt * Speed, 2 * std::numbers::pi_v<float>);
    const auto grey = uint8_t(((std::sin(pulse) + 1) * 0.25f + 0.5f) * 255);
    trainMark->setSpriteColor({grey, grey, grey});
}

void GUIPersPanel::update(float dt) {
    // A fight goes on while the line is lost, unless its results are open. Once it is over, he needn't be the
    // one who has fought.
    const MainGUI& screen = *World::sharedInstance()->gui();
    const bool isHealing = FightModel::shared()->getFinished() ||
                           (!isInFight() && (!screen.isFightMode() || screen.isFightResultOpen()));
    if (isHealing && !shownNick.empty()) setHP(int(World::sharedInstance()->user()->getHp()));
    if (arcBar) updateVuroduHp();
    if (trainMark && trainMark->getIsVisible()) pulseTrainMark(dt);
    Showing::update(dt);
}

GUIBuffFrame* GUIPersPanel::getEffIcons() const {
    return World::sharedInstance()->gui()->getTopPanel()->getEffIcons(true);
}

void GUIPersPanel::clearPanel() { getEffIcons()->clearBuffs(); }
