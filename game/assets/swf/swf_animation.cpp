/*
 * Shows one piece of a movie on a root of its own. SetMovieClip puts an exported clip on the root;
 * SetObject looks for a child in that clip and SetSubObject for one in the selected object, and
 * each puts a new instance of the child's definition in the middle of the stage and measures it.
 * So a clip has to be selected before an object, and an object before a sub object. Labels belong
 * to the clip, while frames, button state and blend mode belong to the object. Update moves the
 * root on by the time that has passed and draws it.
 */
#include "game/assets/swf/swf_animation.h"

#include <algorithm>

#include "game/assets/swf/swf_bitmap.h"
#include "game/core/format.h"
#include "game/core/services.h"

using swf::TwipsPerPixel;

namespace {

constexpr float FrameRate = 31;
/// The one depth of the root that is in use: whatever is selected replaces what was.
constexpr int Depth = 1;

template <class... Arguments>
void report(const char* format, const Arguments&... arguments) {
    core::services().showLine(Vesko::format(format, arguments...));
}

// The set merges equal names, so all nameless children together give one empty name.
void addNames(const swf::SpriteInstance* sprite, std::set<std::string>* names) {
    for (const auto& child : sprite->displayList()) names->insert(child->name);
}

}  // namespace

TSWFAnimation::TSWFAnimation(TSWFDefinition* definition, bool temporary)
    : definition(definition), temporary(temporary), lastTicks(swf::ticks()) {
    // A lasting animation gets a root that the definition counts as a user. A temporary one takes
    // its root straight from the movie, so it neither counts nor clears the mark for removal.
    // Without a movie the root stays null in both cases, and nothing can be selected.
    if (!temporary) {
        root = definition->CreateAnimationInstance();
    } else if (swf::Movie* movie = definition->GetMovie()) {
        root = movie->createRoot();
    }
    if (!root) return;
    root->setFrameRate(FrameRate);
    root->setBackgroundAlpha(0);

    // What lies on the movie's own stage isn't shown.
    root->sprite()->setPlaying(false);
    // The timeline is stopped first, so that it doesn't go on placing things after this.
    root->sprite()->removeAll();
}

TSWFAnimation::~TSWFAnimation() {
    swf::Root* user = root.get();
    // The root may be gone after this line. The pointer still serves as a key, since
    // RemoveAnimationInstance only compares it and never follows it.
    root = nullptr;
    if (!temporary && user) definition->RemoveAnimationInstance(user);
}

// All animations of a definition share its player, which has one current root. A selection
// therefore makes its own root current before it places anything; a temporary animation leaves the
// player alone.
void TSWFAnimation::makeCurrent() {
    if (!temporary) definition->GetPlayer()->setRoot(root.get());
}

bool TSWFAnimation::SetMovieClip(const std::string& name, bool force) {
    if (!root) return false;
    makeCurrent();
    if (clip && !force && name == clipName) return true;
    if (clip) root->sprite()->remove(clip.get());

    const int id = root->movie()->findExport(name);
    if (id < 0) return false;
    swf::Character* placed = root->sprite()->add(root->movie()->character(id), Depth);
    clipName = name;
    // A character that isn't a sprite can't be a clip. The name is already stored then, but the
    // check at the top also wants a clip, so the next call tries again.
    clip = placed ? placed->asSprite() : nullptr;
    if (!clip) {
        report("Error loading swf \"%s\". Maybe object presence on the scene\n", definition->GetFileName());
        return false;
    }
    clip->setSkipOdd(definition->IsSkipOdd());
    return true;
}

bool TSWFAnimation::SetObject(const std::string& name) {
    // An earlier object may have replaced the clip on the root. The pointer still keeps the clip
    // alive, so its children can be searched again.
    return clip && SetSpriteInstanceObject(clip.get(), name);
}

// On success the sub object becomes the selected object, so a second call searches one level
// deeper.
bool TSWFAnimation::SetSubObject(const std::string& name) {
    swf::SpriteInstance* sprite = object ? object->asSprite() : nullptr;
    return sprite && SetSpriteInstanceObject(sprite, name);
}

bool TSWFAnimation::SetSpriteInstanceObject(swf::SpriteInstance* parent, const std::string& name) {
    makeCurrent();
    const swf::Character* child = parent->find(name);
    // Nothing has been changed up to here, so a missing name leaves the selection and its measures
    // as they were.
    if (!child) {
        report("ERROR SETING OBJECT \"%s\" TO \"%s\"\n", name, definition->GetFileName());
        return false;
    }
    absoluteOrigin = {child->matrix.tx / TwipsPerPixel, child->matrix.ty / TwipsPerPixel};
    // The diagonal of the matrix, which is the stretch of a child that is neither rotated nor
    // skewed.
    scale = {child->matrix.a, child->matrix.d};

    // The registration point comes to the middle of the stage, which is the origin of the node that draws it.
    engine::Size stage;
    GetMovieSize(stage);
    const auto toMiddle =
        swf::Matrix::translation(stage.width * TwipsPerPixel / 2, stage.height * TwipsPerPixel / 2);
    // The new instance gets toMiddle in place of the child's matrix, so the parent's placing and
    // stretching don't show. They can only be had from absoluteOrigin and scale.
    swf::Character* placed =
        root->sprite()->add(child->definition(), Depth, {}, {}, toMiddle, child->clipDepth, child->blendMode);
    if (!placed) return true;
    // Lets go of the former object, which is the parent itself when SetSubObject calls. The child
    // may go with it and must not be used from here on.
    object = placed;
    const swf::Box bounds = object->bounds();
    size = {bounds.width() / TwipsPerPixel, bounds.height() / TwipsPerPixel};
    // The bounds include the shift to the middle, which is taken off again. On a stage 200 pixels
    // wide the middle is at 2000 twips; a left edge at 1800 gives -200 twips, or -10 pixels.
    origin = {(bounds.left - toMiddle.tx) / TwipsPerPixel, (bounds.top - toMiddle.ty) / TwipsPerPixel};
    if (swf::SpriteInstance* sprite = object->asSprite()) sprite->setSkipOdd(definition->IsSkipOdd());
    return true;
}

void TSWFAnimation::GetObjectsSet(const std::string& name, std::set<std::string>* names) {
    // The clip stays selected afterwards.
    if (SetMovieClip(name, false)) addNames(clip.get(), names);
}

void TSWFAnimation::GetSubObjectsSet(std::set<std::string>* names) const {
    const swf::SpriteInstance* sprite = object ? object->asSprite() : nullptr;
    if (sprite) addNames(sprite, names);
}

engine::Texture* TSWFAnimation::GetFirstTextureForObject() const {
    return object ? GetFirstTexture(object->asSprite()) : nullptr;
}

engine::Texture* TSWFAnimation::GetFirstTexture(const swf::SpriteInstance* sprite) const {
    if (!sprite || sprite->displayList().empty()) return nullptr;
    // Only the first child counts: if it isn't a shape, later ones aren't tried.
    const auto* shape = dynamic_cast<swf::ShapeDefinition*>(sprite->displayList().front()->definition());
    if (!shape) return nullptr;

    // Drawing tools often put an unused style in front.
    const auto& fills = shape->fills();
    for (size_t i = 0; i < std::min<size_t>(fills.size(), 2); ++i) {
        if (!fills[i].bitmapCharacter) continue;
        // The first style with a bitmap decides. If that bitmap isn't a shared texture of the
        // game, such as a GlBitmap, the answer is null and the next style isn't tried.
        const auto* bitmap = dynamic_cast<EngineTextureBitmap*>(fills[i].bitmap());
        return bitmap ? bitmap->texture() : nullptr;
    }
    return nullptr;
}

void TSWFAnimation::GetMovieSize(engine::Size& result) const {
    result =
        root ? engine::Size{float(root->movie()->width()), float(root->movie()->height())} : engine::Size{};
}

int TSWFAnimation::GetBlendMode() const {
    const int mode = object ? object->blendMode : 0;
    // Modes 0 and 1 both give 0, as does anything above 14. The rest move down by one: 3 becomes
    // 2, 14 becomes 13.
    return mode >= 2 && mode <= 14 ? mode - 1 : 0;
}

bool TSWFAnimation::JumpToLabel(const std::string& label) { return clip && clip->gotoLabel(label); }

bool TSWFAnimation::GetLabelsVector(std::vector<std::string>* labels) const {
    labels->clear();
    if (!clip) return false;
    for (const auto& [label, frame] : clip->definition()->labels()) labels->push_back(label);
    return !labels->empty();
}

void TSWFAnimation::gotoFrame(int frame) {
    swf::SpriteInstance* sprite = object ? object->asSprite() : nullptr;
    if (!sprite) return;
    sprite->gotoFrame(frame);
    // Set after the jump, so that the sprite runs on from there even if it had been stopped.
    sprite->setPlaying(true);
}

void TSWFAnimation::GoToBegining() { gotoFrame(0); }

void TSWFAnimation::SetPlayState() {
    if (swf::SpriteInstance* sprite = object ? object->asSprite() : nullptr) sprite->setPlaying(true);
}

void TSWFAnimation::SetButtonState(int state) {
    if (swf::ButtonInstance* button = object ? object->asButton() : nullptr) button->setMouseState(state);
}

void TSWFAnimation::SetRandomFrame() {
    const swf::SpriteInstance* sprite = object ? object->asSprite() : nullptr;
    if (sprite) gotoFrame(int(swf::random() / 4294967295.0 * sprite->frameCount()));
}

void TSWFAnimation::Update(float rate, bool advance, bool loop) {
    // A frame that came late must not make the movie jump.
    constexpr float LongestStep = 0.1f;
    const uint32_t now = swf::ticks();
    // The unsigned difference stays right when the counter wraps: from 4294967290 to 10 is 16
    // milliseconds.
    const float seconds = float(now - lastTicks) / 1000 * rate;
    // Also kept up to date while nothing advances, so a pause isn't made up for later.
    lastTicks = now;
    if (!root) return;
    // The limit applies after the rate: 0.08 seconds at rate 2 would be 0.16 and become 0.1.
    if (advance) root->advance(std::min(seconds, LongestStep), loop);
    root->display();
}
