#include "game/assets/resources/file_cache.h"

#include <sys/resource.h>

#include <csignal>

#include "game/core/amf.h"
#include "game/core/utils.h"
#include "tests/assets/files_fixture.h"

using namespace Engine::Resources::FileCache;

namespace {

class FileCache : public FilesTest {
protected:
    FileCache() { cache.emplace(); }

    /// Stores a download, as it is done when one has arrived.
    std::string store(const URI& uri) {
        const std::string name = getLocalCopyName(uri);
        write(name, uri.fullUrl());
        cache->addRecord({uri.getDomain(), uri.getFilename(), uri.getVersion(), name});
        return name;
    }
    /// The copy to read; none when the file has to be downloaded.
    std::optional<std::string> request(const URI& uri) {
        const auto answer = cache->request(uri);
        const auto cached = std::visit([](const auto& result) { return result.cached; }, answer);
        outdated = cached ? cached->localCopyName : "";
        const auto* found = std::get_if<RecordWasFound>(&answer);
        return found ? std::optional(found->localCopyName) : std::nullopt;
    }
    void reopen() {
        cache->saveIfChanged();
        cache.emplace();
    }

    std::optional<Cache> cache;
    std::string outdated;

    const std::string north = "http://north.example/", south = "http://south.example/";
};

}  // namespace

TEST_F(FileCache, RemembersDownloadsByServerNameAndVersion) {
    const URI picture("img/hat.png", "ux=5", north);
    EXPECT_EQ(request(picture), std::nullopt);
    const std::string copy = store(picture);
    EXPECT_EQ(copy, "cache/north.example/img/hat.png?ux=5");
    reopen();
    EXPECT_EQ(request(picture), copy);
    EXPECT_TRUE(cache->hasLocal(picture));
    EXPECT_EQ(cache->getLocalUri(picture.withoutVersion()).getFilename(), copy);
    EXPECT_EQ(getLocalCopyName({"a.mp4", "ux=7", north}), "cache/north.example/a.mp4?ux=7.mp4");

    // A newer version makes the copy useless.
    EXPECT_EQ(request({"img/hat.png", "ux=6", north}), std::nullopt);
    EXPECT_EQ(outdated, copy);
    EXPECT_FALSE(cache->hasLocal(picture));
}

TEST_F(FileCache, ServersShareACopyUntilNoneNeedsIt) {
    const URI northern("map.swf", "ux=1", north), southern("map.swf", "ux=1", south);
    const std::string copy = store(northern);
    EXPECT_EQ(request(southern), copy);

    EXPECT_EQ(request({"map.swf", "ux=2", north}), std::nullopt);
    EXPECT_EQ(outdated, "");
    EXPECT_EQ(request(southern), copy);

    EXPECT_FALSE(cache->removeCached({"map.swf", "ux=9", south})) << "that version isn't here";
    const auto removed = cache->removeCached(southern);
    ASSERT_TRUE(removed);
    EXPECT_EQ(removed->localCopyName, copy);
    EXPECT_EQ(request(southern), std::nullopt);
}

TEST_F(FileCache, StartsWithWhatThePackageBrings) {
    write("package/assets/static/precache/shared/a/intro.mp4?ux=3.mp4", "video");
    write("package/assets/static/precache/shared/plain.txt", "text");
    std::filesystem::remove_all(folder + "cache");
    cache.emplace();
    EXPECT_EQ(request({"shared/a/intro.mp4", "ux=3", south}), "cache/anydomain/shared/a/intro.mp4?ux=3.mp4");
    EXPECT_EQ(cache->getPathByFilenameAndVersion("shared/a/intro.mp4", "ux=3"),
              folder + "cache/anydomain/shared/a/intro.mp4?ux=3.mp4");
    EXPECT_TRUE(cache->hasLocal({"shared/plain.txt", "", south}));

    // Files without a version are good for one start only.
    reopen();
    EXPECT_FALSE(cache->hasLocal({"shared/plain.txt", "", south}));
    EXPECT_TRUE(cache->hasLocal({"shared/a/intro.mp4", "ux=3", south}));
    EXPECT_FALSE(std::filesystem::exists(folder + "cache/anydomain/shared/plain.txt?"));
}

TEST_F(FileCache, ADamagedIndexCostsTheDownloadsOnly) {
    const URI picture("img/hat.png", "ux=5", north);
    store(picture);
    store({"top.png", "ux=5", ""});
    write("cache/authentication.amf", "login");
    ASSERT_TRUE(cache->saveIfChanged());
    std::filesystem::resize_file(folder + "cache/file_cache.amf", 40);
    cache.emplace();
    EXPECT_FALSE(cache->hasLocal(picture));
    EXPECT_THAT(filesOnDisk("cache"), testing::Each(testing::Not(testing::HasSubstr(".png"))));
    EXPECT_TRUE(std::filesystem::exists(folder + "cache/authentication.amf"));
    EXPECT_TRUE(std::filesystem::exists(
        cache->getPathByFilenameAndVersion("shared/mob/ru/translation.amf", "ux=1362227929")));
}

TEST_F(FileCache, AFullDiskLeavesTheOldIndexAndItIsSavedLater) {
    const URI first("first.png", "ux=1", north), second("second.png", "ux=1", north);
    store(first);
    ASSERT_TRUE(cache->saveIfChanged());
    EXPECT_FALSE(cache->saveIfChanged()) << "nothing has changed";

    store(second);
    std::signal(SIGXFSZ, SIG_IGN);
    const rlimit full{100, RLIM_INFINITY}, free{RLIM_INFINITY, RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_FALSE(cache->saveIfChanged());
    setrlimit(RLIMIT_FSIZE, &free);
    EXPECT_TRUE(Cache().hasLocal(first));

    EXPECT_TRUE(cache->saveIfChanged());
    EXPECT_TRUE(Cache().hasLocal(second));
}

TEST_F(FileCache, NoNameLeadsOutOfTheCache) {
    for (const char* name : {"../authentication.amf", "a/../../../b", "/../x"}) {
        EXPECT_EQ(getLocalCopyName({name, "ux=1", north}), "") << name;
    }
    EXPECT_EQ(getLocalCopyName({"x", "1", "http://../"}), "");
    EXPECT_EQ(getLocalCopyName({"a..b/c...png", "1", north}), "cache/north.example/a..b/c...png?1");

    // Neither does one from the index.
    write("precious", "text");
    core::Amf index, entry;
    entry["l"] = "cache/../precious";
    index["version"] = 7;
    index["data"].add(entry);
    index.save(folder + "cache/file_cache.amf");
    cache.emplace();
    EXPECT_TRUE(std::filesystem::exists(folder + "precious"));
}
