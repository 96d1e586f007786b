#pragma once

#include <chrono>
#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

// Date and time as a clock on a wall shows it, together with that clock's offset from UTC. Counts in
// steps of 100 ns from the year 1 on. Two are equal if they are the same moment, whatever their clocks.
class DateTime {
public:
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

    DateTime() = default; // the first moment of the year 1, UTC

    struct Fields {
        int year = 1;
        int month = 1;
        int day = 1;
        int hour = 0;
        int minute = 0;
        int second = 0;
        int ticks = 0; // of the second

        bool operator==(const Fields&) const = default;
    };

    // Throws std::out_of_range, like all that follows, if there is no such moment up to the year 9999.
    explicit DateTime(const Fields& fields, int offsetMinutes = 0);

    // Those of the running World.
    static DateTime UtcNow();
    static DateTime LocalNow();

    static DateTime FromUnixSeconds(std::int64_t seconds);
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds);

    // Reads "2024-05-01T15:45:07.250+02:00" and its shorter forms, down to the date alone. Without an
    // offset it is local time. None if the text is anything else.
    static std::optional<DateTime> Parse(std::string_view text);

    // "2024-05-01T15:45:07.250+02:00", or "...250Z" if the offset is zero. Milliseconds are cut off.
    std::string Text() const;

    Fields fields() const; // of the clock's own time
    std::chrono::weekday weekday() const;
    int offsetMinutes() const { return offsetMinutes_; }
    std::int64_t unixSeconds() const;
    std::int64_t unixMilliseconds() const;

    // The same moment on another clock.
    DateTime WithOffset(int offsetMinutes) const;
    DateTime InLocalTime() const;

    DateTime operator+(Ticks duration) const;
    DateTime operator-(Ticks duration) const { return *this + -duration; }
    Ticks operator-(const DateTime& earlier) const { return sinceYearOne_ - earlier.sinceYearOne_; }

    bool operator==(const DateTime& other) const { return sinceYearOne_ == other.sinceYearOne_; }
    std::strong_ordering operator<=>(const DateTime& other) const {
        return sinceYearOne_.count() <=> other.sinceYearOne_.count();
    }

private:
    friend std::hash<DateTime>;

    DateTime(Ticks sinceYearOne, int offsetMinutes);

    Ticks sinceYearOne_ {0}; // in UTC
    int offsetMinutes_ = 0;
};

template <> struct std::hash<DateTime> {
    std::size_t operator()(const DateTime& dateTime) const {
        return std::hash<std::int64_t>()(dateTime.sinceYearOne_.count());
    }
};
