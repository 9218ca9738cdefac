#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/object.h"
#include "swf/geometry.h"
#include "swf/render_handler.h"

namespace swf {

using engine::intrusive_ptr;

class Character;
struct View;

/// Something that a movie file defines once and places many times. Doesn't change after parsing.
class Definition : public engine::Object {
public:
    virtual intrusive_ptr<Character> createInstance() = 0;

    /// How many characters one instance brings along at most, itself included, and how deep they are nested.
    int weight = 1, levels = 1;
};

/// A picture of the movie. It can't be placed, only fill shapes.
class BitmapDefinition : public Definition {
public:
    explicit BitmapDefinition(intrusive_ptr<Bitmap> bitmap) : picture(std::move(bitmap)) {}
    intrusive_ptr<Character> createInstance() override;
    /// Null when the picture couldn't be decoded.
    Bitmap* bitmap() const { return picture.get(); }

private:
    intrusive_ptr<Bitmap> picture;
};

/// A fill style. Gradients are bitmaps without a bitmap character.
struct Fill {
    engine::Rgba colour;
    /// What the file fills with; null for other fills.
    intrusive_ptr<BitmapDefinition> bitmapCharacter;
    intrusive_ptr<Bitmap> gradient;
    /// From the shape's twips to the bitmap's pixels.
    Matrix matrix;

    Bitmap* bitmap() const { return bitmapCharacter ? bitmapCharacter->bitmap() : gradient.get(); }
};

struct Line {
    engine::Rgba colour;
    /// In twips.
    float width = 0;
};

/// Coordinates that are drawn in one style, in the shape's own unit.
struct Mesh {
    enum Kind { Triangles, Lines } kind = Triangles;
    int style = 0;
    std::vector<int16_t> coordinates;
};

class ShapeDefinition : public Definition {
public:
    intrusive_ptr<Character> createInstance() override;
    void draw(const View& view) const;

    const Box& bounds() const { return box; }
    const std::vector<Fill>& fills() const { return fillStyles; }

private:
    friend class ShapeReader;
    Box box;
    std::vector<Fill> fillStyles;
    std::vector<Line> lineStyles;
    /// In drawing order; triangulated when the file was read.
    std::vector<Mesh> parts;
    /// Twips for each step of the meshes' coordinates: large shapes don't fit 16 bits.
    float unit = 1;
};

/// One step of a timeline: places, changes or removes what stands at a depth.
struct Placement {
    enum Kind { Place, Change, Replace, Remove } kind = Remove;
    int depth = 0;
    intrusive_ptr<Definition> definition;
    std::string name;
    Matrix matrix;
    ColorTransform colour;
    int clipDepth = 0, blendMode = 0;
    /// What this step sets; the rest stays as it was.
    enum { SetsMatrix = 4, SetsColour = 8, SetsName = 32, SetsClipDepth = 64, SetsBlendMode = 512 };
    int sets = ~0;
};

class SpriteDefinition : public Definition {
public:
    intrusive_ptr<Character> createInstance() override;

    /// At least 1.
    int frameCount() const { return int(frames.size()); }
    /// In the file's order: text and frame.
    const std::vector<std::pair<std::string, int>>& labels() const { return marks; }
    /// -1 when there is no such label.
    int findLabel(const std::string& label) const;

private:
    friend class TimelineReader;
    friend class SpriteInstance;
    std::vector<std::vector<Placement>> frames;
    std::vector<std::pair<std::string, int>> marks;
};

class ButtonDefinition : public Definition {
public:
    struct Record {
        bool up = false, over = false, down = false;
        intrusive_ptr<Definition> definition;
        int depth = 0, blendMode = 0;
        Matrix matrix;
        ColorTransform colour;
    };

    intrusive_ptr<Character> createInstance() override;
    /// By depth. Records that only take the mouse are left out.
    const std::vector<Record>& records() const { return parts; }

private:
    friend class ButtonReader;
    std::vector<Record> parts;
};

}  // namespace swf
