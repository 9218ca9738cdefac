#include "swf/timeline_reader.h"

#include <algorithm>

namespace swf {

namespace {

// Sprites in sprites multiply: a small file could ask for more characters than there is memory.
constexpr int MostCharacters = 10'000;
constexpr int MostLevels = 64;

void skipFilters(Reader& reader) {
    enum { DropShadow, Blur, Glow, Bevel, GradientGlow, Convolution, ColorMatrix, GradientBevel };
    for (int left = reader.u8(); left > 0; --left) {
        switch (reader.u8()) {
            case DropShadow: reader.skip(23); break;
            case Blur: reader.skip(9); break;
            case Glow: reader.skip(15); break;
            case Bevel: reader.skip(27); break;
            case GradientGlow:
            case GradientBevel: reader.skip(reader.u8() * 5 + 19); break;
            case Convolution: {
                const int columns = reader.u8(), rows = reader.u8();
                reader.skip(columns * rows * 4 + 13);
                break;
            }
            case ColorMatrix: reader.skip(80); break;
            default: throw FormatError("unknown filter");
        }
    }
}

}  // namespace

TagHeader TagHeader::read(Reader& reader) {
    const int code = reader.u16(), shortLength = code & 63;
    const size_t length = shortLength == 63 ? reader.u32() : shortLength;
    return {Tag(code >> 6), reader.part(length)};
}

TimelineReader::TimelineReader(Inventory& inventory)
    : inventory(inventory), sprite(engine::adopt(new SpriteDefinition)) {}

void TimelineReader::readTag(Tag tag, Reader& reader) {
    switch (tag) {
        case Tag::Place: return place(reader);
        case Tag::Place2: return place2(reader, false);
        case Tag::Place3: return place2(reader, true);
        case Tag::Remove: reader.u16(); return remove(reader.u16());
        case Tag::Remove2: return remove(reader.u16());
        case Tag::ShowFrame: return finishFrame();
        case Tag::FrameLabel:
            sprite->marks.emplace_back(reader.text(), int(sprite->frames.size()));
            inventory.charge(sizeof(sprite->marks.back()) + sprite->marks.back().first.size());
            return;
        default: return;
    }
}

intrusive_ptr<SpriteDefinition> TimelineReader::finish() {
    if (sprite->frames.empty()) finishFrame();
    return std::move(sprite);
}

void TimelineReader::place(Reader& reader) {
    Placement placement;
    placement.kind = Placement::Place;
    placement.definition = inventory.find(reader.u16());
    placement.depth = reader.u16();
    placement.matrix = reader.matrix();
    if (reader.left() > 0) placement.colour = reader.colorTransform(false);
    add(std::move(placement));
}

void TimelineReader::place2(Reader& reader, bool extended) {
    enum { Moves = 1, HasCharacter = 2, HasRatio = 16, HasFilters = 0x100, HasClassName = 0x800 };
    const int flags = extended ? reader.u16() : reader.u8();
    const bool moves = flags & Moves, hasCharacter = flags & HasCharacter;
    Placement placement;
    placement.kind = !moves ? Placement::Place : hasCharacter ? Placement::Replace : Placement::Change;
    if (moves) placement.sets = flags;
    placement.depth = reader.u16();
    if (flags & HasClassName) reader.text();
    if (hasCharacter) placement.definition = inventory.find(reader.u16());
    if (flags & Placement::SetsMatrix) placement.matrix = reader.matrix();
    if (flags & Placement::SetsColour) placement.colour = reader.colorTransform(true);
    if (flags & HasRatio) reader.u16();
    if (flags & Placement::SetsName) placement.name = reader.text();
    if (flags & Placement::SetsClipDepth) placement.clipDepth = reader.u16();
    if (flags & HasFilters) skipFilters(reader);
    if (flags & Placement::SetsBlendMode) placement.blendMode = reader.u8();
    if (moves || hasCharacter) add(std::move(placement));
}

void TimelineReader::remove(int depth) {
    Placement placement;
    placement.depth = depth;
    add(std::move(placement));
}

void TimelineReader::add(Placement placement) {
    inventory.charge(sizeof(Placement) + placement.name.size());
    if (placement.kind != Placement::Change) {
        int& here = weights[placement.depth];
        weight -= here;
        here = placement.definition ? placement.definition->weight : 0;
        weight += here;
        sprite->weight = std::max(sprite->weight, weight);
        if (placement.definition) sprite->levels = std::max(sprite->levels, placement.definition->levels + 1);
        if (sprite->weight > MostCharacters || sprite->levels > MostLevels)
            throw FormatError("too many characters");
    }
    frame.push_back(std::move(placement));
}

void TimelineReader::finishFrame() {
    inventory.charge(sizeof(frame));
    sprite->frames.push_back(std::exchange(frame, {}));
}

intrusive_ptr<ButtonDefinition> ButtonReader::read(Reader& reader, Inventory& inventory, bool extended) {
    if (extended) reader.skip(3);  // menu behaviour, place of the scripts
    const auto button = engine::adopt(new ButtonDefinition);
    while (const int flags = reader.u8()) {
        ButtonDefinition::Record record;
        record.up = flags & 1;
        record.over = flags & 2;
        record.down = flags & 4;
        record.definition = inventory.find(reader.u16());
        record.depth = reader.u16();
        record.matrix = reader.matrix();
        if (extended) record.colour = reader.colorTransform(true);
        if (extended && flags & 16) skipFilters(reader);
        if (extended && flags & 32) record.blendMode = reader.u8();
        if (!record.definition || !(record.up || record.over || record.down)) continue;

        inventory.charge(sizeof(record));
        button->weight += record.definition->weight;
        button->levels = std::max(button->levels, record.definition->levels + 1);
        if (button->weight > MostCharacters || button->levels > MostLevels)
            throw FormatError("too many characters");
        button->parts.push_back(std::move(record));
    }
    std::stable_sort(button->parts.begin(), button->parts.end(),
                     [](const auto& a, const auto& b) { return a.depth < b.depth; });
    return button;
}

}  // namespace swf
