#include "game/assets/resources/tar_extractor.h"
#include "paths.h"

#include <gtest/gtest.h>

using engine::Data;

namespace {

std::string text(const Data* data) { return data ? data->text() : "none"; }

}  // namespace

// The archive holds "./", "./atlas.plist" with 513 bytes, "./a" with none, and "./b/c".
TEST(TarExtractor, FindsFilesByName) {
    const engine::Pool pool;
    auto archive = engine::adopt(Data::fromFile(SOURCE_DIR "/fuzz/corpus/tar/pack"));
    const TarExtractor tar(archive.get());
    EXPECT_EQ(text(tar.extract("atlas.plist")), std::string(513, 'x'));
    EXPECT_EQ(text(tar.extract("a")), "");
    EXPECT_EQ(text(tar.extractNoCopy("b/c")), "hello");
    for (const char* name : {"./a", "", "b", "b/", "c"}) EXPECT_EQ(text(tar.extract(name)), "none") << name;
}

TEST(TarExtractor, LacksWhatACutOffArchiveLacks) {
    const engine::Pool pool;
    const auto whole = engine::adopt(Data::fromFile(SOURCE_DIR "/fuzz/corpus/tar/pack"));
    const size_t end = 512 + 512 + 513;  // of the first file
    const TarExtractor cut(engine::create<Data>(whole->bytes(), end - 1));
    EXPECT_EQ(text(cut.extract("atlas.plist")), "none");
    const TarExtractor complete(engine::create<Data>(whole->bytes(), end));
    EXPECT_EQ(text(complete.extract("atlas.plist")).size(), 513u);
}
