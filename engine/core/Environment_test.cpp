#include "engine/core/Environment.h"

#include <gmock/gmock.h>

TEST(Environment, OfOthersLacksWhatIsOnlyForUs) {
    const std::string path = std::getenv("PATH");
    SetOwnVariable("PATH", "/ours");
    EXPECT_STREQ(std::getenv("PATH"), "/ours");
    std::vector<std::string> others;
    for (char* const* variable = EnvironmentForOthers(); *variable; ++variable)
        others.push_back(*variable);
    EXPECT_THAT(others, testing::Contains("PATH=" + path));
    setenv("PATH", path.c_str(), true);
}
