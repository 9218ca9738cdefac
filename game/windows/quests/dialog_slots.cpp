#include "game/windows/quests/dialog_slots.h"

#include "game/app/world.h"
#include "game/events/records/quest_data.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/text_decoration.h"
#include "game/gui/widgets/tileset.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb TextColor{50, 35, 27};
constexpr int LargeScreen = 720;
constexpr int Resting = 178, Touched = 255;  // opacities of a row's skin
constexpr int IconRoom = 32;

bool isLargeScreen() { return Gui::game().screenSize().height >= LargeScreen; }

GUICustomRichTextView* createTextView(int width, const std::string& font) {
    auto* const view = GUICustomRichTextView::customRichText({width, 0});
    TextDecoration style = *view->getDecoration();
    style.color = TextColor;
    style.font = font;
    view->pushDecoration(style);
    return view;
}

GUILabel* createLabel(const std::string& text) {
    GUILabel* const label = GUILabel::labelWithString(text, dialogFont());
    label->setColor(TextColor);
    return label;
}

}  // namespace

std::string questStatusPicture(long status) {
    std::string name = World::sharedInstance()->getEnum("questStatus", status);
    if (name == "availableTalk") name = "availableReusable";
    return "static/data/gui/icons/" + name + ".png";
}

const std::string& dialogFont() { return isLargeScreen() ? Font::large() : Font::normal(); }

// A quest

GUIDialogSlot* GUIDialogSlot::dialogSlot(int width) { return engine::create<GUIDialogSlot>(width); }

GUIDialogSlot::GUIDialogSlot(int width)
    : skin(Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/general/frames/panel_yellow_")) {
    setWidthAndHeight(width, isLargeScreen() ? 42 : 32);
    setIsTransparent(false);
    skin->setContentSize({width - IconRoom, getHeight()});
    skin->setPosition({IconRoom, 0});
    skin->setOpacity(Resting);
    addChild(skin.get());
}

void GUIDialogSlot::setData(const QuestDescription& quest) {
    if (statusIcon) statusIcon->removeFromParent(true);
    if (titleLabel) titleLabel->removeFromParent(true);
    const int middle = getHeight() / 2;
    statusIcon = GUISprite::spriteWithName(questStatusPicture(quest.getStatus()));
    statusIcon->setPosition(IconRoom / 2, middle, Place::Centre);
    addChild(statusIcon.get(), 1);
    titleLabel = createLabel(quest.getTitle());
    titleLabel->setPosition(IconRoom + 20, middle, Place::Left | Place::CentreY);
    addChild(titleLabel.get(), 2);
}

void GUIDialogSlot::setIsTouched(bool touched) {
    GUIWidget::setIsTouched(touched);
    skin->setOpacity(touched ? Touched : Resting);
}

// What was said

GUIConversationSlot* GUIConversationSlot::conversationSlot(int width) {
    return engine::create<GUIConversationSlot>(width);
}

GUIConversationSlot::GUIConversationSlot(int width) : GUIFrame(width, 0) {
    setIsAutoHeight(true)->setClientMargin(20, 12, 20, 12)->setLayout(Column);
    const auto addPart = [this] {
        GUIFrame* const part = GUIFrame::frame(getClientWidth(), 0);
        part->setIsAutoHeight(true)->setLayout(Column);
        addWidget(part);
        return part;
    };
    textFrame = addPart();
    nameFrame = addPart();
}

void GUIConversationSlot::setData(const std::string& text, bool isPlayer, const std::string& name,
                                  GUISprite* icon) {
    for (GUIFrame* const part : {textFrame, nameFrame}) part->removeAllWidgets();
    textFrame->clearTilesets();
    textFrame->addTileset(
        Tileset::tilesetWithPattern(0, isPlayer ? "static/data/gui/panels/panel10"
                                                : "static/data/gui/tilesets/general/frames/panel_yellow_"));
    if (isPlayer) {
        textFrame->setClientMargin(32, 8, 20, 8);
        nameFrame->setLayoutAnchor(Place::Left | Place::CentreY)->setClientMargin(42, 14, 20, 14);
    } else {
        textFrame->setClientMargin(20, 8, 32, 8);
        nameFrame->setLayoutAnchor(Place::Right | Place::CentreY)->setClientMargin(20, 25, 48, 14);
    }
    GUICustomRichTextView* const view = createTextView(textFrame->getClientWidth(), Font::normal());
    view->setText(text);
    textFrame->addWidget(view);
    nameFrame->addWidget(createLabel(name));
    setNpcIcon(icon, isPlayer);
}

void GUIConversationSlot::setNpcIcon(GUISprite* newIcon, bool isPlayer) {
    if (icon) removeWidget(icon, true, true);
    icon = newIcon;
    if (!icon) return;
    icon->setIsPined(true);
    if (isPlayer) {
        icon->setSpriteScaleX(0.7f);
        icon->setSpriteScaleY(-0.7f);  // the portrait is upside down
        icon->setSpriteAntiAlias(true);
    }
    icon->setPosition(isPlayer ? 0 : getWidth(), getHeight(),
                      Place::Top | (isPlayer ? Place::Left : Place::Right));
    addWidget(icon, 2);
}

// An answer

GUIAnswerSlot* GUIAnswerSlot::createAnswerSlot(int width) { return engine::create<GUIAnswerSlot>(width); }

GUIAnswerSlot::GUIAnswerSlot(int width)
    : GUIFrame(width, 0),
      skin(addTileset(
          Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/general/frames/panel_dark_yellow_"))) {
    skin->setOpacity(Resting);
    setClientMargin(6, 8, 6, 8)->setIsAutoHeight(true)->setLayout(Column);
    textView = createTextView(getClientWidth(), dialogFont());
    addWidget(textView);
    setIsTransparent(false);
}

void GUIAnswerSlot::setData(const std::string& newText, long id) {
    text = newText;
    answerId = id;
    textView->setText(text);
}

void GUIAnswerSlot::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    skin->setOpacity(touched ? Touched : Resting);
}
