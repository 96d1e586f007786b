#include "engine/async/Waits.h"
#include "engine/testing/TestWorld.h"

// Ordinary code that a compiler may get wrong all the same: g++ 12 keeps temporaries of these functions
// where they do not survive the wait, or destroys them twice. The project needs a compiler that passes.

using Texts = std::vector<std::string>;

struct Line {
    std::string speaker;
    std::string text;
};

static Task<std::string> Say(std::string text) {
    co_await NextFrame();
    co_return text;
}

static Task<void> AwaitInCondition(Texts* log) {
    if (co_await Say("a condition without variables around it") != "")
        log->push_back("condition");
}

static Task<void> AwaitInLoop(Texts* log) {
    while (co_await Say("loop") != log->back())
        log->push_back("loop");
}

static Task<void> AwaitInChoice(bool isFirst, Texts* log) {
    const std::string text =
        isFirst ? co_await Say("a choice that is long enough for the heap") : std::string();
    log->push_back(text.substr(2, 6));
}

static Task<void> AwaitInBraces(Texts* log) {
    const Line line {"a speaker whose name is long enough for the heap", co_await Say("braces")};
    log->push_back(line.text);
}

TEST(Compiler, AwaitsInEveryPartOfAnExpression) {
    Texts log;
    TestWorld world;
    Forget(AwaitInCondition(&log));
    world.Step(0);
    Forget(AwaitInLoop(&log));
    world.Step(0);
    Forget(AwaitInChoice(true, &log));
    world.Step(0);
    Forget(AwaitInBraces(&log));
    world.Step(0);
    EXPECT_EQ(log, (Texts {"condition", "loop", "choice", "braces"}));
}
