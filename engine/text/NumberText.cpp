#include "engine/text/NumberText.h"

#include <array>
#include <charconv>
#include <cmath>
#include <fmt/format.h>

template <class T> static std::string WithoutExponent(T number) {
    std::array<char, 400> text;
    const std::to_chars_result end =
        std::to_chars(text.data(), text.data() + text.size(), number, std::chars_format::fixed);
    return {text.data(), end.ptr};
}

static std::size_t FindPoint(const std::string& number) { return std::min(number.find('.'), number.size()); }

// Adds one at the last digit. The number is not negative.
static void Increment(std::string& number) {
    for (std::size_t i = number.size(); i-- > 0;) {
        if (number[i] == '.')
            continue;
        if (number[i] != '9') {
            ++number[i];
            return;
        }
        number[i] = '0';
    }
    number.insert(0, "1");
}

static std::string RoundDigits(std::string number, std::size_t decimals) {
    const std::size_t point = FindPoint(number);
    const std::size_t end = decimals > 0 ? point + 1 + decimals : point;
    if (number.size() <= end) {
        if (point == number.size() && decimals > 0)
            number += '.';
        number.resize(end, '0');
        return number;
    }
    const char firstLost = number[decimals > 0 ? end : point + 1];
    number.resize(end);
    if (firstLost >= '5')
        Increment(number);
    return number;
}

template <class T> static std::string Fixed(T number, int decimals) {
    if (!std::isfinite(number))
        return fmt::format("{}", number);
    const std::string digits =
        RoundDigits(WithoutExponent(std::abs(number)), static_cast<std::size_t>(decimals));
    const bool isZero = digits.find_first_not_of("0.") == digits.npos;
    return number < 0 && !isZero ? "-" + digits : digits;
}

static std::string Group(std::string number) {
    const std::size_t start = number.starts_with('-') ? 1 : 0;
    for (std::size_t index = FindPoint(number); index > start + 3;)
        number.insert(index -= 3, ",");
    return number;
}

std::string FixedText(float number, int decimals) { return Fixed(number, decimals); }
std::string FixedText(double number, int decimals) { return Fixed(number, decimals); }

std::string GroupedText(std::int64_t number) { return Group(std::to_string(number)); }
std::string GroupedText(float number, int decimals) { return Group(Fixed(number, decimals)); }
std::string GroupedText(double number, int decimals) { return Group(Fixed(number, decimals)); }

std::string ShortText(float number) { return fmt::format("{}", number); }
std::string ShortText(double number) { return fmt::format("{}", number); }
