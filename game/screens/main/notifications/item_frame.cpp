#include "game/screens/main/notifications/item_frame.h"

#include "game/gui/kit/layout.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/screens/main/notifications/items_frame.h"

namespace Gui::Notification::Item {

namespace {

constexpr int Width = 700, Height = 58, Margin = 8;
constexpr float IconWidth = 35;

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

void Frame::setIsStarted(bool started) {
    if (waitsForStart) isStarted = started;
    if (!started) time = 0;
    setIsVisible(started);
}

void Frame::update(float dt) {
    GUIFrame::update(dt);
    if (!lifeTime) return;
    if (isStarted) time += dt;
    if (time > *lifeTime) close();
}

void Frame::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == icon && action == ImageSet && icon->getSpriteWidth() > 0) {
        icon->setSpriteScale(IconWidth / icon->getSpriteWidth());
    }
    if (sender == closeButton && action == Click) {
        if (callback) callback();
        close();
    }
}

void Frame::onClose() {
    GUIFrame::onClose();
    onNotificationItemClosed();
}

void Frame::onNotificationItemClosed() {
    if (auto* strip = dynamic_cast<ItemsFrame*>(getParentFrame())) strip->removeNotificationItem(this);
}

}  // namespace Gui::Notification::Item
