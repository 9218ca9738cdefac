#include "game/assets/swf/alpha_test_node.h"
#include "tests/assets/movie_fixture.h"

using namespace engine;

namespace {

/// A picture of 20 x 20 points whose bottom right quarter is clear. The middle of its foot is at (120, 130).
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
    EXPECT_TRUE(node->testPoint({115, 145})) << "red";
    EXPECT_TRUE(node->testPoint({125, 145})) << "green";
    EXPECT_TRUE(node->testPoint({115, 135})) << "blue";
    EXPECT_FALSE(node->testPoint({125, 135})) << "clear";
    EXPECT_FALSE(node->testPoint({108, 145})) << "beside it";
    EXPECT_FALSE(node->testPoint({115, 151})) << "above it";
    EXPECT_FALSE(node->testPoint({1e30f, -1e30f}));
    place->removeChild(node.get());
    EXPECT_FALSE(node->testPoint({115, 145})) << "without a parent";
}
