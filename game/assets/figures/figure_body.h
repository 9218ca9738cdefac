#pragma once

#include <vector>

#include "engine/node.h"
#include "engine/quads.h"
#include "game/assets/figures/skeleton.h"

class VideoSprite;

/// Draws a figure in one pose. A hero has some sixty pictures, so they are laid out only when the pose
/// changes.
class FigureBody : public engine::Node {
public:
    void clear();
    /// Upon the earlier ones.
    void addLayer(const readyFrame& frame, const Skeleton::Drawing& drawing);
    /// In the middle of such a layer, turned and stretched with it.
    void addGlow(VideoSprite* glow, const readyFrame& frame, const Skeleton::Drawing& drawing);

    /// A point of the figure's own space.
    bool isOnPicture(const engine::Point& point) const;
    void draw() override;

private:
    class Layer;

    /// Pictures of one texture that follow each other, or a glow.
    struct Run {
        engine::intrusive_ptr<engine::Texture> texture;
        int pictures;
        engine::intrusive_ptr<engine::Node> glow;
    };
    std::vector<engine::Vertex> corners;  // four for each picture
    std::vector<Run> runs;
};
