#include "game/core/utils.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/containers.h"
#include "engine/data.h"
#include "engine/files.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;
namespace fs = std::filesystem;

TEST(Paths, AreCutAtTheLastSlashAndTheFirstDot) {
    const struct {
        std::string path, name, folder, extension, stem, bareName;
    } cases[] = {
        {"", "", "", "", "", ""},
        {"c.png", "c.png", "", "png", "c", "c"},
        {"a/b/c.png", "c.png", "a/b", "png", "a/b/c", "c"},
        {"a/b/", "a/b/", "a/b", "", "a/b/", ""},
        {"a/b", "b", "a", "", "a/b", "b"},
        {"a.b.png", "a.b.png", "", "b.png", "a", "a"},
        {"name.", "name.", "", "", "name", "name"},
        {"dir.old/x.png", "x.png", "dir.old", "old/x.png", "dir", ""},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Utils::getFileName(c.path), c.name) << c.path;
        EXPECT_EQ(Utils::getFolderName(c.path), c.folder) << c.path;
        EXPECT_EQ(Utils::getFileExtension(c.path), c.extension) << c.path;
        EXPECT_EQ(Utils::getFullPathWithoutExtension(c.path), c.stem) << c.path;
        EXPECT_EQ(Utils::getFileNameWithoutExtension(c.path), c.bareName) << c.path;
    }
}

TEST(Paths, KnowTheirRetinaNames) {
    EXPECT_EQ(Utils::getRetinaName("ui/btn.png"), "ui/btn@2x.png");
    EXPECT_EQ(Utils::getRetinaName("ui/btn@2x.png"), "ui/btn@2x.png");
    EXPECT_EQ(Utils::getRetinaName("bg"), "bg@2x.");
    EXPECT_EQ(Utils::getRetinaName(""), "");
    EXPECT_EQ(Utils::getNotRetinaName("a/b@2x.pvr"), "a/b.pvr");
    EXPECT_EQ(Utils::getNotRetinaName("a/b.png"), "a/b.png");
}

namespace {

class UtilFiles : public testing::Test {
protected:
    UtilFiles() {
        fs::create_directories(root / "package/assets/static");
        std::ofstream(root / "package/assets/static/x.png") << "x";
        engine::Files::setPackage({(root / "package").string()});
        engine::Files::setWritablePath((root / "data").string());
    }
    ~UtilFiles() override {
        engine::Files::setPackage({});
        engine::Files::setWritablePath("./");
        fs::remove_all(root);
    }
    std::string content(const fs::path& path) const {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    const fs::path root = fs::temp_directory_path() / ("vesko_utils_" + std::to_string(getpid()));
};

}  // namespace

TEST_F(UtilFiles, SavesBelowTheWritableFolderOnly) {
    const std::string path = Utils::saveData("cache/a/b.bin", "old", 3);
    EXPECT_EQ(path, root / "data/cache/a/b.bin");
    const auto data = engine::adopt(new engine::Data("new!", 4));
    EXPECT_EQ(Utils::saveData("cache/a/../a/b.bin", data.get()), root / "data/cache/a/../a/b.bin");
    EXPECT_EQ(content(path), "new!");
    EXPECT_THAT(Utils::getFilesInDir((root / "data/cache/a").string(), "@2x"), ElementsAre(path));

    for (const char* outside :
         {"../evil", "cache/../../evil", "a/b/../../../data/cache/a/b.bin", "./../evil"}) {
        EXPECT_EQ(Utils::saveData(outside, "x", 1), "") << outside;
    }
    EXPECT_FALSE(fs::exists(root / "evil"));
    EXPECT_EQ(content(path), "new!");
}

TEST_F(UtilFiles, FailedSavesAnswerAnEmptyTextAndKeepTheOldFile) {
    fs::create_directories(root / "data/cache/folder/inside");
    EXPECT_EQ(Utils::saveData("cache/folder", "x", 1), "");
    EXPECT_EQ(Utils::saveData("", "x", 1), "");
    std::ofstream(root / "data/file") << "kept";
    EXPECT_EQ(Utils::saveData("file/below", "x", 1), "");
    EXPECT_EQ(content(root / "data/file"), "kept");
}

TEST_F(UtilFiles, FindsListsAndDeletes) {
    EXPECT_TRUE(Utils::isFileExists("static/x.png"));
    EXPECT_FALSE(Utils::isFileExists("static/y.png"));

    const std::string folder = (root / "data").string();
    for (const char* name : {"x.png", "x.png.tmp", "sub/deep/y.png"}) Utils::saveData(name, "x", 1);
    fs::create_symlink(root / "package", root / "data/link");
    EXPECT_TRUE(Utils::isFileExists(folder + "/x.png"));
    EXPECT_THAT(Utils::getFilesInDir(folder, ".tmp"), ElementsAre(folder + "/x.png"));
    EXPECT_THAT(Utils::getFilesInDir(folder, "@"),
                UnorderedElementsAre(folder + "/x.png", folder + "/x.png.tmp"));
    EXPECT_THAT(Utils::getFilesInDir(folder, ""), ElementsAre());
    EXPECT_THAT(Utils::getFilesInDir(folder + "/none", "@"), ElementsAre());

    Utils::recursiveDelete(folder);
    EXPECT_FALSE(fs::exists(folder));
    EXPECT_TRUE(Utils::isFileExists("static/x.png"));
}

TEST(Texts, AreSplitLikeLines) {
    EXPECT_THAT(Utils::split("a,,b", ','), ElementsAre("a", "", "b"));
    EXPECT_THAT(Utils::split("a,", ','), ElementsAre("a"));
    EXPECT_THAT(Utils::split(",a", ','), ElementsAre("", "a"));
    EXPECT_THAT(Utils::split("", ','), ElementsAre());
    EXPECT_THAT(Utils::split2("a,b", ','), ElementsAre("a ", "b "));
    EXPECT_EQ(Utils::join({"", "a", "b"}, "-"), "a-b");
    EXPECT_EQ(Utils::join({"a", "", "b"}, "-"), "a--b");

    std::string text = "one}two}";
    EXPECT_EQ(Utils::cutLine(text, '}'), "one");
    EXPECT_EQ(Utils::cutLine(text, '}'), "two");
    EXPECT_EQ(text, "");
    text = "whole";
    EXPECT_EQ(Utils::cutLine(text, '}'), "whole");
    EXPECT_EQ(text, "");
}

TEST(Texts, AreSearchedAndReplaced) {
    EXPECT_EQ(Utils::parseString("{action:open,id:5}", "id:", "{},"), "5");
    EXPECT_EQ(Utils::parseString("action:open", "action:", "{},"), "open");
    EXPECT_EQ(Utils::parseString("id:", "id:", "{},"), "");
    EXPECT_EQ(Utils::parseString("action:open", "id:", "{},"), "");
    EXPECT_EQ(Utils::replaceString("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(Utils::replaceString("abc", "", "x"), "abc");
    EXPECT_EQ(Utils::strupr("aя"), "Aя");
    EXPECT_EQ(Utils::to_upper_copy("ёлка straße žluť íx"), "ЁЛКА STRAßE ŽLUŤ íX");
}

TEST(Numbers, AreWritten) {
    EXPECT_EQ(Utils::itoa(-5), "-5");
    EXPECT_EQ(Utils::ftoa(3.14159, 2), "3.14");
    EXPECT_EQ(Utils::ftoa(2, 0), "2");
    EXPECT_EQ(Utils::intToHexStr(255), "0x0000FF");
    EXPECT_EQ(Utils::intToHexStr(0), "0x000000");
}

TEST(Numbers, DurationsNameTheirUnits) {
    const struct {
        int seconds;
        bool compact;
        int limit;
        const char* text;
    } cases[] = {
        {-5, false, 2, "0 сек"},
        {0, true, 2, "0с"},
        {59, true, 1, "59с"},
        {90061, false, 2, "1 д. 1 ч."},
        {3661, true, 3, "1ч1м1с"},
        {86400, false, 2, "1 д. "},
        {86460, false, 3, "1 д.  1 мин."},
        {61, false, 4, "1 мин. 1 сек. "},
        {61, false, 0, "1 мин. 1 сек. "},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Utils::secondsToStr(c.seconds, c.compact, c.limit), c.text) << c.seconds;
    }
}

TEST(Numbers, AreHashedMaskedAndDrawn) {
    EXPECT_EQ(Utils::hash("a"), 0xca2e9442u);
    EXPECT_EQ(Utils::hash("The quick brown fox jumps over the lazy dog"), 0x519e91f5u);
    EXPECT_THAT(Utils::isBitVal(12), ElementsAre(4, 8));
    EXPECT_THAT(Utils::isBitVal(-1), ElementsAre());
    EXPECT_EQ(Utils::colorFromString("Red"), 0x0000FF);
    EXPECT_EQ(Utils::colorFromString("pink"), 0);
    EXPECT_EQ(Utils::interpolate(10, 20, 1, 4), 12.5f);

    std::set<int> drawn;
    for (int i = 0; i < 200; ++i) {
        drawn.insert(Utils::getRandom(-1, 1));
        const float fraction = Utils::mathRandom();
        EXPECT_TRUE(fraction >= 0 && fraction < 1);
    }
    EXPECT_THAT(drawn, ElementsAre(-1, 0, 1));
    EXPECT_EQ(Utils::getRandom(3, 3), 3);
}

TEST(Arrays, AreJoinedWithoutTouchingThem) {
    engine::Pool pool;
    auto* a = engine::create<engine::Array>();
    auto* b = engine::create<engine::Array>();
    a->add(b);
    b->add(engine::create<engine::String>("x"));
    engine::Array* const joined = Utils::concatArray(a, b);
    EXPECT_EQ(joined->count(), 2);
    EXPECT_EQ(joined->last(), b->last());
    EXPECT_EQ(a->count(), 1);
    EXPECT_EQ(Utils::concatArray(nullptr, b), b);
    EXPECT_EQ(Utils::concatArray(a, nullptr), a);
}
