#pragma once

#include <functional>

#include "engine/texture.h"
#include "game/assets/figures/skeleton_animation.h"

/// What a tar archive with a figure, its clothes, a video or an arena holds, ready to be drawn.
struct Bundle {
    engine::AtlasFrames pictures;                        // empty when they are missing or damaged
    engine::Point offset;                                // of a video
    engine::intrusive_ptr<SkeletonAnimation> animation;  // of a figure
};

/// Opens the archive on the background worker and answers on the frame thread, which only has to upload the
/// pixels.
void unpackBundle(engine::Data* archive, std::function<void(const Bundle& bundle)> onUnpacked);
