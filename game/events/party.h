/*
 * Describes parties and raids: their members, invitations, leaders and loot. News about a single
 * member comes through shared templates with a tag for each case, while whole states and
 * invitations have structs of their own. The party exists in two forms, one read from a record and
 * one kept by the player's model, and both carry the same type tag.
 */
#pragma once

#include <map>
#include <vector>

#include "game/events/items.h"
#include "game/events/records/party_data.h"
#include "game/events/user_event.h"

// Parties, and raids of several parties.

/// The party as the server tells it.
struct PartyType : TypedEvent<BaseEvent::TypePartyInfo> {
    // Shares TypePartyInfo with PartyInfoEvent below, though neither derives from the other. Don't
    // cast by the type alone: what the factory makes is this one.
    RECORD(PartyType)
    PROPERTY(std::string, Id, "id")
    PROPERTY(long, Level, "level")
    PROPERTY(long, DropMode, "dropMode")
    PROPERTY(bool, Instance, "instance")
    FIELD(AmfLongMap<BaseUser>, members)
    PROPERTY(AmfMap<PartyItem>, Items, "items")
};

/// The party as the player's model keeps it; nothing fills it from a record.
struct PartyInfoEvent : TypedEvent<BaseEvent::TypePartyInfo> {
    using TypedEvent::TypedEvent;
    // The default is no party, so test Id before relying on the other fields.
    MADE_PROPERTY(std::string, Id)  // empty without a party
    MADE_PROPERTY(long, Level)
    MADE_PROPERTY(long, DropMode)
    MADE_PROPERTY(bool, Instance)
    std::vector<BaseUser> members;
    // Keyed by text like the items of PartyType, but members above is a plain vector, so finding
    // one by id means a search.
    std::map<std::string, PartyItem> items;
};

struct PartyRequestEvent : TypedEvent<BaseEvent::TypePartyRequest> {
    RECORD(PartyRequestEvent)
    FIELD(std::string, id)
    FIELD(std::string, nick)  // who invites
    FIELD(long, level)
    FIELD(AmfLongMap<BaseUser>, members)
    FIELD(double, expireTime)
};

using PartyMemberInfoEvent = MemberInfoEvent<BaseEvent::TypePartyMemberInfo>;
using PartyMemberRemovedEvent = NickEvent<BaseEvent::TypePartyMemberRemoved>;
using PartyMemberOnlineEvent = NickEvent<BaseEvent::TypePartyMemberOnline>;
using PartyMemberOfflineEvent = NickEvent<BaseEvent::TypePartyMemberOffline>;
using PartyLeaderChangedEvent = NickEvent<BaseEvent::TypePartyLeaderChanged>;
using PartyDissolvedEvent = TypedEvent<BaseEvent::TypePartyDissolved>;

// Brings the new mode alone; the rest of the party stays as it was.
struct PartyDropModeChangedEvent : TypedEvent<BaseEvent::TypePartyDropModeChanged> {
    RECORD(PartyDropModeChangedEvent)
    PROPERTY(long, DropMode, "dropMode")
};

/// Loot to vote on.
struct PartyItemInfoEvent : TypedEvent<BaseEvent::TypePartyItemInfo> {
    RECORD(PartyItemInfoEvent)
    PROPERTY(PartyItem, PartyItem, core::WholeRow)
};

// Reads its id as an ItemDrop and then changes the type, which the base constructor has set to
// TypeItemDrop. Code that handles ItemDrop by cast has to check the type as well.
struct PartyItemDropEvent : ItemDrop {
    explicit PartyItemDropEvent(const core::Amf& event = {}) : ItemDrop(event) { setType(TypePartyItemDrop); }
};

// Has no level, drop mode or items, unlike a party.
struct RaidInfoEvent : TypedEvent<BaseEvent::TypeRaidInfo> {
    RECORD(RaidInfoEvent)
    PROPERTY(std::string, Id, "id")
    PROPERTY(AmfLongMap<BaseUser>, Members, "members")
};

// Like the party's invitation but without a level.
struct RaidRequestEvent : TypedEvent<BaseEvent::TypeRaidRequest> {
    RECORD(RaidRequestEvent)
    FIELD(std::string, id)
    FIELD(std::string, nick)  // who invites
    FIELD(AmfLongMap<BaseUser>, members)
    FIELD(double, expireTime)
};

using RaidMemberInfoEvent = MemberInfoEvent<BaseEvent::TypeRaidMemberInfo>;
using RaidMemberRemovedEvent = NickEvent<BaseEvent::TypeRaidMemberRemoved>;
using RaidMemberOnlineEvent = NickEvent<BaseEvent::TypeRaidMemberOnline>;
using RaidMemberOfflineEvent = NickEvent<BaseEvent::TypeRaidMemberOffline>;
using RaidLeaderChangedEvent = NickEvent<BaseEvent::TypeRaidLeaderChanged>;
using RaidDissolvedEvent = TypedEvent<BaseEvent::TypeRaidDissolved>;
