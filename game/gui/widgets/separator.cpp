#include "game/gui/widgets/separator.h"

#include "game/gui/widgets/tileset.h"

GUISeparator* GUISeparator::createWithImage(const std::string& image, int length, bool vertical) {
    auto* const separator = createStill<GUISeparator>();
    separator->initWithImage(image, length, vertical);
    return separator;
}

GUISeparator::GUISeparator() : line(addTileset(Tileset::tileset(0))) {}

void GUISeparator::initWithImage(const std::string& image, int newLength, bool isVertical) {
    vertical = isVertical;
    line->setTile(Tileset::Bottom, vertical ? "" : image);
    line->setTile(Tileset::Left, vertical ? image : "");
    setWidthAndHeight(line->getTilesetWidth(), line->getTilesetHeight());
    setSeparatorLength(newLength);
}

void GUISeparator::setSeparatorLength(int value) {
    length = value;
    if (length) vertical ? setHeight(length) : setWidth(length);
}

void GUISeparator::onParentClientSize(int width, int height) {
    if (!length) vertical ? setHeight(height) : setWidth(width);
}

void GUISeparator::setColor(const engine::Rgb& color) { line->setColor(color); }
void GUISeparator::setOpacity(int opacity) { line->setOpacity(opacity); }
