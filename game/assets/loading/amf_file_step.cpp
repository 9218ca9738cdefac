/*
 * Decodes a received AMF file and passes it to the subclass, or deletes the damaged copy and asks
 * for it once more.
 */
#include "game/assets/loading/amf_file_step.h"

#include <utility>

#include "engine/data.h"
#include "game/assets/asset_services.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/amf.h"
#include "game/data/amf_loader.h"

void AmfFileStep::onFileReceived(const std::string& name, engine::Data* data, bool retina) {
    core::Amf value;
    const int size = static_cast<int>(data->size());
    if (value.decode(reinterpret_cast<const char*>(data->bytes()), size) == size && value.isArray()) {
        accept(value);
        // Set after accept, so an exception there leaves the step failed.
        accepted = true;
    } else {
        ResourceManager::sharedInstance()->removeDamagedFile(name);
        // Returns without telling the base class, so the file stays awaited. A second damaged copy
        // goes on below and ends the step as failed.
        if (!std::exchange(isReadAgain, true)) return ResourceManager::sharedInstance()->readFile(name);
    }
    LoadItemInterface::onFileReceived(name, data, retina);
}

std::string AmfFileStep::getAmfFileName(const std::string& table) {
    return AmfLoader::fileName(assetServices().config(), table);
}
