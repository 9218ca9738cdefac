#include "game/windows/character/notices/up_window.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/html_color.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/levels.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/windows/character/notices/notice_parts.h"

using namespace Gui::Kit;
namespace Notices = Gui::Notices;

namespace {

constexpr int Width = 665, ItemsWidth = 500, ItemsHeight = 180;

}  // namespace

GUIUpWindow* GUIUpWindow::createUpWindow(Type type) { return engine::create<GUIUpWindow>(type); }

GUIUpWindow::GUIUpWindow(Type type)
    : GUIWindow2(Titled),
      type(type),
      ribbon(GUISprite::spriteWithName("static/data/gui/quests/ribbonWideRed.png")),
      title(GUISprite::spriteWithName(
          world().localizedResource(type == HonorRank ? "gui/rankUp.png" : "gui/repUp.png"))) {
    setIsCloseButton(false);
    setDelaydOpenAfterFight(true);
    setWidth(Width);
    setIsAutoHeight(true)->setLayout(Column);
    for (GUISprite* const decor : {ribbon, title}) {
        decor->setIsPined(true);
        addWidget(decor, 2);
    }
    Model::sharedInstance()->addEventListener(type == HonorRank ? EvtUserRankChanged : EvtReputationChanged,
                                              EventListener::weakFromThis());
}

/// A rank can also be lost.
void GUIUpWindow::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (!eventParam<bool>(params, "rankUp")) return;
    evt == EvtUserRankChanged ? onUserHonorRank(eventParam<long>(params, "rank"))
                              : onUserRepRank(eventParam<long>(params, "repRankId"));
}

void GUIUpWindow::onUserRepRank(long repRankId) {
    const auto* const rank = world().reputationRanks.get(repRankId);
    const Reputation* const reputation = rank ? world().reputations.get(rank->reputationId) : nullptr;
    if (!reputation) return;
    const Quality* const quality = world().qualities.get(rank->quality);
    const std::string color = quality ? quality->getColor() : HtmlColor(Notices::HeaderBrown);
    const auto marked = [&](const std::string& name) {
        return "{sys " + GUIRichTextView::plainText(name) + ", " + color + "}";
    };
    const std::string text = Vesko::format(TRANSLATE("Вы заслужили %s в репутации %s"), marked(rank->title),
                                           marked(reputation->title));
    GUIWidget* const link = Notices::createLink(TRANSLATE("Репутация"), reputation->infoUrl);
    show(Notices::createHeader(text, link, getClientWidth() - 40), rank->items,
         TRANSLATE("Ступень не даёт доступ к новым предметам"));
}

void GUIUpWindow::onUserHonorRank(long number) {
    const Rank* const rank = world().ranks.get(number);
    if (!rank) return;
    GUIFrame* const header = GUIFrame::row(5);
    header->addWidget(GUILazySprite::lazySprite(rank->icon, Image::m_retina))
        ->addWidget(createLabel(rank->title, Notices::HeaderBrown));
    if (GUIWidget* const link = Notices::createLink(rank->title, rank->infoUrl)) header->addWidget(link);
    show(header, rank->items, TRANSLATE("Звание не даёт доступ к новым предметам"));
}

void GUIUpWindow::show(GUIWidget* header, const AmfLongMap<long>& items, const std::string& noItems) {
    if (content) removeWidget(content, true, true);
    content = GUIFrame::column(10);
    content->setClientMargin(0, 10, 0, type == HonorRank ? 20 : 35);
    GUIWidget* const packs = Notices::createItemPacks(items, ItemsWidth, ItemsHeight);
    GUIWidget* const text =
        packs ? createLabel(TRANSLATE("Теперь Вам доступны новые предметы") + ":", Brown,
                            Gui::Default::Font::normal())
              : createLabel(noItems, Notices::HeaderBrown, Gui::Default::Font::normalBold());
    stack(content, {header, text, packs, createGreenButton(TRANSLATE("Продолжить"), [this] { close(); })});
    addWidget(content);
    ribbon->setPosition(getClientWidth() / 2, getClientHeight() + 60, Place::CentreX | Place::Top);
    title->setPosition(getClientWidth() / 2, getClientHeight() + 45, Place::CentreX | Place::Top);
    setPositionToWinCenter(this, Place::Centre);
    open();
}
