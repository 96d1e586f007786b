#include "engine/text/TimeText.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;

TEST(TimeText, WritesDates) {
    const DateTime afternoon({.year = 2024, .month = 3, .day = 5, .hour = 14, .minute = 7}, 480);
    const DateTime midnight({.year = 2024, .month = 12, .day = 31, .second = 9, .ticks = 1'230'000}, 0);

    EXPECT_EQ(DateText(afternoon, "MMM dd yyyy, h:mmtt", "en"), "Mar 05 2024, 2:07PM");
    EXPECT_EQ(DateText(midnight, "MMM dd yyyy, h:mmtt", "en"), "Dec 31 2024, 12:00AM");
    EXPECT_EQ(
        DateText(afternoon, "yyyy'年'M'月'd'日', tt h'时'm'分'", "zh-Hans"), "2024年3月5日, 下午 2时7分");
    EXPECT_EQ(DateText(midnight, "yyyyMMdd_HHmmss.fff", "en"), "20241231_000009.123");
}

TEST(TimeText, WritesDurations) {
    EXPECT_EQ(MinutesText(83'999ms), "01:23");
    EXPECT_EQ(MinutesText(75min), "75:00");
    EXPECT_EQ(DurationText(1h + 2min + 3s), "01:02:03");
    EXPECT_EQ(DurationText(-(49h + DateTime::Ticks(5))), "-2.01:00:00.0000005");
}
