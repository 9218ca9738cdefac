#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <functional>
#include <string>

#include "engine/node.h"
#include "game/core/event_dispatcher.h"

class FightUserVO;

/// What a figure can do. Not every figure can do all of it.
namespace ModelLabels {
inline const std::string IDLE = "idle";
inline const std::string STUN = "stun";
inline const std::string STUN_LOOP = "stun_loop";
inline const std::string BODY_REST = "body_rest";
inline const std::string ENTER = "enter";
inline const std::string ESCAPE = "escape";
inline const std::string ATTACK = "attack";
inline const std::string ATTACK_1 = "attack_1";
inline const std::string ATTACK_2 = "attack_2";
inline const std::string ATTACK_3 = "attack_3";
inline const std::string CONTACT = "contact";
inline const std::string APOGEE = "apogee";
inline const std::string WOUND = "wound";
inline const std::string WOUND_1 = "wound_1";
inline const std::string WOUND_2 = "wound_2";
inline const std::string SPELL = "spell";
inline const std::string BLOCK = "block";
inline const std::string DODGE = "dodge";
inline const std::string DRINK = "drink";
inline const std::string USERINFO = "userinfo";
inline const std::string RESERVE = "reserve";
inline const std::string RESERVE_LOOP = "reserve_loop";
inline const std::string DIE = "die";
inline const std::string MOUNT_DIE = "mount_die";
}  // namespace ModelLabels

/// The moving picture of one fighter. Tells its listeners, with the label as "animation", that a label begins
/// (EvtModelPlaySound), that its blow lands (EvtModelContact) and that it is over (EvtModelAnimLooped).
class ModelMc : public engine::Node, public EventDispatcher {
public:
    static ModelMc* modelMc() { return maker()(); }
    /// Tests have their own figures.
    static std::function<ModelMc*()>& maker();

    /// False when nothing of him can be shown yet.
    virtual bool loadModelForUser(const boost::shared_ptr<FightUserVO>& user) = 0;
    virtual void clear() = 0;
    /// His own figure, not the one that stands in while it loads.
    virtual bool isMainShown() const = 0;

    virtual bool getFrameLabelByName(const std::string& label) const = 0;
    /// The first frame with one of these readyFrame::EventBits; -1 when there is none.
    virtual int getFramesToKey(int eventBits, const std::string& label) const = 0;
    /// Begins a label after so many frames, and answers after how many seconds. loop: what follows every
    /// label from now on; empty changes nothing.
    virtual float gotoLabel(const std::string& label, long delayFrames = 0, const std::string& loop = {}) = 0;
    virtual const std::string& getLoopLabel() const = 0;
    /// Stands still in the first pose of a label.
    virtual void stopAnim(const std::string& label) = 0;
    // Of the next label.
    virtual void setFirstFrame(int frame) = 0;
    virtual void setSkipFramesCnt(int count) = 0;

    virtual void setEffect(const std::string& name) = 0;
    virtual void playEffect() = 0;
    virtual void playCharge() = 0;
    virtual void setOpacity(int opacity) = 0;
    /// As if its blow had landed.
    virtual void dispatchContact() = 0;
};
