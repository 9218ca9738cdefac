#include "game/chat/players/chat_user_actions.h"

#include <functional>

#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/clans.h"
#include "game/data/game_settings.h"
#include "game/events/party.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace Net = Vesko::Network::Default::Request;

namespace {

enum Action {
    Write = 120,
    Information = 122,
    AddFriend,
    RemoveFriend,
    CreateRaid,
    DissolveRaid,
    InviteToRaid,
    LeaveRaid,
    RemoveFromRaid,
    LeadRaid,
    CreateParty,
    DissolveParty,
    InviteToParty,
    LeaveParty,
    RemoveFromParty,
    LeadParty,
    InviteToClan,
    Trade,
    Ignore = 141,
    StopIgnoring,
};

struct Choice {
    const char* title;
    const char* icon;
    engine::Rgb color = Gui::Kit::Brown;
};

const std::map<long, Choice>& choices() {
    static const std::map<long, Choice> all = {
        {Write, {"Написать", "private"}},
        {Information, {"Информация", "information"}},
        {AddFriend, {"Предложить дружбу", "inviteFriend"}},
        {RemoveFriend, {"Удалить из друзей", "removeFriend"}},
        {CreateRaid, {"Создать рейд", "inviteRaid"}},
        {DissolveRaid, {"Расформировать рейд", "removeRaid"}},
        {InviteToRaid, {"Пригласить в рейд", "inviteRaid"}},
        {LeaveRaid, {"Выйти из рейда", "removeRaid"}},
        {RemoveFromRaid, {"Исключить из рейда", "removeRaid"}},
        {LeadRaid, {"Передать лидерство (рейд)", "leader"}},
        {CreateParty, {"Создать группу", "inviteGroup"}},
        {DissolveParty, {"Расформировать группу", "removeGroup"}},
        {InviteToParty, {"Пригласить в группу", "inviteGroup"}},
        {LeaveParty, {"Выйти из группы", "removeGroup"}},
        {RemoveFromParty, {"Исключить из группы", "removeGroup"}},
        {LeadParty, {"Передать лидерство (группа)", "leader"}},
        {InviteToClan, {"Пригласить в клан", "inviteGuild"}},
        {Trade, {"Торговать", "trade"}},
        {Ignore, {"Игнорировать", "ignore", {124, 57, 46}}},
        {StopIgnoring, {"Перестать игнорировать", "unignore", {0, 56, 0}}},
    };
    return all;
}

UserVO& me() { return *World::sharedInstance()->user(); }
MainGUI* screen() { return World::sharedInstance()->gui(); }

void warn(const std::string& text) {
    screen()->showAlert(TRANSLATE("Внимание"), text, {{TRANSLATE("Закрыть"), "Green"}});
}

/// The window translates the title.
void ask(const std::string& title, const std::string& question, const std::function<void()>& onYes) {
    auto* const text = GUICustomRichTextView::customRichText({0, 0});
    text->setIsAutoWidth(true)->setLayoutAnchor(Place::Left | Place::Top);
    text->pushDecoration({false, Gui::Default::Font::normalBold(), Gui::Kit::Brown});
    text->setText(question);
    Gui::Message::MessageDef def;
    def.content = text;
    def.title = title;
    def.onYes = onYes;
    screen()->showMsgWindow(def);
}

void leaveRaid() {
    ask("Выход из рейда",
        me().isMeRaidLeader()
            ? TRANSLATE("Вы уверены, что хотите выйти из рейда?\nЛидерство рейда будет передано "
                        "случайному участнику.")
            : TRANSLATE("Вы уверены, что хотите выйти из рейда?"),
        [raid = me().raid.getId()] {
            if (me().raid.getId() != raid) return;
            Net::removeRaidMember(me().nick);
            me().dissolveRaid();
        });
}

void leaveParty() {
    ask("Выход из группы",
        me().isMePartyLeader() ? TRANSLATE("Вы уверены, что хотите выйти из группы?\nЛидерство группы будет "
                                           "передано случайному участнику.")
                               : TRANSLATE("Вы уверены, что хотите выйти из группы?"),
        [party = me().party.getId()] {
            if (me().party.getId() != party) return;
            Net::removePartyMember(me().nick);
            me().dissolveParty();
        });
}

void inviteToParty(const std::string& nick) {
    if (me().punishments.empty())
        Net::sendPartyRequest(nick);
    else
        warn(TRANSLATE("В данный момент Вы не можете создать группу"));
}

}  // namespace

std::map<long, IGUIChatUserExtension::Item> ChatUserActions::getActionButtons(const BaseUser* user,
                                                                              const BaseUser& userData) {
    const World& world = *World::sharedInstance();
    std::map<long, Item> items;
    const auto offer = [&](long action, bool isPossible = true) {
        if (!isPossible) return;
        const Choice& look = choices().at(action);
        items[action] = {core::services().translate(look.title),
                         std::string("static/data/gui/user_menu/") + look.icon + ".png", look.color};
    };
    const bool inRaid = me().checkRaid(), leadsRaid = me().isMeRaidLeader();
    const bool inParty = me().checkParty(), leadsParty = me().isMePartyLeader();
    const long partyLevel = world.getPartySettings().minLevel;
    offer(Information);
    if (me().isMe(user)) {
        offer(CreateRaid, !inRaid && !me().isNoParty());
        offer(DissolveRaid, leadsRaid);
        offer(LeaveRaid, inRaid && (!leadsRaid || me().raid.members.size() > 1));
        offer(CreateParty, !inParty && me().level >= partyLevel);
        offer(DissolveParty, leadsParty);
        offer(LeaveParty, inParty && (!leadsParty || me().party.members.size() > 1));
        return items;
    }
    offer(Write);
    offer(Trade, !me().inTrade && !FightModel::shared()->inFight() && user->online);
    const bool isFriend = me().isFriend(*user);
    offer(AddFriend, !isFriend && long(me().friends.size()) < world.getSettings().friendListMaxSize);
    offer(RemoveFriend, isFriend);
    offer(me().isIgnored(user->nick) ? StopIgnoring : Ignore);

    const bool ofRaid = me().isRaidMember(user), ofParty = me().isPartyMember(user);
    offer(RemoveFromRaid, leadsRaid && ofRaid);
    offer(LeadRaid, leadsRaid && ofRaid);
    offer(InviteToRaid, leadsRaid && !ofRaid && userData.raidId.empty());
    offer(RemoveFromParty, leadsParty && ofParty);
    offer(LeadParty, leadsParty && ofParty);
    offer(InviteToParty, leadsParty && !ofParty && userData.partyId.empty() && user->level >= partyLevel &&
                             long(me().party.members.size()) < world.getPartySettings().maxUserCnt);
    offer(InviteToClan, (me().isMeClanLeader() || me().getClanAccess("access")) && me().checkClan() &&
                            !me().isClanMember(user) && me().kind == user->kind && userData.clan.id == 0 &&
                            user->level >= world.getClanSettings().minLevel);
    return items;
}

void ChatUserActions::onExecuteAction(long actionId, const BaseUser* user, const BaseUser&) {
    const std::string nick = user->nick;
    const auto about = [&](const std::string& question) {
        return Vesko::format(question, GUIRichTextView::plainText(nick));
    };
    switch (actionId) {
        case Write: screen()->getChatPanel()->addMessageToUser(nick); break;
        case Information:
            if (me().isMe(user))
                screen()->onUserInfoClick(1);
            else
                Net::getUserFullPubData(nick);
            break;
        case AddFriend: Net::sendFriendRequest(nick); break;
        case RemoveFriend:
            ask("Удаление из списка друзей",
                about(TRANSLATE("Вы уверены, что хотите удалить\nиз списка друзей игрока \"%s\"?")),
                [=] { Net::removeFriend(nick); });
            break;
        case CreateRaid:
        case InviteToRaid: Net::sendRaidRequest(nick); break;
        case DissolveRaid:
            ask("Расформирование рейда", TRANSLATE("Вы уверены, что хотите расформировать рейд?"),
                [] { Net::dissolveRaid(); });
            break;
        case LeaveRaid: leaveRaid(); break;
        case RemoveFromRaid:
            ask("Исключение из рейда",
                about(TRANSLATE("Вы уверены, что хотите исключить\n из рейда участника \"%s\"?")),
                [=] { Net::removeRaidMember(nick); });
            break;
        case LeadRaid:
            ask("Передача лидерства",
                about(TRANSLATE("Вы уверены, что хотите передать лидерство\nучастнику \"%s\"?")),
                [=] { Net::changeRaidLeader(nick); });
            break;
        case CreateParty:
        case InviteToParty: inviteToParty(nick); break;
        case DissolveParty:
            ask("Расформирование группы", TRANSLATE("Вы уверены, что хотите расформировать группу?"),
                [] { Net::dissolveParty(); });
            break;
        case LeaveParty: leaveParty(); break;
        case RemoveFromParty:
            ask("Исключение из группы",
                about(TRANSLATE("Вы уверены, что хотите исключить\n из группы участника \"%s\"?")),
                [=] { Net::removePartyMember(nick); });
            break;
        case LeadParty:
            ask("Передача лидерства",
                about(TRANSLATE("Вы уверены, что хотите передать лидерство\nучастнику \"%s\"?")),
                [=] { Net::changePartyLeader(nick); });
            break;
        case InviteToClan: Net::sendClanRequest(nick); break;
        case Trade:
            if (me().punishments.empty())
                Net::tradeStart(nick);
            else
                warn(TRANSLATE("На Вас наложен запрет торговли"));
            break;
        case Ignore: me().addIgnore(nick); break;
        case StopIgnoring: me().removeIgnore(nick); break;
    }
}
