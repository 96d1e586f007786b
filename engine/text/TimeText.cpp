#include "engine/text/TimeText.h"

#include <fmt/format.h>

using namespace std::chrono;

std::string MinutesText(milliseconds duration) {
    const auto seconds = duration_cast<std::chrono::seconds>(duration).count();
    return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

std::string DurationText(DateTime::Ticks duration) {
    const hh_mm_ss<DateTime::Ticks> time(duration);
    const auto days = time.hours().count() / 24;
    std::string text = time.is_negative() ? "-" : "";
    if (days > 0)
        text += fmt::format("{}.", days);
    text += fmt::format(
        "{:02}:{:02}:{:02}", time.hours().count() % 24, time.minutes().count(), time.seconds().count());
    if (time.subseconds().count() > 0)
        text += fmt::format(".{:07}", time.subseconds().count());
    return text;
}

static bool IsChinese(std::string_view locale) { return locale.starts_with("zh"); }

static std::string MonthName(int month, std::string_view locale) {
    static constexpr const char* names[] = {
        "Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    return IsChinese(locale) ? fmt::format("{}月", month) : names[month - 1];
}

static std::string HalfOfDay(int hour, std::string_view locale) {
    if (IsChinese(locale))
        return hour < 12 ? "上午" : "下午";
    return hour < 12 ? "AM" : "PM";
}

// `count` is how often the letter stands there.
static std::string FieldText(
    const DateTime::Fields& time, char letter, std::size_t count, std::string_view locale) {
    const auto digits = [count](int number) { return fmt::format("{:0{}}", number, count); };
    switch (letter) {
    case 'y':
        return digits(time.year);
    case 'M':
        return count > 2 ? MonthName(time.month, locale) : digits(time.month);
    case 'd':
        return digits(time.day);
    case 'H':
        return digits(time.hour);
    case 'h':
        return digits((time.hour + 11) % 12 + 1);
    case 'm':
        return digits(time.minute);
    case 's':
        return digits(time.second);
    case 'f':
        return fmt::format("{:07}", time.ticks).substr(0, count);
    case 't':
        return HalfOfDay(time.hour, locale);
    default:
        return std::string(count, letter);
    }
}

std::string DateText(const DateTime& time, std::string_view pattern, std::string_view locale) {
    const DateTime::Fields fields = time.fields();
    std::string text;
    while (!pattern.empty()) {
        const char letter = pattern.front();
        std::size_t end = std::min(pattern.find_first_not_of(letter), pattern.size());
        if (letter == '\'') {
            end = std::min(pattern.find('\'', 1), pattern.size() - 1) + 1;
            text += pattern.substr(1, end - 2);
        } else {
            text += FieldText(fields, letter, end, locale);
        }
        pattern.remove_prefix(end);
    }
    return text;
}
