#include "engine/node.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/stage/stage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<int> tags(const Node& parent) {
    std::vector<int> result;
    for (const auto& child : parent.children()) result.push_back(child->tag());
    return result;
}

void expectNear(const Point& actual, const Point& expected) {
    EXPECT_NEAR(actual.x, expected.x, 0.001);
    EXPECT_NEAR(actual.y, expected.y, 0.001);
}

struct NodeTest : testing::Test {
    Pool pool;
    intrusive_ptr<Node> parent = create<Node>();

    Node* add(int z, int tag) {
        Node* child = create<Node>();
        parent->addChild(child, z, tag);
        return child;
    }
};

}  // namespace

TEST_F(NodeTest, ChildrenAreInOrderAtOnce) {
    Node* first = add(0, 1);
    add(5, 2);
    add(-1, 3);
    add(0, 4);
    EXPECT_THAT(tags(*parent), ElementsAre(3, 1, 4, 2));
    parent->setChildZ(first, 0);
    EXPECT_THAT(tags(*parent), ElementsAre(3, 4, 1, 2)) << "an unchanged z moves behind its equals";
    parent->setChildZ(first, 9);
    EXPECT_THAT(tags(*parent), ElementsAre(3, 4, 2, 1));
}

TEST_F(NodeTest, ChildHasOneParentAndOutlivesIt) {
    const intrusive_ptr<Node> child = add(0, 1);
    const intrusive_ptr<Node> other = create<Node>();
    other->addChild(child.get());
    EXPECT_TRUE(parent->children().empty());
    EXPECT_EQ(child->parent(), other);

    parent->removeChild(child.get());
    EXPECT_EQ(child->parent(), other) << "not a child of the node that was asked";

    other->removeChild(child.get());
    parent->addChild(child.get());
    pool.drain();
    parent = nullptr;
    EXPECT_EQ(child->parent(), nullptr);
    EXPECT_EQ(child->references(), 1);
}

TEST_F(NodeTest, PointsGoThroughAnchorScaleSkewAndRotation) {
    Node* child = add(0, 1);
    child->setContentSize({20, 10});
    child->setAnchorPoint({0.5, 0});
    child->setPosition({100, 50});
    expectNear(child->toWorld({0, 0}), {90, 50});

    child->setScaleX(-2);
    expectNear(child->toWorld({0, 0}), {120, 50});
    EXPECT_EQ(child->bounds(), Rect(80, 50, 40, 10));

    child->setScale(1);
    child->setRotation(90);
    expectNear(child->toWorld({20, 0}), {100, 40});  // clockwise: what was right is now below
    EXPECT_NEAR(child->bounds().size.height, 20, 0.001);

    child->setRotation(0);
    child->setSkewX(45);
    expectNear(child->toWorld({10, 10}), {110, 60});

    parent->setPosition({1000, 0});
    parent->setRotation(30);
    expectNear(child->toLocal(child->toWorld({7, 3})), {7, 3});
    child->setScale(0);
    EXPECT_EQ(child->toLocal({1, 1}), Point());
}
