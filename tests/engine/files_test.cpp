#include "engine/files.h"

#include <gtest/gtest.h>
#include <zip.h>

#include <filesystem>
#include <fstream>

#include "engine/data.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

/// Two package folders, one in front of the other.
class FilesTest : public testing::Test {
protected:
    void SetUp() override {
        fs::remove_all(root);
        write("front/assets/both.txt", "front");
        write("back/assets/both.txt", "back");
        write("back/assets/static/only.txt", "only");
        write("back/secret.txt", "secret");
        Files::setPackage({root + "/front", root + "/back"});
    }
    void TearDown() override {
        Files::setPackage({});
        fs::remove_all(root);
    }

    void write(const std::string& path, const std::string& text) {
        fs::create_directories(fs::path(root + "/" + path).parent_path());
        std::ofstream(root + "/" + path) << text;
    }
    static std::string read(const std::string& path) {
        const auto data = adopt(Data::fromFile(path));
        return data ? data->text() : "none";
    }

    const std::string root = testing::TempDir() + "files_test" + std::to_string(getpid());
};

}  // namespace

TEST_F(FilesTest, TheFirstFolderOfThePackageWins) {
    EXPECT_EQ(read("both.txt"), "front");
    EXPECT_EQ(read("static/only.txt"), "only");
    EXPECT_EQ(read(root + "/back/secret.txt"), "secret");
    EXPECT_EQ(Files::fullPath("static"), root + "/back/assets/static");
    EXPECT_EQ(Files::fullPath("missing.txt"), "missing.txt");
    EXPECT_EQ(Files::packagePath(), root + "/back");
    EXPECT_TRUE(Files::isInPackage("assets/static/only.txt"));
    EXPECT_FALSE(Files::exists("static")) << "a folder is no file";
    EXPECT_EQ(read("static"), "none");
    EXPECT_EQ(Files::filesBelow(""), (std::set<std::string>{"both.txt", "static/only.txt"}));
}

TEST_F(FilesTest, NoRelativePathLeavesTheAssets) {
    EXPECT_EQ(read("static/../both.txt"), "front");
    for (const char* path : {"../secret.txt", "static/../../secret.txt", "../../back/secret.txt", ""}) {
        EXPECT_EQ(read(path), "none") << path;
        EXPECT_FALSE(Files::exists(path)) << path;
        EXPECT_FALSE(Files::isInPackage("assets/" + std::string(path))) << path;
    }
    EXPECT_FALSE(Files::isInPackage("secret.txt"));
    EXPECT_FALSE(Files::isInPackage(root + "/back/secret.txt"));
}

TEST_F(FilesTest, APackageCanBeAnArchive) {
    const std::string path = root + "/game.apk", text(100000, 'z');
    const zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    for (const std::string name : {"assets/static/packed.txt", "assets/both.txt"}) {
        zipOpenNewFileInZip(zip, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 9);
        zipWriteInFileInZip(zip, text.data(), text.size());
        zipCloseFileInZip(zip);
    }
    zipClose(zip, nullptr);
    Files::setPackage({root + "/front", path});

    EXPECT_EQ(read("static/packed.txt"), text);
    EXPECT_EQ(read("both.txt"), "front");
    EXPECT_TRUE(Files::isInPackage("assets/static/packed.txt"));
    EXPECT_EQ(Files::fullPath("static/packed.txt"), "static/packed.txt");
    EXPECT_EQ(read("static/only.txt"), "none");
    EXPECT_EQ(Files::filesBelow("static/"), (std::set<std::string>{"packed.txt"}));

    fs::resize_file(path, fs::file_size(path) / 2);
    EXPECT_EQ(read("static/packed.txt"), "none") << "damaged since";
}
