#pragma once

#include <array>
#include <initializer_list>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/sprite.h"

/// A skin for any size, cut from up to nine atlas pictures: corners keep their size, edges and body fill the
/// room between them. Tiles of up to 10 pixels are stretched, larger ones repeated.
class Tileset : public engine::Node {
public:
    enum Tile { BottomLeft = 1, Bottom, BottomRight, Left, Body, Right, TopLeft, Top, TopRight };

    /// The textures of the interface's atlases. A skin draws only pictures of its own one.
    static const std::string ATLAS1, ATLAS2, ATLAS_IPAD1;

    // The id is the skin's among those of its widget.
    static Tileset* tileset(int id);
    static Tileset* tilesetWithTile(int id, int tile, const std::string& frame);
    static Tileset* tilesetWithBody(int id, const std::string& frame);
    static Tileset* tilesetWithTitle(int id, const std::string& left, const std::string& middle,
                                     const std::string& right);
    static Tileset* tilesetWithRow(int id, const std::string& left, const std::string& middle,
                                   const std::string& right);
    static Tileset* tilesetWithColumn(int id, const std::string& bottom, const std::string& middle,
                                      const std::string& top);
    /// All pictures whose names begin so: pattern + "TL" + ".png" is the top left one.
    static Tileset* tilesetWithPattern(int id, const std::string& pattern, const std::string& atlas = ATLAS1);
    Tileset(int id, const std::string& atlas);
    ~Tileset() override;

    int getId() const { return id; }
    /// Before the skin is added to a widget.
    void setId(int value) { id = value; }
    /// An unknown or empty name leaves the tile out.
    void setTile(int tile, const std::string& frame, bool refresh = true);
    void refreshTileset();
    void setContentSize(const engine::Size& size) override;
    /// The skin surrounds its widget instead of filling it.
    void setOuter(bool outer);
    bool getIsOuter() const { return outer; }

    // Borders, and the size of borders and one body tile, in points.
    int getTilesetLeft() const { return left; }
    int getTilesetRight() const { return right; }
    int getTilesetTop() const { return top; }
    int getTilesetBottom() const { return bottom; }
    int getTilesetWidth() const { return width; }
    int getTilesetHeight() const { return height; }

    void setOpacity(int opacity);
    void setColor(const engine::Rgb& color);
    const engine::Rgb& getColor() const { return color; }
    void setBlend(const engine::BlendFunc& blend);
    /// Draws only what lies in this part, in the skin's own points.
    void setClipRect(const engine::Rect& rect);
    void unsetClipRect();

    void visit() override;

private:
    static Tileset* tilesetWithTiles(int id,
                                     std::initializer_list<std::pair<Tile, const std::string&>> tiles);
    engine::Size tileSize(int tile) const;
    void measure();
    void build();
    void fill(Tile tile, const engine::Rect& area);
    void place(const engine::AtlasFrame& frame, const engine::Rect& at, const engine::Rect& area);

    int id;
    engine::intrusive_ptr<engine::Texture> texture;
    std::array<engine::intrusive_ptr<engine::AtlasFrame>, TopRight + 1> tiles;
    int left = 0, top = 0, right = 0, bottom = 0, width = 0, height = 0;
    bool outer = false, retina = false;
    std::optional<engine::Rect> clipRect;
    engine::Rgb color;
    engine::BlendFunc blending;
    int opacity = 255;
    std::vector<engine::Vertex> vertices;
    bool outdated = true;  // built anew when it is next drawn
};
