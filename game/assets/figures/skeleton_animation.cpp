/*
 * Turns a binary file of movements into lookup tables and actions, then answers questions about
 * them by name or number. The file is read strictly in sequence: action names, layer names,
 * picture names, then the actions themselves. While actions are read, every distinct combination
 * of layer, decoration and picture gets a number in shapes, and the frames keep that number, so a
 * figure can prepare its pictures once for each shape.
 */
#include "game/assets/figures/skeleton_animation.h"

#include <algorithm>

#include "game/assets/figures/byte_stream_baf.h"

namespace {

/// A table of numbers and names; of two entries with one key the first counts.
template <class Add>
void readTable(ByteStreamBAF& in, Add add) {
    // A count of zero or below gives an empty table.
    for (int count = in.read<int16_t>(); count > 0 && !in.isOver(); --count) {
        const auto id = in.read<int16_t>();
        std::string name = in.readString();
        // Asked again after reading, so an entry on which the stream ran out isn't kept.
        if (!in.isOver()) add(id, std::move(name));
    }
}

engine::Point readPoint(ByteStreamBAF& in) {
    // Read in a statement of its own because x precedes y in the stream.
    const auto x = in.read<float>();
    return {x, in.read<float>()};
}

}  // namespace

// One common bit is enough: 34 finds the first frame that has ContactBit (2) or EffectBit (32) on
// some layer.
int readyAction::getKeyFrame(int eventBits) const {
    const auto found = std::ranges::find_if(frames, [eventBits](const Layers& layers) {
        return std::ranges::any_of(layers,
                                   [&](const readyFrame& layer) { return layer.eventBits & eventBits; });
    });
    return found == frames.end() ? -1 : static_cast<int>(found - frames.begin());
}

SkeletonAnimation* SkeletonAnimation::createThreadSafe(const engine::Data* file) {
    if (!file) return nullptr;
    auto animation = engine::adopt(new SkeletonAnimation);
    ByteStreamBAF in(file->bytes(), file->size());
    animation->read(in);
    // detach hands the reference to the caller; without actions the local pointer keeps it and
    // lets go of the animation here.
    return animation->actions.empty() ? nullptr : animation.detach();
}

void SkeletonAnimation::read(ByteStreamBAF& in) {
    readTable(in, [this](int16_t id, std::string name) { actionIds.emplace(std::move(name), id); });
    readTable(in, [this](int16_t id, std::string name) { layerIds.emplace(std::move(name), id); });
    // Keyed by number, the other way round from the two tables above, because shapes refer to
    // pictures by number.
    readTable(in, [this](int16_t id, std::string name) { pictureNames.emplace(id, std::move(name)); });
    // Shared by all actions of the file, so that equal shapes in different actions get one number.
    std::map<Shape, uint32_t> shapeNumbers;
    for (int count = in.read<int16_t>(); count > 0 && !in.isOver(); --count) readAction(in, shapeNumbers);
}

void SkeletonAnimation::readAction(ByteStreamBAF& in, std::map<Shape, uint32_t>& shapeNumbers) {
    // The file is ordered by layer, the result by frame. The map sorts by frame index, and each
    // frame's layers keep the order of the file.
    std::map<int16_t, readyAction::Layers> frames;
    int layers = in.read<int16_t>();
    const auto id = in.read<int16_t>();
    for (; layers > 0 && !in.isOver(); --layers) {
        int count = in.read<int16_t>();
        const auto layer = in.read<int16_t>();
        for (; count > 0; --count) {
            readyFrame frame;
            frame.position = readPoint(in);
            frame.skew = readPoint(in);
            frame.scale = readPoint(in);
            frame.eventBits = in.read<uint8_t>();
            const auto decorIndex = in.read<uint8_t>();
            const Shape shape{layer, decorIndex, in.read<int16_t>()};
            frame.alpha = in.read<uint8_t>();
            const auto index = in.read<int16_t>();
            if (in.isOver()) break;

            // The size before the insertion is the position that a new shape will have: the first
            // gets 0, the next different one 1, and a repetition of the first 0 again.
            const auto [known, isNew] = shapeNumbers.emplace(shape, shapes.size());
            if (isNew) shapes.push_back(shape);
            frame.shape = known->second;
            frames[index].push_back(frame);
        }
    }
    // An action that is kept therefore has at least one frame.
    if (frames.empty()) return;
    std::vector<readyAction::Layers> inOrder;
    // Gaps close here: indices 0, 2 and 5 become frames 0, 1 and 2.
    for (auto& [index, frame] : frames) inOrder.push_back(std::move(frame));
    actions.emplace(id, readyAction(std::move(inOrder)));
}

const readyAction* SkeletonAnimation::getAction(const std::string& name) const {
    const auto id = actionIds.find(name);
    if (id == actionIds.end()) return nullptr;
    const auto action = actions.find(id->second);
    return action == actions.end() ? nullptr : &action->second;
}

std::vector<std::string> SkeletonAnimation::getActionNames() const {
    std::vector<std::string> names;
    // Comes from the table of names, so it may include one for which getAction returns null.
    for (const auto& [name, id] : actionIds) names.push_back(name);
    return names;
}

int SkeletonAnimation::getLayerIDbyName(const std::string& name) const {
    const auto layer = layerIds.find(name);
    return layer == layerIds.end() ? -1 : layer->second;
}

std::string SkeletonAnimation::getFramePictureName(int16_t id) const {
    const auto name = pictureNames.find(id);
    return name == pictureNames.end() ? std::string() : name->second;
}
