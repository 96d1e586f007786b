#include "admin/console/DateRange.h"

#include "engine/testing/TestWorld.h"

TEST(DateRange, ReachesFromAMidnightToTheEndOfToday) {
    TestWorld world;
    world.Step(0.5f);
    const DateTime end = DateRangeMethods::GetEndTime(DateRange::Last30Days);
    EXPECT_TRUE(end.Text().ends_with("T00:00:00.000Z"));
    EXPECT_GT(end, DateTime::UtcNow());
    EXPECT_LE(end, DateTime::UtcNow() + std::chrono::days(1));
    EXPECT_EQ(DateRangeMethods::GetStartTime(DateRange::Last14Days), end - std::chrono::days(15));
    EXPECT_THROW(DateRangeMethods::GetEndTime(DateRange(3)), std::out_of_range);
}
