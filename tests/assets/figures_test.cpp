#include <sstream>

#include "game/core/image.h"
#include "tests/assets/figures_fixture.h"

using engine::Point;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float OneFrame = BattleSprite::FIGHT_FRAME_TIME * 1.001f;
constexpr char Man[] = "static/data/arena/ghost_man.tar";

/// Writes down what a figure tells, behind the number of the frame.
class Witness : public BattleSpriteDelegate {
public:
    void onContact(BattleSprite*) override { write("contact"); }
    void onEffect(BattleSprite*) override { write("effect"); }
    void onLoad(BattleSprite*, bool success) override { write(success ? "loaded" : "missing"); }
    void onLoop(BattleSprite*) override { write("end"); }
    void onCenterMove(BattleSprite*, const Point& center) override {
        write("center " + std::to_string(int(center.x)));
    }

    int frame = 0;
    std::vector<std::string> heard;

private:
    void write(const std::string& event) { heard.push_back(std::to_string(frame) + " " + event); }
};

}  // namespace

class Figures : public FiguresTest {
protected:
    /// Everything that a figure tells during an action, and the frame after which it stands still.
    std::vector<std::string> watch(BattleSprite& figure, const std::string& action, int start,
                                   int endOffset) {
        Witness witness;
        witness.frame = start;
        figure.setDelegate(&witness);
        EXPECT_TRUE(figure.playAnim(action, start, endOffset));
        while (!figure.isAnimationEnded()) {
            ++witness.frame;
            figure.update(OneFrame);
        }
        figure.setDelegate(nullptr);
        witness.heard.push_back(std::to_string(witness.frame) + " over");
        return witness.heard;
    }
    std::string shot() {
        stage.frame();
        const engine::Picture& picture = stage.picture();
        return {reinterpret_cast<const char*>(picture.pixels()),
                size_t(picture.width()) * picture.height() * 3};
    }
};

TEST_F(Figures, PlayInTheirClothes) {
    const auto hero = addFigure(), rider = addFigure(), wolf = addFigure();
    hero->initFromSkeletonName(
        1, looks({1, 3, 5}),
        worn({{101, 2}, {102, 4}, {111, 8192}, {112, 8388608}, {114, 1024}, {115, 2048}}), "");
    rider->initFromSkeletonName(2, looks({6, 9, 10}), worn({{103, 7}, {113, 4194304}, {117, 8388608}}),
                                "figures/bay_horse_woman.tar");
    wolf->initFromSkeletonName("figures/wolf.tar");
    for (const auto& [name, figure] : {std::pair("hero", hero), {"rider", rider}, {"wolf", wolf}}) {
        ASSERT_EQ(load(*figure), BattleSprite::Ready) << name;
        Film film;
        for (const std::string action : {"idle", "attack", "wound_1", "die"}) {
            film.startRow();
            const int frames = figure->getActionByName(action)->getFramesCount(), shown = 6;
            for (int i = 0; i < shown; ++i) {
                figure->playAnim(action, i * (frames - 1) / (shown - 1), 0);
                stage.frame();
                film.add(stage.picture());
            }
        }
        film.save(std::string("figure_") + name);
        figure->setIsVisible(false);
    }

    hero->stopAnim("idle");
    stage.frame();
    const engine::Rgba cap = stage.pixel(Feet.x, Feet.y + 168), boot = stage.pixel(Feet.x, Feet.y + 5);
    EXPECT_NEAR(cap.r, cap.g, 15) << "steel";
    EXPECT_GT(boot.r, boot.g + 15) << "leather";
}

TEST_F(Figures, TellWhatHappensOnItsFrame) {
    const auto man = addFigure();
    man->initFromSkeletonName(Man);
    load(*man);
    EXPECT_THAT(watch(*man, "attack", 0, 0), ElementsAre("12 effect", "12 contact", "25 end", "26 over"));
    EXPECT_THAT(watch(*man, "attack", 0, 3), ElementsAre("12 effect", "12 contact", "22 end", "26 over"));
    EXPECT_THAT(watch(*man, "enter", 0, 0), ElementsAre("9 center 0", "18 end", "19 over"));
    // Whoever waits for the end hears of it in any case.
    EXPECT_THAT(watch(*man, "attack", 13, 20), ElementsAre("13 end", "26 over"));
    EXPECT_THAT(watch(*man, "attack", 0, 99), ElementsAre("0 end", "12 effect", "12 contact", "26 over"));
    EXPECT_THAT(watch(*man, "attack", 99, 0), ElementsAre("99 end", "99 over"));

    EXPECT_EQ(man->getKeyFrame(readyFrame::GuardKeyBit, "block"), 5);
    EXPECT_EQ(man->getKeyFrame(readyFrame::GuardKeyBit, "attack"), -1);
    EXPECT_FALSE(man->playAnim("swim", 0, 0));
    EXPECT_FALSE(man->getIsVisible());
}

TEST_F(Figures, ShowEveryFrameOnASlowDevice) {
    float lag = 0;
    assetServices().setAnimLag = [&](float seconds) { lag = seconds; };
    const auto man = addFigure();
    man->initFromSkeletonName(Man);
    load(*man);
    Witness witness;
    man->setDelegate(&witness);
    man->playAnim("attack", 0, 0);
    for (witness.frame = 1; witness.frame <= 12; ++witness.frame) man->update(0.1f);
    EXPECT_THAT(witness.heard, ElementsAre("12 effect", "12 contact"));
    EXPECT_NEAR(lag, 12 * (0.1f - BattleSprite::FIGHT_FRAME_TIME), 0.001f);
}

TEST_F(Figures, PlayAsSoonAsTheyHaveCome) {
    const auto man = addFigure(), nobody = addFigure();
    Witness witness;
    for (auto* figure : {man.get(), nobody.get()}) figure->setDelegate(&witness);
    EXPECT_FALSE(man->initFromSkeletonName(Man));
    EXPECT_FALSE(man->playAnim("attack", 12, 0));
    load(*man);
    EXPECT_THAT(witness.heard, ElementsAre("0 effect", "0 contact", "0 loaded"));
    EXPECT_EQ(man->getAnimName(), "attack");
    EXPECT_TRUE(man->initFromSkeletonName(Man)) << "he is here already";
    EXPECT_TRUE(man->getAnimName().empty()) << "but stands still";

    witness.heard.clear();
    for (int attempt = 0; attempt < 2; ++attempt) {
        EXPECT_FALSE(nobody->initFromSkeletonName("figures/nobody.tar"));
        nobody->playAnim("idle", 0, 0);
        EXPECT_EQ(load(*nobody), BattleSprite::Failed);
    }
    EXPECT_THAT(witness.heard, ElementsAre("0 missing", "0 missing"));
}

TEST_F(Figures, ComeLateWhenTheirFilesHaveFailed) {
    server.control("error?kind=file&times=10000");
    const auto man = addFigure(), twin = addFigure(), gone = addFigure();
    for (const auto& it : {man, twin, gone}) {
        it->initFromSkeletonName(1, looks({1, 3, 5}), worn({{112, 8388608}}), "");
        it->playAnim("idle", 0, 0);
    }
    for (const auto& it : {man, twin, gone}) EXPECT_EQ(load(*it), BattleSprite::Failed);
    gone->clear();
    server.control("calm");
    runUntil([&] {
        frame();
        return man->getIsVisible() && twin->getIsVisible();
    });
    EXPECT_EQ(man->getAnimName(), "idle");
    EXPECT_EQ(gone->getLoadState(), BattleSprite::Empty);
    for (const auto& it : {man, twin}) it->clear();

    // Nobody waits for it any more.
    man->initFromSkeletonName("figures/nobody.tar");
    EXPECT_EQ(load(*man), BattleSprite::Failed);
    man->clear();
    requests();
    for (int i = 0; i < 1000; ++i) frame();
    EXPECT_THAT(requestedFiles(), IsEmpty());
}

/// The second clothes are chosen while the first are on their way, at whatever point.
TEST_F(Figures, KeepTheNewClothes) {
    const auto mail = worn({{112, 8388608}}), robe = worn({{117, 8388608}});
    const auto man = addFigure();
    const auto shotIn = [&](const AmfLongMap<long>& clothes) {
        man->initFromSkeletonName(1, looks({1, 3, 5}), clothes, "");
        man->playAnim("idle", 0, 0);
        EXPECT_EQ(load(*man), BattleSprite::Ready);
        return shot();
    };
    const std::string inMail = shotIn(mail), inRobe = shotIn(robe);
    ASSERT_NE(inMail, inRobe);
    for (int delay = 0; delay < 20; delay += 3) {
        SkeletonAnimationManager::sharedInstance()->clear();
        SkeletonDecorationManager::sharedInstance()->clear();
        man->initFromSkeletonName(1, looks({1, 3, 5}), mail, "");
        for (int i = 0; i < delay; ++i) frame();
        EXPECT_TRUE(shotIn(robe) == inRobe) << "after " << delay << " frames";
        for (int i = 0; i < 5; ++i) frame();
        EXPECT_TRUE(shot() == inRobe) << "after " << delay << " frames, a little later";
    }
    man->initFromSkeletonName("figures/nobody.tar");
    EXPECT_TRUE(shotIn(robe) == inRobe) << "after a figure that can't be had";
}

TEST_F(Figures, ShareWhatTheyWear) {
    const size_t memory = Image::getMemory();
    const auto add = [&](const AmfLongMap<long>& clothes) {
        const auto man = addFigure();
        man->initFromSkeletonName(1, looks({1, 3, 5}), clothes, "");
        return man;
    };
    requests();
    // The shield is held in both hands, by different people.
    const auto first = add(worn({{102, 4}})), second = add(worn({{102, 2}}));
    for (const auto& man : {first, second}) EXPECT_EQ(load(*man), BattleSprite::Ready);
    std::vector<std::string> files = requestedFiles();
    std::ranges::sort(files);
    EXPECT_THAT(files, ElementsAre("clothes/shield.tar", "figures/man.tar", "looks/man_face1.tar",
                                   "looks/man_hair1.tar", "looks/man_skin.tar"));

    const auto removeUnused = [] {
        SkeletonAnimationManager::sharedInstance()->removeUnusedAnimations();
        SkeletonDecorationManager::sharedInstance()->removeUnusedDecorators();
    };
    first->clear();
    removeUnused();
    const auto third = add(worn({{102, 4}}));
    EXPECT_EQ(load(*third), BattleSprite::Ready);
    EXPECT_THAT(requestedFiles(), IsEmpty());

    for (const auto& man : {second, third}) man->clear();
    removeUnused();
    EXPECT_EQ(Image::getMemory(), memory);
}

TEST_F(Figures, NeedWholeBundles) {
    const auto publishWithout = [&](const std::string& name, const std::string& part) {
        std::string bundle = server.file(name);
        for (size_t at; (at = bundle.find(part)) != std::string::npos;) bundle[at] = '-';
        publish(name, bundle);
    };
    publishWithout("figures/wolf.tar", "skin.pvr.ccz");
    publishWithout("figures/troll.tar", "skin.pvr.plist");
    publishWithout("figures/thief.tar", "actions.baf");
    publish("figures/hen.tar", "<html>Please log in</html>");
    for (const std::string bot : {"wolf", "troll", "thief", "hen"}) {
        const auto figure = addFigure();
        figure->initFromSkeletonName("figures/" + bot + ".tar");
        EXPECT_EQ(load(*figure), BattleSprite::Failed) << bot;
    }

    const auto armed = [&](long item, long slot) {
        const auto man = addFigure();
        man->initFromSkeletonName(1, looks({}), worn({{item, slot}}), "");
        return load(*man);
    };
    publishWithout("clothes/sword.tar", "atlas.pvr.ccz");
    EXPECT_EQ(armed(101, 2), BattleSprite::Ready) << "there are invisible weapons";
    publishWithout("clothes/mail.tar", "atlas.pvr.ccz");
    EXPECT_EQ(armed(112, 8388608), BattleSprite::Failed) << "but no such armour";
}

TEST_F(Figures, GlowUntilTheBlow) {
    const auto man = addFigure();
    man->initFromSkeletonName(Man);
    load(*man);
    const std::string charge = "static/data/arena/charges/pers_fire_flv.tar";
    const auto loaded = engine::adopt(new VideoSprite);
    load(*loaded, charge);

    Film film;
    const auto play = [&] {
        film.startRow();
        std::vector<std::string> shots;
        for (man->playAnim("spell_7", 0, 0); !man->isAnimationEnded(); man->update(OneFrame)) {
            shots.push_back(shot());
            if (shots.size() % 3 == 0) film.add(stage.picture());
        }
        return shots;
    };
    const auto plain = play();
    man->playCharge(charge, {});
    const auto charged = play();
    film.save("figure_charge");
    std::string glowing;
    for (size_t i = 0; i < plain.size(); ++i) glowing += plain[i] == charged[i] ? '.' : '*';
    EXPECT_EQ(glowing, ".*****************...........");
}

TEST_F(Figures, LookTheSameOnACanvas) {
    const auto man = addFigure();
    man->initFromSkeletonName(Man);
    load(*man);
    man->playAnim("attack", 8, 0);
    const std::string direct = shot();
    const Point head{Feet.x, Feet.y + 150}, beside{Feet.x + 60, Feet.y + 150};
    EXPECT_TRUE(man->isIntersectSprites(head));
    EXPECT_FALSE(man->isIntersectSprites(beside));
    man->clear();

    engine::Canvas* const canvas = engine::Canvas::create(1024, 512);
    const auto drawn = engine::adopt(BattleSprite::battleSpriteThreadSafe(canvas));
    drawn->initFromSkeletonName(Man);
    load(*drawn);
    drawn->playAnim("attack", 8, 0);
    canvas->sprite()->setBlend({770, 771});
    stage.add(canvas, Feet.x - 576, Feet.y - 64);
    const std::string onCanvas = shot();
    int different = 0;
    for (size_t i = 0; i < direct.size(); ++i)
        different += std::abs(uint8_t(direct[i]) - uint8_t(onCanvas[i])) > 70;
    EXPECT_EQ(different, 0);

    canvas->texture()->setIsPassing(true);
    drawn->stopAnim("attack");
    const std::string still = shot();
    stage.loseSurface();
    drawn->update(0);
    EXPECT_EQ(shot(), still) << "also one who doesn't move";
}
