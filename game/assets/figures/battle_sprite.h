#pragma once

#include <list>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/canvas.h"
#include "game/assets/figures/figure_body.h"
#include "game/assets/figures/video_sprite.h"
#include "game/core/event_dispatcher.h"

class BattleSprite;
struct UserLooks;
template <class T>
class AmfLongMap;

/// Hears what a figure does, on the frame that shows it.
class BattleSpriteDelegate {
public:
    virtual ~BattleSpriteDelegate() = default;
    virtual void onContact(BattleSprite* sprite) = 0;
    virtual void onEffect(BattleSprite* sprite) = 0;
    /// The figure can play now, or can't be had. Then it may still come later.
    virtual void onLoad(BattleSprite* sprite, bool success) = 0;
    /// The action is over, or as near to its end as was asked for.
    virtual void onLoop(BattleSprite* sprite) = 0;
    virtual void onCenterMove(BattleSprite* sprite, const engine::Point& center) = 0;
};

/// A fighter: a hero with looks and clothes, a bot, a mount or a ghost.
///
///     auto figure = engine::adopt(BattleSprite::battleSpriteThreadSafe(nullptr));
///     figure->initFromSkeletonName("static/data/arena/ghost_man.tar");
///     figure->playAnim("attack", 0, 0);  // as soon as it has come
class BattleSprite : public engine::Node, public EventListener {
public:
    static constexpr float FIGHT_FRAME_TIME = 1 / 26.f;

    /// The caller owns the result. With a canvas the figure draws there, and the owner shows the canvas.
    static BattleSprite* battleSpriteThreadSafe(engine::Canvas* canvas) { return new BattleSprite(canvas); }
    ~BattleSprite() override;
    void setDelegate(BattleSpriteDelegate* value) { delegate = value; }

    /// Both answer true when this is the figure already, and then only stop it. Else it is fetched, and the
    /// delegate hears of it.
    bool initFromSkeletonName(const std::string& bundle);
    /// parts: the slot mask of each item template that is worn. mount: the bundle of the animal that the hero
    /// rides, or empty.
    bool initFromSkeletonName(long gender, const UserLooks& looks, const AmfLongMap<long>& parts,
                              const std::string& mount);
    void clear();
    enum LoadState { Empty, Failed, Ready };
    LoadState getLoadState() const { return loadState; }

    /// The end is reported endOffset frames early. True when it plays; before the figure has come, the wish
    /// is kept.
    bool playAnim(const std::string& name, int startFrame, int endOffset);
    void playRandomAnim();
    /// Stands still, in the first pose of an action or as it is.
    void stopAnim(const std::string& name);
    const std::string& getAnimName() const { return animName; }
    bool isAnimationEnded() const { return currentFrame >= frameCount; }
    /// A glow on the hand or the mouth that strikes, as far as the action has a place for it.
    void playCharge(const std::string& video, const engine::Rgb& colour);

    /// Null for what the figure can't do.
    const readyAction* getActionByName(const std::string& name) const;
    bool isAnimationExist(const std::string& name) const { return getActionByName(name); }
    std::vector<std::string> getActionNames() const;
    /// The first frame with one of these readyFrame::EventBits; -1 when there is none. No name: what it does
    /// now.
    int getKeyFrame(int eventBits, const std::string& name) const;

    /// Moves the figure within its picture.
    void setFramesOffset(int x, int y);
    /// Whether a point of the scene lies on one of its pictures.
    bool isIntersectSprites(const engine::Point& point) const;
    /// Whether it lies on a node, also on a mirrored one; never on none.
    static bool isIntersectNode(const engine::Node* node, const engine::Point& point);

    /// Called by the owner in every frame.
    void update(float dt) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    /// Whoever asks for the same figure again keeps what he has.
    struct Figure {
        std::string bundle;
        long gender = 0;
        std::list<long> looks{};
        std::map<long, long> parts{};
        std::string mount{};
        bool operator==(const Figure&) const = default;
    };

    explicit BattleSprite(engine::Canvas* canvas);
    /// False when nothing changes.
    bool change(Figure wanted);
    void showFrame(int index);
    void fillCanvas();
    void reportFrame(int index);

    const engine::intrusive_ptr<engine::Canvas> canvas;
    const engine::intrusive_ptr<FigureBody> body;
    const engine::intrusive_ptr<VideoSprite> charge;
    BattleSpriteDelegate* delegate = nullptr;

    std::optional<Figure> figure;
    engine::intrusive_ptr<Skeleton> skeleton;
    LoadState loadState = Empty;

    std::string animName;
    bool isPlayWanted = false;
    const readyAction* action = nullptr;  // of the skeleton
    int currentFrame = 0, frameCount = 0;
    int endFrame = 0;  // reports the end
    float elapsed = 0;
};
