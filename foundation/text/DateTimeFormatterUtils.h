#pragma once

#include "engine/core/DateTime.h"

#include <string>
#include <string_view>

namespace DateTimeFormatterUtils {

// "Mar 05 2024, 2:07PM", by the value's own clock, as people write it in that language.
std::string ToLocaleFormat(const DateTime& value, std::string_view locale);
std::string ToLocaleFormat(const DateTime& value); // in the player's

} // namespace DateTimeFormatterUtils
