/*
 * Checks the small helpers for random values, rounding and lists, mostly at their edges: clipped
 * ranges, negative means, halves, and lists with no neighbours.
 */
#include "engine/testing/TestWorld.h"
#include "foundation/common/IEnumerableExtension.h"
#include "foundation/common/MathUtils.h"
#include "foundation/common/RandomUtils.h"

TEST(RandomUtils, StaysInItsRange) {
    TestWorld world;
    for (int i = 0; i < 100; ++i) {
        const float clipped = RandomUtils::UniformMeanDelta(1, 3, RandomUtils::Clip::BelowZero);
        EXPECT_TRUE(clipped >= 0 && clipped <= 4);
        const float fractional = RandomUtils::UniformMeanFractionalDelta(-2, 0.5f);
        EXPECT_TRUE(fractional >= -3 && fractional <= -1);
    }
    const std::string id = RandomUtils::NewParseLocalId();
    // Six characters of prefix and the ten random ones of the default size.
    EXPECT_EQ(id.size(), 16u);
    EXPECT_EQ(id.substr(0, 6), "local_");
}

TEST(RandomUtils, ShufflesASeedAlwaysAlike) {
    std::vector<int> first {1, 2, 3, 4, 5, 6, 7, 8, 9};
    // Copied before shuffling, since the same seed gives the same order only from the same start.
    std::vector<int> second = first;
    RandomUtils::Shuffle(first, 5);
    RandomUtils::Shuffle(second, 5);
    EXPECT_EQ(first, second);
}

TEST(MathUtils, RoundsHalvesAwayFromZero) {
    // 7.5 / 5 is 1.5, which rounds to 2 and gives 10. Below, 12 / 5 is 2.4, which rounds down to 2
    // and gives 10 as well.
    EXPECT_EQ(MathUtils::RoundToMultiple(7.5f, 5), 10);
    EXPECT_EQ(MathUtils::RoundToMultiple(-7.5f, 5), -10);
    EXPECT_EQ(MathUtils::RoundToMultiple(12, 5), 10);
}

TEST(IEnumerableExtension, GoesThroughListsOfAnyLength) {
    using namespace IEnumerableExtension;
    const auto listOf = [](auto&& range) { return std::vector(range.begin(), range.end()); };
    const std::vector<int> none, one {4}, three {4, 0, 9};
    // The earlier element is the first argument: 4 - 0 is 4, and 0 - 9 is -9.
    EXPECT_EQ(listOf(Pairwise(three, std::minus())), (std::vector {4, -9}));
    EXPECT_TRUE(Pairwise(one, std::minus()).empty() && Pairwise(none, std::minus()).empty());
    EXPECT_EQ(WithIndex(three)[2], std::pair(2, 9));
    // An int converts to false when it is 0, so the 0 is what gets filtered out here.
    EXPECT_EQ(listOf(WhereNotNull(three)), (std::vector {4, 9}));
}
