#include "game/assets/resources/operations.h"

#include "engine/files.h"
#include "game/core/utils.h"

void ReadOperation::execute() { data = engine::adopt(engine::Data::fromFile(file.fullPath())); }
void WriteOperation::execute() { success = !Utils::saveData(record.localCopyName, data.get()).empty(); }
void DeleteOperation::execute() { Utils::deleteFile(engine::Files::writablePath() + localCopyName); }
