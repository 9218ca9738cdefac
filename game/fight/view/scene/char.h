#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <boost/smart_ptr/shared_ptr.hpp>
#include <string>
#include <vector>

#include "engine/node.h"
#include "game/core/amf.h"
#include "game/core/event_dispatcher.h"
#include "game/fight/view/scene/char_sounds.h"

class FightUserVO;
class FlightSymbols;
class ModelMc;
struct ItemTpl;

/// The side of a duel. The right one looks to the left.
enum CharType { CharTypeLeft = 1, CharTypeRight = 2 };

/// A place on the arena, and the fighter who stands there. Whatever he does is told to its listeners, with
/// his id as "persId".
class Char : public engine::Node, public EventDispatcher, public EventListener {
public:
    static constexpr double HideBodyTime = 0.2;  // seconds

    static Char* createChar(CharType type) { return engine::create<Char>(type); }
    explicit Char(CharType type);
    ~Char() override;

    ModelMc* getModel() const { return model.get(); }
    /// Empty when nobody stands here.
    const boost::shared_ptr<FightUserVO>& getFightUser() const { return fighter; }

    // Coming and going.
    /// False when nothing of him can be shown yet.
    bool load(const boost::shared_ptr<FightUserVO>& user);
    void unload();
    void reset(bool silent);
    void escape();

    // Blows. A reaction waits until the attacker's blow lands.
    void attack(const ItemTpl* spell, const boost::shared_ptr<FightUserVO>& target);
    void currentReaction(const core::Amf& hit, const ItemTpl* spell,
                         const boost::shared_ptr<FightUserVO>& attacker);
    void reaction();
    bool hasPendingReaction() const { return !pendingReaction.empty(); }
    /// A blow lands in so many frames: time to lift the shield.
    void danger(long framesToContact);
    void showFlightSymbols(const core::Amf& hit);

    // Other movements.
    void startStun();
    void stopStun();
    void mountDie();
    void gotoLoopAnim(const std::string& label);
    /// Stands, rides, is stunned or lies there as his record says.
    void catchUp();
    /// What an item looks like that he uses.
    void playEffect(long itemTplId);
    /// A dead opponent makes room for the next one.
    void hideDeadOpponent();

    /// Seconds until it happens by itself; 0: now.
    void setKeyFrameTimeOut(double seconds);
    void setContactTimeOut(double seconds);
    void clearKeyFrameTimeOut() { keyFrameTimeOut = 0; }
    void clearContactTimeOut() { contactTimeOut = 0; }

    /// By CharPair, once in each frame.
    void update(float dt) override;
    void dispatchEvent(Evt evt, const EventParams& params) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    using User = FightUserVO;

    /// Whether b is somebody else than a's opponent.
    static bool checkOpp(const User* a, const User* b);
    /// Opponents can show a spell in a way of their own.
    static bool checkEnemySpellAnim(const User* a, const User* b, const ItemTpl* spell);
    bool has(const std::string& label) const;
    /// What the figure can't do is over at once.
    void play(const std::string& label, long delayFrames = 0, const std::string& loop = {});
    void arrive();
    void setModelEffect(const std::string& name);
    void modelAnimationComplete(const std::string& label);
    void forceContact();
    int getHiddenFrames() const;
    void updateBody(float dt);
    void updateSymbols(float dt);

    const boost::intrusive_ptr<ModelMc> model;
    boost::shared_ptr<User> fighter;
    bool resetDone = true;
    bool isRiding = false;
    const ItemTpl* currentSpell = nullptr;
    std::string pendingReaction;
    bool isDefending = false;  // it has begun already
    double reactionDelay = 0;  // seconds
    boost::shared_ptr<User> attacker;
    double keyFrameTimeOut = 0, contactTimeOut = 0, bodyFade = 0;  // seconds; 0 is off
    std::vector<boost::intrusive_ptr<FlightSymbols>> symbols;
    CharSounds sounds;
};
