#include "game/screens/main/notifications/request_notices.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/players/chat_users_list.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/clans.h"
#include "game/events/party.h"
#include "game/events/player.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Net = Vesko::Network::Default::Request;

namespace {

const std::string Icons = "static/data/gui/icons/notification/";

}  // namespace

namespace Modules::Notifications::Request {

ItemFrame::ItemFrame(const Kind& kind, const BaseUser& sender, const Callback& decline)
    : Frame(Icons + kind.icon, decline, kind.lifeTime, !kind.lifeTime) {
    setKey(std::string(kind.name) + " " + sender.nick);
}

void ItemFrame::fill(const BaseUser& sender, const std::string& request, const std::string& acceptText,
                     const Callback& accept) {
    fill(sender, request, nullptr, createAcceptButton(acceptText, accept));
}

void ItemFrame::fill(const BaseUser& sender, const std::string& request, const Callback& accept,
                     const Members& members) {
    membersButton = createLightButton(members.caption, [this, members] { showMembers(members); });
    fill(sender, request, membersButton, createAcceptButton(TRANSLATE("Согласиться"), accept));
}

void ItemFrame::fill(const BaseUser& sender, const std::string& request, GUIWidget* firstButton,
                     GUIWidget* acceptButton) {
    showSender(sender, {firstButton, acceptButton}, [request](GUIFrame& texts) {
        texts.addWidget(createText(request, texts.getWidth(), Left, Font::normalBold()));
    });
}

void ItemFrame::showSender(const BaseUser& sender, std::initializer_list<GUIWidget*> buttons,
                           const std::function<void(GUIFrame& texts)>& write) {
    writeTexts = write;
    senderRow = GUIChatUser::chatUser(sender, false);
    texts = createTextColumn({senderRow}, buttons);
    fitTexts();
}

/// The sender's row grows while its icons come.
void ItemFrame::fitTexts() {
    if (std::exchange(senderWidth, senderRow->getWidth()) == senderRow->getWidth()) return;
    texts->removeAllWidgets();
    Gui::Layout::setWidgetWidthToMax(texts);
    writeTexts(*texts);
}

void ItemFrame::update(float dt) {
    fitTexts();
    Frame::update(dt);
}

void ItemFrame::showMembers(const Members& members) const {
    GUIChatUsersList* const list = GUIChatUsersList::usersListView(members.kind);
    list->setStaffMembers(members.users);
    Gui::Popup* const popup = world().gui()->getPopup();
    popup->close();
    popup->open(list, membersButton, Place::CentreX | Place::Bottom);
}

GUIWidget* ItemFrame::createAcceptButton(const std::string& text, const Callback& accept) {
    return createLightButton(text, [this, accept] {
        if (!getIsOpen() || !Net::takeTap()) return;
        accept();
        close();
    });
}

Clan::ItemFrame::ItemFrame(long clanId, const BaseUser& inviter)
    : Request::ItemFrame({"clan", "i_guildInvite.png"}, inviter, [=] { Net::declineClanRequest(clanId); }) {
    const auto accept = [=] { Net::acceptClanRequest(clanId); };
    const std::string clan = inviter.clan.title;
    showSender(inviter, {createAcceptButton(TRANSLATE("Согласиться"), accept)}, [clan](GUIFrame& texts) {
        auto* const tax = GUICustomRichTextView::customRichText({float(texts.getWidth()), 0});
        tax->pushDecoration({false, Font::normalBold(), Brown});
        const auto price = (long long)World::sharedInstance()->getClanSettings().joinCost;
        tax->setText(TRANSLATE("Налог") + ": {MONEY " + std::to_string(price) + "}");
        stack(&texts, {createText(TRANSLATE("приглашает в клан") + " " + clan, texts.getWidth(), Left,
                                  Font::normalBold()),
                       tax});
    });
}

Friend::ItemFrame::ItemFrame(const BaseUser& user)
    : Request::ItemFrame({"friend", "i_friendship.png"}, user,
                         [nick = user.nick] { Net::declineFriendRequest(nick); }) {
    fill(user, TRANSLATE("предлагает дружбу"), TRANSLATE("Дружить"),
         [nick = user.nick] { Net::acceptFriendRequest(nick); });
}

/// The dialog that it opens accepts.
Heal::ItemFrame::ItemFrame(HealRequested* request)
    : Request::ItemFrame({"heal", "i_heal.png", float(request->expireTime)}, request->healer,
                         [nick = request->healer.nick] { Net::declineHealRequest(nick); }) {
    fill(request->healer, TRANSLATE("предлагает Вам излечиться от заклятий"), TRANSLATE("Подробнее"),
         [request = boost::intrusive_ptr<HealRequested>(request)] {
             world().gui()->showHealRequestedDialog(request);
         });
}

Party::ItemFrame::ItemFrame(const PartyRequestEvent& request, const BaseUser& inviter)
    : Request::ItemFrame({"party", "i_groupInvite.png", float(request.expireTime)}, inviter,
                         [id = request.id] { Net::declinePartyRequest(id); }) {
    fill(inviter, TRANSLATE("приглашает в группу"), [id = request.id] { Net::acceptPartyRequest(id); },
         {TRANSLATE("Состав группы"), GUIChatUsersList::PartyStaff, request.members});
}

Raid::ItemFrame::ItemFrame(const RaidRequestEvent& request, const BaseUser& inviter)
    : Request::ItemFrame({"raid", "i_raidInvite.png", float(request.expireTime)}, inviter,
                         [id = request.id] { Net::declineRaidRequest(id); }) {
    fill(inviter, TRANSLATE("приглашает в рейд"), [id = request.id] { Net::acceptRaidRequest(id); },
         {TRANSLATE("Состав рейда"), GUIChatUsersList::RaidStaff, request.members});
}

Trade::ItemFrame::ItemFrame(const BaseUser& user)
    : Request::ItemFrame({Key, "i_trade.png"}, user, [] { Net::tradeCancel(); }) {
    setKey(Key);
    fill(user, TRANSLATE("предлагает торговлю"), TRANSLATE("Согласиться"), [] {
        if (auto* const dialog = world().gui()->getTradeDialog<GUIWidget>()) dialog->open();
    });
}

}  // namespace Modules::Notifications::Request

InstanceRequestItemFrame::InstanceRequestItemFrame(long id, double expireTime)
    : Frame(Icons + "i_raidInvite.png"),
      id(id),
      expireTime(expireTime),
      timeLabel(createLabel("", Brown, Font::normal())) {
    setKey("queue " + std::to_string(id));
    setIsForeground(true);  // behind a window nobody would see it in time
    GUIFrame* const texts =
        createTextColumn({}, {createButton(TRANSLATE("Отклонить"), "Red", Net::declineQueueRequest),
                              createButton(TRANSLATE("Принять"), "Green", Net::acceptQueueRequest)});
    stack(texts, {createLabel(TRANSLATE("Приглашение в инстанс"), Brown, Font::normalBold()), timeLabel});
    showTimeLeft();
}

GUIWidget* InstanceRequestItemFrame::createButton(const std::string& text, ButtonColor color,
                                                  long (*answer)(long id)) {
    using Button = Gui::Button::ActionAdapter::Widget<GUISetButton>;
    auto* const button = engine::create<Button>([=, this] {
        if (!getIsOpen() || !Net::takeTap()) return;
        answer(id);
        close();
    });
    button->initWithLabelAndColor(text, color);
    return button;
}

void InstanceRequestItemFrame::update(float dt) {
    if (getIsOpen()) showTimeLeft();
    Frame::update(dt);
}

void InstanceRequestItemFrame::showTimeLeft() {
    const double left = expireTime - core::services().serverTime();
    if (left <= 0) return close();
    const int seconds = int(std::min(left, 1e9));
    if (std::exchange(secondsLeft, seconds) == seconds) return;
    timeLabel->setString("(" + TRANSLATE("актуально") + " " + Utils::secondsToStr(seconds, false, 2) + ")");
}
