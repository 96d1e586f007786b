#include "engine/core/LogFile.h"

#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

TEST(LogFile, KeepsTheNewestLinesAndSparesTheTerminal) {
    LogRecorder terminal;
    const TestFolder folder;
    const LogFile log(folder / "log", LogLevel::Warning, 1000);
    for (int i = 0; i < 500; ++i)
        Log(LogLevel::Line, "line " + std::to_string(i));
    Log(LogLevel::Error, "broken");

    EXPECT_THAT(terminal.TakeLines(), testing::IsEmpty());
    EXPECT_THAT(terminal.TakeErrors(), testing::ElementsAre("broken"));
    const std::string kept = folder.Read("log.old") + folder.Read("log");
    EXPECT_LE(kept.size(), 2000u);
    EXPECT_THAT(kept, testing::AllOf(testing::HasSubstr("line 499\n"), testing::EndsWith("Error: broken\n")));
}
