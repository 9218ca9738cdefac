#pragma once

#include <optional>

#include "game/data/clans.h"
#include "game/events/records/player_data.h"
#include "game/events/records/result_data.h"
#include "game/events/records/user_data.h"
#include "game/events/user_event.h"

// What happens to the player.

struct VuroduInfo : TypedEvent<BaseEvent::TypeVuroduInfo> {
    RECORD(VuroduInfo)
    PROPERTY(VuroduData, Data, core::WholeRow)
};

/// A healer offers to cure him.
struct HealRequested : TypedEvent<BaseEvent::TypeHealRequested> {
    RECORD(HealRequested)
    FIELD(BaseUser, healer)
    FIELD(AmfLongMap<long>, injuries)  // ids of his buffs
    FIELD(long, cost)
    FIELD(double, expireTime)
};

/// The reply to a healer who looks at somebody's injuries.
struct HealInfoReply : TypedEvent<BaseEvent::TypeHealInfo> {
    RECORD(HealInfoReply)
    PROPERTY(AmfLongMap<Injury>, Injuries, "injuries")
    PROPERTY(long, HealMult, "healMult")
    PROPERTY(long, HealRank, "healRank")
    PROPERTY(long, MyHealRank, "myHealRank")
};

struct ProcessResultsEvent : TypedEvent<BaseEvent::TypeProcessResults> {
    RECORD(ProcessResultsEvent)
    PROPERTY(ProcessResultsData, Data, core::WholeRow)
};

/// When a recipe will be done and when it can be used again, in server time; only what has changed.
template <BaseEvent::Type T>
struct RecipeEvent : TypedEvent<T> {
    FIELDS(RecipeEvent)
    explicit RecipeEvent(const core::Amf& event = {}) : TypedEvent<T>(event) {
        core::readRecord(*this, event);
    }

    FIELD(long, id)
    FIELD(std::optional<double>, process)
    FIELD(std::optional<double>, cooldown)
};

using RecipeUpdated = RecipeEvent<BaseEvent::TypeRecipeUpdated>;
using UseRecipeReply = RecipeEvent<BaseEvent::TypeUseRecipe>;
using FinishRecipeReply = RecipeEvent<BaseEvent::TypeFinishRecipe>;

// Notices, questions and duties

struct NotificationEvent : TypedEvent<BaseEvent::TypeNotification> {
    RECORD(NotificationEvent)
    FIELD(long, notificationId)
    FIELD(std::string, description)
};

struct ActionDialogEvent : TypedEvent<BaseEvent::TypeActionDialog> {
    RECORD(ActionDialogEvent)
    PROPERTY(ActionDialogData, Data, core::WholeRow)
};

struct UserActionEvent : TypedEvent<BaseEvent::TypeUserAction> {
    RECORD(UserActionEvent)
    FIELD(Action, action)
};

struct BonusInfoEvent : TypedEvent<BaseEvent::TypeBonusInfo> {
    RECORD(BonusInfoEvent)
    FIELD(std::string, type)
    FIELD(bool, noMoney)
};

/// Something to tell his friends about.
struct SocEvent : TypedEvent<BaseEvent::TypeSocEvent> {
    RECORD(SocEvent)
    FIELD(std::string, action)
    FIELD(std::string, objectType)
    FIELD(std::string, objectId)
};

struct PunishmentInfoEvent : TypedEvent<BaseEvent::TypePunishmentInfo> {
    RECORD(PunishmentInfoEvent)
    FIELD(AmfLongMap<PunishmentTpl>, punishments)
};

struct GagSetEvent : TypedEvent<BaseEvent::TypeGagSet> {
    RECORD(GagSetEvent)
    FIELD(GagSet, gag, core::WholeRow)
};

struct GagUnsetEvent : TypedEvent<BaseEvent::TypeGagUnset> {
    RECORD(GagUnsetEvent)
    FIELD(std::string, reason)
    FIELD(std::string, author)
};

// Happenings in the world

struct EventsInfoEvent : TypedEvent<BaseEvent::TypeEventsInfo> {
    RECORD(EventsInfoEvent)
    FIELD(AmfLongMap<EventInfo>, events)
};

struct EventUpdatedEvent : TypedEvent<BaseEvent::TypeEventUpdated> {
    RECORD(EventUpdatedEvent)
    PROPERTY(EventInfo, EventInfo, core::WholeRow)
};

struct CalendarDiffEvent : TypedEvent<BaseEvent::TypeCalendarDiff> {
    RECORD(CalendarDiffEvent)
    FIELD(AmfLongMap<CalendarItem>, calendarIn)
    FIELD(AmfLongMap<long>, calendarOut)  // its keys are gone
};

// Other players whom he asks about

struct UserTrackingUpdatedEvent : TypedEvent<BaseEvent::TypeUserTrackingUpdated> {
    RECORD(UserTrackingUpdatedEvent)
    PROPERTY(UserTracking, Data, core::WholeRow)
};

struct UserTrackingFinishedEvent : TypedEvent<BaseEvent::TypeUserTrackingFinished> {
    RECORD(UserTrackingFinishedEvent)
    FIELD(std::string, nick)
};

struct UserFullPubDataReply : TypedEvent<BaseEvent::TypeGetUserFullPubData> {
    RECORD(UserFullPubDataReply)
    PROPERTY(UserFullPubData, User, core::WholeRow)
};

using UserPubDataReply = UserEvent<BaseEvent::TypeGetUserPubData>;
