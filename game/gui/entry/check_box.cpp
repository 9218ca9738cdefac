#include "game/gui/entry/check_box.h"

#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"

static constexpr int CaptionSpace = 5;

GUICheckBox* GUICheckBox::createGuiCheckBox(const std::string& boxPattern, const std::string& mark) {
    return engine::create<GUICheckBox>(boxPattern, mark);
}

GUICheckBox::GUICheckBox(const std::string& boxPattern, const std::string& markPicture)
    : Widget([this] { toggle(); }), box(frame()), mark(GUISprite::spriteWithName(markPicture)) {
    int side = mark->getHeight();
    if (!boxPattern.empty()) {
        side = box->addTileset(Tileset::tilesetWithPattern(0, boxPattern))->getTilesetHeight();
    }
    box->setWidthAndHeight(side, side);
    box->setLayout(Column);
    box->addWidget(mark);
    mark->setIsVisible(false);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, CaptionSpace);
    setIsAutoWidth(true)->setIsAutoHeight(true)->addWidget(box);
}

GUICheckBox::GUICheckBox(LoginTag)
    : GUICheckBox("static/data/gui/tilesets/login/back_gray", "static/data/gui/login/checkbox.png") {
    font = Gui::Default::Font::normal();
    checkedColor = {0, 204, 0};
}

void GUICheckBox::setChecked(bool value) {
    checked = value;
    setMeaning(checked);
    mark->setIsVisible(checked);
    updateLabelColor();
}

bool GUICheckBox::toggle() {
    setChecked(!checked);
    return true;
}

void GUICheckBox::setText(const std::string& text, const std::string& newFont) {
    if (!newFont.empty()) font = newFont;
    if (caption) return caption->setString(text);
    caption = GUILabel::labelWithString(text, font);
    addWidget(caption);
    updateLabelColor();
}

void GUICheckBox::updateLabelColor() {
    if (caption) caption->setColor(checked ? checkedColor : normalColor);
}

void GUICheckBox::setTextColorNormal(const engine::Rgb& color) {
    normalColor = color;
    updateLabelColor();
}

void GUICheckBox::setTextColorChecked(const engine::Rgb& color) {
    checkedColor = color;
    updateLabelColor();
}

int GUICheckBox::fullWidth() const {
    return box->getWidth() + (caption ? CaptionSpace + caption->getWidth() : 0);
}

void GUICheckBox::setOpacity(int opacity) {
    if (Tileset* const skin = box->getTileset(0)) skin->setOpacity(opacity);
    mark->setSpriteOpacity(opacity);
    if (caption) caption->setOpacity(opacity);
}

void GUICheckBox::setScale(float scale) { mark->setSpriteScale(scale); }
