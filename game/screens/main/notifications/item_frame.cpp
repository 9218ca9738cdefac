#include "game/screens/main/notifications/item_frame.h"

#include <algorithm>
#include <utility>

#include "game/core/utils.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/screens/main/notifications/items_frame.h"

namespace Gui::Notification::Item {

namespace {

constexpr int Width = 700, Height = 58, Margin = 8;
constexpr float IconWidth = 35;
constexpr long JustClose = -1;  // a notice without a question; the others slide under the finger

}  // namespace

Frame::Frame(const std::string& iconPath, const boost::function<void()>& callback,
             std::optional<float> lifeTime, bool waitsForStart)
    : callback(callback),
      lifeTime(lifeTime),
      waitsForStart(waitsForStart),
      isStarted(!waitsForStart),
      content(frame()),
      closeButton(GUISpriteButton::buttonWithName("static/data/gui/notification/close_button.png")) {
    setLayout(Row, 5)->setLayoutAnchor(Place::Left | Place::CentreY);
    setWidthAndHeight(Width, Height);
    setClientMargin(Margin, Margin, Margin, Margin);
    addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/notification/notification_base_"));

    if (!iconPath.empty()) addIcon(iconPath);
    content->setLayout(Column)->setLayoutAnchor(Place::Left | Place::Top);
    closeButton->setDelegate(this, 0);
    if (!callback) closeButton->setMeaning(JustClose);
    addWidget(content)->addWidget(closeButton);
    Gui::Layout::setWidgetWidthAndHeightToMax(content);
}

void Frame::addIcon(const std::string& path) {
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/icons/notification/iconbg.png");
    back->setIsPined(true);
    GUIFrame* const holder = frame(back->getWidth(), back->getHeight());
    holder->setLayout(Column);
    icon = engine::create<GUILazySprite>();
    holder->addWidget(back)->addWidget(icon);
    addWidget(holder);
    icon->setDelegate(this, 0);
    icon->loadImage(path);
}

GUIFrame* Frame::createTextColumn(std::initializer_list<GUIWidget*> before,
                                  std::initializer_list<GUIWidget*> after) {
    constexpr int Space = 10, Anchor = Place::Left | Place::CentreY;
    GUIFrame* const texts = column(0, Anchor);
    texts->setIsAutoWidth(false);
    content->setLayout(Row, Space)->setLayoutAnchor(Anchor);
    const auto add = [this](GUIWidget* widget) {
        if (widget) content->addWidget(widget);
    };
    std::ranges::for_each(before, add);
    add(texts);
    std::ranges::for_each(after, add);
    Gui::Layout::setWidgetWidthToMax(texts);
    content->setIsAutoHeight(true);
    setIsAutoHeight(true);
    return texts;
}

GUIWidget* Frame::createLightButton(const std::string& text, const boost::function<void()>& onClick) {
    return Gui::Default::Button::createLightGuiButtonFrame(Utils::to_upper_copy(text), onClick);
}

void Frame::setOnContentClick(const boost::function<void()>& function) {
    onContentClick = function;
    content->setDelegate(this, 0);
}

void Frame::setIsStarted(bool started) {
    if (waitsForStart) isStarted = started;
    if (!started) time = 0;
    setIsVisible(started);
}

void Frame::update(float dt) {
    GUIFrame::update(dt);
    // What comes late can make it higher.
    if (std::exchange(shownHeight, getHeight()) != getHeight()) {
        if (auto* const strip = dynamic_cast<ItemsFrame*>(getParentFrame())) strip->restate();
    }
    if (!lifeTime) return;
    if (isStarted) time += dt;
    if (time > *lifeTime) close();
}

void Frame::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == icon && action == ImageSet && icon->getSpriteWidth() > 0) {
        icon->setSpriteScale(IconWidth / icon->getSpriteWidth());
    }
    if (action != Click || !getIsOpen()) return;
    if (sender == closeButton && callback) callback();
    if (sender == content && onContentClick) onContentClick();
    if (sender == closeButton || sender == content) close();
}

void Frame::onClose() {
    GUIFrame::onClose();
    onNotificationItemClosed();
}

void Frame::onNotificationItemClosed() {
    if (auto* strip = dynamic_cast<ItemsFrame*>(getParentFrame())) strip->removeNotificationItem(this);
}

}  // namespace Gui::Notification::Item
