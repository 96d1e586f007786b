#pragma once

#include "engine/core/DateTime.h"

#include <chrono>
#include <string>
#include <string_view>

// "01:23" for minutes and seconds; what is less than a second is cut off.
std::string MinutesText(std::chrono::milliseconds duration);

// "01:02:03.5000000", with days in front ("2.01:02:03") and without the fraction if there are none.
std::string DurationText(DateTime::Ticks duration);

// A date as the pattern says, by the value's own clock: yyyy, M, MM, MMM (name), d, dd, H, HH, h, hh (of
// twelve), m, mm, s, ss, fff, tt (morning or afternoon), 'any text'. Names are those of the locale.
//
//     DateText(start, "MMM dd yyyy, h:mmtt", "en") == "Mar 05 2024, 2:07PM"
std::string DateText(const DateTime& time, std::string_view pattern, std::string_view locale);
