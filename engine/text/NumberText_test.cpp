#include "engine/text/NumberText.h"

#include <gtest/gtest.h>

TEST(NumberText, RoundsWhatPeopleSee) {
    EXPECT_EQ(FixedText(2.5, 0), "3");
    EXPECT_EQ(FixedText(0.15, 1), "0.2");
    EXPECT_EQ(FixedText(0.15f, 1), "0.2");
    EXPECT_EQ(FixedText(-9.996, 2), "-10.00");
    EXPECT_EQ(FixedText(-0.04, 1), "0.0");
    EXPECT_EQ(FixedText(7.0, 2), "7.00");
    EXPECT_EQ(FixedText(99.99f, 1), "100.0");
}

TEST(NumberText, GroupsThousands) {
    EXPECT_EQ(GroupedText(std::int64_t(0)), "0");
    EXPECT_EQ(GroupedText(std::int64_t(-123'456)), "-123,456");
    EXPECT_EQ(GroupedText(1464.8f, 0), "1,465");
    EXPECT_EQ(GroupedText(999'999.96, 1), "1,000,000.0");
    EXPECT_EQ(GroupedText(1234.5, 1), "1,234.5");
}
