/*
 * Checks which times are counted, when a report clears them, and that the number of records is
 * limited.
 */
#include "pose/common/BenchmarkTimer.h"

#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

TEST(BenchmarkTimer, CountsSectionsFromTheirSecondTimeOn) {
    TestWorld world;
    BenchmarkTimer timer("Test", true);
    for (int run = 0; run < 3; ++run) {
        timer.Record("one");
        timer.Record("two");
        timer.Finalize(4);
    }
    // The first run only creates the items, so three runs leave a count of 2, while the total
    // counts all three.
    ASSERT_EQ(timer.items().size(), 2u);
    EXPECT_EQ(timer.items()[1].label, "two");
    EXPECT_EQ(timer.items()[1].count, 2);
    EXPECT_EQ(timer.totalItem().count, 3);

    // This fourth call completes the period of 4 and brings the report.
    timer.Finalize(4); // counts without a record, too
    EXPECT_TRUE(timer.items().empty());
    EXPECT_THAT(world.TakeLines(),
        testing::ElementsAre(testing::StartsWith("[Benchmark] [Test]: [one] | MIN:"),
            testing::StartsWith("[Benchmark] [Test]: [two] | MIN:"),
            testing::StartsWith("[Benchmark] [Test](total):  | MIN:")));
}

TEST(BenchmarkTimer, IgnoresWhatIsTooMuch) {
    BenchmarkTimer timer("Test", false);
    for (int i = 0; i < 3000; ++i)
        timer.Record("again");
    timer.Finalize(100);
    // The closing entry takes the last of the 1024 places.
    EXPECT_EQ(timer.items()[0].count, 1022); // 1023 times, without the first
}
