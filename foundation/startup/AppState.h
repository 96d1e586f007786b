#pragma once

#include <string_view>

enum class AppState { Active, Inactive };

// "active" or "inactive". Throws std::out_of_range for any other number.
std::string_view ToAnalyticsString(AppState state);
