#include "game/assets/swf/alpha_test_node.h"
#include "tests/assets/movie_fixture.h"

using namespace engine;

namespace {

/// A picture of 40 x 40 whose bottom right quarter is clear, at (120, 130) in the scene and of half its size.
class HitMask : public MovieTest {
protected:
    HitMask() {
        place->setPosition({120, 130});
        place->setScale(0.5f);
        stage.scene().addChild(place.get());

        auto* player = TSWFPlayer::swfPlayer(open("pictures"), "Loc", "jpeg", "");
        player->Play("", false, false);
        Size size;
        Point origin;
        player->GetSize(size);
        player->GetAnimation()->GetOrigin(origin);
        player->setContentSize(size);
        node = AlphaTestNode::alphaTestNode({int(size.width), int(size.height)});
        place->addChild(node.get());
        node->setPosition({origin.x, -origin.y});
        node->addChild(player);
    }

    const intrusive_ptr<Node> place = adopt(new Node);
    intrusive_ptr<AlphaTestNode> node;
};

}  // namespace

TEST_F(HitMask, HitsOnlyWhatIsOpaque) {
    EXPECT_TRUE(node->testPoint({125, 125})) << "red";
    EXPECT_TRUE(node->testPoint({135, 125})) << "green";
    EXPECT_TRUE(node->testPoint({125, 115})) << "blue";
    EXPECT_FALSE(node->testPoint({135, 115})) << "clear";
    EXPECT_FALSE(node->testPoint({118, 125})) << "beside it";
    EXPECT_FALSE(node->testPoint({125, 131})) << "above it";
    EXPECT_FALSE(node->testPoint({1e30f, -1e30f}));
    place->removeChild(node.get());
    EXPECT_FALSE(node->testPoint({125, 125})) << "without a parent";
}
