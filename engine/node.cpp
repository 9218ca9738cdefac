/*
 * Keeps a tree of nodes sorted by z and turns position, scale, skew, rotation and anchor into the
 * one matrix that drawing, bounds and point conversion share. A parent holds its children by
 * counted pointers, while a child knows its parent by a plain one, which must be cleared whenever
 * the two part. Children enter the list through insert() and leave it through take(), so it is in
 * drawing order at all times and visit() needs no sorting.
 */
#include "engine/node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/loop.h"

namespace engine {

namespace {

float radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

/// Null when it isn't there.
intrusive_ptr<Node> take(std::vector<intrusive_ptr<Node>>& nodes, const Node* wanted) {
    const auto it = std::find(nodes.begin(), nodes.end(), wanted);
    if (it == nodes.end()) return nullptr;
    // Moved out before the erase, so the node lives on until the caller lets go of it.
    intrusive_ptr<Node> taken = std::move(*it);
    nodes.erase(it);
    return taken;
}

}  // namespace

Node::~Node() {
    // Children that someone else holds outlive this node and would point to a dead parent.
    for (const auto& node : nodes) node->owner = nullptr;
}

void Node::update(float) {}

float Node::getScale() const { return scaleX; }
void Node::setScale(float scale) { scaleX = scaleY = scale; }
float Node::getScaleX() const { return scaleX; }
void Node::setScaleX(float scale) { scaleX = scale; }
float Node::getScaleY() const { return scaleY; }
void Node::setScaleY(float scale) { scaleY = scale; }
const Point& Node::getPosition() const { return position; }
void Node::setPosition(const Point& point) { position = point; }
void Node::setIsVisible(bool value) { visible = value; }
void Node::setAnchorPoint(const Point& point) { anchor = point; }
const Size& Node::getContentSize() const { return content; }
void Node::setContentSize(const Size& size) { content = size; }

void Node::visit() {
    if (!visible) return;
    const Space inner(transform());
    drawWithChildren();
}

void Node::drawWithChildren() {
    // An index, because an iterator would become invalid as soon as a visited node adds a sibling.
    size_t next = 0;
    const auto visitNext = [&] {
        // Fetches the node after the one visited now, so that its memory is on the way while this
        // one draws.
        if (next + 1 < nodes.size()) __builtin_prefetch(nodes[next + 1].get());
        nodes[next++]->visit();
    };
    while (next < nodes.size() && nodes[next]->order < 0) visitNext();
    // With children at z -2, -1, 0 and 3, the first two are drawn before this and the last two
    // after it.
    draw();
    while (next < nodes.size()) visitNext();
}

void Node::draw() {}

void Node::addChild(Node* child, int z, int tag) {
    if (!child || child == this) return;
    // The old parent may hold the only other reference, and it gives that up in the next step.
    const intrusive_ptr<Node> kept(child);
    // Without cleanup, so a scheduled update survives the move to another parent.
    child->removeFromParent(false);
    child->owner = this;
    child->order = z;
    child->mark = tag;
    insert(kept);
}

void Node::insert(const intrusive_ptr<Node>& child) {
    // Finds the first child with a higher z: a new 0 among 0, 0, 1 goes to index 2, behind its
    // equals.
    const auto above = std::upper_bound(nodes.begin(), nodes.end(), child->order,
                                        [](int z, const auto& node) { return z < node->order; });
    nodes.insert(above, child);
}

void Node::removeChild(Node* child, bool cleanup) {
    // Also keeps the child alive for the lines below. For a node that isn't a child here nothing
    // changes, not even its schedule.
    const intrusive_ptr<Node> kept = take(nodes, child);
    if (!kept) return;
    child->owner = nullptr;
    if (cleanup) Loop::shared().unschedule(child);
}

// Takes from the back, so that the remaining children needn't move up.
void Node::removeAllChildren(bool cleanup) {
    while (!nodes.empty()) removeChild(nodes.back().get(), cleanup);
}

void Node::removeFromParent(bool cleanup) {
    if (owner) owner->removeChild(this, cleanup);
}

void Node::setChildZ(Node* child, int z) {
    const intrusive_ptr<Node> kept = take(nodes, child);
    if (!kept) return;
    child->order = z;
    insert(kept);
}

// Scales, then skews, then rotates, and moves last. The matrix means x' = a x + c y + tx and y' =
// b x + d y + ty.
Matrix Node::transform() const {
    Matrix m{scaleX, 0, 0, scaleY, 0, 0};
    if (slantX != 0 || slantY != 0) {
        const float x = std::tan(radians(slantX)), y = std::tan(radians(slantY));
        m = {scaleX, scaleX * y, scaleY * x, scaleY, 0, 0};
    }
    if (turn != 0) {
        const float cosine = std::cos(radians(turn)), sine = std::sin(radians(turn));
        // At 90 degrees the unscaled x axis (1, 0) becomes (0, -1): with y up, that is clockwise.
        m = {m.a * cosine + m.b * sine,
             m.b * cosine - m.a * sine,
             m.c * cosine + m.d * sine,
             m.d * cosine - m.c * sine,
             0,
             0};
    }
    // The anchor has to land on the position: content 100 by 50, anchor 0.5, 0.5 and position 200,
    // 100 give tx 150 and ty 75 when unscaled.
    const float x = anchor.x * content.width, y = anchor.y * content.height;
    m.tx = position.x - m.a * x - m.c * y;
    m.ty = position.y - m.b * x - m.d * y;
    return m;
}

Rect Node::bounds() const {
    const Matrix m = transform();
    const float width = content.width, height = content.height;
    // Compares all four corners, since rotation, skew or a negative scale can make any of them the
    // outermost.
    const auto [left, right] = std::minmax({0.f, m.a * width, m.c * height, m.a * width + m.c * height});
    const auto [bottom, top] = std::minmax({0.f, m.b * width, m.d * height, m.b * width + m.d * height});
    return {m.tx + left, m.ty + bottom, right - left, top - bottom};
}

Point Node::toWorld(const Point& local) const {
    Point point = local;
    for (const Node* node = this; node; node = node->owner) point = node->transform() * point;
    return point;
}

Point Node::toLocal(const Point& world) const {
    // Undoes the outermost parent first, the reverse of toWorld().
    const Point outer = owner ? owner->toLocal(world) : world;
    const Matrix m = transform();
    const float area = m.a * m.d - m.b * m.c;
    // A node scaled to zero has no inverse.
    if (area == 0) return {};
    const float x = outer.x - m.tx, y = outer.y - m.ty;
    // At scale 2 in both directions area is 4, and x = 10 gives 2 * 10 / 4 = 5.
    return {(m.d * x - m.c * y) / area, (m.a * y - m.b * x) / area};
}

}  // namespace engine
