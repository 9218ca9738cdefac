#pragma once

#include <set>
#include <string>
#include <vector>

#include "game/assets/swf/swf_definition.h"

/// One running instance of a movie that shows a single thing of it: a movie clip, or an object in the clip,
/// or an object in that object.
class TSWFAnimation {
public:
    /// temporary: for questions about the movie; doesn't count as a user.
    TSWFAnimation(TSWFDefinition* definition, bool temporary);
    ~TSWFAnimation();
    TSWFAnimation(const TSWFAnimation&) = delete;
    TSWFAnimation& operator=(const TSWFAnimation&) = delete;

    /// By export name. Without force a clip that is selected already stays as it is.
    bool SetMovieClip(const std::string& name, bool force);
    /// By instance name in the clip; "" selects the first nameless one. A missing one leaves the old
    /// selection.
    bool SetObject(const std::string& name);
    /// In the selected object.
    bool SetSubObject(const std::string& name);
    bool SetSpriteInstanceObject(swf::SpriteInstance* parent, const std::string& name);

    /// Null while none is selected.
    swf::SpriteInstance* GetClip() const { return clip.get(); }
    swf::Character* GetObject() const { return object.get(); }

    void GetObjectsSet(const std::string& clip, std::set<std::string>* names);
    void GetSubObjectsSet(std::set<std::string>* names) const;
    engine::Texture* GetFirstTextureForObject() const;
    /// The bitmap of the sprite's first shape; null when there is none.
    engine::Texture* GetFirstTexture(const swf::SpriteInstance* sprite) const;

    /// Of the selected object, in pixels.
    void GetSize(engine::Size& result) const { result = size; }
    /// From the object's registration point to its top left corner, in pixels, y down.
    void GetOrigin(engine::Point& result) const { result = origin; }
    /// Where the registration point stands in the parent, in pixels, y down.
    engine::Point GetAbsoluteOrigin() const { return absoluteOrigin; }
    /// What the parent stretches it by, across and down; the object itself is shown in its own size.
    engine::Point GetScale() const { return scale; }
    /// Of the stage, in pixels.
    void GetMovieSize(engine::Size& result) const;
    /// 0 for normal, then in the movie's order from 1.
    int GetBlendMode() const;

    bool JumpToLabel(const std::string& label);
    /// False when the clip has no labels.
    bool GetLabelsVector(std::vector<std::string>* labels) const;
    void GoToBegining();
    void SetPlayState();
    /// swf::ButtonInstance::MouseState
    void SetButtonState(int state);
    void SetRandomFrame();

    /// Draws, and before that goes on by the time since the last call, times the rate.
    void Update(float rate, bool advance, bool loop);

private:
    void makeCurrent();
    void gotoFrame(int frame);

    const engine::intrusive_ptr<TSWFDefinition> definition;
    const bool temporary;
    engine::intrusive_ptr<swf::Root> root;
    engine::intrusive_ptr<swf::SpriteInstance> clip;
    std::string clipName;
    engine::intrusive_ptr<swf::Character> object;
    uint32_t lastTicks;
    engine::Size size;
    engine::Point origin, absoluteOrigin, scale{1, 1};
};
