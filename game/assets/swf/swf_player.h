#pragma once

#include <memory>
#include <string>

#include "engine/node.h"
#include "game/assets/swf/swf_animation.h"
#include "game/assets/swf/swf_render_handler.h"

/// Shows an object of a movie in the scene: its registration point stands at the node's position, one pixel
/// of the movie measures one point. Invisible until Play().
class TSWFPlayer : public engine::Node {
public:
    enum State { Stopped, Paused, Playing };

    /// Null when the movie lacks the clip, the object or the label. With an empty object the whole clip
    /// shows, the top left corner of its stage to the left of and above the node.
    static TSWFPlayer* swfPlayer(TSWFDefinition* definition, const std::string& clip,
                                 const std::string& object, const std::string& label);

    TSWFAnimation* GetAnimation() const { return animation.get(); }
    /// The old object stays when there is no such one.
    bool SetObject(const std::string& name);
    bool SetSubObject(const std::string& name);
    void GetSize(engine::Size& size) const { animation->GetSize(size); }

    /// An empty label keeps the current frame. False when the clip lacks the label.
    bool Play(const std::string& label, bool loop, bool randomStart);
    void Pause() { state = Paused; }
    /// Back to the first frame, and invisible.
    void Stop();
    uint32_t GetState() const { return state; }

    /// The speed, where 1 is the movie's own. Nothing moves before the first call.
    void update(float value) override { rate = value; }
    void draw() override;

    /// OpenGL's numbers. The usual pair (1, 771) changes nothing.
    void SetBlendParams(unsigned source, unsigned destination);
    void SetColorForMultiplication(const TNormalizedRGBA& colour) { multiplyColor = colour; }
    /// Pictures show whole instead of cut to their shapes: cheaper, for figures whose pictures are cut
    /// already.
    void SetSimpleRect(bool on) { simpleRect = on; }

protected:
    TSWFPlayer(std::unique_ptr<TSWFAnimation> animation, const std::string& clip, const std::string& object,
               const std::string& label);
    /// Null when something is missing.
    static std::unique_ptr<TSWFAnimation> load(TSWFDefinition* definition, const std::string& clip,
                                               const std::string& object, const std::string& label);

private:
    bool jumpTo(const std::string& label);

    std::unique_ptr<TSWFAnimation> animation;
    std::string clipName, objectName, label;
    State state = Stopped;
    bool loop = true, simpleRect = false;
    float rate = 0;
    engine::BlendFunc blend;
    TNormalizedRGBA multiplyColor;
};

/// Shows a button of a movie. It hears of no touches: its owner sets the state.
class TSWFButtonPlayer : public TSWFPlayer {
public:
    static TSWFButtonPlayer* swfButtonPlayer(TSWFDefinition* definition, const std::string& clip,
                                             const std::string& object, const std::string& label);
    /// swf::ButtonInstance::MouseState
    void SetButtonState(int state) { GetAnimation()->SetButtonState(state); }

private:
    using TSWFPlayer::TSWFPlayer;
};
