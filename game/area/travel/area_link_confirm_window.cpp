#include "game/area/travel/area_link_confirm_window.h"

#include <GLES/gl.h>

#include "engine/quads.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/area/screen/main_area_frame.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/npcs.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/net/request.h"

using namespace Gui::Kit;

GUIAreaLinkConfirmWindow* GUIAreaLinkConfirmWindow::create() {
    return engine::create<GUIAreaLinkConfirmWindow>();
}

GUIAreaLinkConfirmWindow::GUIAreaLinkConfirmWindow() : GUIWindow2(Titled), content(frame(620, 200)) {
    setIsCloseButton(false);
    setDelaydOpenAfterFight(true);
    getBodySkin()->setTile(Tileset::Body, "");  // its own darkness shows through
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre)->setLayout(Column);
    content->setClientMargin(15, 0, 0, 15);
    content->setLayoutAnchor(Place::Top | Place::Left)->setLayout(Column);
    addWidget(content);
    const engine::Size screen = engine::Screen::shared().windowSize();
    setPosition(int(screen.width / 2), int(screen.height / 2 + 50), Place::Centre);
}

void GUIAreaLinkConfirmWindow::openWithData(long newLinkId, const ActionDialogData& question) {
    const World& world = *World::sharedInstance();
    const AreaLink* const link = world.areaLinks.get(newLinkId);
    const auto* const article =
        world.areaLinkConfirmations.get(link ? link->getAreaLinkConfirmationId() : question.confirmationId);
    const Npc* const npc = article ? world.npcs.get(article->npcId) : nullptr;
    areaLinkId = newLinkId;
    token = question.token;

    // Without its words the question comes all the same: else nobody could go there.
    const std::string text = article ? article->description : link ? link->getTitle() : question.title;
    content->removeAllWidgets();
    GUIFrame* const panel = column();
    panel->setClientMargin(15, 15, 15, 15);
    panel->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellow()));
    panel->addWidget(createText(text, 400, Left, Gui::Default::Font::normal()));
    GUIFrame* const words = column(10);
    stack(words, {panel, createColorButton(TRANSLATE("Продолжить"), "Green", [this] { goOn(); })});
    content->addWidget(words);
    if (npc) {
        GUILazySprite* const picture = GUILazySprite::lazySprite(npc->picture);
        picture->setSpriteScaleX(-1);
        picture->setIsPined(true);
        picture->setPosition(410, -75, Place::BottomLeft);
        content->addWidget(picture);
    }
    Image::removeUnusedTextures();
    open();
}

void GUIAreaLinkConfirmWindow::draw() {
    engine::flushQuads();
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    glColor4f(0, 0, 0, 0.85f);
    Image::fillRect(2, 2, getWidth() - 4, getHeight() - 4);
    glColor4f(1, 1, 1, 1);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    GUIWindow2::draw();
}

void GUIAreaLinkConfirmWindow::goOn() {
    close();
    if (areaLinkId) {
        core::Amf params;
        params["ignoreConfirm"] = true;
        if (GUIMainArea* const area = getMainArea()) area->processAreaLink(areaLinkId, params);
    } else if (!token.empty()) {
        Vesko::Network::Default::Request::processAction(token, {}, {});
    }
}
