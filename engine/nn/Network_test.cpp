#include "engine/nn/Network.h"

#include "engine/core/TestWorld.h"

#include <stdexcept>

TEST(Network, RefusesWhatIsNone) {
    TestWorld world;
    EXPECT_THROW(MakeNetwork({}), std::runtime_error);
    EXPECT_THROW(MakeNetwork(std::vector<std::uint8_t>(1000, 7)), std::runtime_error);
}
