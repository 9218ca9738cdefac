#include "game/assets/loading/load_item.h"

#include <algorithm>

#include "engine/files.h"

unsigned LoadItemInterface::addFileName(const std::string& name) {
    fileNames.insert(name);
    total = static_cast<unsigned>(fileNames.size());
    return total;
}

void LoadItemInterface::addFileNamesFromDirectory(const std::string& folder) {
    for (const std::string& name : engine::Files::filesBelow(folder + "/")) {
        const bool isDeeper = name.find('/') != std::string::npos;
        if (!isDeeper && name.find("@2x") == std::string::npos) addFileName(folder + "/" + name);
    }
}

void LoadItemInterface::onFileReceived(const std::string& name, engine::Data*, bool) { countFile(name); }
void LoadItemInterface::onFileError(const std::string& name) { countFile(name); }

void LoadItemInterface::countFile(const std::string& name) {
    received += static_cast<unsigned>(fileNames.erase(name));
}

unsigned LoadItemInterface::getLoadPercent() const {
    return total == 0 ? 100
                      : static_cast<unsigned>(std::min<uint64_t>(received * uint64_t{100} / total, 100));
}

void LoadItemInterface::clear() {
    fileNames.clear();
    received = total = 0;
}
