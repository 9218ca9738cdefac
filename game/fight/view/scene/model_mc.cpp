/*
 * Plays one fighter through two sprites, his own figure and a ghost, which share one canvas, with
 * a video on top for effects. loadModelForUser() sets both loading and shows whichever is ready;
 * onLoad() or onLoop() later swaps the ghost for the figure. gotoLabel() stores a label and its
 * delay, start() plays it when the delay is over, and onLoop() then falls back to the loop label
 * and tells the listeners. Questions and commands about animations go to active(), the sprite
 * shown at that moment.
 */
#include "game/fight/view/scene/model_mc.h"

#include "engine/canvas.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/assets/figures/battle_sprite.h"
#include "game/assets/figures/figure_caches.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/data/bots.h"
#include "game/fight/fight_mount_vo.h"

namespace {

constexpr engine::BlendFunc Normal{770, 771}, Glowing{770, 1};
constexpr engine::Point CanvasPlace{-576, -64};  // its figure stands on the origin
constexpr char Folder[] = "static/data/arena/";
constexpr int GhostOpacity = 128;
constexpr float EffectRate = 13;  // pictures a second
constexpr long MountEffectX = -103;

bool contains(const std::string& text, const char* part) { return text.find(part) != std::string::npos; }

/// A fighter of flesh and blood. Until his figure is loaded, a ghost moves in its place.
class FighterFigure : public ModelMc, private BattleSpriteDelegate {
public:
    FighterFigure()
        : canvas(engine::Screen::shared().isSupportedDevice() ? engine::Canvas::create(1024, 512) : nullptr),
          main(createSprite()),
          ghost(createSprite()),
          effect(VideoSprite::videoSprite()) {
        if (canvas) {
            canvas->setPosition(CanvasPlace);
            canvas->texture()->setIsPassing(true);
            addChild(canvas.get());
        }
        addChild(main.get());
        addChild(ghost.get());
        addChild(effect.get());
        showGhost();
    }
    ~FighterFigure() override {
        // The sprites are reference-counted, so another holder could keep one longer than this
        // object; without a delegate it can't call back into a destroyed figure.
        main->setDelegate(nullptr);
        ghost->setDelegate(nullptr);
    }

    // A humanoid is built from his gender, outward and parts, another bot from its named skeleton;
    // a bot with neither stays a ghost. A living mount turns the ghost into "man_mount" for both
    // sexes, while a bot whose preloader is "female" gets ghost_woman.tar. False means that
    // neither is ready yet, and onLoad() shows the first one that arrives.
    bool loadModelForUser(const boost::shared_ptr<FightUserVO>& user) override {
        clear();
        fighter = user;
        const BotTpl* const bot = user->getBotArticle();
        isGhostBot = bot && bot->ghost;
        const bool isMale = user->getGender() == World::sharedInstance()->getEnum("gender", "male");
        std::string ghostName = bot ? preloaderOf(*bot) : isMale ? "man" : "woman";
        if (user->getHumanoid()) {
            std::string mount;
            if (user->aliveMount()) {
                const MountTpl* const animal = user->getMountVO()->getArticle();
                if (animal)
                    mount = isMale ? animal->getMaleFightSwfMobile() : animal->getFemaleFightSwfMobile();
                ghostName = "man_mount";
            }
            isMainLoaded =
                main->initFromSkeletonName(bot ? bot->gender : user->getGender(), user->getOutward(),
                                           AmfLongMap<long>(user->getParts()), mount);
        } else if (bot && !bot->fightSwfMobile.empty()) {
            isMainLoaded = main->initFromSkeletonName(bot->fightSwfMobile);
        }
        const bool isGhostLoaded = ghost->initFromSkeletonName(Folder + ("ghost_" + ghostName) + ".tar");
        if (isMainLoaded) {
            showMain();
        } else if (isGhostLoaded) {
            showGhost();
        }
        return isMainLoaded || isGhostLoaded;
    }

    void clear() override {
        current.clear();
        loop.clear();
        startDelay = 0;
        // Must come before mainShown is reset, or active() would stop the ghost instead of the
        // figure that was on show.
        active().stopAnim("");
        effect->freeVideo();
        pendingEffect.clear();
        pendingCharge.clear();
        isMainLoaded = mainShown = false;
        firstFrame = skipFrames = 0;
        main->clear();
        ghost->clear();
        if (canvas) {
            canvas->setIsVisible(false);
            canvas->sprite()->setOpacity(255);
        }
        // The caches are trimmed only after both sprites were cleared, so that what they alone
        // were using can go too.
        SkeletonAnimationManager::sharedInstance()->removeUnusedAnimations();
        SkeletonDecorationManager::sharedInstance()->removeUnusedDecorators();
        Image::removeUnusedSpriteFrames();
        Image::removeUnusedTextures();
    }

    bool isMainShown() const override { return mainShown; }
    bool getFrameLabelByName(const std::string& label) const override {
        return active().isAnimationExist(label);
    }
    int getFramesToKey(int eventBits, const std::string& label) const override {
        const readyAction* const action = active().getActionByName(label);
        return action ? action->getKeyFrame(eventBits) : -1;
    }

    // A new call replaces a label that is still waiting, which then never plays. delayFrames must
    // not be negative, because update() counts down only from above zero. The delay is copied
    // before start(), since a listener called from there may ask for another label and change
    // startDelay.
    float gotoLabel(const std::string& label, long delayFrames, const std::string& next) override {
        current = label;
        effectPlace = placeOfEffect(label);
        if (!next.empty()) loop = next;
        startDelay = float(delayFrames) * BattleSprite::FIGHT_FRAME_TIME;
        const float delay = startDelay;
        if (delayFrames == 0) start();
        return delay;
    }
    const std::string& getLoopLabel() const override { return loop; }
    void stopAnim(const std::string& label) override {
        current = loop = label;
        startDelay = 0;
        active().stopAnim(label);
        effect->stopVideo();
        pendingEffect.clear();
        pendingCharge.clear();
    }
    void setFirstFrame(int frame) override { firstFrame = frame; }
    void setSkipFramesCnt(int count) override { skipFrames = count; }

    // Charges are kept apart for playCharge(). Of the other effects only one is taken at a time: a
    // new name is ignored while one plays or waits. The video is loaded here but played by
    // playEffect(), so setting it before the label begins gives it time to load.
    void setEffect(const std::string& name) override {
        if (contains(name, "charge")) {
            pendingCharge = name;
            return;
        }
        if (effect->isVideoPlaying() || !pendingEffect.empty()) return;
        pendingEffect = name;
        effect->loadVideoExt(contains(name, "magicShield") ? Folder + std::string("magic_shield_flv.tar")
                             : contains(name, "reflect") ? Folder + std::string("reflect_spell_green_flv.tar")
                                                         : name);
    }
    /// It begins when the movement has come to its place for it.
    void playEffect() override {
        if (pendingEffect.empty()) return;
        pendingEffect.clear();
        effect->setFrameRate(EffectRate);
        effect->setBlend({1, 771});
        effect->setAnchorPoint({0, 1});
        effect->setScaleX(2);
        effect->setOriginPosition(effectPlace);
        effect->playVideo(
            false, float(getFramesToKey(readyFrame::EffectBit, current)) * BattleSprite::FIGHT_FRAME_TIME);
    }
    /// "chargeFire" glows on the fighter, or on what he rides.
    void playCharge() override {
        // The length of "charge". "chargeFire" becomes "fire", and so charges/pers_fire_flv.tar,
        // or charges/mount_fire_flv.tar on a living mount. While the ghost is shown the charge is
        // dropped, not kept for later.
        constexpr size_t Prefix = 6;
        if (pendingCharge.size() <= Prefix) return;
        const std::string owner = fighter && fighter->aliveMount() ? "mount_" : "pers_";
        if (mainShown)
            main->playCharge(
                Folder + ("charges/" + owner) + Utils::strlwr(pendingCharge.substr(Prefix)) + "_flv.tar",
                {255, 255, 255});
        pendingCharge.clear();
    }
    void setOpacity(int opacity) override {
        if (canvas) canvas->sprite()->setOpacity(opacity);
    }
    void dispatchContact() override { dispatchEvent(EvtModelContact, {{"animation", current}}); }

    void update(float dt) override {
        // The sprites call back from their updates, and a listener may then release this figure;
        // the extra reference keeps it alive to the end of the method.
        const boost::intrusive_ptr<FighterFigure> kept(this);
        main->update(dt);
        ghost->update(dt);
        effect->update(dt);
        // Comes after the sprites' updates, so a label that starts now doesn't lose this frame's
        // dt from its beginning.
        if (startDelay > 0 && (startDelay -= dt) <= 0) start();
    }

private:
    static std::string preloaderOf(const BotTpl& bot) {
        if (bot.fightPreloader == "female") return "woman";
        return bot.fightPreloader == "male" ? "man" : bot.fightPreloader;
    }

    engine::intrusive_ptr<BattleSprite> createSprite() {
        auto sprite = engine::adopt(BattleSprite::battleSpriteThreadSafe(canvas.get()));
        sprite->setAnchorPoint({0.5f, 0});
        sprite->setDelegate(this);
        return sprite;
    }
    BattleSprite& active() const { return mainShown ? *main : *ghost; }

    void showGhost() {
        mainShown = false;
        show(GhostOpacity, Normal);
    }
    void showMain() {
        mainShown = true;
        show(255, isGhostBot ? Glowing : Normal);
    }
    // Opacity and blend belong to the shared canvas, so they have to be set anew at each swap, and
    // that overrides an earlier setOpacity(). Without a canvas only the visibility changes, and
    // the ghost isn't made translucent.
    void show(int opacity, const engine::BlendFunc& blend) {
        main->setIsVisible(mainShown);
        ghost->setIsVisible(!mainShown);
        if (!canvas) return;
        canvas->setIsVisible(true);
        canvas->sprite()->setOpacity(opacity);
        canvas->sprite()->setBlend(blend);
    }

    void start() {
        startDelay = 0;
        if (current.empty()) return;
        // Copied because callbacks may change current while the label starts. The frame settings
        // are taken and zeroed together, so they count for this label only.
        const std::string label = current;
        const int first = std::exchange(firstFrame, 0), skip = std::exchange(skipFrames, 0);
        active().playAnim(label, first, skip);
        dispatchEvent(EvtModelPlaySound, {{"animation", label}});
        playEffect();
    }
    /// What follows every movement.
    void rest() {
        // A loop label of a single frame, or one the sprite doesn't have, is held as a pose
        // instead of being played.
        const readyAction* const action = active().getActionByName(loop);
        if (action && action->getFramesCount() > 1)
            active().playAnim(loop, 0, 0);
        else
            active().stopAnim(loop);
    }

    engine::Point placeOfEffect(const std::string& label) const {
        // On foot the effect stays at the origin. On a living mount the offset for the label and
        // gender is used with its y turned round, or (-103, 0) when there is none.
        if (!fighter || !fighter->aliveMount()) return {};
        const MountEffectOffset* const offset =
            World::sharedInstance()->getMountEffectOffset(label, fighter->getGender());
        return offset ? engine::Point{float(offset->getDx()), -float(offset->getDy())}
                      : engine::Point{float(MountEffectX), 0};
    }

    // What the figures tell. Only the one that is seen counts.
    void onLoad(BattleSprite* sprite, bool success) override {
        // Once the main figure is loaded, a late ghost is ignored. If the main one arrives while a
        // ready ghost is in the middle of a movement, the swap waits for onLoop(), so the movement
        // isn't cut. If the ghost never became ready, nobody saw its label, and the main figure
        // plays it from the start. Otherwise the main figure goes straight to rest().
        if (isMainLoaded || !success) return;
        if (sprite == ghost.get()) return showGhost();
        isMainLoaded = true;
        const std::string playing = ghost->getAnimName();
        const bool isGhostSeen = ghost->getLoadState() == BattleSprite::Ready;
        if (isGhostSeen && !playing.empty() && !ghost->isAnimationEnded()) return;
        ghost->stopAnim("");
        showMain();
        if (playing.empty() || isGhostSeen)
            rest();
        else
            main->playAnim(playing, 0, 0);
    }
    void onLoop(BattleSprite* sprite) override {
        if (sprite != &active()) return;
        // The name is copied before rest() puts another animation on the sprite. rest() and
        // clearing current both come before the events, so a listener can call gotoLabel() at once
        // without its new label being overwritten. A repeat of the loop normally differs from
        // current and sends only EvtModelLoopIdle.
        const std::string ended = sprite->getAnimName();
        if (!mainShown && isMainLoaded) showMain();
        rest();
        if (ended == current) {
            current.clear();
            dispatchEvent(EvtModelAnimLooped, {{"animation", ended}});
        }
        dispatchEvent(EvtModelLoopIdle, {});
    }
    void onContact(BattleSprite* sprite) override {
        if (sprite == &active()) dispatchContact();
    }
    void onCenterMove(BattleSprite* sprite, const engine::Point& center) override {
        if (sprite == &active()) dispatchEvent(EvtModelCenterMoved, {{"centerPoint", center}});
    }
    void onEffect(BattleSprite*) override {}

    // Declared before the sprites because createSprite() reads it while they are being
    // initialised.
    const engine::intrusive_ptr<engine::Canvas> canvas;  // null: nothing can be seen through
    const engine::intrusive_ptr<BattleSprite> main, ghost;
    const engine::intrusive_ptr<VideoSprite> effect;
    boost::shared_ptr<FightUserVO> fighter;
    bool isMainLoaded = false, mainShown = false, isGhostBot = false;
    std::string current, loop;  // what it does, and what follows
    float startDelay = 0;       // seconds
    int firstFrame = 0, skipFrames = 0;
    std::string pendingEffect, pendingCharge;
    engine::Point effectPlace;
};

}  // namespace

// Returns a reference, so assigning to it changes what modelMc() creates from then on; existing
// figures stay as they are.
std::function<ModelMc*()>& ModelMc::maker() {
    static std::function<ModelMc*()> make = [] { return engine::create<FighterFigure>(); };
    return make;
}
