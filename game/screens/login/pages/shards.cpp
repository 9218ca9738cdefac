/*
 * Lists the servers and stores the one where a new hero will live. updateWidgets rebuilds the
 * items and marks the login frame's present server; clicks then move the mark through selectShard.
 * The login frame learns of the choice only in okButtonAction, so leaving by another way doesn't
 * set it from here.
 */
#include "game/screens/login/pages/shards.h"

#include "game/core/services.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/net/shard_descriptions.h"
#include "game/screens/login/page_widgets.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset;

namespace Modules::Login::Page::Shards {

using namespace Page::Detail;

namespace {

constexpr int ItemHeight = 74;

GUIFrame* createFlags(long languages) {
    constexpr std::pair<const char*, long> Bits[] = {{"ru", 1}, {"en", 2}, {"de", 4}};
    GUIFrame* const flags = GUIFrame::row(3, Place::Left | Place::Top);
    flags->setClientMargin(0, 0, 0, 5);
    for (const auto& [language, bit] : Bits) {
        // languages is a sum of bits: 5 is 1 + 4 and shows the flags of ru and de, in the order of
        // the table. Bits that the table lacks show nothing.
        if (!(languages & bit)) continue;
        flags->addWidget(
            GUILazySprite::lazySprite(std::string("static/data/login/flag_") + language + ".png"));
    }
    return flags;
}

void fillItem(GUIFrame* item, const Vesko::Shard::Description& server, int width) {
    item->setLayout(GUIFrame::Column)->setLayoutAnchor(Place::Left | Place::Top);
    item->setClientMargin(10, 5, 10, 5);
    item->setWidthAndHeight(width, ItemHeight);
    // Read after margins and size are set, because the client width depends on both.
    const int room = item->getClientWidth();
    GUILabel* const description =
        GUILabel::labelWithString(server.description, Font::normal(), room, GUIWidget::Left);
    description->setColor(Brown);
    stack(
        item,
        {createRow(room,
                   {createLabel(server.nick, Red, Font::largeBold()), createLabel("(" + server.title + ")")},
                   {createFlags(server.langs)}, 5, Place::Top),
         description});
}

}  // namespace

ItemFrame::ItemFrame(const Vesko::Shard::Description& server, int width,
                     const boost::function<void()>& onClick)
    : Gui::ThinButton(onClick, Skin::Button::lightYellowGradientShadowH74(),
                      Skin::Button::lightGreenGradientPressedH74(),
                      [&](GUIFrame* item) { fillItem(item, server, width); }),
      code(server.code) {}

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Выберите сервер")) {}

void Frame::updateWidgets() {
    removeAllWidgets(false);
    // It pointed to an item of the previous build. If no server matches below, it has to stay
    // null.
    chosen = nullptr;
    const int width = getClientWidth();
    items = GUIFrame::column(10, Place::Left | Place::Top);
    for (const auto& [code, server] : Vesko::Shard::Default::getDescriptions().getDescriptions()) {
        // The click needs its own copy of the code. The form code = code is used because a
        // structured binding can't be captured by plain name before C++20.
        auto* const item =
            engine::create<ItemFrame>(server, width, [this, code = code] { selectShard(code); });
        items->addWidget(item);
    }
    // Needs the filled list. A code without a server here marks no item and leaves chosen null.
    selectShard(getLoginFrameBase()->getRegistrationShardCode());

    GUIFrame* const rest = GUIFrame::frame();
    GUIFrame* const buttons = createWayRow(getLoginFrameBase(), width, [this] { okButtonAction(); });
    stack(this, {items, rest, createSeparator(width), buttons});
    Gui::Layout::setWidgetHeightToMax(rest);
}

void Frame::selectShard(const std::string& code) {
    for (const auto& widget : items->getWidgets()) {
        // The cast relies on items holding nothing but ItemFrames.
        auto* const item = static_cast<ItemFrame*>(widget.get());
        // Each item is set, not just the match, so the previous mark goes away in the same pass.
        item->setIsSelected(item->getShardCode() == code);
        if (item->getIsSelected()) chosen = item;
    }
}

/// Back to a hero's page that shows the new server.
void Frame::okButtonAction() {
    // With no server chosen the button does nothing.
    if (!chosen) return;
    FrameBase& login = *getLoginFrameBase();
    login.setRegistrationShardCode(chosen->getShardCode());
    // One step back leaves this page, the other the hero's page that opened it. Opening that page
    // anew then shows the stored server, and the outdated one doesn't remain behind it.
    login.setToPreviousPage();
    login.setToPreviousPage();
    login.setToCreateUserPage();
}

}  // namespace Modules::Login::Page::Shards
