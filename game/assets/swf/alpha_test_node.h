#pragma once

#include "game/assets/swf/mask_creator.h"

/// Tells touches on its children's opaque pixels from touches beside them. The drawing is taken when a child
/// is added or removed: a movie must play, and have a content size, before it comes here.
class AlphaTestNode : public engine::Node {
public:
    /// The mask's size in pixels.
    static AlphaTestNode* alphaTestNode(const Vec2<int>& size);
    bool init(const Vec2<int>& size);

    void addChild(engine::Node* child, int z = 0, int tag = 0) override;
    /// The last child leaves its mask behind.
    void removeChild(engine::Node* child, bool cleanup = true) override;

    void updateMask();
    void UpdateBB() { box = MaskCreator::boundingBox(this); }
    /// In the space of the outermost node above. Never hits without a parent.
    bool testPoint(Vec2<float> point) const;

private:
    Mask<bool> mask;
    engine::Rect box;
};
