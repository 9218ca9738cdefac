/*
 * Turns buffs, injuries and fight effects into one kind of record, prices their removal and shows
 * them as icons. A frame keeps the records by id and builds its cells from them. Most changes only
 * mark the frame dirty, and the next update() rebuilds all cells at once; records with the same
 * item template are merged into one cell. Cells count their seconds down by themselves, but the
 * rounds change only when refreshRound() is called on the frame.
 */
#include "game/windows/items/cells/buff_frame.h"

#include <algorithm>
#include <cmath>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/clans.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/events/records/buff_data.h"
#include "game/fight/fight_effects.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/item_place.h"

namespace {

constexpr double Hour = 3600;
constexpr engine::Rgb White{255, 255, 255}, Green{0, 102, 0};
// The numbers go on from 99, so the picture lies under the time, and the count of merged buffs
// lies over both.
enum Depth { TimeBack = 99, Time, Count };

// The clamp comes before the cast, since a double outside the range of int has no defined
// conversion.
int price(double amount) { return int(std::clamp(amount, 0., double(INT32_MAX))); }

}  // namespace

// What it is.

GUIBuffData::GUIBuffData(const BuffData& buff)
    : m_Id(buff.getId()),
      m_InjuryId(buff.getInjuryId()),
      m_ItemTplId(buff.getItemTplId()),
      m_ExpireTime(buff.getExpireTime()),
      m_DenyDrop(buff.getDenyDrop()),
      m_Type("buffs") {}

// DenyDrop is set for injuries, and below for fight effects, so getDropPrice() returns 0 for
// records made this way. Only a record made from BuffData can bring an injury id without it.
GUIBuffData::GUIBuffData(const Injury& injury)
    : m_Id(injury.getId()),
      m_InjuryId(injury.getInjuryId()),
      m_ItemTplId(injury.getItemTplId()),
      m_CreateTime(injury.getCreateTime()),
      m_ExpireTime(injury.getExpireTime()),
      m_DenyDrop(true),
      m_Type("injury"),
      m_InitNick(injury.getInitNick()),
      m_TargetNick(injury.getTargetNick()) {}

GUIBuffData::GUIBuffData(const FightEffectVO* effect)
    : m_Id(effect->getId()),
      m_OwnerId(effect->getTargetId()),
      m_ItemTplId(effect->getItemTplId()),
      m_DropRound(effect->getDropRound()),
      m_ExpireTime(effect->getExpireTime()),
      m_DenyDrop(true),
      m_Type(effect->getType()) {}

double injuryHealCost(long injuryId, long itemTplId, double expireTime) {
    const World& world = *World::sharedInstance();
    const Template::Injury* const injury = world.injuries.get(injuryId);
    const ItemTpl* const article = world.itemTpls.get(itemTplId);
    if (!injury || !article) return 0;
    // Each hour begun counts as a full one. With a factor of 2, quality 3, a base cost of 10 and
    // 90 minutes left, the cost is 2^3 * 10 * 2 = 160. Once the time is over the hours are held at
    // 0, and so is the cost.
    const double hours = std::ceil((expireTime - core::services().serverTime()) / Hour);
    return std::pow(injury->injuryHealK, double(article->quality)) *
           (double(world.getSettings().injuryHealBaseCost) * std::max(hours, 0.));
}

long selfHealPercent(long itemTplId) {
    World& world = *World::sharedInstance();
    const ItemTpl* const article = world.itemTpls.get(itemTplId);
    const bool hasCollection =
        world.user()->bag.getItemDataByItemTplId(itemTplId, ItemPlace::Collections) != nullptr;
    if (article && world.getHealCollectionItemTplByQuality(article->quality) && !hasCollection) return 100;
    // The value of the skill is itself the percentage, not a discount: 25 means that a quarter is
    // paid.
    return world.user()->getSkill("injuryHealMult");
}

int GUIBuffData::getDropPrice() const {
    World& world = *World::sharedInstance();
    const ItemTpl* const article = world.itemTpls.get(getItemTplId());
    if (!article || getDenyDrop()) return 0;
    if (!getInjuryId()) return price(double(article->dropPrice));
    // The full cost loses its fraction before the percentage is taken: 160.7 becomes 160, and 25
    // percent of it is 40. The second price() is needed because a percentage above 100 could leave
    // the range of int again.
    const int full = price(injuryHealCost(getInjuryId(), getItemTplId(), getExpireTime()));
    return price(double(full) * double(selfHealPercent(getItemTplId())) / 100);
}

// One icon.

GUIBuffCell* GUIBuffCell::cellWithBuffData(const GUIBuffData& data, const engine::Size& size,
                                           const std::string& picture) {
    return engine::create<GUIBuffCell>(data, size, picture);
}

GUIBuffCell::GUIBuffCell(const GUIBuffData& data, const engine::Size& size, const std::string& picture)
    : GUICell("", ItemPlace::Buff), data(data) {
    // GUICell was given an empty background path, which leaves the size open, so it is set here
    // before the icon and the labels are placed by it.
    GUICell::setWidthAndHeight(int(size.width), int(size.height));
    setId(int(data.getId()));
    setCell(data.getItemTplId());
    // The cell is its own delegate; this is how its clicks come to onWidgetAction() with itself as
    // the sender.
    setDelegate(this, 0);
    // The quantity of GUICell isn't used here; the merged buffs are counted in a label of this
    // class.
    setIsVisibleQuantityLabel(false);

    const int middle = getWidth() / 2;
    // Without a picture `timer` and `round` stay null, which turns refreshTimer() and
    // refreshRound() into no-ops for this cell.
    if (picture.empty()) {
        count = addLabel(middle, getHeight() / 2, Place::Centre, Count);
        return;
    }
    constexpr int Above = Place::CentreX | Place::Bottom;
    count = addLabel(middle, getHeight() / 2, Above, Count);
    if (data.getExpireTime() > 0) timer = addLabel(middle, 0, Above, Time);
    if (data.getDropRound() != 0) round = addLabel(middle, 0, Above, Time);
    if (timer || round) {
        GUISprite* const back = GUISprite::spriteWithName(picture);
        back->setSpriteColor(Green);
        addWidget(back, TimeBack);
    }
    refreshTimer();
    refreshRound();
}

GUILabel* GUIBuffCell::addLabel(int x, int y, int placeFlags, int depth) {
    GUILabel* const label = Gui::Kit::createLabel("", White, Gui::Default::Font::smallOutlined());
    label->setPosition(x, y, placeFlags);
    addWidget(label, depth);
    return label;
}

void GUIBuffCell::refreshTimer() {
    if (!timer) return;
    const int seconds = int(data.getExpireTime() - core::services().serverTime());
    // update() comes here again and again, but the text is fitted anew only when the whole second
    // has changed.
    if (seconds == shownSeconds) return;
    shownSeconds = seconds;
    Gui::Kit::fitText(*timer, Utils::secondsToStr(seconds, true, 1), getWidth() - 2);
}

void GUIBuffCell::refreshRound() {
    if (!round || !FightModel::shared()->inFight()) return;
    // An effect that ends in round 7 shows 2 while its owner is in round 5. Outside a fight, or
    // when the owner isn't found, the old text stays.
    const auto owner = FightModel::shared()->getUsers().getUser(data.getOwnerId());
    if (owner) round->setString(std::to_string(data.getDropRound() - owner->getRound()) + TRANSLATE("р"));
}

void GUIBuffCell::addToStock(const GUIBuffData& other) {
    // The icon stands for the buff that lasts longest. `stock` starts at 1 for the cell's own
    // buff, so the first one added makes it 2. The number is shown only if none of them has an end
    // time; otherwise the label is emptied.
    data.setExpireTime(std::max(data.getExpireTime(), other.getExpireTime()));
    data.setDropRound(std::max(data.getDropRound(), other.getDropRound()));
    ++stock;
    count->setString(data.getExpireTime() == 0 ? std::to_string(stock) : "");
    refreshTimer();
    refreshRound();
}

void GUIBuffCell::update(float dt) {
    refreshTimer();
    GUICell::update(dt);
}

void GUIBuffCell::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (action == Click && sender == this) World::sharedInstance()->gui()->showBuffInfo(data);
    GUICell::onWidgetAction(sender, id, action, param);
}

// All icons.

GUIBuffFrame* GUIBuffFrame::buffFrameRow(int spacing, int cellWidth, int cellHeight) {
    auto* const frame = engine::create<GUIBuffFrame>(cellWidth, cellHeight, 0);
    frame->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::CentreX | Place::Bottom);
    frame->setLayout(Row, spacing);
    return frame;
}

GUIBuffFrame* GUIBuffFrame::buffFrameRow(const std::string& picture, int spacing) {
    // This sprite is only measured and never added to the frame.
    const GUISprite* const size = GUISprite::spriteWithName(picture);
    GUIBuffFrame* const frame = buffFrameRow(spacing, size->getWidth(), size->getHeight());
    frame->picture = picture;
    return frame;
}

GUIBuffFrame* GUIBuffFrame::buffFrameBlock(int columns, int spacing, int cellWidth, int cellHeight) {
    auto* const frame = engine::create<GUIBuffFrame>(cellWidth, cellHeight, columns);
    // The spacing is given although there is no layout: arrangeBlock() reads it back through
    // getLayoutSpace().
    frame->setLayout(NoLayout, spacing);
    return frame;
}

GUIBuffFrame::GUIBuffFrame(int cellWidth, int cellHeight, int columns)
    : cellSize(float(cellWidth), float(cellHeight)), columns(std::max(columns, 1)) {}

GUIBuffFrame::GUIBuffFrame(const std::string& picture, int columns)
    : cellSize(GUISprite::spriteWithName(picture)->getContentSize()),
      picture(picture),
      columns(std::max(columns, 1)) {}

void GUIBuffFrame::setBuff(const GUIBuffData& news) {
    isDirty = true;
    // An unknown id is stored whole. For a known one only values that say something are taken
    // over, so a zero can't erase an end time, and DenyDrop can be switched on here but not off.
    const auto [entry, isNew] = buffs.try_emplace(news.getId(), news);
    if (isNew) return;
    GUIBuffData& buff = entry->second;
    if (news.getDropRound() != 0) buff.setDropRound(news.getDropRound());
    if (news.getExpireTime() > 0) buff.setExpireTime(news.getExpireTime());
    if (news.getItemTplId() != 0) buff.setItemTplId(news.getItemTplId());
    if (news.getDenyDrop()) buff.setDenyDrop(true);
}

void GUIBuffFrame::setBuffs(const Buffs& news, bool clearFirst) {
    if (clearFirst && news == buffs) return;  // new icons would blink
    // clearBuffs() also resets the dirty mark. Each setBuff() sets it again, and with an empty map
    // the frame is already bare and needs no rebuild.
    if (clearFirst) clearBuffs();
    for (const auto& [id, buff] : news) setBuff(buff);
}

void GUIBuffFrame::setInjure(long id, const GUIBuffData& injury) {
    // Unlike setBuff() this replaces the whole record, empty values included, and rebuilds the
    // icons at once.
    buffs[id] = injury;
    refresh();
}

void GUIBuffFrame::removeBuff(long id) {
    buffs.erase(id);
    isDirty = true;
}

void GUIBuffFrame::clearBuffs() {
    buffs.clear();
    removeAllWidgets();
    isDirty = false;
}

GUIBuffCell* GUIBuffFrame::getCellByTplId(long itemTplId) const {
    for (const auto& widget : getWidgets()) {
        auto* const cell = dynamic_cast<GUIBuffCell*>(widget.get());
        if (cell && cell->getItemTplId() == itemTplId) return cell;
    }
    return nullptr;
}

void GUIBuffFrame::refreshRound() {
    for (const auto& widget : getWidgets()) {
        if (auto* const cell = dynamic_cast<GUIBuffCell*>(widget.get())) cell->refreshRound();
    }
}

void GUIBuffFrame::refresh() {
    isDirty = false;
    // The old cells must go first, or the search below would find them and add every buff to their
    // stock once more.
    removeAllWidgets();
    for (const auto& [id, buff] : buffs) {
        // The search also sees the cells added earlier in this loop. Of buffs 3 and 8 with the
        // same item, 3 makes the cell and 8 is added to it, so a click shows the record of 3, with
        // the later end of the two.
        if (GUIBuffCell* const cell = getCellByTplId(buff.getItemTplId()))
            cell->addToStock(buff);
        else
            addWidget(GUIBuffCell::cellWithBuffData(buff, cellSize, picture));
    }
    if (getLayout() == NoLayout) arrangeBlock();
}

void GUIBuffFrame::arrangeBlock() {
    const int width = int(cellSize.width) + getLayoutSpace(),
              height = int(cellSize.height) + getLayoutSpace();
    // Rounded up: 7 cells in 3 columns need (7 + 2) / 3 = 3 lines. With cells of 40 and a space of
    // 5 the step is 45, and three columns take 3 * 45 - 5 = 130, as no space follows the last one.
    const int cells = getWidgetCount(), lines = (cells + columns - 1) / columns;
    const auto length = [this](int count, int step) { return count ? count * step - getLayoutSpace() : 0; };
    setWidthAndHeight(getClientLeft() + getClientRight() + length(std::min(cells, columns), width),
                      getClientTop() + getClientBottom() + length(lines, height));
    for (int i = 0; i < cells; ++i) {
        getWidget(i)->setPosition(getClientLeft() + i % columns * width,
                                  getHeight() - getClientTop() - i / columns * height - int(cellSize.height),
                                  Place::BottomLeft);
    }
}

void GUIBuffFrame::update(float dt) {
    if (isDirty) refresh();
    GUIFrame::update(dt);
}
