#pragma once

#include <functional>
#include <optional>

#include "game/assets/loading/load_item.h"
#include "game/data/amf_loader.h"

/// The static tables as a step of a loading queue.
class TablesLoader : public LoadItemInterface, private TableFiles {
public:
    /// onInstalled hears of each table that was installed, and which file it came from.
    using OnInstalled = std::function<void(const std::string& table, const std::string& file)>;
    TablesLoader(Tables& tables, OnInstalled onInstalled);

    void initLoad() override;
    void onFileReceived(const std::string& name, engine::Data* data, bool retina) override;
    void onFileError(const std::string& name) override;
    bool hasFailed() const override { return !loader->getMissingTables().empty(); }

private:
    void readFile(const std::string& name) override;
    void removeCached(const std::string& name) override;

    Tables& tables;
    OnInstalled onInstalled;
    std::optional<AmfLoader> loader;  // from the first initLoad() on: it needs the configuration
    bool isStarting = false;
    bool isReadAgain = false;
};
