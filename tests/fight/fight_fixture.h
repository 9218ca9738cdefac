#pragma once

#include "game/data/items.h"
#include "game/events/event_factory.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_mount_vo.h"
#include "game/fight/view/scene/char_pair.h"
#include "game/fight/view/scene/pairs.h"
#include "game/net/message.h"
#include "tests/data/table_files.h"
#include "tests/fight/figure.h"
#include "tests/model/small_world.h"

/// A fight that the server tells, with figures that move by a script. I am 1 of team 1, and bots have no
/// template unless a test gives them one.
class FightTest : public testing::Test, protected SmallWorld, private GUIFightObservers {
protected:
    using Row = std::map<std::string, core::Amf>;
    enum { Blow = 100, Potion, Fireball };

    FightTest() {
        Figure::script = Figure::everything;
        Figure::isComing = true;
        ModelMc::maker() = [] { return engine::create<Figure>(); };
        newPairs();
        install(world, "fightConst",
                rows({{"spellSrcType",
                       rows({{"book", 1}, {"bag", 2}, {"belt", 3}, {"personal", 4}, {"moroksBelt", 5}})},
                      {"spellTargetType", rows({{"self", 1}, {"opp", 2}, {"ally", 3}, {"enemy", 4}})},
                      {"spellPersonalId", rows({{"resurrect", -1}})}}));
        install(world, "spellGroups", rows({{"7", rows({{"id", 7}})}}));
        const core::Amf alive = rows({{"func", "cond.persAlive"}});
        install(world, "itemTpls",
                rows({{"100", rows({{"id", Blow}, {"spellAnim", "attack_1"}, {"spellFinishTurn", true}})},
                      {"101", rows({{"id", Potion},
                                    {"spellAnim", "spell"},
                                    {"spellTargetType", 1},
                                    {"spellRestrict", alive},
                                    {"spellGroup", rows({{"7", 2}})}})},
                      {"102", rows({{"id", Fireball},
                                    {"spellAnim", "spell#wound_1:100"},
                                    {"spellTargetType", 2},
                                    {"spellDmgType", 4},
                                    {"spellRestrict", alive}})}}));
    }

    ~FightTest() override {
        FightController::shared()->clear();
        FightModel::shared()->clear();
        pairs = nullptr;
    }

    /// The old ones go at once.
    void newPairs() {
        engine::Pool frame;
        pairs = Pairs::pairs(this);
    }

    /// One frame of an answer with these events, in this order.
    void tell(const std::vector<Row>& events) {
        engine::Pool frame;
        core::Amf records(core::Amf::Type::Array);
        for (Row event : events) {
            if (const auto inner = event.find("events"); inner != event.end()) {
                core::Amf numbered(core::Amf::Type::Array);
                for (const auto& [position, row] : AmfLongMap<core::Amf>(inner->second))
                    numbered[std::to_string(++lastEvent)] = row;
                inner->second = numbered;
            }
            records[std::to_string(++lastEvent)] = event;
        }
        const boost::intrusive_ptr<engine::Array> batch(EventFactory::constructArray(records, now));
        for (const auto& event : *batch)
            queue.onMessage(engine::create<ServerMessage>(static_cast<BaseEvent*>(event.get()), batch.get()));
    }

    void run(double seconds) {
        constexpr float Frame = 1 / 60.f;
        for (double left = seconds; left > 0; left -= Frame) {
            engine::Pool frame;
            now += Frame;
            queue.update(Frame);
            pairs->update(Frame);
        }
    }

    static Row fighter(long id, long team, Row more = {}) {
        more.insert({{"id", id},
                     {"team", team},
                     {"level", 5},
                     {"hp", 100},
                     {"maxHp", 100},
                     {"mp", 50},
                     {"maxMp", 50},
                     {"ready", true}});
        return more;
    }

    /// The beginning, as the screen takes it: my figure and my opponent's are there.
    void begin(const Row& opponent = fighter(2, 2), const std::vector<Row>& others = {}) {
        Row me = fighter(1, 1);
        if (!opponent.empty())
            me["pairState"] = rows({{"active", true}, {"remained", 30}, {"opp", opponent}});
        std::vector<core::Amf> all = {me};
        if (!opponent.empty()) all.push_back(opponent);
        all.insert(all.end(), others.begin(), others.end());
        tell({{{"evt", "fightState"}, {"id", "f1"}, {"persList", list(all)}, {"persSelf", me}}});
        fight.setPairs(pairs->getNearPair(), pairs->getDistantPair());
        queue.addAsyncCmd(LoadCharacterCmd::create(fight.getSelfInfo(), &mine()));
        queue.addAsyncCmd(LoadCharacterCmd::create(fight.getEnemyInfo(), &his()));
        run(0.1);
    }

    /// I observe him in the distant pair.
    void observe(const Row& user, const Row& opponent) {
        Row news = user;
        news["evt"] = "obsNew";
        news["pairState"] = rows({{"opp", opponent}});
        tell({news});
        queue.addAsyncCmd(
            LoadCharacterCmd::create(fight.getObsInfo(), fight.getDistantChar(fight.getObsInfo())));
        queue.addAsyncCmd(
            LoadCharacterCmd::create(fight.getObsOppInfo(), fight.getDistantChar(fight.getObsOppInfo())));
        run(0.1);
    }

    static Row blow(long from, long to, long hp, Row damage = {}) {
        damage.insert({{"evt", "damage"}, {"targetId", to}, {"hp", -hp}, {"dmgType", 1}});
        return {{"evt", "cast"},
                {"persId", from},
                {"targetId", to},
                {"itemTplId", Blow},
                {"events", list({damage})}};
    }

    Char& mine() { return *pairs->getNearPair()->getLeftChar(); }
    Char& his() { return *pairs->getNearPair()->getRightChar(); }
    static Figure& figure(const Char& place) { return static_cast<Figure&>(*place.getModel()); }
    const FightUserVO& he(long id) { return *fight.getUsers().getUser(id); }
    /// Commands that wait or run.
    size_t open() {
        queue.update(0);
        return queue.getCommandCount();
    }

    /// What a dispatcher tells, as numbers.
    struct Ear : ::EventListener {
        Ear(EventDispatcher& from, std::initializer_list<Evt> events) {
            for (const Evt evt : events) from.addEventListener(evt, weakFromThis());
        }
        void onEvent(Evt evt, EventDispatcher&, const EventParams&) override { heard.push_back(evt); }
        std::vector<int> heard;
    };

    FightModel& fight = *FightModel::shared();
    FightController& queue = *FightController::shared();
    boost::intrusive_ptr<Pairs> pairs;

private:
    void charLoading(long) override {}
    void charUnloaded(long) override {}

    long lastEvent = 0;
};
