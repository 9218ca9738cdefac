#include "game/assets/figures/figure_body.h"

#include <algorithm>

#include "game/assets/figures/video_sprite.h"

using engine::AtlasFrame;
using engine::Point;
using engine::Rect;
using engine::Rgba;
using engine::Size;
using engine::Vertex;

/// Lies where a layer lies in some frame.
class FigureBody::Layer : public engine::Node {
public:
    Layer(const readyFrame& frame, const Skeleton::Drawing& drawing) {
        setContentSize(drawing.pictures.front()->originalSize());
        setAnchorPoint(drawing.isCentred ? Point{0.5, 0.5} : Point{0, 1});
        setPosition(frame.position);
        setSkewX(frame.skew.x);
        setSkewY(frame.skew.y);
        setScaleX(frame.scale.x);
        setScaleY(frame.scale.y);
        matrix = transform();
    }

    void layOut(const AtlasFrame& picture, const Rgba& colour, std::vector<Vertex>& corners) const {
        const Size whole = picture.texture()->size();
        const Rect& part = picture.rect();  // from the top left
        const float left = picture.offset().x, top = getContentSize().height - picture.offset().y;
        const float right = left + part.size.width, bottom = top - part.size.height;
        const auto add = [&](float x, float y, float column, float row) {
            const Point at = matrix * Point{x, y};
            corners.push_back({at.x, at.y, colour, column / whole.width, row / whole.height});
        };
        add(left, bottom, part.left(), part.top());
        add(right, bottom, part.right(), part.top());
        add(left, top, part.left(), part.bottom());
        add(right, top, part.right(), part.bottom());
    }

private:
    engine::Matrix matrix;
};

void FigureBody::clear() {
    corners.clear();
    runs.clear();
}

void FigureBody::addLayer(const readyFrame& frame, const Skeleton::Drawing& drawing) {
    const Layer layer(frame, drawing);
    const Rgba colour = engine::vertexColour({}, frame.alpha, {});
    for (const auto& picture : drawing.pictures) {
        layer.layOut(*picture, colour, corners);
        if (runs.empty() || runs.back().texture != picture->texture())
            runs.push_back({picture->texture(), 0, {}});
        ++runs.back().pictures;
    }
}

void FigureBody::addGlow(VideoSprite* glow, const readyFrame& frame, const Skeleton::Drawing& drawing) {
    const auto layer = engine::adopt(new Layer(frame, drawing));
    const Size& size = layer->getContentSize();
    glow->setOriginPosition({size.width / 2, size.height / 2});
    layer->addChild(glow);
    runs.push_back({{}, 0, layer});
}

bool FigureBody::isOnPicture(const Point& point) const {
    for (size_t i = 0; i < corners.size(); i += 4) {
        const auto [left, right] =
            std::minmax({corners[i].x, corners[i + 1].x, corners[i + 2].x, corners[i + 3].x});
        const auto [bottom, top] =
            std::minmax({corners[i].y, corners[i + 1].y, corners[i + 2].y, corners[i + 3].y});
        if (Rect(left, bottom, right - left, top - bottom).contains(point)) return true;
    }
    return false;
}

void FigureBody::draw() {
    const Vertex* next = corners.data();
    for (const Run& run : runs) {
        if (run.glow) {
            run.glow->visit();
            continue;
        }
        engine::drawQuads(next, run.pictures, {run.texture->glName(), {}});
        next += run.pictures * 4;
    }
}
