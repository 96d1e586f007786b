#include "engine/async/Event.h"
#include "engine/async/TaskGroups.h"
#include "engine/testing/TestWorld.h"

using Texts = std::vector<std::string>;

static Task<std::string> Answer(float seconds) {
    co_await Delay(seconds);
    co_return "an answer too long for the small buffer of a string";
}

static Task<void> Fail(std::string text) {
    co_await NextFrame();
    throw std::runtime_error(text);
}

// Notes when the coroutine that holds it is gone.
struct Guard {
    Texts& log;
    std::string text;

    ~Guard() { log.push_back(text); }
};

static Task<void> Listen(Task<std::string> answer, Texts* log) {
    log->push_back("waits");
    log->push_back(co_await answer);
}

TEST(Task, RunsAtOnceAndKeepsItsResultForEveryAwaiter) {
    Texts log;
    TestWorld world;
    const Task<std::string> answer = Answer(1);
    const Task<void> early = Listen(answer, &log);
    EXPECT_EQ(log, Texts {"waits"});

    world.Step(1);
    EXPECT_FALSE(early.IsRunning());
    Forget(Listen(answer, &log));
    ASSERT_EQ(log.size(), 4u);
    EXPECT_EQ(log[1], answer.result());
    EXPECT_EQ(log[3], answer.result());
}

static Task<void> CatchError(Texts* log) {
    try {
        co_await Fail("seen");
    } catch (const std::runtime_error& error) {
        log->push_back(error.what());
    }
}

TEST(Task, FailureReachesTheAwaiterOrTheLog) {
    Texts log;
    TestWorld world;
    Forget(CatchError(&log));
    Forget(Fail("unseen"));
    world.Step(0);
    EXPECT_EQ(log, Texts {"seen"});
    EXPECT_EQ(world.TakeErrors(), Texts {"unseen"});
}

class Rocket : public Component {
public:
    Texts* log = nullptr;
    int fuel = 3;
    Event<> landed;

    Task<void> Fly() {
        const Guard guard {*log, "flight ends"};
        co_await Until([this] { return fuel == 0; });
        log->push_back("out of fuel");
    }

    Task<void> FlyTwice() {
        co_await Fly();
        log->push_back("second flight");
        co_await Fly();
    }

    Task<void> DestroyOneself() {
        const Guard guard {*log, "destroyed"};
        object().DestroyNow();
        log->push_back("fuel " + std::to_string(fuel));
        co_await NextFrame();
        log->push_back("unreachable");
    }
};

static Task<void> Observe(Task<void> flights, Texts* log) {
    const TaskStatus status = co_await Outcome(flights);
    log->push_back(status == TaskStatus::Cancelled ? "cancelled" : "?");
    co_await flights;
    log->push_back("unreachable");
}

TEST(Task, MemberCoroutineEndsWithItsComponent) {
    Texts log;
    TestWorld world;
    auto& rocket = ActiveScene().Add<Rocket>([&](Rocket& r) { r.log = &log; });
    const Task<void> flights = rocket.FlyTwice();
    const Task<void> observer = Observe(flights, &log);

    rocket.object().Destroy();
    EXPECT_TRUE(log.empty());
    world.Step(0);
    world.Step(0);
    EXPECT_EQ(log, (Texts {"flight ends", "cancelled"}));
    EXPECT_EQ(observer.status(), TaskStatus::Cancelled);
}

TEST(Task, RunsOnToItsNextWaitWhenItDestroysItsComponent) {
    Texts log;
    TestWorld world;
    auto& rocket = ActiveScene().Add<Rocket>([&](Rocket& r) { r.log = &log; });
    const Task<void> task = rocket.DestroyOneself();
    EXPECT_EQ(log, (Texts {"fuel 3", "destroyed"}));
    EXPECT_EQ(task.status(), TaskStatus::Cancelled);
}

// Any class can be what a coroutine belongs to.
class Album {
public:
    explicit Album(Texts* log) : log_(log) {}

    operator const CancellationToken&() const { return lifetime_; }

    Task<void> Load() {
        const Guard guard {*log_, "album closed"};
        co_await Delay(1);
        log_->push_back("unreachable");
    }

private:
    Texts* log_;
    Lifetime lifetime_;
};

TEST(Task, EndsWithTheObjectThatHasALifetime) {
    Texts log;
    TestWorld world;
    {
        Album album(&log);
        Forget(album.Load());
    }
    EXPECT_EQ(log, Texts {"album closed"});
}

static Task<void> Search(std::string text, Texts* log, CancellationToken) {
    const Guard guard {*log, text + " ends"};
    co_await Delay(1);
    log->push_back("found " + text);
}

TEST(Task, EndsWithItsToken) {
    Texts log;
    TestWorld world;
    Lifetime latest;
    Forget(Search("ca", &log, latest));
    latest = Lifetime();
    EXPECT_EQ(log, Texts {"ca ends"});
    Forget(Search("cat", &log, latest));
    world.Step(1);
    EXPECT_EQ(log, (Texts {"ca ends", "found cat", "cat ends"}));
}

static Task<void> Wait(float seconds, Texts* log) {
    co_await Delay(seconds);
    log->push_back(std::to_string(int(seconds * 10)));
}

TEST(Task, DelaysFollowGameTimeAndEndInTheOrderTheyWereStarted) {
    Texts log;
    TestWorld world;
    for (const float seconds : {0.5f, 0.2f, 0.f, 1.f})
        Forget(Wait(seconds, &log));
    world.time.SetScale(0);
    const Task<void> unscaled = Delay(5, Clock::Unscaled);
    const Task<void> frames = Frames(2);
    world.Step(5);
    EXPECT_TRUE(frames.IsRunning());
    EXPECT_EQ(log, Texts {"0"});
    EXPECT_FALSE(unscaled.IsRunning());
    world.time.SetScale(1);
    world.Step(0.6f);
    EXPECT_EQ(log, (Texts {"0", "5", "2"}));
    EXPECT_FALSE(frames.IsRunning());
}

TEST(Task, ADelayCountsWholeFramesInFull) {
    TestWorld world;
    const Task<void> delay = Delay(1);
    for (int frame = 0; frame < 50; ++frame) {
        EXPECT_TRUE(delay.IsRunning());
        world.Step(0.02f);
    }
    EXPECT_FALSE(delay.IsRunning());
}

static Task<void> AwaitGroups() {
    std::vector<Task<std::string>> answers;
    answers.push_back(Answer(0.3f));
    answers.push_back(Answer(0.1f));
    const std::vector<std::string> all = co_await All(std::move(answers));
    EXPECT_EQ(all.size(), 2u);
    const std::size_t first = co_await First(Delay(2), Fail("first"), Delay(1));
    EXPECT_EQ(first, 1u);
    const std::string inTime = co_await WithTimeLimit(1, Answer(0.5f));
    EXPECT_EQ(inTime, all[0]);
    co_await WithTimeLimit(0.1f, Answer(5));
}

TEST(Task, GroupsWaitForAllOrTheFirst) {
    TestWorld world;
    const Task<void> task = AwaitGroups();
    for (int i = 0; i < 20; ++i)
        world.Step(0.1f);
    EXPECT_THROW(task.result(), TimeLimitExceeded);
    EXPECT_EQ(world.TakeErrors(), Texts {"first"});
}

static Task<void> WatchLanding(Ref<Rocket> rocket) { co_await rocket->landed.Next(); }

TEST(Task, IsCancelledWhenNobodyCanAnswerAnyMore) {
    TestWorld world;
    auto& rocket = ActiveScene().Add("Rocket").Add<Rocket>();
    const Task<void> watcher = WatchLanding(rocket);
    rocket.object().Destroy();
    world.Step(0);
    EXPECT_EQ(watcher.status(), TaskStatus::Cancelled);
}

static Task<void> AnswerOneself(Completion<void> answer) {
    struct Answer {
        Completion<void> answer;
        ~Answer() { answer.Succeed(); }
    };
    const Answer atTheEnd {answer};
    co_await answer.task();
}

TEST(Task, MayFinishWhatItWaitsForWhileItIsDestroyed) {
    TestWorld world;
    const Completion<void> answer;
    Forget(AnswerOneself(answer));
}

static Task<int> WaitOften() {
    int sum = 0;
    Event<int> counted;
    for (int i = 0; i < 100'000; ++i) {
        const Task<std::tuple<int>> next = counted.Next();
        counted.Raise(1);
        const auto [one] = co_await next;
        sum += one;
    }
    for (int i = 0; i < 1'000; ++i)
        co_await NextFrame();
    co_return sum;
}

TEST(Task, ManyWaitsDoNotGrowTheStack) {
    TestWorld world;
    const Task<int> sum = WaitOften();
    for (int i = 0; i < 1'000; ++i)
        world.Step(0);
    EXPECT_EQ(sum.result(), 100'000);
}
