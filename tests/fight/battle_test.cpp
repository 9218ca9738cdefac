/*
 * Plays random fights of forty and compares what the client ends up with to a model kept by the
 * test itself. Each random step changes the model and tells the matching event at once, without
 * letting time pass, so the queue piles up. Only then does the clock run until nothing is open,
 * and the two sides are compared. A change to the model without its event, or the other way round,
 * makes the comparison fail.
 */
#include <random>
#include <set>

#include "tests/fight/fight_fixture.h"

/// Of the address sanitizer, which every test build has.
extern "C" size_t __sanitizer_get_current_allocated_bytes();

/// Twenty against twenty, told faster than it can be shown. The test is the server and knows the truth.
class Battle : public FightTest {
protected:
    struct Truth {
        long hp = 100, mp = 50;
        std::set<long> effects;
        bool isDead() const { return hp <= 0; }
        // Multiplication binds before the shift and the shift before the or, so this is hp in the
        // low seven bits and mp above them. mp is doubled because 50 is full, which makes it a
        // percentage: 100 and 50 give 100 | 100 << 7 = 12900. hp must stay within 0 to 127, or it
        // would spill into mp.
        long state() const { return hp | mp * 2 << 7; }
    };
    static constexpr long Me = 1, Friend = 2, Side = 20;  // 1 to 20 against 21 to 40

    /// Answers after how many seconds of play the queue was empty.
    double fightOnce(int events, unsigned seed) {
        // The same seed and number of events give the same fight again, which the memory test
        // below needs.
        chance.seed(seed);
        truth.clear();
        std::vector<Row> others;
        for (long id = 1; id <= 2 * Side; ++id) {
            truth[id] = {};
            if (id != Me && id != Side + Me) others.push_back(row(id));
        }
        // Has to be set before any event is drawn: tellOne() and isInView() look both duels up
        // here.
        opponents = {{Me, Side + Me}, {Friend, Side + Friend}};
        begin(row(Side + Me), others);
        observe(row(Friend), row(Side + Friend));
        for (int i = 0; i < events; ++i) tellOne(i);
        // A last overview of all forty follows the random events, so that those who never came
        // into a duel are told about as well.
        Row states = {{"evt", "persListState"}};
        for (const auto& [id, he] : truth) states[std::to_string(id)] = he.state();
        tell({states});
        double seconds = 0;
        // Time goes in whole seconds, and a result of 3600 means that the queue never ran empty.
        for (; open() && seconds < 3600; ++seconds) run(1);
        return seconds;
    }

    void expectTruth() {
        for (const auto& [id, expected] : truth) {
            SCOPED_TRACE("fighter " + std::to_string(id));
            EXPECT_EQ(he(id).getHpRate(), expected.hp);
            EXPECT_EQ(he(id).getDead() != 0, expected.isDead());
            // For the dead and for those outside both duels only the rate and the death are
            // compared, since an overview tells no effects and no exact points.
            if (expected.isDead() || !isInView(id)) continue;
            EXPECT_EQ(he(id).getHp(), expected.hp);
            EXPECT_EQ(he(id).getMp(), expected.mp);
            std::set<long> effects;
            for (const auto& [effect, record] : he(id).getFightEffects().getEffects()) effects.insert(effect);
            EXPECT_EQ(effects, expected.effects);
        }
        // No opponent is 0 in the model and a null pointer in the fight, so both are brought to 0
        // here.
        EXPECT_EQ(fight.getEnemyInfo() ? fight.getEnemyInfo()->getId() : 0, opponents[Me]);
        EXPECT_EQ(fight.getObsOppInfo() ? fight.getObsOppInfo()->getId() : 0, opponents[Friend]);
    }

private:
    long random(long below) { return static_cast<long>(chance() % below); }
    bool isInView(long id) const {
        return id == Me || id == Friend || id == opponents.at(Me) || id == opponents.at(Friend);
    }

    // Reads the model as it is now, so the entry in truth must exist and be up to date before a
    // row is made of it.
    Row row(long id) {
        core::Amf effects(core::Amf::Type::Array);
        for (const long effect : truth[id].effects)
            effects[std::to_string(effect)] = rows({{"id", effect}, {"type", "stuns"}});
        return fighter(id, id <= Side ? 1 : 2,
                       {{"hp", truth[id].hp},
                        {"mp", truth[id].mp},
                        {"effects", effects},
                        {"dead", int(truth[id].isDead())}});
    }

    // Tells one random thing about one of the two duels. Of six equal chances one is an effect,
    // one mana, one an overview, and the other three are blows. If that duel has no opponent left,
    // the step passes without an event.
    void tellOne(int number) {
        const long mine = random(2) ? Me : Friend;
        const long his = opponents[mine];
        if (!his) return;
        const long from = random(2) ? mine : his, to = from == mine ? his : mine;
        Truth &caster = truth[from], &target = truth[to];
        switch (random(6)) {
            case 0:
                // A fighter has at most one effect at a time: a free one gets it, otherwise the
                // one he has is dropped. The number of the step makes the id unique within a
                // fight.
                if (target.effects.empty()) {
                    target.effects.insert(1000 + number);
                    return tell(
                        {{{"evt", "effAdd"}, {"targetId", to}, {"id", 1000 + number}, {"type", "stuns"}}});
                }
                tell({{{"evt", "effDrop"}, {"targetId", to}, {"id", *target.effects.begin()}}});
                target.effects.erase(target.effects.begin());
                return;
            case 1: {
                const long before = caster.mp;
                // The change is drawn from -5 to 5, but what is told is the difference after
                // clamping: from 48 with +5 he gets to 50, and the event says 2.
                caster.mp = std::clamp(before + random(11) - 5, 0L, 50L);
                return tell({{{"evt", "mana"}, {"targetId", from}, {"mp", caster.mp - before}}});
            }
            // This overview holds the state after blows that may still be waiting in the queue, so
            // the client must not count those twice.
            case 2: {
                Row states = {{"evt", "persListState"}};
                for (const auto& [id, he] : truth) states[std::to_string(id)] = he.state();
                return tell({states});
            }
            default: break;
        }
        const bool isMineSafe = to == Me || to == Friend;  // the two never die
        // At most 29, and never more than he has, so hp cannot fall below 0. Me and Friend keep at
        // least 1.
        const long damage = std::min(random(30), isMineSafe ? target.hp - 1 : target.hp);
        target.hp -= damage;
        Row details;
        if (target.isDead()) details["death"] = true;
        tell({blow(from, to, damage, details)});
        // Keeps the two fit for a long fight: at 15 the heal is 85, which brings back the full
        // 100.
        if (isMineSafe && target.hp < 20) {
            tell({{{"evt", "heal"}, {"targetId", to}, {"hp", 100 - target.hp}}});
            target.hp = 100;
        }
        if (target.isDead()) replace(mine, to);
    }

    void replace(long mine, long fallen) {
        // With hp already at 0 this makes the whole state() 0, with no mana left in the upper
        // bits.
        truth[fallen].mp = 0;
        long next = 0;
        // Takes the lowest living enemy who is in neither duel. When there is none, next stays 0,
        // and the duel is told to have no opponent.
        for (long id = Side + 1; id <= 2 * Side && !next; ++id)
            if (!truth[id].isDead() && id != opponents[Me] && id != opponents[Friend]) next = id;
        opponents[mine] = next;
        std::vector<Row> events;
        // The newcomer's row goes before the pairChange that names him only by id.
        if (next) {
            events.push_back(row(next));
            events.back()["evt"] = "oppNew";
            events.back()["persId"] = mine;
        }
        events.push_back({{"evt", "pairChange"}, {"oppId", opponents[Me]}, {"obsOppId", opponents[Friend]}});
        tell(events);
    }

    std::mt19937 chance;
    std::map<long, Truth> truth;
    std::map<long, long> opponents;
};

TEST_F(Battle, EndsAsTheServerSaysHoweverFastItWasTold) {
    // The count is also the seed. The two runs of 2000 are therefore the same fight, and the
    // second shows that the first left nothing in the fixture that changes the outcome.
    for (const int events : {100, 300, 2000, 2000}) {
        SCOPED_TRACE(std::to_string(events) + " events");
        EXPECT_LT(fightOnce(events, events), 3600);
        expectTruth();
    }
}

TEST_F(Battle, LeavesNothingBehind) {
    const auto play = [&](int fights) {
        for (int i = 0; i < fights; ++i) fightOnce(100, 7);
        queue.clear();
        fight.clear();
        run(0.1);
        return __sanitizer_get_current_allocated_bytes();
    };
    // The two are measured in the order written. The first two fights fill whatever is allocated
    // once and kept, and eight equal ones follow, so a loss of 2500 bytes in each fight would
    // already reach the limit.
    const size_t afterTwo = play(2), afterTen = play(8);
    EXPECT_LT(afterTen, afterTwo + 20'000);
}
