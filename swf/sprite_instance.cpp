/*
 * Plays a sprite's timeline by keeping a list of characters sorted by depth, with one at most at
 * each depth. Frames hold changes to what was there before, so gotoFrame() runs the frames in
 * between one by one, and going back means starting over from frame 0. run() hands the placements
 * of a frame to apply(), which changes, removes or places characters; put() and release() keep the
 * order of the list and each character's holder in step.
 */
#include <algorithm>

#include "swf/character.h"

namespace swf {

SpriteInstance::SpriteInstance(SpriteDefinition* definition) : Character(definition) {
    Characters none;
    // Shows frame 0 at once, so the definition needs at least one frame.
    run(0, none);
}

SpriteInstance::~SpriteInstance() {
    // Others may still hold references to a character, and holder is a plain pointer.
    for (auto& character : characters) character->holder = nullptr;
}

SpriteDefinition* SpriteInstance::definition() const {
    // The constructor takes nothing but a SpriteDefinition, so the cast holds.
    return static_cast<SpriteDefinition*>(Character::definition());
}

Character* SpriteInstance::find(const std::string& name) const {
    // Among equal names the lowest depth wins.
    const auto it =
        std::find_if(characters.begin(), characters.end(), [&](auto& c) { return c->name == name; });
    return it == characters.end() ? nullptr : it->get();
}

void SpriteInstance::remove(Character* child) {
    const auto position = std::find(characters.begin(), characters.end(), child);
    if (position != characters.end()) release(position);
}

void SpriteInstance::removeAll() {
    while (!characters.empty()) release(characters.end() - 1);
}

Character* SpriteInstance::add(Definition* definition, int depth, const std::string& name,
                               const ColorTransform& colour, const Matrix& matrix, int clipDepth,
                               int blendMode) {
    const auto character = definition ? definition->createInstance() : nullptr;
    if (!character) return nullptr;
    character->name = name;
    character->colour = colour;
    character->matrix = matrix;
    character->clipDepth = clipDepth;
    character->blendMode = blendMode;
    return put(character, depth);
}

int SpriteInstance::frameCount() const { return definition()->frameCount(); }

void SpriteInstance::gotoFrame(int frame) {
    // Frames out of range go to the nearest end. Going to the current frame runs nothing.
    frame = std::clamp(frame, 0, frameCount() - 1);
    Characters former;
    if (frame < current) {
        // The timeline runs again from its start. Characters that it places once more run on undisturbed.
        const auto firstFormer = std::stable_partition(characters.begin(), characters.end(),
                                                       [](auto& character) { return !character->origin; });
        // Characters without an origin, such as those from add(), stay. The partition is stable,
        // so what stays is still in depth order, as at() needs.
        former.assign(firstFormer, characters.end());
        characters.erase(firstFormer, characters.end());
        // Lets the loop below begin with frame 0: from frame 5 to 2 it runs 0, 1 and 2.
        current = -1;
    }
    while (current < frame) run(current + 1, former);
    for (auto& character : former) character->holder = nullptr;
}

bool SpriteInstance::gotoLabel(const std::string& label) {
    const int frame = definition()->findLabel(label);
    if (frame < 0) return false;
    gotoFrame(frame);
    return true;
}

void SpriteInstance::advance(bool loop) {
    // Children go first, so a character that is newly placed below shows its first frame for a
    // whole step.
    for (auto& character : characters) character->advance(loop);
    if (!playing) return;
    if (current + 1 < frameCount()) {
        gotoFrame(current + 1);
    } else if (loop) {
        // With a single frame the target is clamped to 0, the current one, and nothing runs again.
        gotoFrame(skipOdd ? 1 : 0);
    }
}

void SpriteInstance::run(int frame, Characters& former) {
    current = frame;
    for (const auto& placement : definition()->frames[frame]) apply(placement, former);
}

void SpriteInstance::apply(const Placement& placement, Characters& former) {
    const auto position = at(placement.depth);
    const bool isTaken = position != characters.end() && (*position)->depth == placement.depth;
    // Keeps the old character alive past release(), because standLike() may still need it.
    const intrusive_ptr<Character> old = isTaken ? *position : nullptr;
    if (placement.kind == Placement::Change) {
        // A change at an empty depth does nothing.
        if (old) old->change(placement);
        return;
    }
    // With Place the old character stays until put() pushes it out, and so remains if there is no
    // new one. position can't be used after this.
    if (old && placement.kind != Placement::Place) release(position);
    if (placement.kind == Placement::Remove) return;

    // Characters are known again by the address of their placement, so the definition's frames
    // must stay where they are in memory.
    const auto again = std::find_if(former.begin(), former.end(),
                                    [&](auto& character) { return character->origin == &placement; });
    const auto character = again != former.end()  ? *again
                           : placement.definition ? placement.definition->createInstance()
                                                  : nullptr;
    if (!character) return;
    // The state of the old character comes first, so that what the placement sets wins over it.
    if (old && placement.kind == Placement::Replace) character->standLike(*old);
    character->change(placement);
    character->origin = &placement;
    put(character, placement.depth);
}

SpriteInstance::Characters::iterator SpriteInstance::at(int depth) {
    // The first character at this depth or above, which is also the place to insert one. Relies on
    // the list being sorted.
    return std::lower_bound(characters.begin(), characters.end(), depth,
                            [](auto& character, int depth) { return character->depth < depth; });
}

Character* SpriteInstance::put(intrusive_ptr<Character> character, int depth) {
    auto position = at(depth);
    // Erasing makes the old iterator invalid; release() answers the one to insert at.
    if (position != characters.end() && (*position)->depth == depth) position = release(position);
    character->depth = depth;
    character->holder = this;
    return characters.insert(position, std::move(character))->get();
}

SpriteInstance::Characters::iterator SpriteInstance::release(Characters::iterator position) {
    (*position)->holder = nullptr;
    // May drop the last reference, so holder is cleared before.
    return characters.erase(position);
}

std::optional<Box> SpriteInstance::localBounds() const {
    // Stays empty when there are no characters.
    std::optional<Box> box;
    for (const auto& character : characters) box = character->addTo(box);
    return box;
}

void SpriteInstance::draw(const View& view) const {
    RenderHandler& handler = view.handler;
    std::vector<int> masks;  // the depths down to which the open ones reach
    for (const auto& character : characters) {
        // A mask with clipDepth 5 covers depths up to and including 5; the character at 6 closes
        // it. The mask opened last is closed first.
        for (; !masks.empty() && character->depth > masks.back(); masks.pop_back()) handler.disableMask();
        if (character->clipDepth == 0) {
            character->display(view);
        } else if (!view.insideMask && handler.hasStencil()) {
            // A copy, so that the characters after the mask are drawn with the flag as it was.
            // Inside a mask or without a stencil, characters that serve as masks aren't drawn at
            // all.
            View mask = view;
            mask.insideMask = true;
            handler.beginMask();
            character->display(mask);
            handler.endMask();
            masks.push_back(character->clipDepth);
        }
    }
    // Masks that reach beyond the last character are still open and would go on cutting what other
    // sprites draw.
    for (; !masks.empty(); masks.pop_back()) handler.disableMask();
}

}  // namespace swf
