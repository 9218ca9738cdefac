/*
 * Puts a movie clip, or one object of it, into the scene as a node. Both factories go through
 * load(), which yields an animation only when clip, label and object are all found, and wrap it in
 * an autoreleased player. Play(), Pause() and Stop() only change the state and the frame; draw()
 * does the advancing and the drawing, through a render handler that all players share.
 */
#include "game/assets/swf/swf_player.h"

#include "game/assets/swf/animations_manager.h"
#include "game/core/format.h"
#include "game/core/services.h"

using engine::BlendFunc;

TSWFPlayer::TSWFPlayer(std::unique_ptr<TSWFAnimation> movie, const std::string& clip,
                       const std::string& object, const std::string& label)
    : animation(std::move(movie)), clipName(clip), objectName(object), label(label) {
    // The stage is drawn onto the square from -1 to 1.
    engine::Size stage;
    // Half the stage on each axis: a stage of 200 by 100 gives scales of 100 and 50, so the
    // square, 2 wide, covers 200 by 100 again.
    animation->GetMovieSize(stage);
    setScaleX(stage.width / 2);
    setScaleY(stage.height / 2);
}

std::unique_ptr<TSWFAnimation> TSWFPlayer::load(TSWFDefinition* definition, const std::string& clip,
                                                const std::string& object, const std::string& label) {
    auto animation = std::make_unique<TSWFAnimation>(definition, false);
    // An empty label or object skips its step. The label comes before the object, in the same
    // order as in jumpTo().
    if (animation->SetMovieClip(clip, false) && (label.empty() || animation->JumpToLabel(label)) &&
        (object.empty() || animation->SetObject(object))) {
        return animation;
    }
    core::services().showLine(Vesko::format("SWF LOAD ERROR: %s\n", definition->GetFileName()));
    return nullptr;
}

TSWFPlayer* TSWFPlayer::swfPlayer(TSWFDefinition* definition, const std::string& clip,
                                  const std::string& object, const std::string& label) {
    auto animation = load(definition, clip, object, label);
    if (!animation) return nullptr;
    auto* player = new TSWFPlayer(std::move(animation), clip, object, label);
    player->autorelease();
    return player;
}

TSWFButtonPlayer* TSWFButtonPlayer::swfButtonPlayer(TSWFDefinition* definition, const std::string& clip,
                                                    const std::string& object, const std::string& label) {
    auto animation = load(definition, clip, object, label);
    if (!animation) return nullptr;
    auto* player = new TSWFButtonPlayer(std::move(animation), clip, object, label);
    player->autorelease();
    return player;
}

bool TSWFPlayer::SetObject(const std::string& name) {
    const swf::SpriteInstance* clip = animation->GetClip();
    if (!clip) return false;
    // Taken from a clip of its own: selecting the clip anew would show the whole of it when the object is
    // missing.
    const auto fresh = engine::adopt(new swf::SpriteInstance(clip->definition()));
    if (!animation->SetSpriteInstanceObject(fresh.get(), name)) return false;
    // Changed only on success, since jumpTo() selects the object again by this name.
    objectName = name;
    return true;
}

bool TSWFPlayer::SetSubObject(const std::string& name) {
    if (!animation->SetSubObject(name)) return false;
    objectName = name;
    return true;
}

bool TSWFPlayer::Play(const std::string& to, bool repeat, bool randomStart) {
    // jumpTo() runs only for a new label, so playing the current one goes on from the current
    // frame. If the label is missing, loop and state stay as they were.
    const bool found = to.empty() || to == label || jumpTo(to);
    if (found) {
        loop = repeat;
        state = Playing;
    }
    if (randomStart) animation->SetRandomFrame();
    return found;
}

bool TSWFPlayer::jumpTo(const std::string& to) {
    const swf::SpriteInstance* clip = animation->GetClip();
    // Checked before the clip is selected anew, so that a missing label leaves the picture as it
    // is.
    if (!clip || clip->definition()->findLabel(to) < 0) return false;
    if (!animation->SetMovieClip(clipName, true)) return false;
    animation->JumpToLabel(to);
    // Selecting the clip anew has brought back the whole of it.
    if (!objectName.empty()) animation->SetObject(objectName);
    label = to;
    return true;
}

void TSWFPlayer::Stop() {
    animation->GoToBegining();
    state = Stopped;
}

void TSWFPlayer::SetBlendParams(unsigned source, unsigned destination) {
    if (BlendFunc{source, destination} != BlendFunc{}) blend = {source, destination};
}

void TSWFPlayer::draw() {
    if (state == Stopped) return;
    SwfRenderHandler* render = TAnimationsManager::GetSharedInstance()->GetRender();
    // These settings live in the shared handler, so they are given before each drawing and put
    // back after it; otherwise the next movie would inherit them.
    render->set_blend_params(blend.source, blend.destination);
    render->set_multiply_color(multiplyColor);
    render->set_simple_rect_for_texture_mode(simpleRect);
    // A paused movie is drawn too, but with false for playing.
    animation->Update(rate, state == Playing, loop);
    render->set_simple_rect_for_texture_mode(false);
    render->set_blend_params(BlendFunc{}.source, BlendFunc{}.destination);
    render->set_multiply_color({});
}
