/*
 * Gives the clan's news typed fields, filled from the server's record while the event is
 * constructed. News about a member shares one template, so coming online, going offline and moving
 * differ just in their type tag. Events that bring no fields of their own are plain aliases. The
 * clan war structs follow a war from its declaration through its start to its end.
 */
#pragma once

#include <optional>

#include "game/events/records/clan_data.h"
#include "game/events/user_event.h"

/// Where a member is, also one of an allied clan.
template <BaseEvent::Type T>
struct ClanMemberEvent : TypedEvent<T> {
    FIELDS(ClanMemberEvent)
    explicit ClanMemberEvent(const core::Amf& event = {}) : TypedEvent<T>(event) {
        // Read here and not through EVENT_READER in the .cpp: this is a template, and its
        // constructor has to be visible wherever it is instantiated.
        core::readRecord(*this, event);
    }

    PROPERTY(std::string, Nick, "nick")
    PROPERTY(long, AreaId, "areaId")  // 0 for who went offline
    PROPERTY(long, ClanId, "clanId")
};

/// News about the clan itself: only what has changed.
struct ClanInfoEvent : TypedEvent<BaseEvent::TypeClanInfo> {
    // The optionals keep "not sent" apart from zero. Check each one before use, or a change of
    // money alone would look like a change of the chest's size too.
    RECORD(ClanInfoEvent)
    FIELD(std::optional<long>, clanChestSize)
    FIELD(std::optional<double>, dissolveTime)
    FIELD(std::optional<Money>, money)
};

struct ClanRequestEvent : TypedEvent<BaseEvent::TypeClanRequest> {
    RECORD(ClanRequestEvent)
    FIELD(BaseUser, leader)  // who invites
};

using ClanDissolveEvent = TypedEvent<BaseEvent::TypeClanDissolved>;
using ClanMemberInfoEvent = UserEvent<BaseEvent::TypeClanMemberInfo>;
using ClanMemberRemovedEvent = NickEvent<BaseEvent::TypeClanMemberRemoved>;

using ClanMemberOnlineEvent = ClanMemberEvent<BaseEvent::TypeClanMemberOnline>;
using ClanMemberOfflineEvent = ClanMemberEvent<BaseEvent::TypeClanMemberOffline>;
using ClanMemberUpdatedEvent = ClanMemberEvent<BaseEvent::TypeClanMemberUpdated>;

struct ClanItemDropEvent : TypedEvent<BaseEvent::TypeClanItemDrop> {
    RECORD(ClanItemDropEvent)
    FIELD(std::string, id)
};

struct ClanWarDeclared : TypedEvent<BaseEvent::TypeClanWarDeclared> {
    RECORD(ClanWarDeclared)
    PROPERTY(OppClanType, InitClanData, "initClanData")
    PROPERTY(OppClanType, TargetClanData, "targetClanData")
    PROPERTY(double, ClanWarStartTime, "clanWarStartTime")
};

// Names just the opponent and the finish time; the start time comes earlier, with ClanWarDeclared.
struct ClanWarStarted : TypedEvent<BaseEvent::TypeClanWarStarted> {
    RECORD(ClanWarStarted)
    PROPERTY(double, ClanWarFinishTime, "clanWarFinishTime")
    PROPERTY(OppClanType, OppClan, "oppClan")
    PROPERTY(AmfLongMap<Alliancer>, Alliance, "alliance")
    PROPERTY(long, AlliancerId, "alliancer")  // the allied clan whose war it is
};

struct ClanWarFinished : TypedEvent<BaseEvent::TypeClanWarFinished> {
    RECORD(ClanWarFinished)
    PROPERTY(OppClanType, Winner, "winner")
    PROPERTY(long, AlliancerId, "alliancer")
};
