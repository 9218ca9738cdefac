/*
 * Turns a shape record into fills, lines and meshes with 16-bit coordinates. Edges gather in
 * paths, one for each run with the same styles; finishLayer() turns the paths into parts, and
 * fitMeshes() at the end scales all parts alike. New styles in mid-shape close the layer so far,
 * and firstFill and firstLine then lead from the file's numbers, which start again at 1, to places
 * in the shape's lists. Styles, paths, vertices and gradient pixels are charged to the inventory
 * before they are stored.
 */
#include "swf/shape_reader.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "swf/player.h"

namespace swf {

namespace {

// Farther out than any stage; sums of coordinates stay within 32 bits.
constexpr int Horizon = 1 << 26;

// How far a flattened curve may run beside the true one, in twips.
constexpr double Tolerance = 2;
// Reached at a bend of 2048 twips, as sqrt(2048 / 2) = 32. Curves that bend more get no more
// pieces and may stray beyond Tolerance.
constexpr int MostPieces = 32;

struct GradientStop {
    int ratio;
    engine::Rgba colour;
};

// Needs at least one stop, in rising order. Before the first and after the last stop their own
// colours hold.
engine::Rgba colourAt(const std::vector<GradientStop>& stops, int ratio) {
    const auto after =
        std::find_if(stops.begin(), stops.end(), [&](auto& stop) { return stop.ratio > ratio; });
    if (after == stops.begin()) return after->colour;
    const auto before = after - 1;
    if (after == stops.end()) return before->colour;

    // The divisor is at least 1, since before lies at or below ratio and after above it. For stops
    // at 0 and 200 and ratio 50 the share is 0.25, so a channel from 100 to 200 gives 125.
    const float share = float(ratio - before->ratio) / (after->ratio - before->ratio);
    const auto mix = [share](int from, int to) { return uint8_t(from + (to - from) * share); };
    const auto &a = before->colour, &b = after->colour;
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

/// The gradient as a picture: a row from left to right, or a disc.
intrusive_ptr<Bitmap> paintGradient(const std::vector<GradientStop>& stops, int width, int height,
                                    bool radial) {
    std::vector<uint8_t> pixels;
    pixels.reserve(width * height * 4);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Both run from -1 to 1 across the picture. max() keeps a single row from dividing by
            // zero; width must be above 1.
            const double right = 2.0 * x / (width - 1) - 1, down = 2.0 * y / std::max(1, height - 1) - 1;
            const double place = radial ? std::hypot(right, down) : (right + 1) / 2;
            // The corners of a disc lie 1.41 from the middle; min() gives them the colour at the
            // rim.
            const auto colour = colourAt(stops, int(std::min(place, 1.0) * 255));
            // Colours are stored multiplied by their alpha: 200 at alpha 128 becomes 100.
            for (int channel : {colour.r, colour.g, colour.b}) pixels.push_back(channel * colour.a / 255);
            pixels.push_back(colour.a);
        }
    }
    const auto picture = engine::adopt(new engine::Picture);
    picture->initWithImageData(pixels.data(), int(pixels.size()), engine::Picture::Format::Raw, width,
                               height);
    return createBitmap(picture.get());
}

/// Joins runs that continue each other to closed outlines. Empties the runs.
std::vector<Outline> join(std::vector<Outline>& runs) {
    const auto place = [](const Vertex& vertex) { return std::pair(vertex.x, vertex.y); };
    // Finds runs by their first point. Used runs are emptied but stay in the vector, so these
    // indices remain valid. No run may be empty on entry.
    std::map<std::pair<int, int>, std::vector<size_t>> starts;
    for (size_t i = 0; i < runs.size(); ++i) starts[place(runs[i].front())].push_back(i);

    std::vector<Outline> outlines;
    for (auto& run : runs) {
        if (run.empty()) continue;
        Outline outline = std::exchange(run, {});
        // Each round uses up one run, so this ends. (0,0)-(9,0), (9,0)-(9,9) and (9,9)-(0,0)
        // become one outline of four points, the first repeated at the end.
        while (outline.back() != outline.front()) {
            auto& next = starts[place(outline.back())];
            while (!next.empty() && runs[next.back()].empty()) next.pop_back();
            // Nothing continues here; the outline stays open and is kept as it is.
            if (next.empty()) break;
            const Outline continued = std::exchange(runs[next.back()], {});
            // The first point of the continuation is the last one of the outline, so it is left
            // out.
            outline.insert(outline.end(), continued.begin() + 1, continued.end());
        }
        // Two points enclose no area.
        if (outline.size() > 2) outlines.push_back(std::move(outline));
    }
    return outlines;
}

}  // namespace

ShapeReader::ShapeReader(Reader& reader, Inventory& inventory, int version)
    : reader(reader), inventory(inventory), version(version), hasAlpha(version >= 3) {}

intrusive_ptr<ShapeDefinition> ShapeReader::read() {
    shape = engine::adopt(new ShapeDefinition);
    shape->box = reader.box();
    if (version == 4) {
        reader.box();  // the same without the width of lines
        nonZero = reader.u8() & 4;
    }
    readStyles();
    readEdges();
    // No new styles follow the last layer to close it.
    finishLayer();
    fitMeshes();
    // A member isn't moved by a plain return; the reader would keep a reference.
    return std::move(shape);
}

void ShapeReader::readStyles() {
    // New styles go behind the earlier ones, whose indices the finished parts still use.
    firstFill = shape->fillStyles.size();
    firstLine = shape->lineStyles.size();
    const auto count = [this] {
        const int small = reader.u8();
        // From version 2 on, 255 announces a 16-bit count; in version 1 it is the count itself.
        return small == 255 && version >= 2 ? reader.u16() : small;
    };
    for (int i = count(); i > 0; --i) {
        inventory.charge(sizeof(Fill));
        shape->fillStyles.push_back(readFill());
    }
    for (int i = count(); i > 0; --i) {
        inventory.charge(sizeof(Line));
        shape->lineStyles.push_back(readLine());
    }
    fillBits = reader.bits(4);
    lineBits = reader.bits(4);
}

Fill ShapeReader::readFill() {
    const int type = reader.u8();
    Fill fill;
    if (type == 0) {
        fill.colour = reader.colour(hasAlpha);
    } else if (type >= 0x10 && type <= 0x13) {
        readGradient(fill, type);
    } else if (type >= 0x40 && type <= 0x43) {
        fill.colour = {0, 0, 0, 0};  // a missing picture shows nothing
        // A character that isn't a bitmap becomes null in the cast.
        fill.bitmapCharacter = dynamic_cast<BitmapDefinition*>(inventory.find(reader.u16()));
        // The file leads from the picture to the shape; drawing needs the way back.
        fill.matrix = reader.matrix().inverse();
    } else {
        throw FormatError("unknown fill style");
    }
    return fill;
}

void ShapeReader::readGradient(Fill& fill, int type) {
    const Matrix toShape = reader.matrix();
    std::vector<GradientStop> stops(reader.u8() & 15);
    for (auto& stop : stops) {
        stop.ratio = reader.u8();
        stop.colour = reader.colour(hasAlpha);
    }
    if (type == 0x13) reader.u16();  // the focus stays in the middle
    // colourAt() and front() need a stop.
    if (stops.empty()) stops.push_back({0, {0, 0, 0, 0}});
    // readLine() takes just the colour of a fill, so a line with a gradient gets that of the first
    // stop.
    fill.colour = stops.front().colour;

    const bool radial = type != 0x10;
    const int width = radial ? 64 : 256, height = radial ? 64 : 1;
    inventory.chargePixels(width * height * 4);
    fill.gradient = paintGradient(stops, width, height, radial);

    // In the file a gradient measures 32768 twips and has its origin in the middle.
    constexpr float Side = 32768;
    // The inverse leads from the shape to the gradient's square, the left factor from there to
    // pixels. For a disc, -16384 * 64 / 32768 + 32 = 0 and 16384 gives 64.
    fill.matrix = Matrix{width / Side, 0, 0, height / Side, width / 2.0f, height / 2.0f} * toShape.inverse();
}

Line ShapeReader::readLine() {
    Line line;
    line.width = reader.u16();
    if (version < 4) {
        line.colour = reader.colour(hasAlpha);
        return line;
    }
    const int joints = reader.u8();
    reader.u8();
    constexpr int Mitred = 2;
    // Mitred joints carry two more bytes, which must be passed to reach the colour.
    if ((joints >> 4 & 3) == Mitred) reader.u16();
    line.colour = joints & 8 ? readFill().colour : reader.colour(true);
    return line;
}

void ShapeReader::readEdges() {
    // lineTo() adds to the last path, so there must be one before the first edge.
    startPath();
    while (true) {
        if (reader.flag()) {
            readEdge();
            continue;
        }
        // Five zero bits end the shape.
        const int flags = reader.bits(5);
        if (flags == 0) return;
        readStyleChange(flags);
    }
}

void ShapeReader::readStyleChange(int flags) {
    enum { Moves = 1, SetsLeftFill = 2, SetsRightFill = 4, SetsLine = 8, HasNewStyles = 16 };
    if (flags & Moves) {
        const int size = reader.bits(5);
        const int x = reader.signedBits(size), y = reader.signedBits(size);
        // Moves count from the origin, edges from the pen.
        pen = moved({}, x, y);
    }
    // The numbers stand before the new styles that they belong to.
    if (flags & HasNewStyles) style = {};
    // Numbers that aren't set keep their value. fillBits and lineBits are still those of the
    // earlier styles here, as readStyles() runs later.
    if (flags & SetsLeftFill) style.leftFill = reader.bits(fillBits);
    if (flags & SetsRightFill) style.rightFill = reader.bits(fillBits);
    if (flags & SetsLine) style.line = reader.bits(lineBits);
    if (flags & HasNewStyles) {
        // Must come before readStyles(), which overwrites the firstFill and firstLine that the
        // gathered paths rely on.
        finishLayer();
        readStyles();
    }
    startPath();
}

void ShapeReader::readEdge() {
    const bool straight = reader.flag();
    // Four bits give 0 to 15, so coordinates take 2 to 17 bits.
    const int size = reader.bits(4) + 2;
    if (!straight) {
        const int controlX = reader.signedBits(size), controlY = reader.signedBits(size);
        const Vertex control = moved(pen, controlX, controlY);
        const int endX = reader.signedBits(size), endY = reader.signedBits(size);
        // The end counts from the control point, not from the pen.
        return curveTo(control, moved(control, endX, endY));
    }
    // The second flag is in the file just for edges that aren't slanted. Those store one
    // coordinate; the other stays 0.
    const bool slanted = reader.flag(), vertical = !slanted && reader.flag();
    const int x = vertical ? 0 : reader.signedBits(size);
    const int y = slanted || vertical ? reader.signedBits(size) : 0;
    lineTo(moved(pen, x, y));
}

void ShapeReader::curveTo(Vertex control, Vertex end) {
    // lineTo() moves the pen, so the start is kept apart.
    const Vertex start = pen;
    // The distance between the curve and its chord at the middle. n pieces divide it by n * n:
    // from (0,0) over (100,36) to (200,0) it is 18, and sqrt(18 / 2) = 3 pieces leave 2 twips
    // each.
    const double bend = std::hypot(start.x - 2.0 * control.x + end.x, start.y - 2.0 * control.y + end.y) / 4;
    const int pieces = std::clamp(int(std::ceil(std::sqrt(bend / Tolerance))), 1, MostPieces);
    for (int i = 1; i < pieces; ++i) {
        const double t = double(i) / pieces, a = (1 - t) * (1 - t), b = 2 * t * (1 - t), c = t * t;
        lineTo({int(std::lround(a * start.x + b * control.x + c * end.x)),
                int(std::lround(a * start.y + b * control.y + c * end.y))});
    }
    // The end is passed on unrounded, so that join() finds the next run at exactly this point.
    lineTo(end);
}

void ShapeReader::lineTo(Vertex end) {
    // Drops edges without length, also pieces of a curve that round to the same point.
    if (end == pen) return;
    // The triangles will take about three times as much.
    inventory.charge(sizeof(Vertex) * 4);
    paths.back().vertices.push_back(end);
    pen = end;
}

Vertex ShapeReader::moved(Vertex from, int dx, int dy) const {
    // Added in 64 bits, so that the check sees the true sum.
    const int64_t x = int64_t(from.x) + dx, y = int64_t(from.y) + dy;
    if (std::abs(x) > Horizon || std::abs(y) > Horizon) throw FormatError("shape out of reach");
    return {int(x), int(y)};
}

void ShapeReader::startPath() {
    inventory.charge(sizeof(Path));
    // A number beyond the list becomes 0, none, because finishLayer() makes indices of the numbers
    // unchecked.
    const auto known = [](int number, size_t count) { return size_t(number) <= count ? number : 0; };
    const size_t fills = shape->fillStyles.size() - firstFill, lines = shape->lineStyles.size() - firstLine;
    paths.push_back(
        {known(style.leftFill, fills), known(style.rightFill, fills), known(style.line, lines), {pen}});
}

void ShapeReader::finishLayer() {
    // By fill, each run with the fill on its right.
    std::map<int, std::vector<Outline>> runs;
    for (const auto& path : paths) {
        // The same fill on both sides makes no border.
        if (path.leftFill == path.rightFill || path.vertices.size() < 2) continue;
        if (path.rightFill) runs[path.rightFill].push_back(path.vertices);
        // Reversed, so that the left fill lies on the right as well and the runs can be joined
        // head to tail.
        if (path.leftFill) runs[path.leftFill].emplace_back(path.vertices.rbegin(), path.vertices.rend());
    }
    for (auto& [fill, loose] : runs) {
        // With firstFill 3, fill 2 of this layer is index 4. The map hands the fills over in
        // rising order.
        parts.push_back({Mesh::Triangles, int(firstFill) + fill - 1, triangulate(join(loose), nonZero)});
    }
    // Lines come after the triangles of their layer and so lie on top. Their vertices can be moved
    // out, as the runs hold copies.
    for (auto& path : paths) {
        if (path.line == 0 || path.vertices.size() < 2) continue;
        parts.push_back({Mesh::Lines, int(firstLine) + path.line - 1, std::move(path.vertices)});
    }
    paths.clear();
}

/// Large shapes are stored in steps of several twips.
void ShapeReader::fitMeshes() {
    int extent = 0;
    for (const auto& part : parts) {
        for (const auto& vertex : part.vertices)
            extent = std::max({extent, std::abs(vertex.x), std::abs(vertex.y)});
    }
    // One unit serves all parts, so they still fit together. An extent of 100000 gives 4: 50000 is
    // too large for 16 bits, 25000 isn't.
    int unit = 1;
    while (extent / unit > INT16_MAX) unit *= 2;

    shape->unit = unit;
    for (const auto& part : parts) {
        Mesh mesh{part.kind, part.style, {}};
        mesh.coordinates.reserve(part.vertices.size() * 2);
        for (const auto& vertex : part.vertices) {
            mesh.coordinates.push_back(int16_t(vertex.x / unit));
            mesh.coordinates.push_back(int16_t(vertex.y / unit));
        }
        shape->parts.push_back(std::move(mesh));
    }
}

}  // namespace swf
