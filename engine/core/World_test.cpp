#include "engine/async/Waits.h"
#include "engine/core/ProcessValue.h"
#include "engine/core/Threads.h"
#include "engine/testing/TestWorld.h"

using Texts = std::vector<std::string>;

class Recorder : public Component {
public:
    Texts log;

protected:
    void OnPhysicsStep() override { log.push_back("physics"); }
    void OnFrame() override { log.push_back("frame"); }
    void OnLateFrame() override { log.push_back("late"); }
};

static Task<void> Note(Task<void> wait, std::string text, Texts* log) {
    co_await wait;
    log->push_back(text);
}

TEST(World, FrameHasAFixedOrder) {
    TestWorld world;
    auto& recorder = ActiveScene().Add<Recorder>();
    Texts& log = recorder.log;
    Forget(Note(EndOfFrame(), "end", &log));
    Forget(Note(NextPhysicsStep(), "physics wait", &log));
    Forget(Note(NextFrame(), "wait", &log));
    recorder.CallAfter(0.01f, [&] { log.push_back("call"); });
    world.physicsStepping.Subscribe(recorder, [&] { log.push_back("solver"); });
    world.drawing.Subscribe(recorder, [&] { log.push_back("draw"); });
    std::thread([&] { RunOnMainThread([&] { log.push_back("native event"); }); }).join();

    world.Step(0.03f);
    EXPECT_EQ(log,
        (Texts {"native event", "physics", "solver", "physics wait", "frame", "wait", "call", "late", "draw",
            "end"}));
}

TEST(World, ClocksAreIndependent) {
    TestWorld world;
    const std::int64_t start = world.time.unixMilliseconds();
    world.time.SetScale(0.5f);
    world.Step(0.5f);
    world.time.SetScale(0);
    world.Step(1);
    EXPECT_DOUBLE_EQ(world.time.realSeconds(), 1.5);
    EXPECT_DOUBLE_EQ(world.time.gameSeconds(), 0.25);
    EXPECT_NEAR(world.time.physicsSeconds(), 0.24, 1e-6);
    EXPECT_EQ(world.time.unixMilliseconds() - start, 1500);
}

static ProcessValue<int> highScore;

TEST(World, ResetsProcessValues) {
    {
        TestWorld world;
        *highScore = 100;
    }
    TestWorld world;
    EXPECT_EQ(*highScore, 0);
}

TEST(Random, SequenceOfASeedNeverChanges) {
    Random random(7);
    std::vector<int> cards {0, 1, 2, 3, 4, 5, 6, 7};
    random.Shuffle(cards);
    EXPECT_EQ(cards, (std::vector<int> {7, 4, 6, 1, 2, 5, 0, 3}));
    float lowest = 1, highest = 0;
    for (int i = 0; i < 1000; ++i) {
        const float value = random.Between(-1, 3);
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
    }
    EXPECT_NEAR(lowest, -1, 0.02f);
    EXPECT_NEAR(highest, 3, 0.02f);
}

static Texts* endings;

class Sound {
public:
    int volume = 5;

    ~Sound() { endings->push_back("sound"); }
};

class Music {
public:
    Sound& sound = World::Current().services.Get<Sound>();

    ~Music() { endings->push_back("music at " + std::to_string(sound.volume)); }
};

TEST(World, ServicesAreMadeOnceAndEndInReverseOrder) {
    Texts log;
    endings = &log;
    {
        TestWorld world;
        world.services.Get<Music>().sound.volume = 7;
        EXPECT_EQ(world.services.Get<Sound>().volume, 7);
    }
    EXPECT_EQ(log, (Texts {"music at 7", "sound"}));
}

TEST(Application, TellsOnlyChanges) {
    TestWorld world;
    Texts log;
    world.application.pauseChanged.Subscribe(
        world.lifetime(), [&](bool isPaused) { log.push_back(isPaused ? "pause" : "go on"); });
    world.application.quitting.Subscribe(world.lifetime(), [&] { log.push_back("quit"); });
    for (const bool isPaused : {false, true, true, false})
        world.application.SetPaused(isPaused);
    world.application.Quit();
    world.application.Quit();
    EXPECT_EQ(log, (Texts {"pause", "go on", "quit"}));
}

TEST(Application, DoesNotWaitForEverForUnfinishedWork) {
    TestWorld world;
    const Lifetime work = world.application.DelayQuit();
    world.Step(10);
    world.application.Quit();
    world.Step(1);
    EXPECT_FALSE(world.application.MayEnd());
    world.Step(10);
    EXPECT_TRUE(world.application.MayEnd());
}
