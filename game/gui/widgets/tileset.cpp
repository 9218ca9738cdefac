/*
 * Turns up to nine atlas pictures into one list of quads that covers a rectangle. Setters that
 * change the look only mark the skin as outdated, and the next visible visit() calls build(). That
 * lays out corners, edges and body through fill(), which has place() cut each copy to its area and
 * append four vertices. Borders and content size are in points; build() and fill() work in texture
 * pixels, and place() converts back to points at its end.
 */
#include "game/gui/widgets/tileset.h"

#include <algorithm>

#include "game/core/image.h"

using engine::AtlasFrame;
using engine::Rect;
using engine::Size;

namespace {

/// In texture pixels. A tile of up to this length is stretched along it, a longer one repeated.
constexpr float LongestStretched = 10;

// Indexed by Tile, whose values start at 1, so the first entry only fills the gap. The order must
// follow the enum.
const char* const Suffixes[] = {"", "BL", "B", "BR", "L", "C", "R", "TL", "T", "TR"};

}  // namespace

const std::string Tileset::ATLAS1 = "static/data/atlas_gui.png";
const std::string Tileset::ATLAS2 = "static/data/atlas_gui2.png";
const std::string Tileset::ATLAS_IPAD1 = "static/data/atlas_gui_comp.pvr.ccz";

Tileset* Tileset::tileset(int id) { return engine::create<Tileset>(id, ATLAS1); }

Tileset* Tileset::tilesetWithTile(int id, int tile, const std::string& frame) {
    Tileset* const skin = tileset(id);
    skin->setTile(tile, frame);
    return skin;
}

Tileset* Tileset::tilesetWithBody(int id, const std::string& frame) {
    return tilesetWithTile(id, Body, frame);
}

// Uses the top slots only, so the pictures keep to the upper edge and the rest of the area stays
// empty. A row, by contrast, uses the middle slots and fills the whole height.
Tileset* Tileset::tilesetWithTitle(int id, const std::string& left, const std::string& middle,
                                   const std::string& right) {
    return tilesetWithTiles(id, {{TopLeft, left}, {Top, middle}, {TopRight, right}});
}

Tileset* Tileset::tilesetWithRow(int id, const std::string& left, const std::string& middle,
                                 const std::string& right) {
    return tilesetWithTiles(id, {{Left, left}, {Body, middle}, {Right, right}});
}

Tileset* Tileset::tilesetWithColumn(int id, const std::string& bottom, const std::string& middle,
                                    const std::string& top) {
    return tilesetWithTiles(id, {{Bottom, bottom}, {Body, middle}, {Top, top}});
}

// Measuring waits until all tiles are set, as borders depend on several of them. The pairs refer
// to the callers' strings, which live until the call returns.
Tileset* Tileset::tilesetWithTiles(int id, std::initializer_list<std::pair<Tile, const std::string&>> tiles) {
    Tileset* const skin = tileset(id);
    for (const auto& [tile, frame] : tiles) skin->setTile(tile, frame, false);
    skin->refreshTileset();
    return skin;
}

Tileset* Tileset::tilesetWithPattern(int id, const std::string& pattern, const std::string& atlas) {
    Tileset* const skin = engine::create<Tileset>(id, atlas);
    for (int tile = BottomLeft; tile <= TopRight; ++tile) {
        skin->setTile(tile, pattern + Suffixes[tile] + ".png", false);
    }
    skin->refreshTileset();
    return skin;
}

// The texture is chosen once, here. Tiles from another atlas can be set and count in the measures,
// but fill() leaves them out.
Tileset::Tileset(int id, const std::string& atlas) : id(id), texture(Image::getTexture(atlas)) {}

Tileset::~Tileset() = default;

void Tileset::setTile(int tile, const std::string& frameName, bool refresh) {
    // Keeps the index inside the array; slot 0 is not used.
    if (tile < BottomLeft || tile > TopRight) return;
    AtlasFrame* const frame = Image::getSpriteFrame(frameName);
    tiles[tile] = frame;
    // One flag serves the whole skin and the last picture found decides it, so the tiles of a skin
    // should share one density. A missing picture leaves it as it was.
    if (frame && Image::m_retina) retina = frame->isRetina();
    if (refresh) refreshTileset();
}

// Sizes are known at once, for callers that ask for borders, while the vertices wait for the next
// visit().
void Tileset::refreshTileset() {
    measure();
    outdated = true;
}

Size Tileset::tileSize(int tile) const { return tiles[tile] ? tiles[tile]->originalSize() : Size(); }

void Tileset::measure() {
    if (!texture) return;
    // A border is as wide as its edge tile. Without one, the wider of the two corners counts.
    const auto wider = [this](Tile edge, Tile corner, Tile otherCorner) {
        const float own = tileSize(edge).width;
        return int(own >= 1 ? own : std::max(tileSize(corner).width, tileSize(otherCorner).width));
    };
    const auto higher = [this](Tile edge, Tile corner, Tile otherCorner) {
        const float own = tileSize(edge).height;
        return int(own >= 1 ? own : std::max(tileSize(corner).height, tileSize(otherCorner).height));
    };
    left = wider(Left, BottomLeft, TopLeft);
    right = wider(Right, BottomRight, TopRight);
    bottom = higher(Bottom, BottomLeft, BottomRight);
    top = higher(Top, TopLeft, TopRight);
    width = left + right + int(tileSize(Body).width);
    height = bottom + top + int(tileSize(Body).height);
    if (!retina) return;
    // Halved after adding up, in whole numbers: borders of 25 and 25 pixels round a body of 10
    // give a width of 30, but a left and right of 12 each.
    for (int* const value : {&left, &right, &bottom, &top, &width, &height}) *value /= 2;
}

void Tileset::setContentSize(const Size& size) {
    // An equal size returns early and spares the rebuild.
    if (size == getContentSize()) return;
    Node::setContentSize(size);
    outdated = true;
}

void Tileset::setOuter(bool value) {
    outer = value;
    outdated = true;
}

void Tileset::setOpacity(int value) {
    opacity = std::clamp(value, 0, 255);
    outdated = true;
}

void Tileset::setColor(const engine::Rgb& value) {
    color = value;
    outdated = true;
}

void Tileset::setBlend(const engine::BlendFunc& value) {
    blending = value;
    outdated = true;
}

void Tileset::setClipRect(const Rect& rect) {
    clipRect = rect;
    outdated = true;
}

void Tileset::unsetClipRect() {
    clipRect.reset();
    outdated = true;
}

/// All in texture pixels, from the skin's bottom left.
void Tileset::build() {
    // Cleared before the texture is tested, so a skin without a texture has nothing to draw.
    vertices.clear();
    if (!texture) return;
    const float density = retina ? Image::m_retinaPixelScale : 1;
    // The content size is that of the widget. An outer skin adds its borders: 100 points between
    // borders of 12 make 124.
    const float wholeWidth = (getContentSize().width + (outer ? left + right : 0)) * density;
    const float wholeHeight = (getContentSize().height + (outer ? bottom + top : 0)) * density;

    // What lies between the corners, and then between the edges.
    float fromLeft = 0, fromRight = 0, fromBottom = 0, fromTop = 0;
    // Each corner notes how much room it takes from both of its sides. Where two corners share a
    // side, the later in this list counts: a BottomLeft 12 wide and a TopLeft 16 wide leave
    // fromLeft at 16.
    for (const Tile corner : {BottomLeft, BottomRight, TopLeft, TopRight}) {
        if (!tiles[corner]) continue;
        const bool isLeft = corner == BottomLeft || corner == TopLeft;
        const bool isBottom = corner == BottomLeft || corner == BottomRight;
        const auto [tileWidth, tileHeight] = tileSize(corner);
        (isLeft ? fromLeft : fromRight) = tileWidth;
        (isBottom ? fromBottom : fromTop) = tileHeight;
        fill(corner, {isLeft ? 0 : wholeWidth - tileWidth, isBottom ? 0 : wholeHeight - tileHeight, tileWidth,
                      tileHeight});
    }
    // Edges run between the corners. Where there are none the insets are zero, and the edge takes
    // the full length.
    const float middleWidth = wholeWidth - fromLeft - fromRight;
    const float middleHeight = wholeHeight - fromBottom - fromTop;
    const Size bottomEdge = tileSize(Bottom), topEdge = tileSize(Top);
    const Size leftEdge = tileSize(Left), rightEdge = tileSize(Right);
    fill(Bottom, {fromLeft, 0, middleWidth, bottomEdge.height});
    fill(Top, {fromLeft, wholeHeight - topEdge.height, middleWidth, topEdge.height});
    fill(Left, {0, fromBottom, leftEdge.width, middleHeight});
    fill(Right, {wholeWidth - rightEdge.width, fromBottom, rightEdge.width, middleHeight});

    // The body reaches up to the edges, which may be thinner than the corners. Where an edge is
    // missing, the corner's inset stays in force.
    if (tiles[Left]) fromLeft = leftEdge.width;
    if (tiles[Right]) fromRight = rightEdge.width;
    if (tiles[Bottom]) fromBottom = bottomEdge.height;
    if (tiles[Top]) fromTop = topEdge.height;
    fill(Body, {fromLeft, fromBottom, wholeWidth - fromLeft - fromRight, wholeHeight - fromBottom - fromTop});
}

void Tileset::fill(Tile tile, const Rect& area) {
    const AtlasFrame* const frame = tiles[tile].get();
    // All quads go out in one call with one texture, so a picture from elsewhere cannot be drawn
    // here.
    if (!frame || frame->texture() != texture) return;
    const auto [tileWidth, tileHeight] = frame->originalSize();
    // A step as long as the area gives a single stretched copy. A tile 24 wide in an area of 60 is
    // repeated at 0, 24 and 48, and the last copy is cut to 12. An area without width or height
    // never reaches place().
    const float stepX = tileWidth > LongestStretched ? tileWidth : area.size.width;
    const float stepY = tileHeight > LongestStretched ? tileHeight : area.size.height;
    // The last row of a body is squeezed, so that a low skin still shows all of its shades. All else ends
    // with the upper part of its tile, which is drawn to meet the corner.
    const bool squeezed = tile == Body && tileWidth > LongestStretched;
    for (float y = area.bottom(); y < area.top(); y += stepY) {
        const float height = std::min(stepY, area.top() - y);
        const Rect row(area.left(), y, area.size.width, height);
        for (float x = area.left(); x < area.right(); x += stepX) {
            // A tile 20 high in an area of 50 gives rows at 0, 20 and 40. The last row is 10 high:
            // its tile is placed from 30 to 50, and place() cuts off the lower half.
            place(*frame, squeezed ? Rect(x, y, stepX, height) : Rect(x, row.top() - stepY, stepX, stepY),
                  row);
        }
    }
}

/// One tile, as far as it lies inside an area. What the atlas trimmed from its picture stays clear.
void Tileset::place(const AtlasFrame& frame, const Rect& at, const Rect& area) {
    const Rect& source = frame.rect();  // counts rows from the top
    const auto [offsetX, offsetY] = frame.offset();
    // Picture pixels for each drawn pixel: a picture 10 wide stretched over 40 gives 0.25. The
    // trimmed offsets and sizes are divided by it, so they stretch along with the tile.
    const float columns = frame.originalSize().width / at.size.width;
    const float rows = frame.originalSize().height / at.size.height;
    const Rect drawn(at.left() + offsetX / columns, at.top() - (offsetY + source.size.height) / rows,
                     source.size.width / columns, source.size.height / rows);

    const float density = retina ? Image::m_retinaPixelScale : 1;
    Rect shown = intersection(drawn, area);
    // The clip rectangle is in points and must be scaled before it can meet the area, which is in
    // pixels.
    if (clipRect) {
        shown = intersection(shown, {clipRect->left() * density, clipRect->bottom() * density,
                                     clipRect->size.width * density, clipRect->size.height * density});
    }
    if (shown.size.width <= 0 || shown.size.height <= 0) return;

    // Picture rows count downwards and drawn ones upwards. With source rows 100 to 120 drawn from
    // 0 to 20, showing only 15 to 20 starts at row 120 - 20 = 100 and takes five rows, the upper
    // ones.
    const Rect part = texture->coordinatesOf({source.left() + (shown.left() - drawn.left()) * columns,
                                              source.top() - (shown.top() - drawn.bottom()) * rows,
                                              shown.size.width * columns, shown.size.height * rows});
    const float left = shown.left() / density, right = shown.right() / density;
    const float bottom = shown.bottom() / density, top = shown.top() / density;
    const engine::Rgba colour = engine::vertexColour(color, opacity, blending);
    // The lower vertices take part.top(), the larger row, for the same reason. Each quad must add
    // exactly four vertices, as visit() divides their number by four.
    vertices.insert(vertices.end(), {{left, bottom, colour, part.left(), part.top()},
                                     {right, bottom, colour, part.right(), part.top()},
                                     {left, top, colour, part.left(), part.bottom()},
                                     {right, top, colour, part.right(), part.bottom()}});
}

void Tileset::visit() {
    if (!getIsVisible()) return;
    // The flag is cleared as it is read, so an unchanged skin reuses its vertices. A hidden one
    // keeps the flag until it is seen again.
    if (std::exchange(outdated, false)) build();
    // Also covers a missing texture, which is dereferenced below.
    if (vertices.empty()) return;
    const engine::Space inner(getPosition());
    engine::drawQuads(vertices.data(), int(vertices.size()) / 4, {texture->glName(), blending});
}
