#include "game/windows/character/mount_page.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/data/interface.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/mount_info.h"
#include "game/windows/character/user_info_frame.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int MountId = -113;

/// By their places, without those that the tables don't know.
AmfLongMap<long> knownMounts() {
    AmfLongMap<long> mounts = user().mounts;
    std::erase_if(mounts, [](const auto& it) { return !world().mountTpls.get(it.second); });
    return mounts;
}

void showMountsPage() {
    if (const Url* page = world().urls.get("mountsInfo"))
        world().gui()->showWebWindow(TRANSLATE("Ездовые животные"), page->url);
}

}  // namespace

// A mount in the list

GUIMountListItem* GUIMountListItem::mountListItem(long id) { return engine::create<GUIMountListItem>(id); }

GUIMountListItem::GUIMountListItem(long id)
    : picture(GUILazySprite::lazySprite("")),
      activeMark(GUISprite::spriteWithName("static/data/gui/greenCheckCircle.png")) {
    setId(int(id));
    const int margin = isTallScreen() ? 6 : 3;
    setClientMargin(margin, margin, margin, margin)
        ->setIsAutoWidth(true)
        ->setIsAutoHeight(true)
        ->setLayout(Column);
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellow()));
    hideTileset(0);
    addWidget(picture);
    if (const MountTpl* const mount = world().mountTpls.get(id)) picture->loadImage(mount->getPicture());
    picture->setSpriteScale(isTallScreen() ? 0.75f : 0.6f);
    picture->setSpriteAntiAlias(true);
    activeMark->setIsPined(true);
    addWidget(activeMark, 1);
    refresh();
}

void GUIMountListItem::refresh() { activeMark->setIsVisible(user().getMountTplId() == getId()); }

void GUIMountListItem::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    selected ? showTileset(0) : hideTileset(0);
    picture->setSpriteOpacity(selected ? 255 : 128);
}

// The page

GUIMountPage* GUIMountPage::mountPage(GUIUserInfoInterface* owner) {
    return engine::create<GUIMountPage>(owner);
}

GUIMountPage::GUIMountPage(GUIUserInfoInterface* owner)
    : Showing("static/data/gui/icons/tabMounts.png", false, ""), owner(owner) {
    setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);
    follow({EvtUserEntered, EvtBagChanged, EvtItemDropped, EvtBuffsChanged});
}

void GUIMountPage::build() {
    noMounts = GUIFrame::frame(getClientWidth(), getClientHeight());
    noMounts->setLayout(Column, 10);
    stack(noMounts, {createLabel(TRANSLATE("У Вас нет ездовых животных"), ButtonBrown, Font::largeBold()),
                     createYellowButton(TRANSLATE("Подробнее о ездовых животных"), showMountsPage)});

    mountInfo = GUIMountInfo::mountInfo();
    mountStats = GUIMountStats::mountStats(getClientWidth(), getClientHeight());
    mountList = GUIListPanel::listPanel(true);
    mountList->setMinListAnchor(Place::Centre);
    mountList->setWidthAndHeight(getClientWidth() - 20, getClientHeight() - mountInfo->getHeight());
    mounts = std::make_unique<Gui::Rows<GUIMountListItem>>(mountList);

    summonCell = GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", ItemPlace::Bag);
    summonPanel = GUIFrame::column();
    summonPanel->setClientMargin(6, 6, 6, 6);
    summonPanel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel10"));
    stack(summonPanel, {createLabel(TRANSLATE("Оседлать"), ButtonBrown, Font::normalBold()), summonCell});
    summonPanel->setIsPined(true);
    stack(this, {noMounts, mountInfo, mountList, mountStats});
    addWidget(summonPanel, 1);
    summonPanel->setPosition(getClientWidth() - 22, getClientHeight() - 10, Place::Right | Place::Top);
}

void GUIMountPage::onLoad() {
    if (mountInfo) mountInfo->load();
    refresh();
}

void GUIMountPage::onUnload() {
    if (mountInfo) mountInfo->unload();
}

/// Other windows ask for the chosen mount, also while this page is closed.
void GUIMountPage::onNews(Evt, const EventParams&) {
    long& selected = world().gui()->selectedMountId;
    if (!user().getIsMountsExist(selected)) selected = 0;
}

void GUIMountPage::fill() {
    if (!mountInfo) {
        build();
        mountInfo->load();
    }
    const AmfLongMap<long> known = knownMounts();
    const bool hasMounts = !known.empty();
    mounts->show(known, [this](long id, GUIMountListItem* item) {
        if (!item || item->getId() != id) {
            item = GUIMountListItem::mountListItem(id);
            item->setDelegate(this, MountId);
        }
        item->refresh();
        return item;
    });
    long& selected = world().gui()->selectedMountId;
    const bool isThere = std::ranges::any_of(known, [&](const auto& it) { return it.second == selected; });
    if (!isThere) selected = hasMounts ? known.begin()->second : 0;
    selectMount(selected);
    showParts(hasMounts);
    owner->setMode(hasMounts ? GUIHeroWindowModeMounts : GUIHeroWindowModeNoMounts, true);
}

void GUIMountPage::selectMount(long id) {
    world().gui()->selectedMountId = id;
    mountList->selectListItemById(id);
    mountInfo->setMount(id);
    mountStats->setMount(id);
    const MountTpl* const mount = world().mountTpls.get(id);
    if (mount) summonCell->setItemWithReq(mount->getItemTplId(), 1, ItemPlace::Bag);
}

void GUIMountPage::showParts(bool hasMounts) {
    noMounts->setIsVisible(!hasMounts);
    for (GUIWidget* const part : {static_cast<GUIWidget*>(mountInfo), static_cast<GUIWidget*>(mountList),
                                  static_cast<GUIWidget*>(summonPanel)})
        part->setIsVisible(hasMounts && !statMode);
    mountStats->setIsVisible(hasMounts && statMode);
}

void GUIMountPage::setStatMode(bool on) {
    statMode = on;
    if (mountInfo) showParts(!knownMounts().empty());
}

void GUIMountPage::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (id == MountId && action == Click && !sender->getIsSelected()) selectMount(sender->getId());
}
