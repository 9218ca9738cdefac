/*
 * Fixes the rules for delivering events when listeners and dispatchers come, go or die in the
 * middle of a delivery. Listeners note their names in a shared list and then run an action which
 * may unsubscribe, destroy or dispatch again, so the order of the names shows who was served.
 * Subscriptions hold weak references, and the tests own every object themselves. The second half
 * covers events that are scheduled at the Model and delivered later in one go.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <memory>

#include "game/core/model.h"

#include "game/core/events.h"

using testing::ElementsAre;

namespace {

struct Sender : EventDispatcher {};

class EventBus : public testing::Test {
protected:
    /// Notes its name for each event and then does what it was told to do.
    struct Listener : EventListener {
        Listener(EventBus& test, std::string name) : test(test), name(std::move(name)) {}
        void onEvent(Evt evt, EventDispatcher& sender, const EventParams&) override {
            test.heard.push_back(name);
            // The action may destroy this listener and its member with it. The local copy keeps
            // the running function and its captures alive until it returns.
            const auto action = this->action;
            if (action) action(evt, sender);
        }
        EventBus& test;
        std::string name;
        std::function<void(Evt, EventDispatcher&)> action;
    };

    // The returned pointer is the sole owner, as the dispatcher receives just a weak reference.
    // Whoever drops it ends the listener and with it the subscription.
    std::unique_ptr<Listener> listen(EventDispatcher& dispatcher, const std::string& name,
                                     std::function<void(Evt, EventDispatcher&)> action = {}) {
        auto listener = std::make_unique<Listener>(*this, name);
        listener->action = std::move(action);
        dispatcher.addEventListener(EvtBagChanged, listener->weakFromThis());
        return listener;
    }

    // Starts from an empty list, so the result covers this delivery alone, along with any that are
    // nested in it.
    std::vector<std::string> dispatch(EventDispatcher& dispatcher) {
        heard.clear();
        dispatcher.dispatchEvent(EvtBagChanged, {});
        return heard;
    }

    // Held by pointer so that an action can destroy it during a delivery.
    std::unique_ptr<Sender> sender = std::make_unique<Sender>();
    std::vector<std::string> heard;
};

}  // namespace

TEST_F(EventBus, ServesEachListenerOnceInTheOrderOfSubscription) {
    const auto a = listen(*sender, "a"), b = listen(*sender, "b"), c = listen(*sender, "c");
    // Subscribing twice has no effect and keeps the old place. Only after a removal does a new
    // subscription go to the end, as "b" shows below.
    sender->addEventListener(EvtBagChanged, a->weakFromThis());
    EXPECT_THAT(dispatch(*sender), ElementsAre("a", "b", "c"));

    sender->removeEventListener(EvtBagChanged, b->weakFromThis());
    EXPECT_THAT(dispatch(*sender), ElementsAre("a", "c"));
    sender->addEventListener(EvtBagChanged, b->weakFromThis());
    EXPECT_THAT(dispatch(*sender), ElementsAre("a", "c", "b"));
}

TEST_F(EventBus, ChangesDuringADeliveryCountFromTheNextOneOnButForTheRemoved) {
    std::unique_ptr<Listener> late;
    std::unique_ptr<Listener> c;
    const auto a = listen(*sender, "a", [&](Evt, EventDispatcher& dispatcher) {
        // "c" is still waiting for its turn in this delivery, and the removal takes effect at
        // once.
        dispatcher.removeEventListener(EvtBagChanged, c->weakFromThis());
        // The new listener misses the running delivery and is served from the next one on. The
        // check keeps that next delivery from replacing it.
        if (!late) late = listen(dispatcher, "late");
    });
    const auto b = listen(*sender, "b");
    c = listen(*sender, "c");
    EXPECT_THAT(dispatch(*sender), ElementsAre("a", "b"));
    EXPECT_THAT(dispatch(*sender), ElementsAre("a", "b", "late"));
}

TEST_F(EventBus, ListenersMayDestroyThemselvesAndOthers) {
    std::unique_ptr<Listener> a, b, c;
    // First destroys a listener whose turn is still to come, then the one that is running. The
    // delivery must skip "b" and go on to "c".
    a = listen(*sender, "a", [&](Evt, EventDispatcher&) {
        b.reset();
        a.reset();
    });
    b = listen(*sender, "b");
    c = listen(*sender, "c");
    EXPECT_THAT(dispatch(*sender), ElementsAre("a", "c"));
    // Tidying up after the two dead listeners must leave the subscription of "c" intact.
    sender->shrinkToFit();
    EXPECT_THAT(dispatch(*sender), ElementsAre("c"));
}

TEST_F(EventBus, ADispatcherMayDieWhileItDelivers) {
    // The delivery may not touch its dispatcher after this call, and "b" goes unserved although it
    // is alive.
    const auto a = listen(*sender, "a", [&](Evt, EventDispatcher&) { sender.reset(); });
    const auto b = listen(*sender, "b");
    EXPECT_THAT(dispatch(*sender), ElementsAre("a"));

    sender = std::make_unique<Sender>();  // often at the address of the old one
    // Subscriptions belong to the object and not to its address, so the new dispatcher has none.
    EXPECT_THAT(dispatch(*sender), ElementsAre());
    // The listener had subscribed to a dispatcher that is gone by now, and tidying up must cope
    // with that.
    a->shrinkToFit();
}

// The object that an outer delivery is busy with is as dead as any other for the deliveries inside it.
TEST_F(EventBus, NestedDeliveriesSkipWhatDiedInThem) {
    Sender other;
    std::unique_ptr<Listener> a;
    // "a" is noted and destroys itself, so the first inner delivery serves "b" alone. Then the
    // outer dispatcher dies; the second inner delivery serves "b" again, and the outer one stops
    // without reaching it. That makes a, b, b.
    a = listen(*sender, "a", [&](Evt, EventDispatcher&) {
        a.reset();
        other.dispatchEvent(EvtBagChanged, {});
        sender.reset();
        other.dispatchEvent(EvtBagChanged, {});
    });
    other.addEventListener(EvtBagChanged, a->weakFromThis());
    const auto b = listen(other, "b");
    sender->addEventListener(EvtBagChanged, b->weakFromThis());
    EXPECT_THAT(dispatch(*sender), ElementsAre("a", "b", "b"));
}

TEST_F(EventBus, AListenerHearsOnlyWhatItSubscribedTo) {
    Sender other;
    std::vector<EventDispatcher*> senders;
    const auto a = listen(*sender, "a", [&](Evt, EventDispatcher& from) { senders.push_back(&from); });
    other.addEventListener(EvtBagChanged, a->weakFromThis());
    other.addEventListener(EvtItemChanged, a->weakFromThis());
    // There is no such subscription at this dispatcher. Removing it must not disturb the one for
    // the same event at the other.
    sender->removeEventListener(EvtItemChanged, a->weakFromThis());

    dispatch(*sender);
    dispatch(other);
    sender->dispatchEvent(EvtItemChanged, {});
    EXPECT_THAT(senders, ElementsAre(sender.get(), &other));
}

namespace {

// The fixture listens at a fresh Model and notes each event before running the action, so an event
// whose action throws still counts as heard.
class ScheduledEvents : public testing::Test, protected EventListener {
protected:
    ScheduledEvents() {
        Model::resetSharedInstance();
        for (Evt evt : {EvtBagChanged, EvtItemChanged, EvtItemDropped}) {
            Model::sharedInstance()->addEventListener(evt, weakFromThis());
        }
    }
    ~ScheduledEvents() override { Model::resetSharedInstance(); }

    void onEvent(Evt evt, EventDispatcher&, const EventParams& params) override {
        heard.push_back(evt);
        if (action) action(evt, params);
    }

    std::function<void(Evt, const EventParams&)> action;
    std::vector<Evt> heard;
};

}  // namespace

TEST_F(ScheduledEvents, ArriveInOrderWithTheValuesOfTheirScheduling) {
    std::string item;
    action = [&](Evt evt, const EventParams& params) {
        if (evt != EvtItemChanged) return;
        item = eventParam<std::string>(params, "itemId");
        // An absent parameter gives null when searched for, while one of the wrong type throws
        // when it is read.
        EXPECT_EQ(findEventParam<bool>(params, "hasMore"), nullptr);
        EXPECT_THROW(eventParam<long>(params, "itemId"), boost::bad_any_cast);
        // Scheduled from within a delivery, this event joins the end of the queue and still
        // arrives in the same call.
        Model::sharedInstance()->scheduleEvent(EvtItemDropped);
    };
    EventParams params{{"itemId", std::string("17")}};
    Model::sharedInstance()->scheduleEvent(EvtItemChanged, params);
    // The scheduled event must have its own copy of the values, or the item would be lost here.
    params.clear();
    Model::sharedInstance()->scheduleEvent(EvtBagChanged);
    EXPECT_THAT(heard, ElementsAre());

    Model::sharedInstance()->dispatchAllScheduledEvents();
    EXPECT_THAT(heard, ElementsAre(EvtItemChanged, EvtBagChanged, EvtItemDropped));
    EXPECT_EQ(item, "17");
}

TEST_F(ScheduledEvents, AListenerThatThrowsCostsOneEvent) {
    action = [](Evt evt, const EventParams& params) {
        if (evt == EvtItemChanged) eventParam<std::string>(params, "itemId");
    };
    Model::sharedInstance()->scheduleEvent(EvtItemChanged);
    Model::sharedInstance()->scheduleEvent(EvtBagChanged);
    // The missing itemId throws out of the delivery. The event is already off the queue by then,
    // so the second call goes on with the one behind it and doesn't repeat the first.
    EXPECT_THROW(Model::sharedInstance()->dispatchAllScheduledEvents(), std::out_of_range);
    Model::sharedInstance()->dispatchAllScheduledEvents();
    EXPECT_THAT(heard, ElementsAre(EvtItemChanged, EvtBagChanged));
}
