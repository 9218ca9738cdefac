#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/log.h"
#include "game/core/amf.h"
#include "game/core/custom_timer.h"
#include "game/core/format.h"
#include "game/core/html_color.h"
#include "game/core/locale.h"
#include "game/core/log.h"
#include "game/core/services.h"
#include "game/core/settings.h"

using testing::ElementsAre;

namespace {

/// Puts back what a test replaced.
struct ServicesGuard {
    ~ServicesGuard() { core::services() = core::Services(); }
};

}  // namespace

TEST(Format, FillsBothKindsOfDirectives) {
    EXPECT_EQ(Vesko::format("Вы заслужили %1% в репутации %2%", 3L, "Орден"),
              "Вы заслужили 3 в репутации Орден");
    EXPECT_EQ(Vesko::format("%s_%s_%02i.png", std::string("a"), "b", 7L), "a_b_07.png");
    EXPECT_EQ(Vesko::format("{sys %02i:%02i,%s} 100%%", 5, -5, 'x'), "{sys 05:-5,x} 100%");
    EXPECT_EQ(Vesko::format("%.2f|%5s|%-5s|%x", 3.14159, "ab", "cd", 255u), "3.14|   ab|cd   |ff");
}

TEST(Format, AnswersTheFormatItselfWhenItDoesNotFit) {
    EXPECT_EQ(Vesko::format("%1%/%2%", 3), "%1%/%2%");
    EXPECT_EQ(Vesko::format("plain", 3), "plain");
    EXPECT_EQ(Vesko::format("50%", 3), "50%");
}

TEST(Locale, FallsBackToEnglishForResources) {
    const ServicesGuard guard;
    for (const auto& [device, resources] : std::map<std::string, std::string>{
             {"de", "de"}, {"ru", "ru"}, {"fr", "en"}, {"de-DE", "en"}, {"RU", "en"}, {"", "en"}}) {
        core::services().language = [device = device] { return device; };
        EXPECT_EQ(Vesko::Locale::getLanguage(), device);
        EXPECT_EQ(Vesko::Locale::getLocalizedResourceLanguage(), resources) << device;
    }
}

TEST(Log, KeepsTheNewestRecordsComplete) {
    Vesko::Log::Logger logger(2);
    const auto first = logger.pushRecordSharedPtr();
    first->getMutableOstream() << "first";
    logger.pushRecordSharedPtr()->getMutableOstream() << "second " << 2;
    logger.pushRecordSharedPtr()->getMutableOstream() << "third";
    std::vector<std::string> texts;
    for (const auto& record : logger.getRecordSharedPtrs()) texts.push_back(record->getString());
    EXPECT_THAT(texts, ElementsAre("second 2", "third"));
    EXPECT_EQ(first->getString(), "first");

    Vesko::Log::Logger single(0);
    single.pushRecordSharedPtr();
    single.pushRecordSharedPtr();
    EXPECT_EQ(single.getRecordSharedPtrs().size(), 1u);
}

TEST(Log, StampsRecordsWithTheLocalTime) {
    std::tm time{};
    time.tm_year = 2014 - 1900, time.tm_mon = 2, time.tm_mday = 7;
    time.tm_hour = 9, time.tm_min = 5, time.tm_sec = 3, time.tm_isdst = -1;
    EXPECT_EQ(Vesko::Log::Record(std::mktime(&time)).getTimeString(), "2014.03.07 09:05:03");
}

TEST(HtmlColor, ReadsTheFormsOfTexts) {
    const struct {
        const char* text;
        int value;
    } cases[] = {{"#FF8000", 0xFF8000}, {"0xff8000", 0xFF8000}, {"123456", 0x123456}, {"#12345", 0x012345},
                 {"#fff", 0x0A0B0C},    {"yellow", 0x0A0B0C},   {"", 0x0A0B0C},       {"ff80, rest", 0xFF80}};
    for (const auto& [text, value] : cases) {
        HtmlColor color(engine::Rgb{0x0A, 0x0B, 0x0C});
        color.parse(text);
        EXPECT_EQ(int(color), value) << text;
    }
    EXPECT_EQ(engine::Rgb(HtmlColor(core::Amf("#010203"))), (engine::Rgb{1, 2, 3}));
}

TEST(HtmlColor, WritesThem) {
    const HtmlColor color(engine::Rgb{1, 0xAB, 3});
    EXPECT_EQ(std::string(color), "#01ab03");
    EXPECT_EQ(color.format(HtmlColor::Hexadecimal), "0x01ab03");
    EXPECT_EQ(color.format(HtmlColor::Bare), "01ab03");
}

namespace {

class Countdown : public testing::Test {
protected:
    Countdown() {
        core::services().serverTime = [this] { return now; };
        timer.setOnTimerFunction([this](int seconds) { ticks.push_back(seconds); });
        timer.setOnCompleteTimerFunction([this] { ticks.push_back(0); });
    }
    void runTo(double time) {
        for (; now < time; now += 0.125) timer.update();
    }

    const ServicesGuard guard;
    double now = 1000;
    CustomTimer timer;
    std::vector<int> ticks;
};

}  // namespace

TEST_F(Countdown, ReportsEachNewSecondAndTheEndOnce) {
    timer.init(1004.5);
    runTo(1010);
    EXPECT_THAT(ticks, ElementsAre(3, 2, 1, 0));
    EXPECT_FALSE(timer.isActive());
}

TEST_F(Countdown, StaysIdleWithoutAFutureEnd) {
    for (double end : {999.0, 1000.5, std::nan("")}) {
        timer.init(end);
        EXPECT_FALSE(timer.isActive());
        runTo(now + 2);
    }
    timer.init(now + 5);
    timer.stop();
    runTo(now + 10);
    EXPECT_THAT(ticks, ElementsAre());
}

TEST_F(Countdown, MayStartAgainFromItsEnd) {
    timer.setOnCompleteTimerFunction([this] {
        timer.setOnCompleteTimerFunction({});
        timer.init(now + 3);
    });
    timer.init(1002);
    runTo(1010);
    EXPECT_THAT(ticks, ElementsAre(1, 2, 1));
}

TEST(Settings, FileReplacesDefaults) {
    std::vector<std::string> logged;
    engine::setLogSink([&](int, const std::string&, const std::string& text) { logged.push_back(text); });
    Settings settings;
    settings.read(
        "# for the playground\r\ntestShards=true\r\n\r\n requestTimeout = 2.5\nrequestTimeout = soon\nnoSuch "
        "= 1");
    engine::setLogSink({});
    EXPECT_TRUE(settings.testShards);
    EXPECT_EQ(settings.requestTimeout, 2.5);
    EXPECT_EQ(logged.size(), 2u);
}
