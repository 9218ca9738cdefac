#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/files.h"
#include "game/core/services.h"
#include "game/core/settings.h"
#include "game/net/shard_descriptions.h"

namespace {

/// Lists of one shard, whose title tells them apart.
class Shards : public testing::Test {
protected:
    void SetUp() override {
        write("shards", "en", "English");
        write("shards", "de", "German");
        write("testshards", "en", "Test");
        engine::Files::setPackage({root});
        core::services().language = [this] { return language; };
    }
    void TearDown() override {
        core::services() = {};
        settings() = {};
        engine::Files::setPackage({});
        Vesko::Shard::Default::resetDescriptions();
        std::filesystem::remove_all(root);
    }

    std::string path(const std::string& folder, const std::string& code) const {
        return root + "/assets/static/" + folder + "/shards_" + code + ".amf";
    }
    void write(const std::string& folder, const std::string& code, const std::string& title) const {
        core::Amf list;
        list["mobile"]["title"] = title;
        std::filesystem::create_directories(root + "/assets/static/" + folder);
        ASSERT_TRUE(list.save(path(folder, code)));
    }
    std::string titleIn(const std::string& code) {
        language = code;
        Vesko::Shard::Default::resetDescriptions();
        return Vesko::Shard::Default::getDescriptions().getPrimaryDescription().title;
    }

    const std::string root = testing::TempDir() + "vesko-shards";
    std::string language;
};

TEST_F(Shards, SpeakThePlayersLanguageOrElseEnglish) {
    EXPECT_EQ(titleIn("de"), "German");
    EXPECT_EQ(titleIn("fr"), "English");
    std::filesystem::resize_file(path("shards", "de"), 10);
    EXPECT_EQ(titleIn("de"), "English");
    Vesko::Shard::Default::setIsDescriptionsTest(true);
    EXPECT_EQ(Vesko::Shard::Default::getDescriptions().getPrimaryDescription().title, "Test");
}

}  // namespace
