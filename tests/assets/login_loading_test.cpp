#include <boost/smart_ptr/make_shared.hpp>

#include "game/assets/loading/data_files.h"
#include "game/assets/loading/load_controller.h"
#include "game/assets/loading/tables_loader.h"
#include "game/core/strap.h"
#include "game/data/areas.h"
#include "game/data/tables.h"
#include "game/net/connection_keeper.h"
#include "game/net/login_events.h"
#include "game/net/shard_descriptions.h"
#include "game/net/vesko_server.h"
#include "game/net/vesko_server_listener.h"
#include "paths.h"
#include "tests/assets/server_fixture.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

namespace {

std::string encode(const core::Amf& value) {
    core::Strap strap;
    value.encode(strap);
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    return bytes;
}

/// The loading after a login, with the steps that the game takes from the second start on.
class LoginLoading : public DownloadTest, private VeskoServerListener {
protected:
    LoginLoading() {
        assetServices() = {};
        engine::Files::setPackage({server.package(), PACKAGE_DIR});
        VeskoServer::shared()->addListener(this);
        assetServices().config = [this]() -> const core::Amf& { return config; };
        assetServices().setConfig = [this](const core::Amf& value) { config = value; };
        for (const char* name : {"a", "b", "c"}) publish("figures/" + std::string(name), name);
    }

    void frame() override {
        VeskoServer::shared()->update(0);
        DownloadTest::frame();
    }
    void onServerEvent(BaseEvent* event, engine::Array*) override {
        const auto* login = dynamic_cast<Vesko::Login::Event::ActionLogin*>(event);
        if (login) VeskoServer::shared()->actionEnter(login->cookies, "mobile");
    }
    void onServerError(long, const std::string& description) override { ADD_FAILURE() << description; }

    /// The files that are to be there before the game starts.
    void list(const std::vector<std::string>& names) {
        core::Amf table;
        table["files"].array();
        for (const std::string& name : names) table["files"][name] = 1L;
        publish("tables/dataFiles.amf", encode(table));
    }
    void start() {
        VeskoServer::shared()->reset(VeskoServer::ResetAll);
        VeskoServer::shared()->actionLogin("rowan@example.com", "rowan");
        runUntil([] { return VeskoServer::shared()->getSession() != nullptr; });
        requests();

        const auto oldList = boost::make_shared<std::vector<std::string>>();
        const auto newList = boost::make_shared<std::vector<std::string>>();
        const auto oldAddress = [] {
            const URI uri = DataFilesLoader::getDataFilesUriFromConfig();
            const URI copy = ResourceManager::sharedInstance()->getLocalUriInFileCache(uri);
            if (copy.isEmpty()) return std::string();
            return URI(uri.getFilename(), URI::extractVersion(copy.getFilename()), uri.getDomain()).url();
        };
        const auto newAddress = [] { return DataFilesLoader::getDataFilesUriFromConfig().url(); };
        queue.startLoad(nullptr, {boost::make_shared<ConfigLoader>(),
                                  boost::make_shared<OldDataFilesLoader>("old list", oldAddress, oldList),
                                  boost::make_shared<DataFilesLoader>("new list", newAddress, newList),
                                  boost::make_shared<CompareDataFilesLoader>(oldList, newList),
                                  boost::make_shared<TablesLoader>(tables, nullptr)});
    }
    /// Returns when the game can start.
    void load() {
        start();
        runUntil([this] { return queue.isFinish(); });
        settle();
        ResourceManager::sharedInstance()->saveFileCacheIfChanged();
    }

    core::Amf config;
    Tables tables;
    LoadController queue;
};

}  // namespace

TEST_F(LoginLoading, DownloadsWhatChangedAndNothingElse) {
    list({"figures/a?ux=1", "figures/b?ux=1", "figures/c?ux=1",
          "shared/mob/de/translation.amf?ux=1365421668"});
    load();
    EXPECT_EQ(tables.areas.at(1).title, "Rowanford");
    const auto first = requestedFiles();
    EXPECT_EQ(first.size(), 1 + 1 + 3 + 113u) << "the package brings the texts along";

    restart();
    load();
    EXPECT_THAT(requests(), IsEmpty());

    publish("figures/b", "new b");
    list({"figures/a?ux=1", "figures/b?ux=2"});
    core::Amf areas;
    areas["1"]["title"] = "Rowanton";
    publish("tables/areas.amf", encode(areas));
    restart();
    load();
    EXPECT_THAT(requestedFiles(),
                UnorderedElementsAre("config.amf", "tables/dataFiles.amf", "figures/b", "tables/areas.amf"));
    EXPECT_EQ(tables.areas.at(1).title, "Rowanton");
    const std::string cache = "cache/" + server.address() + "/figures/";
    const auto files = stored();
    EXPECT_THAT(files, Contains(cache + "b?ux=2"));
    EXPECT_THAT(files, Not(Contains(cache + "b?ux=1")));
    EXPECT_THAT(files, Not(Contains(cache + "c?ux=1")));
}

TEST_F(LoginLoading, WaitsForAConfigurationThatCanBeRead) {
    std::vector<std::string> failed;
    queue.setOnFailure([&](const std::string& caption) { failed.push_back(caption); });
    start();
    server.control("cut?kind=file&times=2");
    runUntil([&] { return !failed.empty(); });
    settle();
    EXPECT_THAT(config["settings"].dump(), Not(HasSubstr("tables/")));
    server.control("error?kind=file&times=3");
    queue.retry();
    runUntil([&] { return failed.size() == 2; });
    queue.retry();
    runUntil([&] { return queue.isFinish(); });
    EXPECT_EQ(failed.size(), 2u);
}

TEST_F(LoginLoading, ReplacesDamagedCopies) {
    const auto damage = [this](const std::string& file) {
        for (const std::string& name : stored())
            if (name.find(file) != std::string::npos) write(name, "damaged");
        restart();
    };
    list({"figures/a?ux=1"});
    load();
    damage("config");
    load();
    damage("dataFiles");
    list({"figures/a?ux=1", "figures/b?ux=1"});
    load();
    EXPECT_THAT(requestedFiles(), Contains("figures/b"));
}
