#include "game/area/screen/area_preloader.h"

#include <iterator>

#include "engine/screen.h"
#include "game/app/world.h"
#include "game/assets/swf/swf_animation.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/sprite.h"
#include "game/screens/main/main_gui.h"

using engine::Point;

namespace {

constexpr int TextWidth = 360, Margin = 25;

}  // namespace

TAreaPreloaderWnd* TAreaPreloaderWnd::show(TSWFDefinition* movie, const AreaPreloader& article) {
    auto* const window = engine::create<TAreaPreloaderWnd>();
    if (!window->Init(movie, article)) return nullptr;
    window->beginClosed();
    // Now: the area is in its update, and open() brings to the top only what stands on the screen already.
    World::sharedInstance()->gui()->addWidget(window, 0, 0, true);
    window->open();
    return window;
}

bool TAreaPreloaderWnd::Init(TSWFDefinition* movie, const AreaPreloader& article) {
    TSWFAnimation animation(movie, true);
    if (!animation.SetMovieClip("object", false)) return false;
    engine::Texture* const texture = animation.GetFirstTexture(animation.GetClip());
    if (!texture) return false;
    Point origin;
    if (animation.SetObject("")) animation.GetOrigin(origin);

    setIsModal(true);
    GUISprite* const picture = GUISprite::spriteWithClientTexture(texture);
    setWidthAndHeight(picture->getWidth(), picture->getHeight());
    addWidget(picture);
    const engine::Size screen = engine::Screen::shared().windowSize();
    setPosition(int(screen.width / 2) + int(article.posX), int(screen.height / 2) - int(article.posY),
                Place::Centre);

    continueButton = makeThinButton(TRANSLATE("Продолжить"), "Green");
    continueButton->setDelegate(this, 0);
    continueButton->setPosition(
        int(article.buttonPosX - origin.x) - continueButton->getWidth() - Margin,
        int(getHeight() + origin.y - article.buttonPosY) + continueButton->getHeight() + Margin,
        Place::Left | Place::Top);
    addWidget(continueButton, 1);
    addCaption(article, origin);
    return true;
}

/// One of several, by chance.
void TAreaPreloaderWnd::addCaption(const AreaPreloader& article, const Point& origin) {
    if (article.captions.empty()) return;
    const int chosen = Utils::getRandom(0, int(article.captions.size()) - 1);
    auto* const text = GUICustomRichTextView::customRichText({TextWidth, 0});
    text->pushDecoration({false, Gui::Default::Font::largeOutlined(), {255, 255, 221}});
    text->setText(std::next(article.captions.begin(), chosen)->second);
    text->setPosition(int(article.textPosX - origin.x) - Margin,
                      int(getHeight() + origin.y - article.textPosY) + Margin, Place::Left | Place::Top);
    addWidget(text, 1);
}

void TAreaPreloaderWnd::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action == Click && sender == continueButton) leave();
}

void TAreaPreloaderWnd::leave() {
    close();
    if (GUIFrame* const screen = getParentFrame()) screen->removeWidget(this);
}
