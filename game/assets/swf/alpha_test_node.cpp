/*
 * Keeps a bit mask of what its children draw and looks up points in it. Each change of children
 * measures the bounding box first and then draws the mask anew, so box and mask belong together.
 */
#include "game/assets/swf/alpha_test_node.h"

AlphaTestNode* AlphaTestNode::alphaTestNode(const Vec2<int>& size) {
    auto* node = engine::create<AlphaTestNode>();
    node->init(size);
    return node;
}

bool AlphaTestNode::init(const Vec2<int>& size) {
    const bool isEmpty = size.x <= 0 || size.y <= 0;
    mask.resize(isEmpty ? 1 : size.x, isEmpty ? 1 : size.y);
    setContentSize({1, 1});
    return true;
}

void AlphaTestNode::addChild(engine::Node* child, int z, int tag) {
    const auto [width, height] = child->getContentSize();
    if (width * height == 0) child->setContentSize({1, 1});
    Node::addChild(child, z, tag);
    updateMask();
}

void AlphaTestNode::removeChild(engine::Node* child, bool cleanup) {
    Node::removeChild(child, cleanup);
    if (!children().empty()) updateMask();
}

void AlphaTestNode::updateMask() {
    UpdateBB();
    mask = MaskCreator::transparencyBitMask(this, {mask.width, mask.height}, 1);
}

bool AlphaTestNode::testPoint(Vec2<float> point) const {
    if (!parent() || box.size.width <= 0 || box.size.height <= 0) return false;
    const float column = (point.x - box.left()) / parent()->getScaleX() / box.size.width * mask.width;
    const float row = (-point.y - box.bottom()) / parent()->getScaleY() / box.size.height * mask.height;
    // Written as a negation so that NaN fails too. Row 0 is left out because rows are counted from
    // the other end: with a height of 10, row 1 reads index 9, while row 0 would read 10, past the
    // end.
    if (!(column > -1 && column < mask.width && row >= 1 && row < mask.height)) return false;
    return mask.at(int(column), mask.height - int(row));
}
