#include "desktop/look_out.h"

#include <cstdio>
#include <set>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "desktop/find_shown.h"
#include "engine/loop.h"
#include "game/app/messanger.h"
#include "game/app/world.h"
#include "game/area/map/area_map.h"
#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/assets/resources/resource_manager.h"
#include "game/chat/chat_users_data.h"
#include "game/core/background_tasks.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/events/event_factory.h"
#include "game/events/party.h"
#include "game/events/records/player_data.h"
#include "game/events/records/queue_data.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/model/active_events.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/player_services.h"
#include "game/model/task_vo.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/net/connection_keeper.h"
#include "game/net/message.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

using std::chrono::milliseconds;

namespace desktop {

namespace {

constexpr milliseconds Interval(1000);
/// Beasts come with the scenery, and blows are shown before they count.
constexpr milliseconds Patience(1600), PatienceWithBeasts(4000), PatienceInFights(8000);

milliseconds patienceWith(const std::string& fact) {
    return fact.starts_with("beasts")  ? PatienceWithBeasts
           : fact.starts_with("fight") ? PatienceInFights
                                       : Patience;
}

/// Facts have names like "bag.30.place.belt". What is 0, empty or false is none, so that "missing" and
/// "nothing" are the same.
class Notes {
public:
    template <class T>
    void add(const std::string& name, const T& value) {
        if constexpr (std::is_same_v<T, std::string>) {
            if (!value.empty()) facts[name] = value;
        } else if constexpr (std::is_arithmetic_v<T>) {
            if (value != T()) facts[name] = textOf(value);
        } else if constexpr (core::isOptional<T>) {
            if (value) add(name, *value);
        } else if constexpr (std::is_same_v<T, BaseUser>) {
            add(name, value.nick);
        } else if constexpr (std::is_same_v<T, ItemPlaceType>) {
            add(name, value.counts);
        } else if constexpr (requires { value.begin()->second; }) {
            for (const auto& [key, entry] : value) add(name + '.' + textOf(key), entry);
        } else {
            addFields(name, value, std::make_integer_sequence<int, core::countFields<T>()>());
        }
    }
    /// The order doesn't matter.
    template <class Map>
    void addValues(const std::string& name, const Map& values) {
        for (const auto& [position, value] : values) add(name + '.' + textOf(value), true);
    }
    template <class Users>
    void addMembers(const std::string& name, const Users& members) {
        for (const BaseUser& member : members) {
            add(name + '.' + member.nick + ".level", member.level);
            add(name + '.' + member.nick + ".leader", member.leader);
            add(name + '.' + member.nick + ".online", member.online);
        }
    }

    std::map<std::string, std::string> facts;

private:
    template <class Record, int... N>
    void addFields(const std::string& name, const Record& record, std::integer_sequence<int, N...>) {
        static_assert(sizeof...(N) > 0);
        const auto addField = [&](auto field, core::FieldKey key) {
            add(name + '.' + std::string(key.plain), record.*field);
        };
        (Record::describeField(core::FieldIndex<N>{}, addField), ...);
    }

    static std::string textOf(const std::string& value) { return value; }
    template <class Number>
    static std::string textOf(Number value) {
        char text[32];
        std::snprintf(text, sizeof text, "%.10g", double(value));
        return text;
    }
};

void addItems(Notes& notes, const std::string& name, const AmfMap<ItemData>& items) {
    for (const auto& [id, item] : items) {
        const std::string which = name + '.' + id;
        notes.add(which + ".kind", item.getArticle() ? item.getArticle()->id : 0);
        notes.add<ItemState>(which, item);
    }
}

/// Only those that he has: nobody tells whether one that is over was done or given up.
void addQuests(Notes& notes, const AmfLongMap<TaskVO>& quests) {
    for (const auto& [id, quest] : quests) {
        if (quest.getFinished()) continue;
        const std::string name = "quests." + std::to_string(id);
        notes.add(name, true);
        notes.add(name + ".ready", quest.getFinish());
        notes.add(name + ".until", quest.getExpireTime());
        for (const auto& [goalId, goal] : quest.getGoals()) {
            notes.add(name + "." + std::to_string(goalId) + ".count", goal.getCount());
            notes.add(name + "." + std::to_string(goalId) + ".reached", goal.getReached());
        }
    }
}

void addGroups(Notes& notes, const UserVO& user) {
    if (user.checkParty()) {
        notes.add("party", user.party.getId());
        notes.add("party.loot", user.party.getDropMode());
        notes.addMembers("party", user.party.members);
        for (const auto& [id, item] : user.party.items) notes.add("party.found." + id, true);
    }
    if (user.checkRaid()) {
        notes.add("raid", user.raid.getId());
        notes.addMembers("raid", user.raid.members);
    }
    if (user.checkClan()) {
        notes.add("clan", user.clan.getId());
        notes.add("clan.money", user.clan.m_Money.getGameCoins());
        notes.add("clan.diamonds", user.clan.m_Money.getRealCoins());
        notes.add("clan.enemy", user.clan.oppClan.getId());
        notes.add("clan.places", user.clan.farmPoints);
        notes.add("clan.rights", user.clanAccess);
        notes.addMembers("clan", user.clan.members);
        addItems(notes, "clan.chest", user.clan.m_Items);
    }
    notes.addMembers("friends", user.friends);
    for (const UserTracking& pursuit : user.userTracking) {
        notes.add("pursued." + pursuit.target.nick + ".area", pursuit.areaId);
        notes.add("pursued." + pursuit.target.nick + ".fights", pursuit.fight);
        notes.add("pursued." + pursuit.target.nick + ".until", pursuit.finishTime);
    }
}

void addPlayer(Notes& notes, const UserVO& user) {
#define ADD(member) notes.add(#member, user.member)
    ADD(nick), ADD(level), ADD(exp), ADD(honor), ADD(honor2), ADD(rank), ADD(rank2), ADD(kind), ADD(trend);
    ADD(areaId), ADD(areaLinks), ADD(botTplId), ADD(invis), ADD(skills), ADD(attrs), ADD(parts);
    ADD(gameCoins), ADD(realCoins), ADD(hpT0), ADD(hpT1), ADD(agilT0), ADD(agilT1), ADD(instAgilT0),
        ADD(instAgilT1);
    ADD(activeFarmProf), ADD(profChangeCnt), ADD(recipes), ADD(collections), ADD(buffs), ADD(houses);
    ADD(dailyBonus), ADD(onlineBonus), ADD(moneyBonus), ADD(mode), ADD(gag);
#undef ADD
    notes.addValues("mounts", user.mounts);
    notes.addValues("autoUse", user.autoUseItemTpls);
    for (const long spell : user.spellIds) notes.add("book." + std::to_string(spell), true);
    // In a fight the game counts down what he uses, and the server does so at its end.
    if (!FightModel::shared()->inFight()) addItems(notes, "things", user.bag.items);
    addQuests(notes, user.tasks);
    addGroups(notes, user);
    for (const auto* places : {&user.farmPoints, &user.areaFarmPoints})
        for (const auto& [id, place] : *places)
            notes.add<HeroFarmPoint>(
                (places == &user.farmPoints ? "places." : "placesHere.") + std::to_string(id), place);
    for (const auto& [id, queue] : user.queues)
        if (queue.updated) notes.add("queues." + std::to_string(id), queue.place);
    for (const auto& [npc, groups] : user.npcItemGroups)
        for (const auto& [group, count] : groups)  // without a group there is no limit
            if (group) notes.add("bought." + std::to_string(npc) + '.' + std::to_string(group), count);
    for (const auto& [id, happening] : user.calendar)
        notes.add("calendar." + std::to_string(id), happening.inProgress);
    for (const auto& [id, event] : user.events.getEvents()) {
        notes.add("events." + std::to_string(id) + ".until", event.getFinishTime());
        notes.add("events." + std::to_string(id), event.getAttrs());
    }
    if (const BotTpl* const dragon = user.vurodu.getArticle()) {
        notes.add("dragon", dragon->id);
        notes.add("dragon.name", user.vurodu.getNick());
        notes.add("dragon.skills", user.vurodu.getSkills());
        notes.add("dragon.buffs", user.vurodu.getBuffs());
    }
}

// What the game knows

bool isMapShown() { return World::sharedInstance()->gui()->getState() == MainGUI::Normal; }

void addBeasts(Notes& notes) {
    const AreaMap* const map = getMainArea() ? getMainArea()->getAreaMapIntrusivePtr().get() : nullptr;
    if (!map || !isMapShown()) return;
    map->forEach([&](const MapObject& object) {
        const auto* const beast = dynamic_cast<const BotObject2*>(&object);
        if (!beast || !beast->getBotId() || beast->isRemoved() || !beast->GetObjectVisible()) return;
        notes.add("beasts." + std::to_string(beast->getBotId()), true);
        notes.add("beasts." + std::to_string(beast->getBotId()) + ".fight", beast->getFightId());
    });
}

void addPerson(Notes& notes, const BaseUser& user) {
    const std::string name = "near." + user.nick;
    notes.add(name + ".level", user.level);
    notes.add(name + ".class", user.trend);
    notes.add(name + ".injured", user.injured);
    notes.add(name + ".clan", user.clan.id);
}

void addFight(Notes& notes) {
    FightModel& fight = *FightModel::shared();
    if (!fight.inFight()) return;
    notes.add("fight", fight.getId());
    for (const auto& [id, fighter] : fight.getUsers().collection()) {
        if (fighter->getOwnerId()) continue;
        notes.add("fight." + std::to_string(id) + ".team", fighter->getTeam());
        notes.add("fight." + std::to_string(id) + ".dead", fighter->getDead());
    }
    if (const auto hero = fight.getOwnerInfo()) notes.add("fight.health", hero->getHp());
}

Notes whatTheGameKnows() {
    Notes notes;
    addPlayer(notes, *World::sharedInstance()->user());
    addBeasts(notes);
    for (const auto& row : World::sharedInstance()->getChatUsersData()->getAllUsers())
        addPerson(notes, row.item);
    addFight(notes);
    return notes;
}

// What the server would tell

void addFight(Notes& notes, const core::Amf& fight) {
    notes.add("fight", std::string(fight["id"]));
    for (const auto& [position, fighter] : fight["persList"]) {
        if (fighter.find("ownerId")) continue;
        const std::string name = "fight." + std::string(fighter["id"]);
        notes.add(name + ".team", long(fighter["team"]));
        notes.add(name + ".dead", long(fighter["dead"]));
    }
    notes.add("fight.health", long(fight["persSelf"]["hp"]));
}

/// The game's own reading of it, by a second player of whom nobody hears.
Notes whatTheServerTells(core::Amf& events) {
    Notes notes;
    Model::sharedInstance()->dispatchAllScheduledEvents();
    const PlayerServices real = std::exchange(playerServices(), {});
    UserVO user;
    for (int i = 0; i < events.size(); ++i) {
        core::Amf& event = events[i];
        const std::string name = event["evt"];
        event.unset("customData");  // it could have him change his settings
        if (name == "fightState") addFight(notes, event);
        if (name == "areaBots" && isMapShown()) {
            for (const auto& [id, beast] : event["bots"]) {
                notes.add("beasts." + id, true);
                notes.add("beasts." + id + ".fight", std::string(beast["fightId"]));
            }
        }
        if (name == "chatUsers")
            for (const auto& [id, person] : event["users"]) addPerson(notes, BaseUser(person));
        user.onMessage(engine::create<ServerMessage>(EventFactory::construct(event), nullptr));
    }
    addPlayer(notes, user);
    playerServices() = real;
    Model::sharedInstance()->clear();
    return notes;
}

// What the player reads

/// News without any details, which windows take for a reason to look at the model.
constexpr Evt Anything[] = {EvtUserEntered,           EvtUserMoneyChanged,    EvtPartyChanged,
                            EvtFarmPointsChanged,     EvtBagChanged,          EvtRecipesChanged,
                            EvtBuffsChanged,          EvtUserAttrsChanged,    EvtAutochargeChanged,
                            EvtUserItemGroupsChanged, EvtClanChanged,         EvtClanSignal120,
                            EvtShortcutsChanged,      EvtActiveEventsChanged, EvtCalendarChanged};

std::multiset<std::string> readAfterFrames() {
    for (int i = 0; i < 3; ++i) engine::Loop::shared().frame(0);
    std::multiset<std::string> texts;
    visitShown(*engine::Loop::shared().scene(), [&](const engine::Node& node) {
        if (const std::string text = textOf(node); !text.empty()) texts.insert(text);
    });
    return texts;
}

bool isPlaying() {
    const MainGUI* const screen = World::sharedInstance()->gui();
    return screen && (screen->getState() == MainGUI::Normal || screen->getState() == MainGUI::Fight) &&
           VeskoServer::shared()->getSession() && !VeskoServer::shared()->isAwaiting() &&
           Messanger::sharedInstance()->isEmpty() && !ConnectionKeeper::sharedInstance()->isRestoring() &&
           World::sharedInstance()->user()->level;
}

}  // namespace

void LookOut::look() {
    if (engine::Clock::now() < next) return;
    next = engine::Clock::now() + Interval;
    if (!isPlaying()) return differences.clear();
    const std::string answer = order("entry");
    core::Amf events;
    if (answer.empty() || events.decode(answer.data(), int(answer.size())) < 0) return;
    engine::Pool pool;
    compare(whatTheGameKnows().facts, whatTheServerTells(events).facts);
}

bool LookOut::lookAtScreen() {
    // Some texts come with a picture or a movie, whenever that is read.
    if (!isPlaying() || !ResourceManager::sharedInstance()->isIdle()) return false;
    if (BackgroundTasks::getInstance() && !BackgroundTasks::getInstance()->isIdle()) return false;
    if (FightController::shared()->getCommandCount()) return false;  // a blow counts when it lands
    const GUIWidget* const page = World::sharedInstance()->gui()->window(MainGUI::Window::Web);
    if (page && page->getIsOpen()) return true;  // it covers all else
    VeskoServer::shared()->suspend();            // nothing new comes meanwhile
    World::sharedInstance()->gui()->update(1);   // some clocks look at the time once a second
    const auto before = readAfterFrames();
    const bool isStill = readAfterFrames() == before;
    for (const Evt evt : Anything) Model::sharedInstance()->scheduleEvent(evt);
    const auto after = readAfterFrames();
    VeskoServer::shared()->resume();
    if (!isStill) return false;

    std::string report;
    for (const std::string& text : before)
        if (before.count(text) > after.count(text)) report += "out of date: " + text + "\n";
    for (const std::string& text : after)
        if (after.count(text) > before.count(text)) report += "up to date: " + text + "\n";
    if (!report.empty()) throw std::runtime_error("the screen is wrong\n" + report + order("diary"));
    return true;
}

void LookOut::compare(const Facts& known, const Facts& told) {
    std::map<std::string, Difference> found;
    const auto now = engine::Clock::now();
    const auto valueIn = [](const Facts& facts, const std::string& name) {
        const auto fact = facts.find(name);
        return fact == facts.end() ? "nothing" : fact->second;
    };
    for (const auto* facts : {&known, &told})
        for (const auto& [name, value] : *facts) {
            const Difference difference{valueIn(known, name), valueIn(told, name), now};
            if (difference.known == difference.told) continue;
            const auto before = differences.find(name);
            const bool isSame = before != differences.end() && before->second.known == difference.known &&
                                before->second.told == difference.told;
            found[name] = isSame ? before->second : difference;
        }
    differences = std::move(found);

    std::string report;
    for (const auto& [name, difference] : differences) {
        if (now - difference.since < patienceWith(name)) continue;
        report += name + ": " + difference.known + ", the server says " + difference.told + "\n";
    }
    if (!report.empty()) throw std::runtime_error("the game is wrong about\n" + report + order("diary"));
}

}  // namespace desktop
