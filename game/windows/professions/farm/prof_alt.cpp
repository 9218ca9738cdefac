#include "game/windows/professions/farm/prof_alt.h"

#include <GLES/gl.h>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/farms.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/professions/farm/countdown.h"
#include "game/windows/professions/farm/farm_deeds.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Width = 280, PictureX = 16, CaptionLeft = 30, StateOpacity = 204;

double now() { return core::services().serverTime(); }

/// With the time that is left, if any.
GUILabel* createTimedText(const std::string& text, double end, int width, int alignment,
                          bool isBold = false) {
    if (end > now()) return engine::create<GUICountdown>(text, end, width, alignment);
    return createText(text, width, alignment, isBold ? Font::normalBold() : Font::normal());
}

}  // namespace

GUIProfAlt* GUIProfAlt::profAlt() { return engine::create<GUIProfAlt>(); }

GUIProfAlt::GUIProfAlt()
    : Showing(Plain),
      panels(column()),
      ring(GUISprite::spriteWithName("static/data/gui/userInfo/avatarCircleSmall.png")) {
    setIsCloseButton(false);
    setWidth(Width);
    setIsAutoHeight(true)->setLayout(Column);
    addWidget(panels);
    ring->setIsPined(true);
    addWidget(ring, 2);
    follow({EvtFarmPointUpdated, EvtFarmPointsChanged, EvtAreaFarmPointUpdated, EvtReputationRankChanged,
            EvtBagChanged});
}

void GUIProfAlt::openWithFarmPointId(long id, const engine::Point& at) {
    close();
    farmPointId = id;
    const bool isRight = at.x > float(screen().getClientLeft() + screen().getClientWidth() / 2);
    const bool isLow = at.y < float(screen().getClientBottom() + screen().getClientHeight() / 2);
    setPosition(int(at.x), int(at.y),
                (isRight ? Place::Right : Place::Left) | (isLow ? Place::Bottom : Place::Top));
    open();
}

void GUIProfAlt::update(float dt) {
    if (nextChange && now() >= nextChange) {
        nextChange = 0;
        refresh();
    }
    Showing::update(dt);
}

void GUIProfAlt::fill() {
    const FarmPointContent news = FarmPointContent::of(farmPointId);
    if (news == content) return;
    const bool isOtherPicture = news.picture != content.picture;
    content = news;
    nextChange = 0;
    for (const double end : {content.stateEnd, content.messageEnd}) {
        if (end > now() && (!nextChange || end < nextChange)) nextChange = end;
    }
    panels->removeAllWidgets();
    stack(panels, {createCaption(), createMarkup(content.yield), createMessage(),
                   createMarkup(content.description), createAction()});
    if (isOtherPicture) showPicture();
    for (GUIWidget* const round : {static_cast<GUIWidget*>(ring), static_cast<GUIWidget*>(picture)})
        if (round) round->setPosition(PictureX, getHeight() - PictureX, Place::Centre);
}

// Its parts

GUIFrame* GUIProfAlt::createPanel(std::initializer_list<GUIWidget*> topDown) const {
    GUIFrame* const panel = frame(getClientWidth(), 0);
    panel->setIsAutoHeight(true)->setLayout(Column)->setClientMargin(8, 4, 8, 4);
    panel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/ListFrame"));
    stack(panel, topDown);
    return panel;
}

GUIFrame* GUIProfAlt::createCaption() const {
    const int width = getClientWidth() - CaptionLeft - 8;
    GUILabel* const state = createTimedText(content.state, content.stateEnd, width, Centre);
    state->setOpacity(StateOpacity);
    GUIFrame* const panel =
        createPanel({createText(content.caption, width, Centre, Font::normalBold()), state});
    panel->setClientMargin(CaptionLeft, 4, 8, 8);
    return panel;
}

GUIFrame* GUIProfAlt::createMessage() const {
    if (content.message.empty()) return nullptr;
    GUILabel* const text = createTimedText(content.message, content.messageEnd, getClientWidth() - 16, Left,
                                           content.isMessageBold);
    text->setColor(content.messageColor);
    GUIFrame* const panel = createPanel({text});
    panel->setClientMargin(8, 8, 8, 8);
    return panel;
}

GUIFrame* GUIProfAlt::createMarkup(const std::string& markup) const {
    if (markup.empty()) return nullptr;
    auto* const view = GUICustomRichTextView::customRichText({getClientWidth() - 16, 0});
    view->pushDecoration(TextDecoration(false, Font::normal(), Brown));
    view->setText(markup);
    return createPanel({view});
}

GUIFrame* GUIProfAlt::createAction() {
    if (content.action.empty()) return nullptr;
    return createPanel({createColorButton(content.action, "Yellow", [this] { act(); })});
}

// The picture, cut out round

void GUIProfAlt::showPicture() {
    if (picture) removeWidget(picture, true, true);
    picture = engine::create<GUILazySprite>();
    picture->setIsPined(true);
    picture->setIsVisible(false);
    addWidget(picture, 3);
    picture->setDelegate(this, 0);
    picture->setIsTransparent(true);
    picture->loadImage(content.picture);
}

void GUIProfAlt::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender != picture || action != ImageSet || !param) return;
    picture->setDelegate(nullptr, 0);
    GUISprite* const mask = GUISprite::spriteWithName("static/data/gui/userInfo/avatarMaskSmall.png");
    if (!mask->getWidth()) return;
    mask->setSpriteScale(float(picture->getWidth() - 8) / float(mask->getWidth()));
    engine::Texture* const round = GUISprite::mergeSprites(mask, picture, {GL_DST_ALPHA, GL_ZERO});
    if (!round) return;
    picture->setSpriteWithTexture(round);
    const float scale = float(ring->getWidth()) / float(picture->getWidth());
    picture->setSpriteScaleX(scale);
    picture->setSpriteScaleY(-scale);
    picture->setSpriteAntiAlias(true);
    picture->setIsVisible(true);
}

void GUIProfAlt::act() {
    const FarmPoint* const point = World::sharedInstance()->farmPoints.get(farmPointId);
    const FarmPointContent::Deed deed = content.deed;
    close();
    switch (deed) {
        case FarmPointContent::SetNet: return screen().showNetWindow(point);
        case FarmPointContent::Sow: return screen().showFarmSeedWindow(point);
        case FarmPointContent::Gather: return FarmDeeds::gather(farmPointId);
        case FarmPointContent::Clean: return FarmDeeds::clean(farmPointId);
        case FarmPointContent::Water: return FarmDeeds::water(farmPointId);
        case FarmPointContent::Nothing: return;
    }
}
