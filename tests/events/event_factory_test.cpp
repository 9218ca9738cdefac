/*
 * Builds events and replies from Amf values and checks their type, order, nesting and what remains
 * when memory runs out. event() makes a single named record, rows() and list() give keyed or plain
 * collections, and names() turns the resulting array into something comparable. The fixture's pool
 * keeps what the factory makes until the test ends. The program's operator new is replaced as
 * well: its counter refusedPiece lets one chosen large allocation fail, and at 0 it refuses
 * nothing on purpose.
 */
#include "game/events/event_factory.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <new>
#include <sstream>

#include "engine/log.h"
#include "game/events/player.h"
#include "tests/data/table_files.h"

using core::Amf;
using testing::ElementsAre;

namespace {

constexpr size_t LargePiece = 1'000'000;
/// Which large piece of memory the phone can't give, counted from the next one; 0 for none.
int refusedPiece = 0;

class Events : public testing::Test {
protected:
    engine::Pool pool;
};

Amf event(const std::string& name, std::map<std::string, Amf> members = {}) {
    members["evt"] = name;
    return members;
}

std::vector<std::string> names(const engine::Array* events) {
    std::vector<std::string> names;
    for (const auto& event : *events) names.push_back(static_cast<BaseEvent*>(event.get())->getEvtName());
    return names;
}

}  // namespace

void* operator new(size_t size) {
    // The conditions run left to right, so small requests don't count. With 2, the first large
    // request lowers the counter to 1 and passes, the second lowers it to 0 and throws; from then
    // on the trap is off.
    if (size >= LargePiece && refusedPiece && !--refusedPiece) throw std::bad_alloc();
    void* piece = std::malloc(size);
    return piece ? piece : throw std::bad_alloc();
}
// Not counted by refusedPiece. The forms here must stay paired as malloc and free, or memory would
// be released by the wrong allocator.
void* operator new(size_t size, const std::nothrow_t&) noexcept { return std::malloc(size); }
void operator delete(void* piece) noexcept { std::free(piece); }
void operator delete(void* piece, size_t) noexcept { std::free(piece); }

TEST_F(Events, HaveTheTypesThatTheirNamesStandFor) {
    std::istringstream types(R"(
        areaBots 2  areaBotsDead 3  userInfo 6  vuroduInfo 7  newLogin 8  reset 9  addBuff 11  dropBuff 12
        fightState 13  cast 14  damage 15  fightFinish 16  attackWait 17  attackNow 18  mana 19  oppNew 20
        pairChange 21  oppWait 24  obsNew 25  trgNew 26  viewChange 27  addAnim 28  addAttr 29
        persListChange 30  persListState 31  persListRemove 33  resurrect 34  itemInfo 35  fightResults 36
        heal 37  healRequested 39  itemDrop 40  effAdd 41  effDrop 42  fightInfo 43  spellCost 46
        newRound 47  spellCountChange 48  queueInfo 50  queueUpdated 51  queueDeclined 52  queueRequest 53
        friendRequest 54  friendList 55  friendInfo 56  friendRemoved 57  friendOnline 58  friendOffline 59
        raidInfo 60  raidRequest 61  raidMemberInfo 62  raidMemberRemoved 63  raidMemberOnline 64
        raidMemberOffline 65  raidDissolved 66  raidLeaderChanged 67  partyInfo 68  partyRequest 69
        partyMemberInfo 70  partyMemberRemoved 71  partyMemberOnline 72  partyMemberOffline 73
        partyDissolved 74  partyLeaderChanged 75  partyDropModeChanged 76  partyItemInfo 77
        partyItemDrop 78  clanInfo 79  clanDissolved 80  clanRequest 81  clanMemberInfo 82
        clanMemberRemoved 83  clanMemberOnline 84  clanMemberOffline 85  clanMemberUpdated 86
        clanItemInfo 87  clanItemDrop 88  clanWarDeclared 90  clanWarStarted 91  clanWarFinished 92
        punishmentInfo 93  gagSet 94  gagUnset 95  chatUsers 96  chatUsersDiff 97  chatMessage 98
        npcDialog 101  taskInfo 102  taskGoalInfo 103  persVuroduInfo 104  vurodu 104  recipeUpdated 113
        tradeInfo 118  tradeOppItemInfo 119  tradeOppItemDrop 120  tradeOppMoney 121  tradeOppNote 122
        tradeOppConfirm 123  tradeOppCancel 124  tradeClose 125  userTrackingUpdated 126
        userTrackingFinished 127  farmPointUpdated 128  areaFarmPointsInfo 129  areaFarmPointUpdated 130
        farmPointAttacked 131  notification 132  processResults 133  eventsInfo 134  eventUpdated 135
        calendarDiff 136  bonusInfo 137  userAction 138  actionDialog 139  guestExceeded 145  socEvent 146)");
    // Ends when a pair can't be read, be it at the end or at a broken entry; eof() below tells the
    // two apart.
    for (auto [name, type] = std::pair<std::string, int>(); types >> name >> type;) {
        const BaseEvent* made = EventFactory::construct(event(name, {{"seq", 5}}));
        ASSERT_TRUE(made) << name;
        EXPECT_EQ(made->getType(), type) << name;
        EXPECT_EQ(made->getEvtName(), name);
        EXPECT_EQ(made->getSeq(), 5);
    }
    EXPECT_TRUE(types.eof()) << "all have been read";
    // "ping" is a command with a reply, not an event, and "UserInfo" shows that case counts.
    for (const char* name : {"", "ping", "UserInfo", "addGift"})
        EXPECT_FALSE(EventFactory::construct(event(name))) << name;
    EXPECT_FALSE(EventFactory::construct(rows({{"id", 1}})));
}

TEST_F(Events, RepliesHaveTheTypesThatTheirCommandsStandFor) {
    // The auction commands share one type, 112. Case counts here too: "ping" has type 1, while
    // "Ping" gets 140 like storeCustomData, so a command without a type of its own still gets a
    // reply.
    std::istringstream types(R"(
        ping 1  healInfo 38  getQueuesInfo 49  processStore 100  processQuest 105  assault 106
        clanAssault 106  complain 107  fightList 108  castSpell 109  summonVurodu 110  auctionQuery 111
        auctionStart 112  auctionBid 112  auctionBuyout 112  auctionCancel 112  auctionGetItem 112
        auctionClean 112  useRecipe 114  finishRecipe 115  getUserPubData 116  getUserFullPubData 117
        skin 143  enter 144  improveFarmPoint 147  setNetOnFarmPoint 148  waterFarmPoint 149
        Ping 140  storeCustomData 140)");
    for (auto [command, type] = std::pair<std::string, int>(); types >> command >> type;) {
        const BaseEvent* reply = EventFactory::constructReply(command, rows({{"seq", 7}, {"status", false}}));
        EXPECT_EQ(reply->getType(), type) << command;
        EXPECT_EQ(reply->getSeq(), 7);
        EXPECT_FALSE(reply->getStatus());
    }
    EXPECT_TRUE(types.eof()) << "all have been read";
}

TEST_F(Events, ComeInTheOrderOfTheirNumbers) {
    // Keys are compared as numbers; as text, "10" would come before "2". Entries whose key is no
    // number, whose name is unknown or whose value is no record are dropped, which leaves 1, 2 and
    // 10.
    const engine::Array* events = EventFactory::constructArray(rows({{"10", event("cast")},
                                                                     {"2", event("damage")},
                                                                     {"1", event("mana")},
                                                                     {"first", event("heal")},
                                                                     {"3", event("invented later")},
                                                                     {"4", "no event"}}),
                                                               1000.5);
    EXPECT_THAT(names(events), ElementsAre("mana", "damage", "cast"));
    EXPECT_EQ(events->at<BaseEvent>(2)->getEvtId(), 10);
    EXPECT_EQ(events->at<BaseEvent>(2)->getEvtTime(), 1000.5);

    // In a plain list the position serves as the number, counted from 0.
    events = EventFactory::constructArray(list({event("cast"), event("damage")}), 0);
    EXPECT_THAT(names(events), ElementsAre("cast", "damage"));
    EXPECT_EQ(events->at<BaseEvent>(1)->getEvtId(), 1);
    EXPECT_EQ(EventFactory::constructArray(Amf(), 0)->count(), 0);
}

TEST_F(Events, BringOthersAlong) {
    // Inner events are sorted by key as well, 7 before 8, and take the time given for the whole
    // array, 20.
    const Amf blow = event("cast", {{"events", rows({{"8", event("damage")}, {"7", event("mana")}})}});
    // Dropping an unknown event drops what it contains, too: its "damage" doesn't move up.
    const Amf unknown = event("invented later", {{"events", list({event("damage")})}});
    const Amf info = event("eventsInfo", {{"events", rows({{"3", rows({{"id", 3}})}})}});
    const engine::Array* events =
        EventFactory::constructArray(list({blow, unknown, info, event("heal")}), 20);
    ASSERT_THAT(names(events), ElementsAre("cast", "eventsInfo", "heal"));

    const engine::Array* inner = events->at<BaseEvent>(0)->getSubEvents();
    EXPECT_THAT(names(inner), ElementsAre("mana", "damage"));
    EXPECT_EQ(inner->at<BaseEvent>(1)->getEvtId(), 8);
    EXPECT_EQ(inner->at<BaseEvent>(1)->getEvtTime(), 20);

    // Happenings in the world come under the same key and are no events.
    EXPECT_EQ(static_cast<EventsInfoEvent*>(events->at(1))->events.at(3).id, 3);
    // The key is there but holds no events, so the array is empty; "heal" has no such key and
    // returns null. Callers must expect both.
    EXPECT_EQ(events->at<BaseEvent>(1)->getSubEvents()->count(), 0);
    EXPECT_FALSE(events->at<BaseEvent>(2)->getSubEvents());
}

TEST_F(Events, WithinEventsEndSomewhere) {
    Amf record = event("damage");
    // Each round wraps the record in another "cast", which makes 101 levels. The factory must stop
    // somewhere, so that deep input can't use up the stack; the bounds below leave the exact limit
    // open.
    for (int i = 0; i < 100; ++i) record = event("cast", {{"events", list({record})}});
    int levels = 0;
    // Stops on null and on an empty array, since the cut may show as either.
    for (const engine::Array* events = EventFactory::constructArray(list({record}), 0);
         events && events->count(); events = events->at<BaseEvent>(0)->getSubEvents())
        ++levels;
    EXPECT_GE(levels, 8);
    EXPECT_LT(levels, 50);
}

TEST_F(Events, ThatFailCostNoOthers) {
    const std::string story(LargePiece, 'x');
    const Amf frame = list({event("heal"), event("chatMessage", {{"msg", story}}), event("mana")});
    std::vector<std::string> lines;
    engine::setLogSink([&](int, const std::string&, const std::string& text) { lines.push_back(text); });
    // Set only after the frame is built, as that copies the story too. The next large copy, made
    // while chatMessage is constructed, fails; the event is logged and left out.
    refusedPiece = 1;
    EXPECT_THAT(names(EventFactory::constructArray(frame, 0)), ElementsAre("heal", "mana"));
    engine::setLogSink(nullptr);
    EXPECT_THAT(lines, ElementsAre(testing::StartsWith("event chatMessage: ")));

    // What a reply has in common with the others still tells whose it is.
    const Amf step = rows({{"seq", 4}, {"text", story}});
    // One large piece is granted and the next refused, so the reply fails part way; a common reply
    // that still carries seq takes its place.
    refusedPiece = 2;
    const BaseEvent* reply = EventFactory::constructReply("processQuest", step);
    EXPECT_EQ(reply->getType(), BaseEvent::TypeCommonReply);
    EXPECT_EQ(reply->getSeq(), 4);
}
