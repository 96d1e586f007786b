#include "admin/console/DateRange.h"

#include <fmt/format.h>

#include <stdexcept>

namespace DateRangeMethods {

static std::optional<int> DaysOf(DateRange range) {
    switch (range) {
    case DateRange::Last7Days:
        return 7;
    case DateRange::Last14Days:
        return 14;
    case DateRange::Last30Days:
        return 30;
    }
    return std::nullopt;
}

static void ThrowUnlessSupported(DateRange range) {
    if (!DaysOf(range))
        throw std::out_of_range("Unsupported dateRange.");
}

static DateTime Today() {
    const DateTime::Fields now = DateTime::UtcNow().fields();
    return DateTime({.year = now.year, .month = now.month, .day = now.day});
}

std::string StringValue(DateRange range) {
    return DaysOf(range) ? fmt::format("Last {} Days", *DaysOf(range)) : "";
}

DateTime GetStartTime(DateRange range) {
    ThrowUnlessSupported(range);
    return Today() - std::chrono::days(*DaysOf(range));
}

DateTime GetEndTime(DateRange range) {
    ThrowUnlessSupported(range);
    return Today() + std::chrono::days(1);
}

} // namespace DateRangeMethods
