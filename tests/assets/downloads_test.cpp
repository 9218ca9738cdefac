#include <sys/resource.h>

#include <csignal>
#include <set>

#include "game/core/image.h"
#include "tests/assets/server_fixture.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Optional;
using namespace std::string_literals;

namespace {

class Downloads : public DownloadTest {
protected:
    ResourceManager& files() { return *ResourceManager::sharedInstance(); }

    const std::string man = "figures/man.tar?ux=1";
};

}  // namespace

TEST_F(Downloads, ComeOnceForEachVersion) {
    publish("figures/man.tar", "old");
    EXPECT_THAT(read(man), Optional("old"s));
    settle();
    EXPECT_THAT(requestedFiles(), ElementsAre("figures/man.tar"));
    EXPECT_THAT(read(man), Optional("old"s));
    files().saveFileCacheIfChanged();
    restart();
    EXPECT_THAT(read(man), Optional("old"s));
    EXPECT_THAT(requestedFiles(), IsEmpty());

    publish("figures/man.tar", "");
    EXPECT_THAT(read("figures/man.tar?ux=2"), Optional(""s)) << "empty, and no error";
    settle();
    EXPECT_THAT(stored(), ElementsAre(HasSubstr("man.tar?ux=2")));
}

TEST_F(Downloads, AreAskedForAgainWhenTheirCopyIsGoneOrDamaged) {
    publish("figures/man.tar", "whole");
    read(man);
    settle();
    std::filesystem::remove(folder + stored().at(0));
    EXPECT_THAT(read(man), Optional("whole"s));

    // The reader finds the damage before the file is even stored.
    publish("figures/man.tar", "damaged");
    settle();
    files().removeDamagedFile(man);
    EXPECT_THAT(read(man), Optional("damaged"s));
    files().removeDamagedFile(man);
    publish("figures/man.tar", "mended");
    EXPECT_THAT(read(man), Optional("mended"s));
    settle();
    publish("figures/man.tar", "not asked for");
    EXPECT_THAT(read(man), Optional("mended"s));
}

TEST_F(Downloads, CanAllBeRemovedAndNothingElse) {
    publish("figures/man.tar", "man");
    publish("figures/dog.tar", "dog");
    read(man);
    settle();
    write("cache/authentication.amf", "login");
    write("shared/notes", "someone else's");
    std::vector<std::string> others = filesOnDisk("");
    std::erase(others, stored().at(0));
    read("figures/dog.tar?ux=1");  // it is being written
    files().removeAllDownloadedResources();
    settle();
    EXPECT_THAT(filesOnDisk(""), testing::UnorderedElementsAreArray(others));

    requests();
    EXPECT_THAT(read(man), Optional("man"s));
    EXPECT_THAT(requestedFiles(), ElementsAre("figures/man.tar"));
}

TEST_F(Downloads, ThatAreCutInTheMiddleAreNotStored) {
    publish("figures/man.tar", std::string(100'000, 'x'));
    server.control("drop?kind=file&times=3");
    EXPECT_EQ(read(man), std::nullopt);
    settle();
    EXPECT_FALSE(files().getIsFileExistInFileCache(man));

    server.control("drop?kind=file");
    EXPECT_THAT(read(man), Optional(std::string(100'000, 'x'))) << "the second attempt brings it";
    EXPECT_EQ(read("figures/nobody.tar?ux=1"), std::nullopt);
}

TEST_F(Downloads, ReachTheGameWhenTheDiskIsFull) {
    const std::string content(100'000, 'x');
    publish("figures/man.tar", content);
    std::signal(SIGXFSZ, SIG_IGN);
    const rlimit full{50'000, RLIM_INFINITY}, free{RLIM_INFINITY, RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_THAT(read(man), Optional(content));
    settle();
    EXPECT_THAT(stored(), IsEmpty());
    EXPECT_THAT(read(man), Optional(content));
    setrlimit(RLIMIT_FSIZE, &free);
    EXPECT_THAT(read(man), Optional(content));
    settle();
    EXPECT_TRUE(files().getIsFileExistInFileCache(man));
}

TEST_F(Downloads, HoldUpNoFrameAndComeFiveAtATime) {
    constexpr int Count = 500;
    publish("img/hat.png", "hat");
    server.control("late?seconds=0.05&kind=file&times=" + std::to_string(Count));
    std::set<std::string> expected, received;
    for (int i = 0; i < Count; ++i) {
        expected.insert("img/hat.png?ux=" + std::to_string(i));
    }
    server.control("silent");
    for (const std::string& name : expected) files().readFile(name);
    for (int i = 0; i < 100; ++i) frame();
    EXPECT_THAT(answers, IsEmpty()) << "frames go on while nothing comes";
    server.control("speak");
    runUntil([&] { return answers.size() == Count; });
    for (const auto& [name, content] : answers) {
        EXPECT_THAT(content, Optional("hat"s));
        received.insert(name);
    }
    EXPECT_EQ(received, expected);
    const std::string log = requests();
    EXPECT_THAT(log, HasSubstr("\"together\": 5"));
    EXPECT_THAT(log, Not(HasSubstr("\"together\": 6")));
}

TEST_F(Downloads, SurviveAReconnectAndEndWhenThePlayerLeaves) {
    publish("figures/man.tar", "man");
    server.control("late?seconds=0.3&kind=file&times=2");
    files().readFile(man);
    frame();
    Vesko::Network::Default::resetClient();
    files().restartDownloads();
    runUntil([&] { return !answers.empty(); });
    EXPECT_THAT(answers, ElementsAre(std::pair(man, std::optional("man"s))));

    answers.clear();
    files().readFile("figures/man.tar?ux=2");
    frame();
    files().readFile("static/small");
    files().reset();
    settle();
    EXPECT_THAT(answers, ElementsAre(std::pair("figures/man.tar?ux=2"s, std::optional<std::string>())));
}

TEST_F(Downloads, LeaveTheSessionsAnswersToIt) {
    Vesko::Network::Client& client = *Vesko::Network::Default::getClient();
    publish("figures/man.tar", "man");
    client.unorderedRequest(Vesko::Network::Tag::Generic(), domain + "figures/man.tar");
    runUntil([&] { return client.peekNextResponse() != nullptr; });
    files().readFile(man);
    for (int i = 0; i < 50; ++i) frame();
    EXPECT_THAT(answers, IsEmpty());
    EXPECT_TRUE(client.nextResponse());
    runUntil([&] { return !answers.empty(); });
}

TEST_F(Downloads, NeverLeaveTheCacheFolder) {
    write("cache/authentication.amf", "login");
    publish("figures/man.tar", "stolen");
    EXPECT_EQ(read("figures/../../authentication.amf?ux=1"), std::nullopt);
    EXPECT_THAT(requestedFiles(), IsEmpty());
}

TEST_F(FilesTest, PackageFilesComeInTheSizeOfTheScreen) {
    write("package/assets/static/hat.png", "small");
    write("package/assets/static/hat@2x.png", "large");
    write("package/assets/static/coat.png", "coat");
    EXPECT_THAT(read("static/hat.png"), Optional("small"s));
    Image::m_retina = true;
    EXPECT_THAT(read("static/hat.png"), Optional("large"s));
    EXPECT_TRUE(isRetina);
    EXPECT_THAT(read("static/coat.png"), Optional("coat"s));
    EXPECT_FALSE(isRetina);
    Image::m_retina = false;
    EXPECT_EQ(read("static/gone.png"), std::nullopt);
}

TEST_F(Downloads, OfTextsAndVideosServeTheNextStart) {
    const std::string packaged = "static/precache/shared/mob/";
    EXPECT_THAT(files().getSavedTranslationPath("de"), HasSubstr(packaged + "de/"));
    EXPECT_THAT(files().getSavedTranslationPath("fr"), HasSubstr(packaged + "en/"));

    publish("tables/translation.amf", "texts");
    read("tables/translation.amf?ux=5");
    settle();
    files().saveTranslationPath("de", "tables/translation.amf?ux=5");
    files().saveTranslationPath("de", "tables/translation.amf?ux=4");
    files().saveFileCacheIfChanged();
    restart();
    EXPECT_EQ(files().getSavedTranslationPath("de"), folder + stored().at(0));
}
