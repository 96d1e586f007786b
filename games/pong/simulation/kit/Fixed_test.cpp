#include "games/pong/simulation/kit/FixedRandom.h"

#include <gmock/gmock.h>

#include <cmath>

namespace VidirIror {
namespace {

double Real(Fixed value) { return double(value.raw) / Fixed::rawOne; }

TEST(Fixed, RoundsAndOverflowsInAStatedWay) {
    const Fixed least = Fixed::FromRaw(INT64_MIN), most = Fixed::FromRaw(INT64_MAX);
    EXPECT_EQ((0.55_fx).raw, 36045);
    EXPECT_EQ((Fixed::FromRaw(-1) * 0.5_fx).raw, -1); // products downwards
    EXPECT_EQ((Fixed::FromRaw(-1) / 2).raw, 0);       // quotients towards zero
    EXPECT_EQ(Fixed(7) / 0, 0);
    EXPECT_EQ(most + Fixed::FromRaw(1), least);
    EXPECT_EQ(Fixed::FromRaw(std::int64_t(1) << 47) / Fixed::FromRaw(-1), least);
}

TEST(Fixed, HasRootsAndAnglesAsTheLibraryHas) {
    FixedRandom random = FixedRandom::FromSeed(1);
    for (int round = 0; round < 2000; ++round) {
        const Fixed2 point = random.PlusOrMinus(Fixed2 {30, 30});
        const double x = Real(point.x), y = Real(point.y);
        ASSERT_NEAR(Real(Sqrt(Abs(point.x))), std::sqrt(std::abs(x)), 2e-5);
        ASSERT_NEAR(Real(Length(point / 1000)), std::hypot(x, y) / 1000, 5e-5);
        ASSERT_NEAR(Real(Atan2(point.y, point.x)), std::atan2(y, x), 3e-5);
        if (std::abs(std::tan(x)) < 10)
            ASSERT_NEAR(Real(Tan(point.x)), std::tan(x), 1e-4);
    }
    EXPECT_EQ(Sqrt(-4), 0);
    EXPECT_EQ(Normalized(Fixed3()), Fixed3());
}

TEST(FixedRandom, ReachesBothEndsEvenly) {
    FixedRandom random = FixedRandom::FromSeed(-5);
    std::map<int, int> counts;
    for (int round = 0; round < 3000; ++round)
        ++counts[random.Between(-1, 1)];
    const auto aThird = testing::AllOf(testing::Gt(900), testing::Lt(1100));
    EXPECT_THAT(counts,
        testing::ElementsAre(testing::Pair(-1, aThird), testing::Pair(0, aThird), testing::Pair(1, aThird)));
}

} // namespace
} // namespace VidirIror
