/*
 * Decides what the menu beside a player's row offers and carries out the command that is chosen.
 * getActionButtons tests the state of both players and returns title, icon and colour under each
 * command's number; onExecuteAction later receives one of these numbers and sends a request, opens
 * a dialog or asks the player first. The state can change in between, so some commands test
 * conditions of their own, and the answer to a question tests once more. In both methods user is
 * the record of the row, while userData is what the server has answered about him.
 */
#include "game/chat/players/chat_user_actions.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/chat/chat_users_data.h"
#include "game/chat/players/questions.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/clans.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/events/party.h"
#include "game/events/records/buff_data.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/rich_text_view.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/attack_user_dialog.h"
#include "game/windows/social/curse_user_dialog.h"
#include "game/windows/social/healer_dialog.h"

namespace Net = Vesko::Network::Default::Request;

namespace {

// The numbers are the keys of the returned map and the ids of the menu's buttons, so 0 must stay
// unused. A std::map sorts by them: the order here, not that of the offers below, decides the
// order of the buttons.
enum Action {
    Write = 120,
    Attack,
    Information,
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
    CastCurse,
    Heal,
    Ignore,
    StopIgnoring,
};

struct Choice {
    const char* title;
    const char* icon;
    engine::Rgb color = Gui::Kit::Brown;
};

const std::map<long, Choice>& choices() {
    // Built on the first call and kept. Every action that is offered needs an entry, because at()
    // throws std::out_of_range for a missing one.
    static const std::map<long, Choice> all = {
        {Write, {"Написать", "private"}},
        {Attack, {"Напасть", "attack"}},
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
        {CastCurse, {"Наложить порчу", "new_useraction_curse2"}},
        {Heal, {"Лечить", "heal"}},
        {Ignore, {"Игнорировать", "ignore", {124, 57, 46}}},
        {StopIgnoring, {"Перестать игнорировать", "unignore", {0, 56, 0}}},
    };
    return all;
}

UserVO& me() { return *World::sharedInstance()->user(); }
bool isPunished() { return !me().punishments.empty(); }

void warn(const std::string& text) {
    world().gui()->showAlert(TRANSLATE("Внимание"), text, {{TRANSLATE("Закрыть"), "Green"}});
}

/// Something on the player forbids him to attack.
bool isNoAssault() {
    return std::ranges::any_of(me().buffs, [](const auto& buff) {
        const ItemTpl* const item = world().itemTpls.get(buff.second.getItemTplId());
        return item && item->noAssault;
    });
}

/// Only those who are here. In a war of their clans the rest doesn't count.
bool canAttack(const BaseUser& user, const BaseUser& userData) {
    if (!World::sharedInstance()->getChatUsersData()->userByNick(user.nick)) return false;
    // A permitted clan attack ends the test before fights, buffs and membership of the own party
    // or clan are looked at. fightId and noAssaulted are read from the server's answer, the
    // memberships are checked with the row's record.
    return me().canClanAttack(&user) ||
           (canAssaults(&user) && userData.fightId.empty() && !userData.noAssaulted && !isNoAssault() &&
            !me().isPartyMember(&user) && !me().isClanMember(&user));
}

bool hasHealerKit() {
    const long slot = world().getEnum("slotMask", "mech"), kind = world().getSettings().healerItemKindId;
    // An item must match in slot and in kind. One without a template is passed over, so the null
    // test has to come before kindId.
    return std::ranges::any_of(me().bag.items, [=](const auto& entry) {
        const ItemTpl* const article = entry.second.getArticle();
        return entry.second.getSlot() == slot && article && article->kindId == kind;
    });
}

void attack(const BaseUser& user) {
    if (isPunished()) return warn(TRANSLATE("Нападение запрещено при наличии наказания"));
    if (!canAttackOnArea()) return warn(TRANSLATE("Невозможно атаковать в данной локации"));
    world().gui()->getAttackUserDialog()->openWithData(&user, {});
}

void curse(const BaseUser& user) {
    if (isPunished()) return warn(TRANSLATE("Вы не можете накладывать порчу при наличии наказания"));
    world().gui()->getCurseUserDialog()->open(&user);
}

void heal(const BaseUser& user, const BaseUser& userData) {
    // The menu offers healing for whoever is injured, so a missing kit and a fight on either side
    // are found out only here. The player's own fight is looked up now, the other's is as old as
    // the server's answer.
    if (!hasHealerKit()) return warn(TRANSLATE("Вам необходим набор лекаря"));
    if (FightModel::shared()->inFight() || !userData.fightId.empty())
        return warn(TRANSLATE("Нельзя лечить находясь в бою"));
    world().gui()->getHealerDialog()->openWithUser(&user);
}

void trade(const std::string& nick) {
    if (isPunished()) return warn(TRANSLATE("На Вас наложен запрет торговли"));
    Net::tradeStart(nick);
}

void inviteToParty(const std::string& nick) {
    // Serves CreateParty too; the nick is then the player's own, since that command is offered
    // only on his own row.
    if (isPunished()) return warn(TRANSLATE("В данный момент Вы не можете создать группу"));
    Net::sendPartyRequest(nick);
}

}  // namespace

std::map<long, IGUIChatUserExtension::Item> ChatUserActions::getActionButtons(const BaseUser* user,
                                                                              const BaseUser& userData) {
    std::map<long, Item> items;
    // Adds the command unless its condition is false. The condition is evaluated before the call
    // in any case, so it can't count on an earlier offer having been refused.
    const auto offer = [&](long action, bool isPossible = true) {
        if (!isPossible) return;
        const Choice& look = choices().at(action);
        items[action] = {core::services().translate(look.title),
                         std::string("static/data/gui/user_menu/") + look.icon + ".png", look.color};
    };
    const bool inRaid = me().checkRaid(), leadsRaid = me().isMeRaidLeader();
    const bool inParty = me().checkParty(), leadsParty = me().isMePartyLeader();
    const long partyLevel = world().getPartySettings().minLevel;
    offer(Information);
    // His own row ends here with information and the commands for his own raid and party, so the
    // tests below never compare him with himself.
    if (me().isMe(user)) {
        offer(CreateRaid, !inRaid && !me().isNoParty());
        offer(DissolveRaid, leadsRaid);
        // A leader can leave only while the raid has more than one member: with one he gets just
        // the dissolving, with two both. Whoever doesn't lead can leave at any size. The party
        // follows the same rule.
        offer(LeaveRaid, inRaid && (!leadsRaid || me().raid.members.size() > 1));
        offer(CreateParty, !inParty && me().level >= partyLevel);
        offer(DissolveParty, leadsParty);
        offer(LeaveParty, inParty && (!leadsParty || me().party.members.size() > 1));
        return items;
    }
    const bool inFight = FightModel::shared()->inFight();
    const bool ofRaid = me().isRaidMember(user), ofParty = me().isPartyMember(user);
    const bool ofClan = me().isClanMember(user), isFriend = me().isFriend(*user);
    offer(Write);
    offer(Attack, canAttack(*user, userData));
    offer(Trade, !me().inTrade && !inFight && user->online);
    // With a limit of 50 the offer still stands at 49 friends and is gone at 50. The cast makes
    // the unsigned size signed for the comparison.
    offer(AddFriend, !isFriend && long(me().friends.size()) < world().getSettings().friendListMaxSize);
    offer(RemoveFriend, isFriend);
    offer(me().isIgnored(user->nick) ? StopIgnoring : Ignore);
    offer(CastCurse, me().areCursesAtBag() && !inFight && userData.fightId.empty() && !ofClan && !ofParty);
    offer(Heal, user->injured);

    offer(RemoveFromRaid, leadsRaid && ofRaid);
    offer(LeadRaid, leadsRaid && ofRaid);
    offer(InviteToRaid, leadsRaid && !ofRaid && userData.raidId.empty());
    offer(RemoveFromParty, leadsParty && ofParty);
    offer(LeadParty, leadsParty && ofParty);
    offer(InviteToParty, leadsParty && !ofParty && userData.partyId.empty() && user->level >= partyLevel &&
                             long(me().party.members.size()) < world().getPartySettings().maxUserCnt);
    // Leading the clan or holding its "access" right is enough to invite. The clan id 0 stands for
    // no clan, so members of other clans are left out.
    offer(InviteToClan, (me().isMeClanLeader() || me().getClanAccess("access")) && me().checkClan() &&
                            !ofClan && me().kind == user->kind && userData.clan.id == 0 &&
                            user->level >= world().getClanSettings().minLevel);
    return items;
}

void ChatUserActions::onExecuteAction(long actionId, const BaseUser* user, const BaseUser& userData) {
    // Questions are answered after this method has returned, when user may be gone. Whatever they
    // need is therefore copied: the nick here, the whole record in the tests below.
    const std::string nick = user->nick;
    /// holds: whether he still is where the question has him.
    const auto ask = [&](const char* title, const std::string& question, const std::function<bool()>& holds,
                         long (*act)(const std::string& nick)) {
        // The inner function copies holds, act and nick, as ask and its references end with this
        // call. plainText is used for the question's text only; the request gets the nick
        // unchanged. When holds fails at the answer, nothing is sent.
        ChatQuestions::ask(title, Vesko::format(question, GUIRichTextView::plainText(nick)), [=] {
            if (holds()) act(nick);
        });
    };
    const auto isFriend = [whom = *user] { return me().isFriend(whom); };
    // The id is kept from the moment of asking. If the player has changed to another raid
    // meanwhile, the answer does nothing, even when both are together again in the new one.
    const auto isInRaid = [whom = *user, id = me().raid.getId()] {
        return me().raid.getId() == id && me().isRaidMember(&whom);
    };
    const auto isInParty = [whom = *user, id = me().party.getId()] {
        return me().party.getId() == id && me().isPartyMember(&whom);
    };
    switch (actionId) {
        case Write: world().gui()->getChatPanel()->addMessageToUser(nick); break;
        case Attack: attack(*user); break;
        case Information:
            if (me().isMe(user))
                world().gui()->onUserInfoClick(1);
            else
                Net::getUserFullPubData(nick);
            break;
        case AddFriend: Net::sendFriendRequest(nick); break;
        case RemoveFriend:
            ask("Удаление из списка друзей",
                TRANSLATE("Вы уверены, что хотите удалить\nиз списка друзей игрока \"%s\"?"), isFriend,
                Net::removeFriend);
            break;
        case CreateRaid:
        // CreateRaid sends the same request as an invitation, only with the player's own nick.
        case InviteToRaid: Net::sendRaidRequest(nick); break;
        case DissolveRaid: ChatQuestions::dissolveRaid(); break;
        case LeaveRaid: ChatQuestions::leaveRaid(); break;
        case RemoveFromRaid:
            ask("Исключение из рейда",
                TRANSLATE("Вы уверены, что хотите исключить\n из рейда участника \"%s\"?"), isInRaid,
                Net::removeRaidMember);
            break;
        case LeadRaid:
            ask("Передача лидерства",
                TRANSLATE("Вы уверены, что хотите передать лидерство\nучастнику \"%s\"?"), isInRaid,
                Net::changeRaidLeader);
            break;
        case CreateParty:
        case InviteToParty: inviteToParty(nick); break;
        case DissolveParty: ChatQuestions::dissolveParty(); break;
        case LeaveParty: ChatQuestions::leaveParty(); break;
        case RemoveFromParty:
            ask("Исключение из группы",
                TRANSLATE("Вы уверены, что хотите исключить\n из группы участника \"%s\"?"), isInParty,
                Net::removePartyMember);
            break;
        case LeadParty:
            ask("Передача лидерства",
                TRANSLATE("Вы уверены, что хотите передать лидерство\nучастнику \"%s\"?"), isInParty,
                Net::changePartyLeader);
            break;
        case InviteToClan: Net::sendClanRequest(nick); break;
        case Trade: trade(nick); break;
        case CastCurse: curse(*user); break;
        case Heal: heal(*user, userData); break;
        case Ignore: me().addIgnore(nick); break;
        case StopIgnoring: me().removeIgnore(nick); break;
    }
}
