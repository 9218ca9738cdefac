/*
 * Fetches the configuration and the lists of data files, then brings the file cache into line with
 * them. The steps share their lists through pointers: a DataFilesLoader fills one, and
 * CompareDataFilesLoader reads both, so it has to run after them. Files are compared by name
 * alone.
 */
#include "game/assets/loading/data_files.h"

#include <algorithm>

#include "game/assets/asset_services.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/amf.h"
#include "game/core/services.h"

namespace {
std::string translate(const char* text) { return core::services().translate(text); }
}  // namespace

ConfigLoader::ConfigLoader() : AmfFileStep(translate("Разгораются светила")) {}
void ConfigLoader::initLoad() { addFileName(assetServices().configName()); }
void ConfigLoader::accept(const core::Amf& value) { assetServices().setConfig(value); }

DataFilesLoader::DataFilesLoader(const std::string& caption, const boost::function<std::string()>& address,
                                 const List& list)
    : AmfFileStep(caption), address(address), list(list) {}

void DataFilesLoader::initLoad() {
    // Without a name the step has no files, and LoadController passes over it.
    if (const std::string name = address(); !name.empty()) addFileName(name);
}

void DataFilesLoader::accept(const core::Amf& value) {
    // The file names are the keys; the values aren't used.
    for (const auto& [name, ignored] : value["files"]) list->push_back(name);
}

URI DataFilesLoader::getDataFilesUriFromConfig() { return URI(getAmfFileName("dataFiles")); }

CompareDataFilesLoader::CompareDataFilesLoader(const DataFilesLoader::List& oldList,
                                               const DataFilesLoader::List& newList)
    : LoadItemInterface(translate("Раскрываются небеса"), true), oldList(oldList), newList(newList) {}

void CompareDataFilesLoader::initLoad() {
    ResourceManager& files = *ResourceManager::sharedInstance();
    // set_difference needs both lists sorted. The shared vectors themselves are reordered.
    std::sort(oldList->begin(), oldList->end());
    std::sort(newList->begin(), newList->end());
    // With old {a, b} and new {b, c}, a is deleted from the cache. An empty new list deletes
    // nothing, as otherwise every old file would count as outdated.
    if (!newList->empty()) {
        std::vector<std::string> outdated;
        std::set_difference(oldList->begin(), oldList->end(), newList->begin(), newList->end(),
                            std::back_inserter(outdated));
        for (const std::string& name : outdated) files.removeFileFromFileCache(URI(name));
    }
    // Falls back to the old list when the new one is empty. Names in both lists are checked too,
    // so a file that has vanished from the cache is loaded again.
    for (const std::string& name : newList->empty() ? *oldList : *newList) {
        if (!files.getIsFileExistInFileCache(name)) addFileName(name);
    }
}
