#pragma once

#include <vector>

#include "engine/object.h"
#include "engine/space.h"
#include "engine/types.h"

namespace engine {

/// A part of the picture with children. Points, origin bottom left, y up. The engine never updates nodes by
/// itself, except a Layer that asked for it.
class Node : public Object {
public:
    Node() = default;
    ~Node() override;
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;

    void update(float dt) override;

    virtual float getScale() const;
    virtual void setScale(float scale);
    virtual float getScaleX() const;
    virtual void setScaleX(float scale);
    virtual float getScaleY() const;
    virtual void setScaleY(float scale);
    virtual const Point& getPosition() const;
    virtual void setPosition(const Point& position);
    virtual void setIsVisible(bool visible);
    /// A fraction of the content size; may lie outside 0 to 1.
    virtual void setAnchorPoint(const Point& anchor);
    virtual const Size& getContentSize() const;
    virtual void setContentSize(const Size& size);

    /// Draws the node and its children into the current space; needs no parent.
    virtual void visit();
    /// Only the node's own content, in its own coordinates.
    virtual void draw();

    /// Behind all children of the same or a lower z, at once.
    virtual void addChild(Node* child, int z = 0, int tag = 0);
    /// cleanup also ends its scheduled update.
    virtual void removeChild(Node* child, bool cleanup = true);
    void removeAllChildren(bool cleanup = true);
    void removeFromParent(bool cleanup = true);
    /// At once behind its equals, also for an unchanged z.
    void setChildZ(Node* child, int z);

    bool getIsVisible() const { return visible; }
    Node* parent() const { return owner; }
    const std::vector<intrusive_ptr<Node>>& children() const { return nodes; }
    int z() const { return order; }
    int tag() const { return mark; }
    void setTag(int tag) { mark = tag; }

    /// Degrees, clockwise.
    void setRotation(float degrees) { turn = degrees; }
    float rotation() const { return turn; }
    /// Degrees: x' = x + y tan(skewX), y' = y + x tan(skewY), after scaling.
    void setSkewX(float degrees) { slantX = degrees; }
    void setSkewY(float degrees) { slantY = degrees; }
    float skewX() const { return slantX; }
    float skewY() const { return slantY; }

    /// In the parent's space, scale counted.
    Rect bounds() const;
    /// Through the parents up to the node that has none.
    Point toWorld(const Point& local) const;
    Point toLocal(const Point& world) const;

protected:
    Matrix transform() const;
    /// draw(), between the children below 0 and the others.
    void drawWithChildren();
    friend class Batch;

private:
    void insert(const intrusive_ptr<Node>& child);

    // What drawing reads of every node comes first: it lies close together, and is waited for once.
    bool visible = true;
    int order = 0;
    Point position;
    std::vector<intrusive_ptr<Node>> nodes;
    Node* owner = nullptr;
    Point anchor;
    Size content;
    float scaleX = 1, scaleY = 1, turn = 0, slantX = 0, slantY = 0;
    int mark = 0;
};

}  // namespace engine
