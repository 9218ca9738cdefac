/*
 * Exercises work done on a background thread and the property lists read there. A task runs on the
 * worker, is handed back by update() on the calling thread, and for the Utils functions ends as an
 * event scheduled at the Model, which the fixture collects. Tests therefore have to run frames,
 * update() first and the scheduled events after it, before an answer shows up. The last two tests
 * parse property lists directly, without the worker.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include <chrono>
#include <future>

#include "engine/containers.h"
#include "engine/data.h"
#include "game/core/background_tasks.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/utils.h"

using engine::Data;
using engine::Dictionary;
using engine::intrusive_ptr;
using testing::ElementsAre;

namespace {

// The fixture is itself the listener and subscribes to a fresh Model for each test, so no
// subscription or event of an earlier test can reach it.
class Worker : public testing::Test, protected EventListener {
protected:
    Worker() {
        Model::resetSharedInstance();
        for (Evt evt : {EvtXmlParsed, EvtDataUnzipped}) {
            Model::sharedInstance()->addEventListener(evt, weakFromThis());
        }
    }
    ~Worker() override {
        // The tasks go first, while the Model that their answers pass through still exists.
        BackgroundTasks::resetSharedInstance();
        Model::resetSharedInstance();
    }
    // Keeps a copy, since the parameters belong to the delivery and the tests look at them later.
    void onEvent(Evt, EventDispatcher&, const EventParams& params) override { answers.push_back(params); }

    /// Runs frames until so many answers are there.
    void waitFor(size_t count) {
        // The limit turns a missing answer into a failed test instead of an endless loop.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (answers.size() < count && std::chrono::steady_clock::now() < end) {
            BackgroundTasks::sharedInstance()->update(0);
            Model::sharedInstance()->dispatchAllScheduledEvents();
            std::this_thread::yield();
        }
        // Too many answers fail as well. A failure here leaves this function but not the test that
        // called it.
        ASSERT_EQ(answers.size(), count);
    }

    std::vector<EventParams> answers;
};

// Must be created with new, as it deletes itself once it is handed back; nothing may touch it
// after that.
struct Task : BackgroundTasks::RunnableTask {
    Task(std::function<void()> work, std::function<void()> done) : work(work), done(done) {}
    void run() override { work(); }
    void onTaskDone() override {
        done();
        delete this;
    }
    std::function<void()> work, done;
};

intrusive_ptr<Data> text(const std::string& content) { return engine::adopt(new Data(content)); }

std::string textAt(Dictionary& dictionary, const std::string& key) {
    const auto* value = dictionary.find<engine::String>(key);
    return value ? value->text : "(none)";
}

/// A container of compressed data that claims the given length.
std::string container(const std::string& content, uint32_t length) {
    std::string packed(compressBound(content.size()), '\0');
    // Holds the room available before the call and the length actually used after it, so the
    // unused rest is cut off below.
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(content.data()),
             content.size());
    // The length is given explicitly because the header contains zero bytes, which would otherwise
    // end the text.
    std::string header("CCZ!\0\0\0\2\0\0\0\0", 12);
    // Appends the length with its highest byte first: 5000 becomes 00 00 13 88. With the 12 bytes
    // above, the header is 16 bytes long.
    for (int shift = 24; shift >= 0; shift -= 8) header += static_cast<char>(length >> shift);
    return header + packed.substr(0, size);
}

}  // namespace

TEST_F(Worker, HandsBackOneTaskAFrameInOrder) {
    EXPECT_EQ(BackgroundTasks::getInstance(), nullptr);
    std::vector<int> done;
    for (int i = 1; i <= 3; ++i) {
        const auto work = [i] {
            // The exception must neither end the worker nor swallow the task, which is still
            // handed back in its turn.
            if (i == 2) throw std::runtime_error("damaged");
        };
        BackgroundTasks::sharedInstance()->addTask(new Task(work, [&done, i] { done.push_back(i); }));
    }
    std::promise<void> othersFinished;
    // Tasks run in the order in which they were added, so once this one has run, the work of the
    // first three is finished. All of them then wait to be handed back, and each update() below
    // still delivers just one.
    BackgroundTasks::sharedInstance()->addTask(new Task([&] { othersFinished.set_value(); }, [] {}));
    othersFinished.get_future().wait();

    for (const auto& expected : {std::vector{1}, std::vector{1, 2}, std::vector{1, 2, 3}}) {
        BackgroundTasks::getInstance()->update(0);
        EXPECT_EQ(done, expected);
    }
}

TEST_F(Worker, MayBeStoppedWithTasksLeft) {
    std::promise<void> started;
    BackgroundTasks::sharedInstance()->addTask(new Task([&] { started.set_value(); }, [] { FAIL(); }));
    // Makes sure that the first task has run before the stop. It is never handed back, because no
    // update() follows; its second function would fail the test.
    started.get_future().wait();
    Utils::unzipDataAsync("x", text("x").get());
    BackgroundTasks::resetSharedInstance();
    EXPECT_EQ(BackgroundTasks::getInstance(), nullptr);
}

TEST_F(Worker, AnnouncesPropertyLists) {
    Utils::dictionaryWithDataAsync("a.plist",
                                   text("<plist><dict><key>a</key><real>1.5</real></dict></plist>").get());
    // Without data there is no answer, so one is all that may arrive.
    Utils::dictionaryWithDataAsync("nothing", nullptr);
    waitFor(1);
    EXPECT_EQ(eventParam<std::string>(answers[0], "url"), "a.plist");
    EXPECT_EQ(textAt(*eventParam<intrusive_ptr<Dictionary>>(answers[0], "dict"), "a"), "1.5");
}

TEST_F(Worker, UnzipsAndAnswersNullForWhatIsDamaged) {
    const std::string content(5000, 'x');
    const std::string whole = container(content, 5000);
    // After the whole container come data without a header, a container cut off 4 bytes into its
    // compressed part, one that claims a byte less than it holds, and one that claims
    // 4,294,967,295 bytes.
    const std::string inputs[] = {whole, content, whole.substr(0, 20), container(content, 4999),
                                  container(content, 0xFFFFFFFF)};
    for (const auto& input : inputs) Utils::unzipDataAsync("x", text(input).get());
    waitFor(std::size(inputs));
    // Answers arrive in the order of the requests, so the index tells which input each belongs to.
    EXPECT_EQ(eventParam<intrusive_ptr<Data>>(answers[0], "data")->text(), content);
    for (size_t i = 1; i < answers.size(); ++i) {
        EXPECT_EQ(eventParam<intrusive_ptr<Data>>(answers[i], "data"), nullptr) << i;
    }
}

TEST(PropertyList, KeepsTheFirstValueOfAKeyAsText) {
    engine::Pool pool;
    Dictionary* const dictionary =
        Utils::dictionaryWithData(text(R"(<?xml version="1.0"?><plist version="1.0"><dict>
        <string>no key yet</string>
        <key>a</key><integer>007</integer> <key>a</key><integer>8</integer>
        <key>list</key><array><string>x</string></array>
        <key>on</key><true/> <key>off</key><false/> <key>empty</key><string/>
        <key>frames</key><dict><key>btn.png</key><dict><key>x</key><real>-2</real></dict></dict>
    </dict></plist>)")
                                      .get());
    // Keys come back sorted. "list" is missing because arrays aren't taken over, and the text in
    // front of the first key is ignored. The first "a" wins and stays text, so 007 keeps its
    // zeros. True and false become "1" and "0", and an empty text adds nothing to the "10" below.
    EXPECT_THAT(dictionary->keys(), ElementsAre("a", "empty", "frames", "off", "on"));
    EXPECT_EQ(textAt(*dictionary, "a"), "007");
    EXPECT_EQ(textAt(*dictionary, "on") + textAt(*dictionary, "off") + textAt(*dictionary, "empty"), "10");
    EXPECT_EQ(textAt(*dictionary->find<Dictionary>("frames")->find<Dictionary>("btn.png"), "x"), "-2");
}

TEST(PropertyList, SurvivesWhatIsNone) {
    engine::Pool pool;
    // No data gives no dictionary, whereas empty or broken data gives an empty one.
    EXPECT_EQ(Utils::dictionaryWithData(nullptr), nullptr);
    EXPECT_EQ(Utils::dictionaryWithData(text("").get())->count(), 0);
    EXPECT_EQ(Utils::dictionaryWithData(text("<plist><dict><key>a").get())->count(), 0);

    std::string deep = "<plist>";
    // So many levels would exhaust the stack if each took a nested call. The count of 1 is the
    // single key of the outermost dictionary.
    for (int i = 0; i < 200000; ++i) deep += "<dict><key>k</key>";
    for (int i = 0; i < 200000; ++i) deep += "</dict>";
    EXPECT_EQ(Utils::dictionaryWithData(text(deep + "</plist>").get())->count(), 1);
}
