/*
 * Handles the news about the player that belong to no larger subject: recipes, notices, bans from
 * the chat, world events, the calendar and other players he asks about. Some handlers store the
 * news in UserVO and announce the change; others keep nothing and pass them to the windows, the
 * loader or the chat. What is stored is set before the event goes out, so that listeners can read
 * it from the player.
 */
#include "game/events/player.h"

#include <algorithm>

#include "game/app/vesko_platforms.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/events/chat.h"
#include "game/model/active_events.h"
#include "game/model/player_services.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/net/net_services.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"

namespace {

void vuroduInfo(UserVO& user, const VuroduInfo& news) {
    user.vurodu.updateInfo(news.getData());
    announce(EvtVuroduInfoChanged);
}

void healRequested(UserVO&, HealRequested& request) { playerServices().showHealRequest(&request); }

void healInfo(UserVO&, const HealInfoReply& reply) {
    announce(EvtHealInfoReply, {{"seq", reply.getSeq()},
                                {"status", reply.getStatus()},
                                {"healMult", reply.getHealMult()},
                                {"healRank", reply.getHealRank()},
                                {"myHealRank", reply.getMyHealRank()},
                                {"injuries", reply.getInjuries()}});
}

void processResults(UserVO&, const ProcessResultsEvent& news) {
    announce(EvtProcessResults, {{"data", news.getData()}});
}

// Recipes

template <class Event>
UserRecipe& refreshRecipe(UserVO& user, const Event& news) {
    // The first news about a recipe create its entry. The reference that is returned is the
    // player's own entry, so the caller can go on changing it.
    UserRecipe& recipe = user.recipes[news.id];
    core::update(recipe.process, news.process);
    core::update(recipe.cooldown, news.cooldown);
    announce(EvtRecipesChanged);
    return recipe;
}

void recipeUpdated(UserVO& user, const RecipeUpdated& news) { refreshRecipe(user, news); }

void recipeUsed(UserVO& user, const UseRecipeReply& reply) {
    // An id of 0 names no recipe, and looking it up would add an entry for 0.
    if (reply.id) refreshRecipe(user, reply);
}

void recipeFinished(UserVO& user, const FinishRecipeReply& reply) {
    if (!reply.id) return;
    // Overrides the process that the reply may have brought, so that listeners of
    // EvtRecipeFinished find the recipe idle.
    refreshRecipe(user, reply).process = 0;
    announce(EvtRecipeFinished, {{"recipeId", reply.id}});
}

// Notices, questions and duties

void notification(UserVO& user, const NotificationEvent& notice) {
    const Notification* article = World::sharedInstance()->notifications.get(notice.notificationId);
    const core::Amf* hidesQuests = user.globalSettings.find("hideQuestNote");
    // Hides a notice only when the setting is there and on, and the article is known to be about a
    // quest. A notice whose id isn't in the tables is still shown with its description, and the
    // article is then null.
    if (hidesQuests && *hidesQuests && article && article->type == "quest") return;
    playerServices().showNotification(article, notice.description);
}

void actionDialog(UserVO&, const ActionDialogEvent& question) {
    announce(EvtActionDialog, {{"data", question.getData()}});
}

void userAction(UserVO&, const UserActionEvent& news) {
    // The same event starts and ends the loader: an active action shows it with title and finish
    // time, an inactive one takes it away.
    if (news.action.getActive())
        core::services().showLoader(news.action.getTitle(), news.action.getFinishTime());
    else
        core::services().hideLoader();
}

void bonusInfo(UserVO&, const BonusInfoEvent& bonus) {
    announce(EvtBonusInfo, {{"type", bonus.type}, {"noMoney", bonus.noMoney}});
}

/// Posts it where his friends read it, if he has logged in there.
void socEvent(UserVO&, const SocEvent& news) {
    const VeskoServer* server = VeskoServer::shared();
    const SessionDescriptor* session = server->getSession();
    // Without a session or its token there is no one to post as, so the news are dropped.
    if (!session || session->mobileToken.empty()) return;
    const AmfSettings& settings = World::sharedInstance()->getSettings();
    const std::string nameSpace =
        settings.mobileFBAppName.empty() ? "emberwatch_sagas" : settings.mobileFBAppName;
    // The pattern comes from the settings, so the order of the arguments has to fit it: action,
    // type, id, name space, app.
    const std::string path = Vesko::format(settings.openGraphURI, news.action, news.objectType, news.objectId,
                                           nameSpace, VeskoPlatforms::fbAppId());
    VeskoPlatforms::fbOpenGraph(session->mobileToken, nameSpace, news.action, news.objectType,
                                "http://" + server->getGameDomainForCurrentShard() + path);
}

void punishmentInfo(UserVO& user, const PunishmentInfoEvent& news) { user.punishments = news.punishments; }

/// A line in the channel that he writes to.
void tellInChat(std::string text, const std::string& reason) {
    const long channel = playerServices().selectedChannel();
    // Channels count from 1; below that none is selected and the line is dropped.
    if (channel < 1) return;
    // The text is taken by value because the reason is added to it; an empty reason leaves it
    // unchanged.
    if (!reason.empty()) text += " " + TRANSLATE("Причина") + ": " + reason;
    ChatMessage line;
    line.setMsg(text);
    line.setMsgTime(double(engine::timeOfDay().seconds));
    line.setSystem("SYSTEM");
    line.setChannel(channel);
    playerServices().addChatMessage(line);
}

void gagSet(UserVO& user, const GagSetEvent& news) {
    // Stored first, as the line below takes period and reason from the player.
    user.gag = news.gag;
    tellInChat(Vesko::format(TRANSLATE("На Вас наложили Заклинание тишины на %s"),
                             Utils::secondsToStr(int(user.gag.period), false, 2)),
               user.gag.reason);
}

void gagUnset(UserVO& user, const GagUnsetEvent& news) {
    user.gag = {};
    // The reason comes from the news here, because the player's own gag has just been reset.
    tellInChat(TRANSLATE("С Вас снято Заклинание тишины, Вы снова можете общаться в чате."), news.reason);
}

// Happenings in the world

void eventsInfo(UserVO& user, const EventsInfoEvent& news) {
    user.events.setEvents(news.events);
    announce(EvtEventsInfo, {{"eventsInfo", news.events}});
}

void eventUpdated(UserVO& user, const EventUpdatedEvent& news) {
    user.events.updateEvent(news.getEventInfo());
    announce(EvtEventUpdated, {{"eventInfo", news.getEventInfo()}});
}

void calendarDiff(UserVO& user, const CalendarDiffEvent& news) {
    for (const auto& [id, item] : news.calendarIn) {
        const auto known = user.calendar.find(id);
        if (known != user.calendar.end()) known->second = item;
    }
    // Runs after the loop above, so an entry named in both lists ends up erased. Ids that aren't
    // in the calendar do no harm.
    for (const auto& [id, value] : news.calendarOut) user.calendar.erase(id);
    announce(EvtCalendarChanged);
}

// Other players whom he asks about

auto findTracking(UserVO& user, const std::string& nick) {
    // The nick of the target is the key. Gives the end of the list when he isn't tracked, so
    // callers compare with it before they use the result.
    return std::ranges::find(user.userTracking, nick,
                             [](const UserTracking& tracking) { return tracking.target.nick; });
}

void trackingUpdated(UserVO& user, const UserTrackingUpdatedEvent& news) {
    const UserTracking& tracking = news.getData();
    const auto known = findTracking(user, tracking.target.nick);
    // Keeps one entry for each nick: a tracked player is overwritten in place, a new one goes to
    // the end.
    if (known == user.userTracking.end())
        user.userTracking.push_back(tracking);
    else
        *known = tracking;
    announce(EvtUserTrackingUpdated, {{"user", tracking}});
}

void trackingFinished(UserVO& user, const UserTrackingFinishedEvent& news) {
    const auto known = findTracking(user, news.nick);
    // The end is the one position that must not be erased. The event goes out either way.
    if (known != user.userTracking.end()) user.userTracking.erase(known);
    announce(EvtUserTrackingFinished, {{"nick", news.nick}});
}

// Keeps nothing and hands on the status too, so that the listener judges it himself.
void pubData(UserVO&, const UserPubDataReply& reply) {
    announce(EvtUserPubDataReply,
             {{"seq", reply.getSeq()}, {"status", reply.getStatus()}, {"user", reply.getUser()}});
}

void fullPubData(UserVO& user, const UserFullPubDataReply& reply) {
    // A reply without a status is dropped here: the data known before stay, and no event is sent.
    if (!reply.getStatus()) return;
    user.fullPubData = reply.getUser();
    announce(EvtUserFullPubDataReply);
}

}  // namespace

// The order of the entries doesn't matter, since each is found by the type of its event.
Updates playerUpdates() {
    return {
        on(vuroduInfo), on(healRequested),  on(healInfo),       on(processResults),  on(recipeUpdated),
        on(recipeUsed), on(recipeFinished), on(notification),   on(actionDialog),    on(userAction),
        on(bonusInfo),  on(socEvent),       on(punishmentInfo), on(gagSet),          on(gagUnset),
        on(eventsInfo), on(eventUpdated),   on(calendarDiff),   on(trackingUpdated), on(trackingFinished),
        on(pubData),    on(fullPubData),
    };
}
