#pragma once

#include "engine/core/DateTime.h"

#include <array>
#include <string>

enum class DateRange { Last7Days, Last14Days, Last30Days };

namespace DateRangeMethods {

constexpr std::array all {DateRange::Last7Days, DateRange::Last14Days, DateRange::Last30Days};

std::string StringValue(DateRange range); // empty for any other number

// Midnights in UTC; the end is that of today. These throw for any other number.
DateTime GetStartTime(DateRange range);
DateTime GetEndTime(DateRange range);

} // namespace DateRangeMethods
