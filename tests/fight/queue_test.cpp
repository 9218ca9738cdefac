#include <stdexcept>

#include "tests/fight/fight_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> ran;

/// Ends by itself, or waits for its end.
class Step : public BaseServCmd {
public:
    explicit Step(const std::string& name, bool endsItself = true, float time = 0)
        : BaseServCmd(name), endsItself(endsItself) {
        timeout = time;
    }
    void execute() override {
        ran.push_back(getName());
        if (endsItself) result();
    }

private:
    const bool endsItself;
};

class Fault : public BaseServCmd {
public:
    Fault() : BaseServCmd("fault") {}
    void execute() override { throw std::runtime_error("on purpose"); }
};

}  // namespace

class FightQueue : public FightTest {
protected:
    FightQueue() { ran.clear(); }
    static Step* step(const std::string& name) { return makeCommand<Step>(name); }
    static Step* wait(float time = 0) { return makeCommand<Step>("wait", false, time); }
};

TEST_F(FightQueue, WaitsForOneCommandAtATime) {
    Step* const first = wait();
    queue.addAsyncCmd(first);
    queue.addSyncCmd(step("plain"));
    queue.addSyncCmd(step("first"), rows({{"foremost", true}}));
    queue.addSyncCmd(step("now"), rows({{"urgent", true}}));
    EXPECT_THAT(ran, ElementsAre("wait", "now"));
    first->result();
    first->result();
    EXPECT_THAT(ran, ElementsAre("wait", "now", "first", "plain"));
    EXPECT_EQ(open(), 0u);
}

TEST_F(FightQueue, GoesOnAfterATimeOutAndAFault) {
    queue.addAsyncCmd(wait(5));
    queue.addAsyncCmd(makeCommand<Fault>());
    queue.addSyncCmd(step("after"));
    run(4.9);
    EXPECT_THAT(ran, ElementsAre("wait"));
    run(0.2);
    EXPECT_THAT(ran, ElementsAre("wait", "after"));
}

TEST_F(FightQueue, TakesThousandsWithoutExhaustingTheStack) {
    Step* const first = wait();
    queue.addAsyncCmd(first);
    for (int i = 0; i < 20000; ++i) queue.addAsyncCmd(step("one"));
    first->result();
    EXPECT_EQ(ran.size(), 20001u);
    EXPECT_EQ(open(), 0u);
}

TEST_F(FightQueue, IsEmptiedWithoutAWord) {
    Step* const first = wait();
    queue.addAsyncCmd(first);
    queue.addSyncCmd(step("lost"));
    Ear ear(*first, {EvtServCmdResult, EvtServCmdComplete});
    queue.clear();
    first->result();  // it may still be at work
    queue.addSyncCmd(step("next"));
    EXPECT_THAT(ran, ElementsAre("wait", "next"));
    EXPECT_THAT(ear.heard, IsEmpty());
}

TEST_F(FightQueue, ARequestThatCantBeSentIsRefused) {  // there is no session here
    begin();
    Ear ear(fight, {EvtFightCmdFault, EvtVuroduSummonFailed});
    queue.addAsyncCmd(ServCmd::createSummonVurodu());
    queue.addAsyncCmd(ServCmd::createFightUnbind());
    queue.addSyncCmd(step("after"));
    EXPECT_THAT(ear.heard, ElementsAre(EvtVuroduSummonFailed, EvtFightCmdFault));
    EXPECT_THAT(ran, ElementsAre("after"));
}
