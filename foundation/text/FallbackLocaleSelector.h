#pragma once // not used by the application yet

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

namespace FallbackLocaleSelector {

// English, if it is there.
inline std::optional<std::string> GetStartupLocale(const std::vector<std::string>& availableLocales) {
    const auto english = std::find(availableLocales.begin(), availableLocales.end(), "en");
    return english == availableLocales.end() ? std::nullopt : std::optional(*english);
}

} // namespace FallbackLocaleSelector
