#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/assets/figures/battle_sprite.h"
#include "game/core/events.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/scene/model_mc.h"

/// How many frames a movement has, and where the blow lands or the shield is up.
struct Movement {
    int frames;
    int contact = -1, guard = -1;
};

/// A figure without pictures that moves by a script.
class Figure : public ModelMc {
public:
    using Script = std::map<std::string, Movement>;

    inline static const Script everything = {
        {"idle", {20}},         {"enter", {13}},   {"escape", {13}},       {"attack_1", {26, 13}},
        {"spell", {26, 13}},    {"wound_1", {13}}, {"wound_2", {13}},      {"block", {13, -1, 4}},
        {"dodge", {13, -1, 4}}, {"die", {26}},     {"body_rest", {1}},     {"stun", {13}},
        {"stun_loop", {20}},    {"reserve", {13}}, {"reserve_loop", {20}}, {"mount_die", {13}}};
    /// Of the next figures, and whether their pictures ever come.
    inline static Script script = everything;
    inline static bool isComing = true;

    /// What he did, one after the other.
    std::vector<std::string> played;
    std::string current;
    int opacity = 255;

    bool loadModelForUser(const boost::shared_ptr<FightUserVO>&) override {
        clear();
        played.clear();
        return isHere = isComing;
    }
    void clear() override {
        current.clear();
        loop.clear();
        isHere = false;
        opacity = 255;
    }
    bool isMainShown() const override { return isHere; }
    bool getFrameLabelByName(const std::string& label) const override {
        return isHere && script.contains(label);
    }
    int getFramesToKey(int eventBits, const std::string& label) const override {
        const auto it = script.find(label);
        if (it == script.end()) return -1;
        return eventBits == readyFrame::ContactBit ? it->second.contact : it->second.guard;
    }
    float gotoLabel(const std::string& label, long delayFrames, const std::string& next) override {
        if (!next.empty()) loop = next;
        current = label;
        time = -delayFrames * BattleSprite::FIGHT_FRAME_TIME;
        hasContact = false;
        if (!label.empty()) played.push_back(label);
        return -time;
    }
    const std::string& getLoopLabel() const override { return loop; }
    void stopAnim(const std::string& label) override {
        current.clear();
        loop = label;
    }
    void setFirstFrame(int) override {}
    void setSkipFramesCnt(int) override {}
    void setEffect(const std::string& name) override { played.push_back("effect " + name); }
    void playEffect() override {}
    void playCharge() override {}
    void setOpacity(int value) override { opacity = value; }
    void dispatchContact() override { dispatchEvent(EvtModelContact, {{"animation", current}}); }

    void update(float dt) override {
        const auto it = script.find(current);
        if (!isHere || it == script.end()) return;
        time += dt;
        const float frame = time / BattleSprite::FIGHT_FRAME_TIME;
        if (it->second.contact >= 0 && frame >= it->second.contact && !hasContact) {
            hasContact = true;
            dispatchContact();
        }
        if (frame < it->second.frames || current != it->first) return;
        current.clear();
        dispatchEvent(EvtModelAnimLooped, {{"animation", it->first}});
    }

private:
    std::string loop;
    float time = 0;
    bool isHere = false, hasContact = false;
};
