#include "game/windows/economy/daily_bonus_window.h"

#include <algorithm>
#include <string>
#include <vector>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/data/money.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int GameMoney = 1, RealMoney = 2, Overlap = 10, AmountMargin = 4;
constexpr float MarkScale = 0.6f;
constexpr engine::Rgb Green{86, 106, 12};
const std::string Pictures = "static/data/gui/dailybonus/";

/// Null when there is none.
GUIMoney* createAmount(const DailyBonus* gift, bool big) {
    if (!gift || (gift->moneyType != GameMoney && gift->moneyType != RealMoney)) return nullptr;
    GUIMoney* const money = GUIMoney::createMoneyWithSize(big);
    gift->moneyType == RealMoney ? money->setReal(int(gift->money)) : money->setMoney(int(gift->money), true);
    return money;
}

GUIFrame* setupDay(const DailyBonus& gift, const std::string& kind, bool isPast, bool isLast) {
    GUIFrame* const cell = GUIFrame::column(0, Place::Left | Place::Top);
    cell->addWidget(GUISprite::spriteWithName(Pictures + kind + "Block" + (isLast ? "Last" : "") + ".png"));
    const int top = cell->getClientHeight();
    const auto pin = [cell](GUIWidget* widget, int x, int y) {
        widget->setIsPined(true);
        widget->setPosition(x, y, Place::Left | Place::Top);
        cell->addWidget(widget, 1);
    };
    int captionWidth = 87;
    if (isPast) {
        GUISprite* const mark = GUISprite::spriteWithName("static/data/gui/icons/checkBigIcon.png");
        mark->setSpriteScale(MarkScale);
        captionWidth = cell->getClientWidth() - Overlap - mark->getWidth();
        pin(mark, Overlap + captionWidth, top - 9);
    }

    GUIFrame* const caption = GUIFrame::frame(captionWidth, 0);
    caption->setIsAutoHeight(true)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(GUIFrame::Column);
    caption->addWidget(createLabel(Vesko::format(TRANSLATE("%s день"), gift.order)));
    pin(caption, isPast ? Overlap : 0, top - 9);

    GUISprite* const back = GUISprite::spriteWithName(Pictures + "cellFrame.png");
    GUISprite* const fill = GUISprite::spriteWithName(Pictures + "cellBgGreen.png");
    GUIFrame* const amount = GUIFrame::frame(back->getWidth(), back->getHeight());
    for (GUISprite* const picture : {back, fill}) {
        picture->setIsPined(true);
        picture->setPosition(back->getWidth() / 2, back->getHeight() / 2, Place::Centre);
        amount->addWidget(picture);
    }
    amount->setLayout(GUIFrame::Column);
    GUIMoney* const money = createAmount(&gift, false);
    if (money && money->getWidth() > amount->getWidth() - 2 * AmountMargin) money->minimizeWidth();
    amount->addWidget(money, 1);
    pin(amount, 12, top - 38);
    return cell;
}

}  // namespace

GUIDailyBonusWindow* GUIDailyBonusWindow::createDailyBonusWindow() {
    return engine::create<GUIDailyBonusWindow>();
}

GUIDailyBonusWindow::GUIDailyBonusWindow() : GUIWindow2(Titled) {
    setIsCloseButton(false);
    setDelaydOpenAfterFight(true);
    setLayoutAnchor(Place::Left | Place::Top)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    Model::sharedInstance()->addEventListener(EvtUserTimersChanged, EventListener::weakFromThis());
}

void GUIDailyBonusWindow::onEvent(Evt, EventDispatcher&, const EventParams&) { onDailyBonus(); }

void GUIDailyBonusWindow::onDailyBonus() {
    isDue = true;
    open();
}

void GUIDailyBonusWindow::update(float dt) {
    GUIWindow2::update(dt);
    watchClock();
}

void GUIDailyBonusWindow::updateClosed(float dt) {
    GUIWindow2::updateClosed(dt);
    watchClock();
}

/// It can fall due while he plays. When he comes in, the server's news tell.
void GUIDailyBonusWindow::watchClock() {
    const double due = world().user()->dailyBonus.time, now = core::services().serverTime();
    const double before = std::exchange(lastLook, now);
    if (before && before < due && due <= now) onDailyBonus();
}

/// A fight has closed it.
void GUIDailyBonusWindow::setFightMode(bool) {
    if (isDue) open();
}

void GUIDailyBonusWindow::onOpen() {
    clear();
    setupWidgets();
    GUIWindow2::onOpen();
}

void GUIDailyBonusWindow::onClose() {
    GUIWindow2::onClose();
    clear();
}

void GUIDailyBonusWindow::clear() {
    if (content) removeWidget(content, true, true);
    content = nullptr;
}

void GUIDailyBonusWindow::setupWidgets() {
    GUISprite* const ribbon = GUISprite::spriteWithName("static/data/gui/quests/ribbonWideRed.png");
    content = frame(ribbon->getWidth() - 70, 0);
    content->setIsAutoHeight(true)->setClientMargin(130, 20, 10, 40);
    content->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column, 10);
    const DailyBonus* gift = nullptr;  // of today
    for (const auto& [id, it] : world().dailyBonuses) {
        if (it.order == world().user()->dailyBonus.id) gift = &it;
    }
    GUIFrame* const amount = row(0, Place::Left | Place::CentreY);
    amount->addWidget(createLabel(TRANSLATE("Сегодня вы получаете") + ": ", Green, Font::hugeBold()))
        ->addWidget(createAmount(gift, true));
    stack(content,
          {createLabel(TRANSLATE("Вы получили ежедневный подарок!"), Brown, Font::largeBold()),
           setupDays(content->getClientWidth()), amount,
           createLabel(TRANSLATE("Заходите каждый день и получайте подарок!"), Brown, Font::largeBold()),
           createGreenButton(TRANSLATE("Забрать бонус"), [this] { take(); })});
    setupDecor(ribbon);
    addWidget(content);
    setPositionToWinCenter(this, Place::Centre);
}

/// Each lies on the one after it. When there are too many, today's is in sight.
GUIWidget* GUIDailyBonusWindow::setupDays(int width) const {
    const long today = world().user()->dailyBonus.id;
    std::vector<const DailyBonus*> days;
    for (const auto& [id, gift] : world().dailyBonuses) days.push_back(&gift);
    std::ranges::stable_sort(days, {}, &DailyBonus::order);

    GUIFrame* const cells = row(-Overlap, Place::Left | Place::Top);
    std::vector<const GUIWidget*> made;
    const GUIWidget* current = nullptr;
    for (const DailyBonus* const gift : days) {
        const bool isToday = gift->order == today, isPast = !current && !isToday;
        GUIFrame* const cell = setupDay(*gift,
                                        isToday  ? "current"
                                        : isPast ? "prev"
                                                 : "next",
                                        isPast, gift == days.back());
        cells->addWidget(cell, -int(gift->order));
        made.push_back(cell);
        if (isToday) current = cell;
    }
    if (cells->getWidth() <= width) return cells;
    // What is seen begins with a whole day: with today, or an earlier one when the rest has room.
    int begin = current ? current->getLeft() : 0;
    for (const GUIWidget* const cell : made) {
        if (cells->getWidth() - cell->getLeft() <= width) begin = std::min(begin, cell->getLeft());
    }
    if (begin) begin += Overlap;
    GUIListPanel* const list = GUIListPanel::listPanel(true);
    list->setWidthAndHeight(std::min(width, cells->getWidth() - begin), cells->getHeight());
    list->addListItem(cells);
    list->setScrollPosition(begin);
    return list;
}

/// Two ribbons with words on them, and the picture of the season beside them.
void GUIDailyBonusWindow::setupDecor(GUISprite* ribbon) const {
    const int top = content->getHeight() - 10;
    int z = 0;
    const auto pin = [&](GUISprite* picture, int x, int y, int placeFlags) {
        picture->setIsPined(true);
        picture->setPosition(x, top + y, placeFlags);
        content->addWidget(picture, ++z);
    };
    GUISprite* const violet = GUISprite::spriteWithName(Pictures + "violetRibbon.png");
    pin(violet, 48, 93, Place::Left | Place::Top);
    pin(ribbon, -35, 55, Place::Left | Place::Top);
    pin(GUILazySprite::lazySprite(world().getSettings().dailyBonusPicture, Image::m_retina), -65, 186,
        Place::Left | Place::Top);
    pin(GUISprite::spriteWithName(world().localizedResource("gui/meritText.png")),
        violet->getLeft() + violet->getWidth() / 2, 93 - violet->getHeight() / 2, Place::Centre);
    pin(GUISprite::spriteWithName(world().localizedResource("gui/dailyBonusText.png")),
        ribbon->getLeft() + ribbon->getWidth() / 2, 55 - ribbon->getHeight() * 2 / 5, Place::Centre);
}

void GUIDailyBonusWindow::take() {
    isDue = false;
    setIsCloseButton(false);
    taking.await(Vesko::Network::Default::Request::getDailyBonus(), [this](const Reply& reply) {
        if (reply.outcome != Reply::Refused) return;
        setIsCloseButton(true);  // it may be refused for good
        onDailyBonus();
    });
    close();
}
