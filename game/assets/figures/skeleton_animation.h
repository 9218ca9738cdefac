#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data.h"
#include "engine/types.h"

class ByteStreamBAF;

/// One layer of a figure in one frame of an action.
struct readyFrame {
    enum EventBit : uint8_t {
        ContactBit = 2,       // the blow lands
        CenterMoveBit = 8,    // the figure's middle is now here
        ChargeBit = 16,       // a charge glows here
        EffectBit = 32,       // the action's effect begins
        NamedChargeBit = 64,  // a charge glows here on a figure that rides
        GuardKeyBit = 128,    // a block or dodge is at its height
    };

    engine::Point position;  // of its anchor
    engine::Point skew, scale;
    uint8_t eventBits;
    uint8_t alpha;
    uint32_t shape;
};

/// A movement of the whole figure.
class readyAction {
public:
    using Layers = std::vector<readyFrame>;  // the lowest first

    explicit readyAction(std::vector<Layers> frames) : frames(std::move(frames)) {}

    int getFramesCount() const { return static_cast<int>(frames.size()); }
    /// index: from 0 to getFramesCount() - 1
    const Layers& getFrames(int index) const { return frames[index]; }
    /// The first frame with one of these bits; -1 when there is none.
    int getKeyFrame(int eventBits) const;

private:
    std::vector<Layers> frames;
};

/// The movements of all figures of one kind. It never changes, so every thread may read it.
class SkeletonAnimation : public engine::Object {
public:
    /// Null when there is no movement in the file. The caller owns the result.
    static SkeletonAnimation* createThreadSafe(const engine::Data* file);

    /// Null when the figure can't do that.
    const readyAction* getAction(const std::string& name) const;
    std::vector<std::string> getActionNames() const;

    /// What a layer can look like. All frames with the same shape show the same pictures.
    struct Shape {
        int16_t layer;
        uint8_t decorIndex;  // which picture of each garment: "mail_body_07.png"
        int16_t picture;     // of the figure's own; negative: none

        auto operator<=>(const Shape&) const = default;
    };
    static constexpr uint8_t Undecorated = 255;
    /// readyFrame::shape is a position in this list.
    const std::vector<Shape>& getShapes() const { return shapes; }
    /// -1 when there is no such layer.
    int getLayerIDbyName(const std::string& name) const;
    /// Empty for an unknown number.
    std::string getFramePictureName(int16_t id) const;

private:
    SkeletonAnimation() = default;
    void read(ByteStreamBAF& in);
    void readAction(ByteStreamBAF& in, std::map<Shape, uint32_t>& shapeNumbers);

    std::map<std::string, int16_t> actionIds, layerIds;
    std::unordered_map<int16_t, std::string> pictureNames;
    std::unordered_map<int16_t, readyAction> actions;
    std::vector<Shape> shapes;
};
