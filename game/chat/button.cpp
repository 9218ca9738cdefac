/*
 * Builds a button from the skin, content and action in its Def. The button is its own delegate, so
 * clicks on it arrive in onWidgetAction(), which ignores them while it is disabled.
 */
#include "game/chat/button.h"

#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"

GUIButton* GUIButton::button(const Def& def) { return engine::create<GUIButton>(def); }

GUIButton::GUIButton(const Def& def) : def(def) {
    addTileset(def.tileset);
    addWidget(def.content);
    setClientMargin(10, 5, 10, 5)->setLayoutAnchor(Place::Centre)->setLayout(Row, 10);
    setHeight(def.tileset->getTilesetHeight());
    setIsAutoWidth(true);
    setDelegate(this, 0);
}

void GUIButton::setEnabled(bool value) {
    enabled = value;
    const int opacity = enabled ? 255 : 60;
    def.tileset->setOpacity(opacity);
    // Besides the skin, only a label or a sprite fades; other content keeps its opacity.
    if (auto* const label = dynamic_cast<GUILabel*>(def.content)) label->setOpacity(opacity);
    if (auto* const picture = dynamic_cast<GUISprite*>(def.content)) picture->setSpriteOpacity(opacity);
}

void GUIButton::onWidgetAction(GUIWidget*, int, int action, int) {
    const auto pressed = def.action;  // it may remove the button
    if (action == Click && enabled && pressed) pressed();
}
