// What stands above and below the players of a list.
#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/players/chat_users_list.h"
#include "game/chat/players/questions.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/clans.h"
#include "game/events/party.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/kit/parts.h"
#include "game/gui/kit/resting_frame.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
namespace Button = Gui::Default::Button::Detail;
namespace Font = Gui::Default::Font;
namespace Net = Vesko::Network::Default::Request;

namespace {

// RowHeight is the least room the list must keep for the title and the buttons to show at all.
// PopupHeight is the upper bound for a popup, and also the height at which fitRows measures it.
constexpr int InfoWidth = 240, RowHeight = 50, PopupHeight = 280;
// Paid days are clamped to plus or minus MostDays, so even a huge tax time fits the conversion to
// long and the label.
constexpr double DaySeconds = 24 * 60 * 60, MostDays = 9999;

// It dereferences the world's user without a test, so it must not be called before there is one.
UserVO& me() { return *World::sharedInstance()->user(); }

// Offer holds plain functions that return a long, which the button passes to restFor. This wraps a
// function that only opens a window: no request has gone out at that moment, so the button gets 0.
template <void (*ask)()>
long asks() {
    ask();
    return 0;
}

/// The player names somebody, who is then invited.
template <long (*invite)(const std::string& nick)>
long askForName(const char* title) {
    // The window answers later, so this returns 0 at once and the result of invite is dropped. The
    // player's own name is copied when the window opens. An empty name, or his own, sends nothing.
    Gui::Message::GUIEditTextWndDef def;
    def.title = title;
    def.yesTitle = "Пригласить";
    def.noTitle = "Закрыть";
    def.onText = [me = me().nick](const std::string& nick) {
        if (!nick.empty() && nick != me) invite(nick);
    };
    world().gui()->showGUIEditTextWnd(def);
    return 0;
}

// The invitation is a template argument rather than a captured value, so these three stay plain
// functions and fit the pointers in Offer.
long inviteFriend() { return askForName<Net::sendFriendRequest>("Добавление в друзья"); }
long inviteToRaid() { return askForName<Net::sendRaidRequest>("Приглашение в рейд"); }
long inviteToParty() { return askForName<Net::sendPartyRequest>("Приглашение в группу"); }
// A raid or a party is created by the same request as an invitation, but with the player's own
// name, the one that askForName turns down. The request goes out at once, so its result reaches
// restFor.
long createRaid() { return Net::sendRaidRequest(me().nick); }
long createParty() { return Net::sendPartyRequest(me().nick); }

void clearFriends() {
    ChatQuestions::ask("Очистка списка друзей", TRANSLATE("Вы действительно хотите очистить список друзей?"),
                       [] { Net::removeAllFriends(); });
}

void openPartyLoot() {
    // Without a loot dialog the press does nothing.
    if (auto* const loot = world().gui()->getPartyLootDialog<GUIWidget>()) loot->open();
}

}  // namespace

// Works out from the player's present state what the tab should show, and touches no widget.
// updateButtonsFrame compares the result with the offer on display, so whatever must cause a
// rebuild has to be part of Offer.
GUIChatUsersList::Offer GUIChatUsersList::getOffer() const {
    using namespace ChatQuestions;
    const std::string invite = TRANSLATE("Пригласить"), leave = TRANSLATE("Выход");
    switch (tabType) {
        case Friends:
            return {.buttons = {{invite, inviteFriend}, {TRANSLATE("Очистить"), asks<clearFriends>}}};
        case Raid:
            if (!me().checkRaid()) {
                // A raid can be created only out of a party. Without one the tab shows neither
                // text nor buttons, just the list.
                if (me().isNoParty()) return {};
                return {.info = TRANSLATE("Объединение до 10 игроков разных уровней для координации боевых "
                                          "действий."),
                        .buttons = {{TRANSLATE("Создать рейд"), createRaid}}};
            }
            if (!me().isMeRaidLeader()) return {.buttons = {{leave, asks<leaveRaid>}}};
            // The leader of a raid with three members is asked about leaving, since the lead can
            // pass to another. With only one member left the same button asks about dissolving the
            // raid.
            return {
                .buttons = {{invite, inviteToRaid},
                            {leave, me().raid.members.size() > 1 ? asks<leaveRaid> : asks<dissolveRaid>}}};
        case Party: {
            if (!me().checkParty()) {
                return {.info = TRANSLATE("Группы позволяют вместе сражаться с врагами, получая общие "
                                          "трофеи."),
                        .buttons = {{TRANSLATE("Создать группу"), createParty}}};
            }
            const std::pair<std::string, long (*)()> loot(TRANSLATE("Рюкзак"), asks<openPartyLoot>);
            if (!me().isMePartyLeader()) return {.buttons = {loot, {leave, asks<leaveParty>}}};
            // The same rule as in the raid: with more than one member the leader leaves, otherwise
            // he dissolves the party. The loot button is there for leader and member alike.
            return {
                .buttons = {loot,
                            {invite, inviteToParty},
                            {leave, me().party.members.size() > 1 ? asks<leaveParty> : asks<dissolveParty>}}};
        }
        case Clan: {
            if (!me().checkClan()) return {};
            // The time left is cut to whole days toward zero: 1.9 days give 1, and -1.5 give -1.
            // Keeping days instead of seconds also means the offer doesn't differ at each call, so
            // the tax button isn't rebuilt all the time. Payment is due once no more than one tax
            // interval is left, and stays due below zero.
            const double left = me().clan.getDissolveTime() - core::services().serverTime();
            return {.paidDays = long(std::clamp(left / DaySeconds, -MostDays, MostDays)),
                    .mustPay = left <= World::sharedInstance()->getClanSettings().taxInterval};
        }
        default: return {};
    }
}

/// The buttons stay under the player's finger as long as they say the same.
void GUIChatUsersList::updateButtonsFrame() {
    // The clan's title isn't part of the offer, so it is compared by itself and set only when it
    // has changed.
    if (tabType == Clan && title->getString() != me().clan.getTitle())
        title->setStringWithAlign(me().clan.getTitle(), getClientWidth(), Centre);
    // The first offer may equal the empty one that the list starts with, so an empty frame counts
    // as a change too.
    const bool isFirst = !buttonsFrame->getWidgetCount();
    const Offer wanted = getOffer();
    if (wanted != offer || isFirst) {
        // It must be stored before the widgets are built: the loop, createTax and fitParts read
        // the member, not the local.
        offer = wanted;
        info->removeAllWidgets();
        if (!offer.info.empty()) info->addWidget(createText(offer.info, InfoWidth, Centre, Font::small()));
        buttonsFrame->removeAllWidgets();
        for (const auto& [caption, press] : offer.buttons) {
            // The function pointer is copied into the handler, because the button lives on after
            // the loop and the stored offer may be replaced.
            const auto onClick = [this, press = press] { buttonsFrame->restFor(press()); };
            buttonsFrame->addWidget(createGreenButton(caption, onClick));
        }
        // Outside a clan getOffer leaves the tax values at their defaults, so there must be no tax
        // part to show them.
        if (tabType == Clan && me().checkClan()) buttonsFrame->addWidget(createTax());
    }
    // The number of friends isn't part of the offer, so this runs at each call, not only after a
    // rebuild. Index 1 is the clearing button because getOffer puts it second; a new order there
    // must be followed here.
    if (tabType == Friends) {
        auto* const clear = buttonsFrame->getWidget<GUIFrame>(1);
        clear->setIsEnabled(!me().friends.empty());
        // Both skins are dimmed to 140 of 255 when there is nobody to remove, and a skin that the
        // button lacks is passed over.
        for (int skin : {0, 1})
            if (Tileset* const it = clear->getTileset(skin)) it->setOpacity(me().friends.empty() ? 140 : 255);
    }
    // Needed even without a rebuild, since a new clan title may have changed the room that is
    // left.
    fitParts();
}

// Reads the stored offer, so it is right only after updateButtonsFrame has set it. While no
// payment is due there is just the label with the days. When it is due the label turns red and a
// button with the price joins it.
GUIFrame* GUIChatUsersList::createTax() const {
    const std::string days = Vesko::format(TRANSLATE("Оплачено на %s д."), std::to_string(offer.paidDays));
    GUILabel* const paid =
        createLabel(days, offer.mustPay ? engine::Rgb{255, 0, 0} : Brown, Font::normalBold());
    GUIFrame* const tax = column(5);
    if (!offer.mustPay) {
        tax->addWidget(paid);
        return tax;
    }
    auto* const price = GUICustomRichTextView::customRichText({0, 0});
    price->setIsAutoWidth(true);
    price->pushDecoration({false, Font::normalBold(), Brown});
    price->setText("{MONEY " + std::to_string(World::sharedInstance()->getClanSettings().taxAmount) + "} " +
                   TRANSLATE("Оплатить налог"));
    const auto setup = [&](GUIFrame* button) {
        Button::setupButtonFrameSetupWidgets(button, price, {}, Button::thinButtonHeight(), 10, 0, 10, 0);
    };
    GUIRestingFrame* const buttons = buttonsFrame;
    // Like the other buttons, this one hands the result of its request to restFor.
    stack(tax, {engine::create<Gui::ThinButton>([buttons] { buttons->restFor(Net::payClanTax()); },
                                                Button::activeThinButtonNormalTilesetPatternName(),
                                                Button::activeThinButtonPressedTilesetPatternName(), setup),
                paid});
    return tax;
}

// The room for all that

void GUIChatUsersList::setWidthAndHeight(int width, int height) {
    // An unchanged size needs no new layout. A change of the contents alone is fitted by
    // updateButtonsFrame, which calls fitParts itself.
    if (width == getWidth() && height == getHeight()) return;
    // The base class goes first, because fitParts divides the client area that results from it.
    Showing::setWidthAndHeight(width, height);
    fitParts();
}

/// The players come first.
void GUIChatUsersList::fitParts() {
    const bool hasTitle = !title->getString().empty(), hasButtons = buttonsFrame->getWidgetCount() > 0;
    const int others = (hasTitle ? title->getHeight() + getLayoutSpace() : 0) +
                       (hasButtons ? buttonsFrame->getHeight() + getLayoutSpace() : 0);
    const bool fits = getClientHeight() - others >= RowHeight;
    title->setIsVisible(hasTitle && fits);
    buttonsFrame->setIsVisible(hasButtons && fits);
    // An offer with an explanation means that there is no group yet, so the text takes the place
    // of the list and gets the same room.
    const bool isEmpty = !offer.info.empty();
    info->setIsVisible(isEmpty);
    listPanel->setIsVisible(!isEmpty);
    GUIWidget* const middle = isEmpty ? static_cast<GUIWidget*>(info) : listPanel;
    middle->setWidthAndHeight(getClientWidth(), getClientHeight() - (fits ? others : 0));
}

/// A popup is no higher than it must be.
void GUIChatUsersList::fitRows() {
    // First the popup takes its full height, so that fitParts settles what is shown. The
    // difference to the list is then what the other parts use. With 90 for them and 100 of rows it
    // ends at 190; with 400 of rows it stays at 280.
    setWidthAndHeight(getWidth(), PopupHeight);
    const int others = getHeight() - listPanel->getHeight();
    setWidthAndHeight(getWidth(), std::min(listPanel->getContentHeight() + others, PopupHeight));
}
