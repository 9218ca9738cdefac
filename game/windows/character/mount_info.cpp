#include "game/windows/character/mount_info.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Orange{255, 157, 60};
constexpr int LabelDepth = 10;

const MountTpl* mountOf(long id) { return World::sharedInstance()->mountTpls.get(id); }

}  // namespace

GUIMountInfo* GUIMountInfo::mountInfo() { return engine::create<GUIMountInfo>(); }

GUIMountInfo::GUIMountInfo()
    : CharacterViewBase("mount", "static/data/gui/userInfo/mountBg.jpg", 0, 0, false),
      expiryLabel(createLabel("", Orange, Font::largeBold())) {
    addSlotRow("mountSlotMask", {{"bag", "mountBag.png"},
                                 {"saddle", "mountSaddle.png"},
                                 {"weapon", "mountWeapon.png"},
                                 {"seal", "mountSeal.png"},
                                 {"collar", "mountCollar.png"},
                                 {"bridle", "mountBridle.png"}});
    expiryLabel->setPosition(8, getHeight() - 8, Place::Left | Place::Top);
    addWidget(expiryLabel, LabelDepth);
}

void GUIMountInfo::setMount(long mountTplId) {
    if (mountId == mountTplId) return;
    mountId = mountTplId;
    setSlotsName(ItemPlace::mount(mountId));
}

void GUIMountInfo::refreshFigure() {
    const MountTpl* const mount = mountOf(mountId);
    if (!mount) return;
    const std::string& bundle =
        user().getGender() == 1 ? mount->getMaleUISwfMobile() : mount->getFemaleUISwfMobile();
    user().getMountTplId() == mountId ? showHero(bundle) : showBeast(bundle);
}

void GUIMountInfo::update(float dt) {
    refreshExpiry();
    CharacterViewBase::update(dt);
}

void GUIMountInfo::refreshExpiry() {
    const MountTpl* const mount = user().getMountTplId() == mountId ? mountOf(mountId) : nullptr;
    const BuffData* const buff = mount ? user().getBuffWithItemTplId(mount->getItemTplId()) : nullptr;
    const double left = buff ? buff->getExpireTime() - core::services().serverTime() : 0;
    expiryLabel->setIsVisible(left > 0);
    if (!(left > 0) || secondsLeft == long(left)) return;
    secondsLeft = long(left);
    expiryLabel->setString(TRANSLATE("Истекает через") + ": " + Utils::secondsToStr(int(left), true, 2));
}

// Characteristics

GUIMountStats* GUIMountStats::mountStats(int width, int height) {
    return engine::create<GUIMountStats>(width, height);
}

GUIMountStats::GUIMountStats(int width, int height) : Showing(false) {
    setWidthAndHeight(width, height);
    follow({EvtUserEntered, EvtBagChanged, EvtItemDropped});
}

void GUIMountStats::setMount(long mountTplId) {
    mountId = mountTplId;
    refresh();
}

/// One value for what the equipment leaves as it is, and for what comes from it alone.
StatsViewImmutable::Values GUIMountStats::skillsOf(const MountTpl& mount) {
    StatsViewImmutable::Values values;
    for (const auto& [code, value] : mount.getSkills()) values[code] = {value};
    std::map<std::string, double> bonuses;
    const std::string place = ItemPlace::mount(mount.getId());
    for (const auto& [id, item] : user().bag.items) {
        if (item.getPlaceCount(place) == 0 || !item.getArticle()) continue;
        for (const auto& [code, value] : item.getArticle()->skills) bonuses[code] += value;
    }
    for (const auto& [code, bonus] : bonuses) {
        std::vector<double>& value = values[code];
        value.push_back(value.empty() ? bonus : value.front() + bonus);
    }
    return values;
}

void GUIMountStats::fill() {
    const MountTpl* const mount = mountOf(mountId);
    if (!mount) return clearList();
    const StatsViewImmutable::Values now = skillsOf(*mount);
    if (shownId == mountId && now == shown) return;
    const int position = shownId == mountId ? getScrollPosition() : 0, width = getClientWidth();
    shownId = mountId;
    shown = now;
    clearList();
    GUILabel* const title = createText(mount->getTitle(), width - 10, Centre, Font::largeBold());
    title->setColor(ButtonBrown);
    addListItem(title);
    addListItem(StatsViewImmutable::statsView(now, {width * 3 / 4, width / 4}, false, false));

    GUIFrame* const panel = GUIFrame::frame(width - 4, 0);
    panel->setIsAutoHeight(true)->setClientMargin(8, 4, 8, 4)->setLayout(Column);
    panel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel10"));
    auto* const text = GUICustomRichTextView::customRichText({panel->getClientWidth(), 0});
    text->pushDecoration({false, text->getDecoration()->font, ButtonBrown});
    text->setText(mount->getDescription());
    panel->addWidget(text);
    addListItem(panel);
    setScrollPosition(position);
}
