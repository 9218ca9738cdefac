#include "game/assets/loading/tables_loader.h"

#include "game/assets/asset_services.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/services.h"

TablesLoader::TablesLoader(Tables& tables, OnInstalled onInstalled)
    : LoadItemInterface(core::services().translate(AmfLoader::Caption), false),
      tables(tables),
      onInstalled(std::move(onInstalled)) {}

void TablesLoader::initLoad() {
    if (!loader) {
        loader.emplace(tables, assetServices().config(), static_cast<TableFiles&>(*this));
        loader->onInstalled = onInstalled;
    }
    isStarting = true;
    loader->initLoad();
    isStarting = false;
}

void TablesLoader::readFile(const std::string& name) {
    if (isStarting) {
        addFileName(name);  // the queue reads it
        return;
    }
    isReadAgain = true;
    ResourceManager::sharedInstance()->readFile(name);
}

void TablesLoader::removeCached(const std::string& name) {
    ResourceManager::sharedInstance()->removeDamagedFile(name);
}

void TablesLoader::onFileReceived(const std::string& name, engine::Data* data, bool retina) {
    isReadAgain = false;
    loader->onFileReceived(name, data);
    if (!isReadAgain) LoadItemInterface::onFileReceived(name, data, retina);
}

void TablesLoader::onFileError(const std::string& name) {
    isReadAgain = false;
    loader->onFileError(name);
    if (!isReadAgain) LoadItemInterface::onFileError(name);
}
