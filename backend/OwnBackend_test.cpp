#include "backend/OwnBackend.h"

#include "engine/core/TestWorld.h"
#include "engine/net/Http.h"

static Task<std::string> AskForHealth(std::string address) {
    const HttpResponse response = co_await SendHttp({.address = address + "/parse/health"});
    co_return response.body;
}

TEST(OwnBackend, AnswersWhatItWasAskedBeforeItWasReadyAndKeepsItsData) {
    TestWorld world;
    for (int start = 0; start < 2; ++start) {
        OwnBackend backend(world.dataFolder / "backend");
        const Task<std::string> answer = AskForHealth(backend.address());
        while (answer.IsRunning())
            world.StepUntil([&] { return !answer.IsRunning(); });
        EXPECT_EQ(answer.result(), "{\"status\":\"ok\"}");
        backend.End();
    }
    EXPECT_TRUE(std::filesystem::exists(world.dataFolder / "backend" / "password"));
}
