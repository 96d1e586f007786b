#include "backend/OwnBackend.h"

#include "engine/testing/TestWorld.h"

TEST(OwnBackend, AnswersWhatItWasAskedBeforeItWasReadyAndKeepsItsData) {
    TestWorld world;
    for (int start = 0; start < 2; ++start) {
        OwnBackend backend(world.dataFolder / "backend");
        const Task<void> answer = WaitForBackend(backend.address());
        while (answer.IsRunning())
            world.StepUntil([&] { return !answer.IsRunning(); });
        EXPECT_NO_THROW(answer.result());
        backend.End();
    }
    EXPECT_TRUE(std::filesystem::exists(world.dataFolder / "backend" / "password"));
}
