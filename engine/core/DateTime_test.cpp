#include "engine/core/DateTime.h"

#include "engine/testing/TestWorld.h"

#include <limits>

static std::string ReadAndWrite(std::string_view text) {
    const std::optional<DateTime> dateTime = DateTime::Parse(text);
    return dateTime ? dateTime->Text() : "none";
}

TEST(DateTime, ReadsAndWritesText) {
    static constexpr std::pair<std::string_view, std::string_view> cases[] = {
        {"2024-05-01T13:45:07.250Z", "2024-05-01T13:45:07.250Z"},
        {"2024-05-01T15:45:07.2509999+02:00", "2024-05-01T15:45:07.250+02:00"}, // cut, not rounded
        {"2024-05-01 15:45 -0930", "2024-05-01T15:45:00.000-09:30"},
        {"2024-02-29T00:00:00+01", "2024-02-29T00:00:00.000+01:00"},
        {"0001-01-01T00:00:00.0000001Z", "0001-01-01T00:00:00.000Z"},
        {"9999-12-31T23:59:59.999999999Z", "9999-12-31T23:59:59.999Z"},
        {"2023-02-29T00:00:00Z", "none"},
        {"2024-05-01T24:00:00Z", "none"},
        {"0001-01-01T00:00:00+01:00", "none"}, // before the first year
        {"2024-05-01T15:45:07.Z", "none"},
        {"2024-05-01T15:45:07+02:00 ", "none"},
        {"2024-05-01T15:45:07+15:00", "none"},
        {"2024-5-1", "none"},
        {"", "none"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(ReadAndWrite(text), expected) << text;
}

TEST(DateTime, IsTheSameMomentOnEveryClock) {
    const DateTime inBerlin({.year = 2024, .month = 5, .day = 1, .hour = 0, .minute = 30}, 120);
    const DateTime inLondon({.year = 2024, .month = 4, .day = 30, .hour = 23, .minute = 30}, 60);

    EXPECT_EQ(inBerlin, inLondon);
    EXPECT_EQ(std::hash<DateTime>()(inBerlin), std::hash<DateTime>()(inLondon));
    EXPECT_EQ(inBerlin.WithOffset(60).fields(), inLondon.fields());
    EXPECT_EQ(inBerlin.weekday(), std::chrono::Wednesday);
    EXPECT_EQ(inLondon.weekday(), std::chrono::Tuesday);
    EXPECT_LT(inLondon, inBerlin + DateTime::Ticks(1));
    EXPECT_EQ((inLondon + std::chrono::hours(2)) - inBerlin, std::chrono::hours(2));
}

TEST(DateTime, CountsFromTheUnixEpoch) {
    EXPECT_EQ(DateTime::FromUnixSeconds(0).Text(), "1970-01-01T00:00:00.000Z");
    EXPECT_EQ(DateTime::FromUnixSeconds(-1).Text(), "1969-12-31T23:59:59.000Z");
    EXPECT_EQ(DateTime::FromUnixMilliseconds(1'714'571'107'250).unixSeconds(), 1'714'571'107);
    EXPECT_EQ(DateTime::FromUnixMilliseconds(-1).unixSeconds(), -1);
    for (const std::int64_t farAway :
        {300'000'000'000, std::numeric_limits<std::int64_t>::min(), std::numeric_limits<std::int64_t>::max()})
        EXPECT_THROW(DateTime::FromUnixSeconds(farAway), std::out_of_range) << farAway;
}

TEST(DateTime, FollowsTheClockOfTheWorld) {
    TestWorld world;
    const DateTime start = DateTime::UtcNow();
    world.Step(1.5f);
    EXPECT_EQ(DateTime::LocalNow() - start, std::chrono::milliseconds(1500));
    EXPECT_EQ(DateTime::Parse("2024-05-01T15:45:07")->InLocalTime().fields().hour, 15);
}
