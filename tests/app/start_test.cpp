#include "engine/sound.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "tests/app/phone.h"

using engine::Loop;
using engine::Screen;
using engine::Sound;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<uint8_t> shown() {
    const engine::Picture* picture = Screen::shared().readPixels();
    return {picture->pixels(), picture->pixels() + size_t(picture->width()) * picture->height() * 3};
}

/// Throws at its first event and counts the later ones.
struct Clumsy : EventListener {
    void onEvent(Evt, EventDispatcher&, const EventParams&) override {
        if (++heard == 1) throw std::runtime_error("oops");
    }
    int heard = 0;
};

}  // namespace

TEST_F(Phone, ShowsTheSplashThroughPausesAndLostSurfacesAndThenTheLogin) {
    start();
    frame();
    const auto splash = shown();
    EXPECT_GT(std::set(splash.begin(), splash.end()).size(), 100u) << "no picture";

    host->leave();
    frame();
    host->comeBack(true);
    World* const sameGame = &world();
    frame();
    EXPECT_TRUE(shown() == splash);
    EXPECT_EQ(&world(), sameGame);

    ASSERT_TRUE(soon([] { return screen() == MainGUI::LoadLogin; }));
    EXPECT_TRUE(Image::getTexture("static/data/atlas_login.png"));
    frame(1);  // the intro begins
    EXPECT_TRUE(Sound::shared().isMusicPlaying());
    EXPECT_TRUE(shown() == splash) << "it stands in until the film has its first picture";
    EXPECT_TRUE(soon([&] { return shown() != splash; }, 0));
    frame(1.25);
    EXPECT_EQ(screen(), MainGUI::LoadLogin);
    frame(1.25);
    EXPECT_EQ(screen(), MainGUI::Login);

    host->leave();
    host->comeBack(false);
    frame();
    EXPECT_EQ(screen(), MainGUI::Login);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Phone, AnExceptionCostsOneFrame) {
    start();
    ASSERT_TRUE(soon([] { return screen() == MainGUI::LoadLogin; }));
    Clumsy clumsy;
    Model::sharedInstance()->addEventListener(EvtTasksChanged, clumsy.weakFromThis());
    Model::sharedInstance()->scheduleEvent(EvtTasksChanged);
    Model::sharedInstance()->scheduleEvent(EvtTasksChanged);
    frame(2.5);
    EXPECT_EQ(clumsy.heard, 1);
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("oops")));
    frame(2.5);
    EXPECT_EQ(clumsy.heard, 2);
    frame(2.5);
    EXPECT_EQ(screen(), MainGUI::Login);
    EXPECT_EQ(complaints.size(), 1u);
}
