#pragma once

#include <string>

#include "engine/containers.h"
#include "game/core/amf.h"

/// Whatever the server tells: a pushed event, the reply to a command, or a record of a fight wrapped like
/// one.
class BaseEvent : public engine::Object {
public:
    /// Each event class passes its own type; consumers switch on it and cast.
    // clang-format off
    enum Type {
        TypePing = 1,
        TypeAreaBots = 2,
        TypeAreaBotsDead = 3,
        TypeUserInfo = 6,
        TypeVuroduInfo = 7,
        TypeNewLogin = 8,
        TypeReset = 9,
        TypeAddBuff = 11,
        TypeDropBuff = 12,
        TypeFightState = 13,
        TypeCast = 14,
        TypeDamage = 15,
        TypeFightFinish = 16,
        TypeAttackWait = 17,
        TypeAttackNow = 18,
        TypeMana = 19,
        TypeOppNew = 20,
        TypePairChange = 21,
        TypeOpp = 22,
        TypeMount = 23,
        TypeOppWait = 24,
        TypeObsNew = 25,
        TypeTrgNew = 26,
        TypeViewChange = 27,
        TypeAddAnim = 28,
        TypeAddAttr = 29,
        TypePersListChange = 30,
        TypePersListState = 31,
        TypePersList = 32,
        TypePersListRemove = 33,
        TypeResurrect = 34,
        TypeItemInfo = 35,
        TypeFightResults = 36,
        TypeHeal = 37,
        TypeHealInfo = 38,
        TypeHealRequested = 39,
        TypeItemDrop = 40,
        TypeEffAdd = 41,
        TypeEffDrop = 42,
        TypeFightInfo = 43,
        TypeAddGift = 44,
        TypeDropGift = 45,
        TypeSpellCost = 46,
        TypeNewRound = 47,
        TypeSpellCountChange = 48,
        TypeGetQueuesInfo = 49,
        TypeQueueInfo = 50,
        TypeQueueUpdated = 51,
        TypeQueueDeclined = 52,
        TypeQueueRequest = 53,
        TypeFriendRequest = 54,
        TypeFriendList = 55,
        TypeFriendInfo = 56,
        TypeFriendRemoved = 57,
        TypeFriendOnline = 58,
        TypeFriendOffline = 59,
        TypeRaidInfo = 60,
        TypeRaidRequest = 61,
        TypeRaidMemberInfo = 62,
        TypeRaidMemberRemoved = 63,
        TypeRaidMemberOnline = 64,
        TypeRaidMemberOffline = 65,
        TypeRaidDissolved = 66,
        TypeRaidLeaderChanged = 67,
        TypePartyInfo = 68,
        TypePartyRequest = 69,
        TypePartyMemberInfo = 70,
        TypePartyMemberRemoved = 71,
        TypePartyMemberOnline = 72,
        TypePartyMemberOffline = 73,
        TypePartyDissolved = 74,
        TypePartyLeaderChanged = 75,
        TypePartyDropModeChanged = 76,
        TypePartyItemInfo = 77,
        TypePartyItemDrop = 78,
        TypeClanInfo = 79,
        TypeClanDissolved = 80,
        TypeClanRequest = 81,
        TypeClanMemberInfo = 82,
        TypeClanMemberRemoved = 83,
        TypeClanMemberOnline = 84,
        TypeClanMemberOffline = 85,
        TypeClanMemberUpdated = 86,
        TypeClanItemInfo = 87,
        TypeClanItemDrop = 88,
        TypeClanWarDeclared = 90,
        TypeClanWarStarted = 91,
        TypeClanWarFinished = 92,
        TypePunishmentInfo = 93,
        TypeGagSet = 94,
        TypeGagUnset = 95,
        TypeChatUsers = 96,
        TypeChatUsersDiff = 97,
        TypeChatMessage = 98,
        TypePersSelf = 99,
        TypeProcessStore = 100,
        TypeNpcDialog = 101,
        TypeTaskInfo = 102,
        TypeTaskGoalInfo = 103,
        TypePersVuroduInfo = 104,
        TypeProcessQuest = 105,
        TypeAssault = 106,
        TypeComplain = 107,
        TypeFightList = 108,
        TypeCastSpell = 109,
        TypeSummonVurodu = 110,
        TypeAuctionQuery = 111,
        TypeAuctionCmd = 112,
        TypeRecipeUpdated = 113,
        TypeUseRecipe = 114,
        TypeFinishRecipe = 115,
        TypeGetUserPubData = 116,
        TypeGetUserFullPubData = 117,
        TypeTradeInfo = 118,
        TypeTradeOppItemInfo = 119,
        TypeTradeOppItemDrop = 120,
        TypeTradeOppMoney = 121,
        TypeTradeOppNote = 122,
        TypeTradeOppConfirm = 123,
        TypeTradeOppCancel = 124,
        TypeTradeClose = 125,
        TypeUserTrackingUpdated = 126,
        TypeUserTrackingFinished = 127,
        TypeFarmPointUpdated = 128,
        TypeAreaFarmPointsInfo = 129,
        TypeAreaFarmPointUpdated = 130,
        TypeFarmPointAttacked = 131,
        TypeNotification = 132,
        TypeProcessResults = 133,
        TypeEventsInfo = 134,
        TypeEventUpdated = 135,
        TypeCalendarDiff = 136,
        TypeBonusInfo = 137,
        TypeUserAction = 138,
        TypeActionDialog = 139,
        TypeCommonReply = 140,
        TypeActionLogin = 141,
        TypeActionEnter = 142,
        TypeSkin = 143,
        TypeEnter = 144,
        TypeGuestExceeded = 145,
        TypeSocEvent = 146,
        TypeImproveFarmPoint = 147,
        TypeSetNetOnFarmPoint = 148,
        TypeWaterFarmPoint = 149,
    };
    // clang-format on

    BaseEvent(const core::Amf& record, Type type);
    BaseEvent(const BaseEvent&) = default;
    BaseEvent& operator=(const BaseEvent&) = default;

    /// A plain event around a record; autoreleased.
    static BaseEvent* construct(const core::Amf& record, Type type);
    /// The same for a part of a received event, whose server time and id it carries over.
    static BaseEvent* construct(const core::Amf& record, Type type, const BaseEvent& source);

    /// Marks an event whose work somebody else has taken over.
    virtual bool getSkip() const { return skip; }
    virtual void setSkip(bool value) { skip = value; }

    Type getType() const { return type; }
    void setType(Type value) { type = value; }
    const std::string& getEvtName() const { return name; }
    /// The name of the reply that came in the same response.
    const std::string& getOwnerPackage() const { return ownerPackage; }
    void setOwnerPackage(const std::string& value) { ownerPackage = value; }
    const core::Amf& getAmf() const { return amf; }
    void setAmf(const core::Amf& value) { amf = value; }
    const core::Amf& getFromAmf(const std::string& key) const { return amf[key]; }
    /// The command that a reply answers, else 0.
    long getSeq() const { return seq; }
    void setSeq(long value) { seq = value; }
    double getEvtTime() const { return time; }
    void setEvtTime(double value) { time = value; }
    long getEvtId() const { return id; }
    void setEvtId(long value) { id = value; }
    bool getStatus() const { return status; }

    /// Events inside this event's record; may be null.
    engine::Array* getSubEvents() const { return subEvents.get(); }
    void setSubEvents(engine::Array* events) { subEvents = events; }
    /// Of a reply: everything that came in the same response; may be null.
    engine::Array* getEvents() const { return events.get(); }
    void setEvents(engine::Array* list) { events = list; }

private:
    bool skip = false;
    core::Amf amf;
    Type type;
    std::string name, ownerPackage;
    long seq = 0;
    double time = 0;
    long id = 0;
    bool status = true;
    engine::intrusive_ptr<engine::Array> subEvents, events;
};

/// What the event classes stand on. Those without fields have no class of their own: whoever gets one looks
/// into its record.
template <BaseEvent::Type T>
struct TypedEvent : BaseEvent {
    explicit TypedEvent(const core::Amf& record = {}) : BaseEvent(record, T) {}
};

/// The constructor of an event that reads its fields and no more; for its source file.
#define EVENT_READER(Class) \
    Class::Class(const core::Amf& event) : TypedEvent(event) { core::readRecord(*this, event); }
