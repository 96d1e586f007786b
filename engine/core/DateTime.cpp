#include "engine/core/DateTime.h"

#include "engine/core/World.h"

#include <fmt/format.h>

#include <algorithm>

using namespace std::chrono;
using Ticks = DateTime::Ticks;

static constexpr Ticks yearOne = sys_days(year(1) / 1 / 1).time_since_epoch(); // from the Unix epoch
static constexpr Ticks endOfTime = sys_days(year(10'000) / 1 / 1).time_since_epoch() - yearOne;
static constexpr int greatestOffsetMinutes = 14 * 60;

DateTime::DateTime(Ticks sinceYearOne, int offsetMinutes)
    : sinceYearOne_(sinceYearOne), offsetMinutes_(offsetMinutes) {
    const Ticks onClock = sinceYearOne + minutes(offsetMinutes);
    const auto isDate = [](Ticks time) { return time >= Ticks(0) && time < endOfTime; };
    if (!isDate(sinceYearOne) || !isDate(onClock) || std::abs(offsetMinutes) > greatestOffsetMinutes)
        throw std::out_of_range("There is no such date and time");
}

static Ticks SinceYearOne(const DateTime::Fields& fields) {
    const year_month_day date(year(fields.year), month(fields.month), day(fields.day));
    const auto isBelow = [](int value, int limit) { return value >= 0 && value < limit; };
    if (!date.ok() || !isBelow(fields.hour, 24) || !isBelow(fields.minute, 60) || !isBelow(fields.second, 60)
        || !isBelow(fields.ticks, Ticks::period::den))
        throw std::out_of_range("There is no such date and time");
    return sys_days(date).time_since_epoch() - yearOne + hours(fields.hour) + minutes(fields.minute)
        + seconds(fields.second) + Ticks(fields.ticks);
}

DateTime::DateTime(const Fields& fields, int offsetMinutes)
    : DateTime(SinceYearOne(fields) - minutes(offsetMinutes), offsetMinutes) {}

DateTime DateTime::UtcNow() { return FromUnixMilliseconds(::Now().unixMilliseconds()); }
DateTime DateTime::LocalNow() { return UtcNow().InLocalTime(); }

// Far numbers would overflow as ticks. They are brought nearer, but not into the calendar.
template <class Unit> static Ticks SinceYearOne(std::int64_t sinceUnixEpoch) {
    constexpr std::int64_t farthest = duration_cast<Unit>(endOfTime).count();
    return Unit(std::clamp(sinceUnixEpoch, -farthest, farthest)) - yearOne;
}

DateTime DateTime::FromUnixSeconds(std::int64_t count) { return DateTime(SinceYearOne<seconds>(count), 0); }
DateTime DateTime::FromUnixMilliseconds(std::int64_t count) {
    return DateTime(SinceYearOne<milliseconds>(count), 0);
}

DateTime DateTime::operator+(Ticks duration) const {
    return DateTime(sinceYearOne_ + duration, offsetMinutes_);
}

DateTime DateTime::WithOffset(int offsetMinutes) const { return DateTime(sinceYearOne_, offsetMinutes); }

DateTime DateTime::InLocalTime() const { return WithOffset(Time::LocalOffsetMinutes(unixMilliseconds())); }

std::int64_t DateTime::unixSeconds() const { return floor<seconds>(sinceYearOne_ + yearOne).count(); }

std::int64_t DateTime::unixMilliseconds() const {
    return floor<milliseconds>(sinceYearOne_ + yearOne).count();
}

DateTime::Fields DateTime::fields() const {
    const sys_time<Ticks> onClock(sinceYearOne_ + yearOne + minutes(offsetMinutes_));
    const sys_days today = floor<days>(onClock);
    const year_month_day date(today);
    const hh_mm_ss<Ticks> time(onClock - today);
    return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day())),
        int(time.hours().count()), int(time.minutes().count()), int(time.seconds().count()),
        int(time.subseconds().count())};
}

weekday DateTime::weekday() const {
    return std::chrono::weekday(
        floor<days>(sys_time<Ticks>(sinceYearOne_ + yearOne + minutes(offsetMinutes_))));
}

std::string DateTime::Text() const {
    const Fields f = fields();
    const std::string clockTime = fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:03}", f.year, f.month,
        f.day, f.hour, f.minute, f.second, f.ticks / 10'000);
    if (offsetMinutes_ == 0)
        return clockTime + "Z";
    const int distance = std::abs(offsetMinutes_);
    return fmt::format(
        "{}{}{:02}:{:02}", clockTime, offsetMinutes_ < 0 ? '-' : '+', distance / 60, distance % 60);
}

namespace {

// Takes the text apart from its beginning. Whatever is not there makes it fail.
class Reader {
public:
    explicit Reader(std::string_view text) : rest_(text) {}

    bool IsAtEnd() const { return rest_.empty(); }

    bool Skip(char expected) {
        if (!rest_.starts_with(expected))
            return false;
        rest_.remove_prefix(1);
        return true;
    }

    bool Number(int digits, int& number) {
        number = 0;
        for (int i = 0; i < digits; ++i) {
            if (!StartsWithDigit())
                return false;
            number = number * 10 + TakeDigit();
        }
        return true;
    }

    // What is finer than a tick is cut off.
    bool Fraction(int& ticks) {
        if (!StartsWithDigit())
            return false;
        int unit = Ticks::period::den;
        for (ticks = 0; StartsWithDigit();)
            ticks += TakeDigit() * (unit /= 10);
        return true;
    }

private:
    bool StartsWithDigit() const { return !rest_.empty() && rest_.front() >= '0' && rest_.front() <= '9'; }

    int TakeDigit() {
        const int digit = rest_.front() - '0';
        rest_.remove_prefix(1);
        return digit;
    }

    std::string_view rest_;
};

} // namespace

static bool ReadDate(Reader& reader, DateTime::Fields& fields) {
    return reader.Number(4, fields.year) && reader.Skip('-') && reader.Number(2, fields.month)
        && reader.Skip('-') && reader.Number(2, fields.day);
}

static bool ReadTime(Reader& reader, DateTime::Fields& fields) {
    if (!reader.Number(2, fields.hour) || !reader.Skip(':') || !reader.Number(2, fields.minute))
        return false;
    if (!reader.Skip(':'))
        return true;
    return reader.Number(2, fields.second) && (!reader.Skip('.') || reader.Fraction(fields.ticks));
}

// None if the text does not go on with an offset.
static std::optional<int> ReadOffset(Reader& reader) {
    if (reader.Skip('Z'))
        return 0;
    const bool isWest = reader.Skip('-');
    int hours = 0;
    int minutes = 0;
    if ((!isWest && !reader.Skip('+')) || !reader.Number(2, hours))
        return {};
    if (reader.Skip(':') || !reader.IsAtEnd())
        if (!reader.Number(2, minutes))
            return {};
    return (hours * 60 + minutes) * (isWest ? -1 : 1);
}

// The local offset at a clock time needs the moment, and the moment needs the offset.
static DateTime AtLocalTime(const DateTime::Fields& fields) {
    const int guess = DateTime(fields).InLocalTime().offsetMinutes();
    return DateTime(fields, DateTime(fields, guess).InLocalTime().offsetMinutes());
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    Reader reader(text);
    Fields fields;
    if (!ReadDate(reader, fields))
        return {};
    if ((reader.Skip('T') || reader.Skip(' ')) && !ReadTime(reader, fields))
        return {};
    try {
        if (reader.IsAtEnd())
            return AtLocalTime(fields);
        reader.Skip(' ');
        const std::optional<int> offset = ReadOffset(reader);
        return offset && reader.IsAtEnd() ? std::optional(DateTime(fields, *offset)) : std::nullopt;
    } catch (const std::out_of_range&) {
        return {};
    }
}
