/*
 * Shows a popup menu that opens empty with a turning gear and is filled afterwards. onOpen clears
 * the old choices, each addButton appends one, and the first of them replaces the gear with the
 * list. Clicks pass through onWidgetAction to the handler, which is held weakly, so the menu
 * neither keeps its owner alive nor reports to one that is gone.
 */
#include "game/gui/dialogs/action_menu.h"

#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/gui/widgets/tileset.h"

namespace {

constexpr int Width = 250, ChoiceHeight = 50, TextWidth = 200, Margin = 10;

}  // namespace

GUIPopup* GUIPopup::create() { return engine::create<GUIPopup>(); }

GUIPopup::GUIPopup()
    : list(GUIListPanel::listPanel(false)), gear(GUISimpleGear::simpleGear(180)), arrow(column()) {
    setIsMoveTopSelected(true);
    GUIFrame* const panel = column();
    panel->setClientMargin(Margin, Margin, Margin, Margin);
    panel->addTileset(
        Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    // This is only the starting size, two choices high; addButton fits the list to its content.
    list->setWidthAndHeight(Width, 2 * ChoiceHeight);
    panel->addWidget(list)->addWidget(gear);
    arrow->addWidget(GUILazySprite::lazySprite("static/data/gui/panels/ActionsMenuTriangle.png"));
    addWidget(panel)->addWidget(arrow);
    setIsAutoWidth(true)->setIsAutoHeight(true);
    setLayoutAnchor(Place::CentreX | Place::Bottom)->setLayout(Row, -1);
}

void GUIPopup::setHandler(GUIWidget* widget) {
    handler = widget ? widget->getWeak() : std::weak_ptr<GUIWidget>();
}

void GUIPopup::setArrowPosition(int y) { arrow->setClientMargin(-1, y + 8, 0, 0); }

void GUIPopup::onOpen() {
    // Choices added before opening are lost here, so addButton has to be called after it.
    list->clearList();
    list->setIsVisible(false);
    gear->open();
    GUIFrame::onOpen();
}

void GUIPopup::addButton(const std::string& text, int id, const std::string& icon, const engine::Rgb& color) {
    // Only the first choice changes anything here; for later ones the gear is already closed and
    // the list visible.
    gear->close();
    list->setIsVisible(true);
    GUIFrame* const choice = frame(Width, ChoiceHeight);
    choice->addTileset(Tileset::tilesetWithRow(1, "static/data/gui/chat/chatUserItemLeft.png",
                                               "static/data/gui/chat/chatUserItemCenter.png",
                                               "static/data/gui/chat/chatUserItemRight.png"));
    choice->setLayout(Row, 5)->setClientMargin(5, 0, 0, 0);
    GUILabel* const label = GUILabel::labelWithString(text, Gui::Default::Font::normal(), TextWidth);
    label->setWidth(TextWidth);  // captions stand below each other
    label->setColor(color);
    choice->addWidget(GUISprite::spriteWithName(icon))->addWidget(label);
    choice->setDelegate(this, id);
    list->addListItem(choice);
    list->resizeByContent(true, true);
    // The panel's upper and lower margins are taken off. A screen 320 high leaves 300, so a list
    // that has grown to 350 is cut to 300 and scrolls.
    const int room = int(Gui::game().screenSize().height) - 2 * Margin;
    if (list->getHeight() > room) list->setHeight(room);
}

void GUIPopup::onWidgetAction(GUIWidget*, int id, int action, int param) {
    GUIWidget* const owner = getHandler();
    // Clicks with id 0 are dropped, so a choice needs another id to be heard. closeOnTouch uses 0
    // for its own report.
    if (action == Click && id != 0 && owner) owner->addWidgetAction(this, id, Click, param);
}

void GUIPopup::closeOnTouch() {
    close();
    // At once: the same touch may have chosen another player, for whom the menu opens with the next update.
    if (GUIWidget* const owner = getHandler()) owner->onWidgetAction(this, 0, Closed, 1);
    // The handler is forgotten only after it has been told. From here on clicks reach nobody until
    // setHandler is called again.
    handler.reset();
}
