#include "game/assets/figures/bundle.h"

#include <cstdlib>
#include <memory>

#include "engine/pvr.h"
#include "game/assets/resources/tar_extractor.h"
#include "game/core/background_tasks.h"
#include "game/core/utils.h"

using engine::Data;
using engine::Dictionary;
using engine::intrusive_ptr;

namespace {

/// "x;y"
engine::Point readOffset(const Dictionary& atlas) {
    const auto* const metadata = atlas.find<Dictionary>("metadata");
    const auto* const offset = metadata ? metadata->find<engine::String>("offset") : nullptr;
    const size_t middle = offset ? offset->text.find(';') : std::string::npos;
    if (middle == std::string::npos) return {};
    return {std::strtof(offset->text.c_str(), nullptr),
            std::strtof(offset->text.c_str() + middle + 1, nullptr)};
}

class UnpackTask : public BackgroundTasks::RunnableTask {
public:
    UnpackTask(Data* archive, std::function<void(const Bundle&)> onUnpacked)
        : archive(archive), onUnpacked(std::move(onUnpacked)) {}

    void run() override {
        const TarExtractor tar(archive.get());
        bundle.animation =
            engine::adopt(SkeletonAnimation::createThreadSafe(tar.extractNoCopy("actions.baf")));
        readPictures(tar, "skin.pvr.ccz", "skin.pvr.plist");
        readPictures(tar, "atlas.pvr.ccz", "atlas.pvr.plist");
        readPictures(tar, "atlas.pvr.ccz", "atlas.plist");
        readPictures(tar, "arena.c4bpp.pvr.ccz", "arena.c4bpp.pvr.plist");
    }

    void onTaskDone() override {
        const std::unique_ptr<UnpackTask> self(this);
        if (!pixels || !texture->initWithRgba(pixels->rgba.data(), pixels->width, pixels->height)) {
            bundle.pictures.clear();
        } else {
            texture->comesFrom(packed.get());
        }
        onUnpacked(bundle);
    }

private:
    void readPictures(const TarExtractor& tar, const char* picture, const char* list) {
        const intrusive_ptr<Data> found = tar.extractNoCopy(picture);
        const auto atlas = engine::adopt(Utils::dictionaryWithDataThreadSafe(tar.extractNoCopy(list)));
        if (!found || !atlas) return;
        packed = found;
        pixels = engine::decodePvr(packed.get());
        bundle.pictures = engine::readAtlas(atlas.get(), texture.get());
        bundle.offset = readOffset(*atlas);
    }

    const intrusive_ptr<Data> archive;
    const std::function<void(const Bundle&)> onUnpacked;
    const intrusive_ptr<engine::Texture> texture = engine::adopt(new engine::Texture);
    intrusive_ptr<Data> packed;
    std::optional<engine::PvrPixels> pixels;
    Bundle bundle;
};

}  // namespace

void unpackBundle(Data* archive, std::function<void(const Bundle&)> onUnpacked) {
    BackgroundTasks::sharedInstance()->addTask(new UnpackTask(archive, std::move(onUnpacked)));
}
