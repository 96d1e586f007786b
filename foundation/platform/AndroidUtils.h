#pragma once

#include <optional>

namespace AndroidUtils {

constexpr int targetAPILevel = 29;

enum class APILevelCompatibility { Unknown, Pass, Warn };

std::optional<int> deviceAPILevel(); // none on every other system
APILevelCompatibility GetAPILevelCompatibility();

} // namespace AndroidUtils
