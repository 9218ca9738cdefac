#include "swf/character.h"

#include <algorithm>

namespace swf {

intrusive_ptr<Character> BitmapDefinition::createInstance() { return nullptr; }
intrusive_ptr<Character> ShapeDefinition::createInstance() { return engine::adopt(new ShapeInstance(this)); }
intrusive_ptr<Character> SpriteDefinition::createInstance() {
    return engine::adopt(new SpriteInstance(this));
}
intrusive_ptr<Character> ButtonDefinition::createInstance() {
    return engine::adopt(new ButtonInstance(this));
}

int SpriteDefinition::findLabel(const std::string& label) const {
    const auto it = std::find_if(marks.begin(), marks.end(), [&](auto& mark) { return mark.first == label; });
    return it == marks.end() ? -1 : it->second;
}

void ShapeDefinition::draw(const View& view) const {
    RenderHandler& handler = view.handler;
    const Matrix toTwips = Matrix::scaling(unit, unit);
    handler.setMatrix(view.matrix * toTwips);
    handler.setColorTransform(view.colour);
    handler.setBlendMode(view.blendMode);

    for (const auto& mesh : parts) {
        const int vertices = int(mesh.coordinates.size() / 2);
        if (mesh.kind == Mesh::Lines) {
            const Line& line = lineStyles[mesh.style];
            handler.lineColor(line.colour);
            handler.lineWidth(line.width / unit);
            handler.drawLineStrip(mesh.coordinates.data(), vertices);
            continue;
        }
        const Fill& fill = fillStyles[mesh.style];
        if (Bitmap* bitmap = fill.bitmap()) {
            handler.fillBitmap(bitmap, fill.matrix * toTwips);
        } else {
            handler.fillColor(fill.colour);
        }
        handler.drawTriangles(mesh.coordinates.data(), vertices);
    }
}

Box Character::bounds() const {
    Box box = localBounds().value_or(Box{});
    for (const Character* character = this; character; character = character->holder) {
        box = character->matrix.apply(box);
    }
    return box;
}

std::optional<Box> Character::addTo(const std::optional<Box>& box) const {
    const auto local = localBounds();
    if (!local) return box;
    const Box placed = matrix.apply(*local);
    return box ? box->united(placed) : placed;
}

void Character::change(const Placement& placement) {
    if (placement.sets & Placement::SetsName) name = placement.name;
    if (placement.sets & Placement::SetsMatrix) matrix = placement.matrix;
    if (placement.sets & Placement::SetsColour) colour = placement.colour;
    if (placement.sets & Placement::SetsClipDepth) clipDepth = placement.clipDepth;
    if (placement.sets & Placement::SetsBlendMode) blendMode = placement.blendMode;
}

void Character::standLike(const Character& other) {
    name = other.name;
    matrix = other.matrix;
    colour = other.colour;
    clipDepth = other.clipDepth;
    blendMode = other.blendMode;
}

void Character::display(const View& outer) const {
    const int blend = blendMode > 1 ? blendMode : outer.blendMode;
    draw({outer.handler, outer.matrix * matrix, outer.colour * colour, blend, outer.insideMask});
}

std::optional<Box> ShapeInstance::localBounds() const {
    return static_cast<ShapeDefinition*>(definition())->bounds();
}

void ShapeInstance::draw(const View& view) const { static_cast<ShapeDefinition*>(definition())->draw(view); }

ButtonInstance::ButtonInstance(ButtonDefinition* definition) : Character(definition) {
    for (const auto& record : definition->records()) {
        const auto character = record.definition->createInstance();
        if (!character) continue;
        character->depth = record.depth;
        character->matrix = record.matrix;
        character->colour = record.colour;
        character->blendMode = record.blendMode;
        character->holder = this;
        parts.push_back({&record, character});
    }
}

ButtonInstance::~ButtonInstance() {
    for (auto& record : parts) record.character->holder = nullptr;
}

bool ButtonInstance::isShown(const Record& record) const {
    return shown == Up ? record.source->up : shown == Down ? record.source->down : record.source->over;
}

std::optional<Box> ButtonInstance::localBounds() const {
    std::optional<Box> box;
    for (const auto& record : parts) {
        if (isShown(record)) box = record.character->addTo(box);
    }
    return box;
}

void ButtonInstance::advance(bool loop) {
    for (auto& record : parts) {
        if (isShown(record)) record.character->advance(loop);
    }
}

void ButtonInstance::draw(const View& view) const {
    for (const auto& record : parts) {
        if (isShown(record)) record.character->display(view);
    }
}

}  // namespace swf
