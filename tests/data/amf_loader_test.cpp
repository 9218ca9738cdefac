#include "game/data/amf_loader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/data.h"
#include "engine/log.h"
#include "game/core/amf_map.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/npcs.h"
#include "game/data/world_queries.h"
#include "tests/data/table_files.h"
#include "tests/stage/server.h"

using core::Amf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// Notes what the loader wants; the test answers.
struct Requests : TableFiles {
    void readFile(const std::string& name) override { wanted.push_back(name); }
    void removeCached(const std::string& name) override { removed.insert(name); }

    std::vector<std::string> takeWanted() { return std::exchange(wanted, {}); }

    std::vector<std::string> wanted;
    std::set<std::string> removed;
};

const Amf config = rows({{"settings", rows({{"pathAmfObjects", "data/"}})},
                         {"templates", rows({{"areas", rows({{"mtime", 42}})}})}});

engine::intrusive_ptr<engine::Data> file(const std::string& bytes) {
    return engine::adopt(new engine::Data(bytes));
}

Amf smallTable(const std::string& name) {
    if (name == "settings") return rows({{"levelCap", 30}});
    return rows({{"5", rows({{"id", 5}, {"title", "Rowanford"}})}});
}

}  // namespace

TEST(AmfLoader, AsksForEveryTableInItsVersion) {
    Tables tables;
    Requests requests;
    AmfLoader loader(tables, config, requests);
    loader.initLoad();
    EXPECT_EQ(loader.getTotalFilesCount(), Tables::files().size());
    const std::set<std::string> wanted(requests.wanted.begin(), requests.wanted.end());
    EXPECT_EQ(wanted.size(), Tables::files().size());
    EXPECT_TRUE(wanted.contains("data/areas.amf?ux=42"));
    EXPECT_TRUE(wanted.contains("data/enum.amf?ux=0"));
}

TEST(AmfLoader, AsksAgainForWhatIsMissingOrDamagedAndWithoutItThereIsNoGame) {
    Tables tables;
    Requests requests;
    AmfLoader loader(tables, config, requests);
    std::vector<std::string> installed;
    loader.onInstalled = [&](const std::string& table, const std::string& file) {
        installed.push_back(table + " from " + file);
    };
    loader.initLoad();
    const std::string areas = "data/areas.amf?ux=42", items = "data/itemTpls.amf?ux=0";
    for (const std::string& name : requests.takeWanted())
        if (name != areas && name != items) {
            const std::string table = name.substr(5, name.find('.') - 5);
            const std::string bytes = fileOf(smallTable(table));
            // Whatever can't be read from these rows is given up after some attempts.
            for (int i = 0; i < 3; ++i) loader.onFileReceived(name, file(bytes).get());
        }
    requests.takeWanted();
    installed.clear();

    const std::string bytes = fileOf(smallTable("areas"));
    loader.onFileReceived(areas, file(bytes.substr(0, bytes.size() - 1)).get());
    EXPECT_THAT(requests.takeWanted(), ElementsAre(areas));
    EXPECT_TRUE(requests.removed.contains(areas));
    loader.onFileError(areas);
    EXPECT_THAT(requests.takeWanted(), ElementsAre(areas));
    loader.onFileReceived(areas, file(bytes).get());
    EXPECT_THAT(requests.takeWanted(), IsEmpty());
    EXPECT_THAT(installed, ElementsAre("areas from " + areas));
    EXPECT_EQ(tables.areas.at(5).title, "Rowanford");

    EXPECT_FALSE(loader.getIsAllFilesReceived());
    for (int i = 0; i < 3; ++i) loader.onFileError(items);
    EXPECT_TRUE(loader.getIsAllFilesReceived());
    EXPECT_THAT(loader.getMissingTables(), ElementsAre("itemTpls"));

    requests.takeWanted();
    loader.initLoad();
    EXPECT_THAT(requests.takeWanted(), testing::Contains(items));
    loader.onFileReceived(items, file(bytes).get());
    EXPECT_THAT(loader.getMissingTables(), IsEmpty());

    // The next login brings its own settings; the other tables would still do.
    tables.reset();
    EXPECT_EQ(tables.settings.levelCap, 0);
    EXPECT_THAT(loader.getMissingTables(), ElementsAre("settings"));
}

TEST(AmfLoader, ATableCutOffAnywhereChangesNothing) {
    Tables tables;
    ASSERT_EQ(install(tables, "areas", smallTable("areas")), "");
    const std::string other = fileOf(rows({{"7", rows({{"id", 7}, {"title", "Heather Moor"}})}}));
    for (size_t size = 0; size < other.size(); ++size) {
        ASSERT_NE(tables.install("areas", other.data(), size), "") << size;
        ASSERT_EQ(tables.areas.at(5).title, "Rowanford") << size;
    }
    EXPECT_EQ(tables.install("areas", other.data(), other.size()), "");
    EXPECT_EQ(tables.areas.size(), 1u);
    EXPECT_EQ(tables.areas.at(7).title, "Heather Moor");
}

TEST(AmfLoader, ATableOfAnotherTypeChangesNothing) {
    const Amf row = rows({{"id", 5}, {"title", "Rowanford"}});
    struct {
        const char* table;
        Amf file;
        const char* fault;
    } const cases[] = {
        {"areas", {}, "it is no such table"},
        {"areas", "text", "it is no such table"},
        {"areas", list({}), "it is empty"},
        {"areas", rows({{"5", "text"}}), "its rows belong to another table"},
        {"areas", rows({{"5", rows({{"moneyType", 1}})}}), "its rows belong to another table"},
        {"areas", rows({{"4294967296", row}, {"five", row}, {" 5", row}}), "its keys are no numbers"},
        {"settings", rows({{"5", row}}), "it is no such table"},
        {"settings", list({}), "it is empty"},
        {"translation", rows({{"5", row}}), "its rows belong to another table"},
        {"enum", rows({{"kind", 1}}), "its rows belong to another table"},
        {"bots", rows({{"5", row}}), "there is no such table"},
    };
    Tables tables;
    ASSERT_EQ(install(tables, "areas", smallTable("areas")), "");
    ASSERT_EQ(install(tables, "settings", smallTable("settings")), "");
    ASSERT_EQ(install(tables, "translation", rows({{"a", Amf("b")}})), "");
    for (const auto& [table, file, fault] : cases)
        EXPECT_EQ(install(tables, table, file), fault) << file.dump();
    EXPECT_EQ(tables.areas.at(5).title, "Rowanford");
    EXPECT_EQ(tables.settings.levelCap, 30);
    EXPECT_EQ(tables.translations.at("a"), "b");

    // A server without curses sends an empty table.
    EXPECT_EQ(install(tables, "curses", list({})), "");
}

TEST(AmfLoader, RowsWithBadKeysAreLeftOutAndCounted) {
    std::string log;
    engine::setLogSink([&](int, const std::string&, const std::string& text) { log += text; });
    Tables tables;
    const Amf row = rows({{"title", "Rowanford"}});
    EXPECT_EQ(install(tables, "areas", rows({{"5", row}, {"99999999999", row}, {"", row}, {"x", row}})), "");
    engine::setLogSink(nullptr);
    EXPECT_EQ(tables.areas.size(), 1u);
    EXPECT_THAT(log, HasSubstr("areas: left out 2 rows"));  // an empty name isn't even sent
}

TEST(AmfLoader, LoadsThePlaygroundsWorldFromItsServer) {
    Server server;
    const auto decode = [&](const std::string& name) {
        const std::string bytes = server.file(name);
        Amf value;
        value.decode(bytes.data(), static_cast<int>(bytes.size()));
        return value;
    };
    Tables tables;
    Requests requests;
    AmfLoader loader(tables, decode("config.amf"), requests);
    loader.initLoad();
    for (const std::string& name : requests.takeWanted()) {
        const std::string bytes = server.file(name);
        loader.onFileReceived(name, file(bytes).get());
    }
    EXPECT_THAT(requests.wanted, IsEmpty());
    for (const std::string& table : Tables::files()) EXPECT_TRUE(tables.isInstalled(table)) << table;

    worldTables = &tables;
    const ItemTpl* sword = tables.itemTpls.get(101);
    ASSERT_TRUE(sword);
    EXPECT_EQ(sword->getSkill("strength"), 3);
    ASSERT_THAT(sword->getNpcsToBuyFrom(true), testing::Not(IsEmpty()));
    EXPECT_EQ(sword->getNpcsToBuyFrom(true).front()->title, "Marta");
    worldTables = nullptr;
    EXPECT_EQ(tables.areaLinks.at(1).getToId(), 2);
    EXPECT_EQ(tables.reputationRanks.getCurrentRank(1, 0)->title, "Stranger");
    EXPECT_GT(numberOf(tables.enums, "slotMask", "rightHand"), 0);
    EXPECT_EQ(tables.settings.levelCap, 30);
    EXPECT_FALSE(Zones(decode(tables.areas.at(1).zones)).empty());
}
