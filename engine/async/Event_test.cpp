#include "engine/async/CombineLatest.h"
#include "engine/async/Waits.h"
#include "engine/testing/TestWorld.h"

using Numbers = std::vector<int>;

TEST(Event, EveryListenerHearsEverythingInOrderEvenWhenOneRaisesAgain) {
    TestWorld world;
    Event<int> event;
    std::vector<std::string> log;
    Lifetime owner;
    event.Subscribe(owner, [&](int value) {
        log.push_back("a" + std::to_string(value));
        if (value < 3)
            event.Raise(value + 1);
    });
    event.Subscribe(owner, [&](int value) { log.push_back("b" + std::to_string(value)); });
    event.Raise(1);
    EXPECT_EQ(log, (std::vector<std::string> {"a1", "b1", "a2", "b2", "a3", "b3"}));
}

TEST(Event, ListenersMayComeAndGoWhileItIsRaised) {
    TestWorld world;
    auto event = std::make_unique<Event<int>>();
    Numbers heard;
    Lifetime first, second, late;
    event->Subscribe(first, [&](int) {
        heard.push_back(1);
        first.End();
        second.End();
        event->Subscribe(late, [&](int) { heard.push_back(4); });
    });
    event->Subscribe(second, [&](int) { heard.push_back(2); });
    event->Subscribe(late, [&](int) { throw std::runtime_error("listener"); });
    event->Subscribe(late, [&](int value) {
        heard.push_back(3);
        if (value == 2)
            event.reset();
    });
    event->Raise(1);
    EXPECT_EQ(heard, (Numbers {1, 3}));
    event->Raise(2);
    EXPECT_EQ(heard, (Numbers {1, 3, 3, 4}));
    EXPECT_EQ(world.TakeErrors().size(), 2u);
}

static Task<void> SubscribeAgainWhenCancelled(Task<void> answer, Event<>* event, int* count) {
    const Lifetime owner;
    const TaskStatus status = co_await Outcome(answer);
    EXPECT_EQ(status, TaskStatus::Cancelled);
    for (int i = 0; i < 100; ++i)
        event->Subscribe(owner, [count] { ++*count; });
    co_await NextFrame();
}

TEST(Event, ListenerThatGoesMayBringNewOnes) {
    TestWorld world;
    Event<> event;
    int count = 0;
    Lifetime owner;
    Completion<void> answer;
    Forget(SubscribeAgainWhenCancelled(answer.task(), &event, &count));
    event.Subscribe(owner, [answer = std::exchange(answer, Completion<void>())] { answer.Succeed(); });
    owner.End();
    event.Raise();
    event.Raise();
    EXPECT_EQ(count, 100);
}

TEST(Event, UnsubscribeRemovesOneOwner) {
    TestWorld world;
    Event<> event;
    int count = 0;
    Lifetime one, two;
    event.Unsubscribe(one);
    event.Subscribe(one, [&] { count += 1; });
    event.Subscribe(one, [&] { count += 1; });
    event.Subscribe(two, [&] { count += 10; });
    event.Raise();
    event.Unsubscribe(one);
    event.Raise();
    EXPECT_EQ(count, 22);
    two.End();
    EXPECT_FALSE(event.HasListeners());
}

static Task<void> Handle(int value, Numbers* handled) {
    co_await Delay(1);
    handled->push_back(value);
    if (value == 1)
        throw std::runtime_error("handler");
}

TEST(Event, AwaitedHandlerTakesOneValueAtATime) {
    TestWorld world;
    Event<int> event;
    Numbers waiting, dropping;
    Lifetime owner;
    event.Subscribe(owner, WhileBusy::Wait, [&](int value) { return Handle(value, &waiting); });
    event.Subscribe(owner, WhileBusy::Drop, [&](int value) { return Handle(value, &dropping); });
    for (const int value : {1, 2, 3, 4})
        event.Raise(value);
    world.Step(1);
    EXPECT_EQ(waiting, Numbers {1});
    event.Raise(5);
    world.Step(1);
    world.Step(1);
    EXPECT_EQ(waiting, (Numbers {1, 2, 3}));
    EXPECT_EQ(dropping, (Numbers {1, 5}));
    owner.End(); // what has begun ends, nothing new begins
    world.Step(1);
    world.Step(1);
    EXPECT_EQ(waiting.back(), 4);
    EXPECT_EQ(world.TakeErrors().size(), 2u);
}

static Task<void> HandleUnlessNegative(int value, Numbers* handled) {
    if (value < 0)
        throw std::runtime_error("negative");
    return Handle(value, handled);
}

TEST(Event, AwaitedHandlerThatFailsAtOnceTakesTheNextValue) {
    TestWorld world;
    Event<int> event;
    Numbers handled;
    event.Subscribe(
        world.lifetime(), WhileBusy::Drop, [&](int value) { return HandleUnlessNegative(value, &handled); });
    event.Raise(-1);
    event.Raise(2);
    world.Step(1);
    EXPECT_EQ(handled, Numbers {2});
    EXPECT_EQ(world.TakeErrors(), std::vector<std::string> {"negative"});
}

TEST(Event, AcceptsListenersFromOtherThreads) {
    TestWorld world;
    Event<int> event;
    Numbers heard;
    Lifetime owner, leaver;
    event.Subscribe(leaver, [&](int) { heard.push_back(-1); });
    std::thread([&] {
        event.Subscribe(owner, [&](int value) { heard.push_back(value); });
        event.Unsubscribe(leaver);
    }).join();
    event.Raise(1);
    world.Step(0);
    event.Raise(2);
    EXPECT_EQ(heard, (Numbers {-1, 2}));
}

TEST(ReactiveProperty, TellsThePresentValueThenEveryOneThatIsSet) {
    TestWorld world;
    ReactiveProperty<int> stage(1);
    Numbers first, second;
    Lifetime owner;
    stage.Subscribe(owner, [&](int value) {
        first.push_back(value);
        if (value == 2)
            stage.Set(3);
    });
    stage.Subscribe(owner, [&](int value) { second.push_back(value); });
    stage.Set(2);
    stage.Set(3);
    EXPECT_EQ(first, (Numbers {1, 2, 3, 3}));
    EXPECT_EQ(second, first);
}

TEST(Stream, StepsKeepTheirOwnStateForEverySubscription) {
    TestWorld world;
    ReactiveProperty<int> score(1);
    const Stream<std::string> texts =
        Values(score).Changes().Skip(1).Where([](int value) { return value % 2 == 0; }).Map([](int value) {
            return std::to_string(value);
        });
    std::vector<std::string> first, second;
    Lifetime owner;
    texts.Subscribe(owner, [&](const std::string& text) { first.push_back(text); });
    for (const int value : {1, 2, 2, 3})
        score.Set(value);
    texts.Subscribe(owner, [&](const std::string& text) { second.push_back(text); });
    score.Set(4);
    EXPECT_EQ(first, (std::vector<std::string> {"2", "4"}));
    EXPECT_EQ(second, std::vector<std::string> {"4"});
}

TEST(Stream, ValuesPassByTime) {
    TestWorld world;
    Event<int> event;
    Numbers late, first, held;
    Lifetime owner;
    Values(event).SkipFor(2).Subscribe(owner, [&](int value) { late.push_back(value); });
    Values(event).Throttle(1).Subscribe(owner, [&](int value) { first.push_back(value); });
    Values(event).Debounce(1).Subscribe(owner, [&](int value) { held.push_back(value); });
    for (const int value : {1, 2, 3, 4, 5}) {
        event.Raise(value);
        world.Step(value == 3 ? 1 : 0.5f);
    }
    EXPECT_EQ(late, (Numbers {4, 5}));
    EXPECT_EQ(first, (Numbers {1, 3, 4}));
    EXPECT_EQ(held, Numbers {3});
    owner.End();
    world.Step(1);
    EXPECT_EQ(held, Numbers {3});
}

TEST(Stream, CombinesTheLatestValuesAndPairsThem) {
    TestWorld world;
    ReactiveProperty<int> score(1);
    Event<std::string> named;
    std::vector<std::string> seen;
    Lifetime owner;
    CombineLatest(Values(score), Values(named))
        .Map([](const auto& both) { return std::get<1>(both) + std::to_string(std::get<0>(both)); })
        .Pairs()
        .Subscribe(owner, [&](const auto& pair) { seen.push_back(pair.first + " " + pair.second); });
    score.Set(2);
    named.Raise("a");
    named.Raise("b");
    score.Set(3);
    EXPECT_EQ(seen, (std::vector<std::string> {"a2 b2", "b2 b3"}));
}

static Task<int> Send(int number) {
    co_await NextFrame();
    if (number == 2)
        throw std::runtime_error("offline");
    co_return number;
}

TEST(Stream, QueryIsSentForEverySubscriptionAndItsErrorArrives) {
    TestWorld world;
    int sent = 0;
    const Stream<int> query = Stream<int>::FromTask([&] { return Send(++sent); });
    EXPECT_EQ(sent, 0);
    const Task<int> first = First(query);
    const Task<int> second = First(query);
    const Task<int> none = First(query.Where([](int) { return false; }));
    Lifetime owner;
    query.Subscribe(owner, [&](int value) { EXPECT_EQ(value, 4); });
    world.Step(0);
    EXPECT_EQ(sent, 4);
    EXPECT_EQ(first.result(), 1);
    EXPECT_THROW(second.result(), std::runtime_error);
    EXPECT_THROW(none.result(), StreamWasEmpty);

    sent = 1;
    const auto both = First(CombineLatest(query, query)); // the first one fails
    world.Step(0);
    EXPECT_THROW(both.result(), std::runtime_error);
}
