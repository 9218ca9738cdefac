#include "game/assets/resources/operations.h"

#include "engine/files.h"
#include "engine/picture.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/data/tables.h"

namespace {

/// What the frame would have to do with a file, as far as it needs no texture and nothing of the game.
engine::intrusive_ptr<engine::Object> contentOf(const std::string& name, engine::Data* data) {
    if (name.ends_with(".plist")) return engine::adopt(Utils::dictionaryWithDataThreadSafe(data));
    if (name.ends_with(".amf")) {
        const std::string table = Utils::getFileNameWithoutExtension(name);
        return Tables::read(table, reinterpret_cast<const char*>(data->bytes()), data->size());
    }
    return Image::readPicture(name, data);
}

}  // namespace

void ReadOperation::execute() {
    if (!data) data = engine::adopt(engine::Data::fromFile(file.fullPath()));
    if (data && wantsContent) data->setContent(contentOf(asked.getFilename(), data.get()));
}

void WriteOperation::execute() { success = !Utils::saveData(record.localCopyName, data.get()).empty(); }
void DeleteOperation::execute() { Utils::deleteFile(engine::Files::writablePath() + localCopyName); }
