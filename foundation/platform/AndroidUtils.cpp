/*
 * Reads the API level out of the system's name and compares it with the targeted one.
 */
#include "foundation/platform/AndroidUtils.h"

#include "engine/device/Device.h"

#include <charconv>

namespace AndroidUtils {

// The system tells it with its name: "Android OS 10 / API-29 (...)".
std::optional<int> deviceAPILevel() {
    static constexpr std::string_view mark = "API-";
    const std::string_view text = ThisDevice().machine.system;
    // Tries one mark after the other until a number with a space behind it follows: "API-29 (1)"
    // gives 29, while "API-29" at the very end is passed over.
    for (std::size_t start = text.find(mark); start != text.npos; start = text.find(mark, start + 1)) {
        int level = 0;
        const char* const digits = text.data() + start + mark.size();
        const auto [end, error] = std::from_chars(digits, text.data() + text.size(), level);
        // The end is checked before it is read, as from_chars may use up the whole text.
        if (error == std::errc() && end != text.data() + text.size() && *end == ' ')
            return level > 0 ? std::optional(level) : std::nullopt;
    }
    return std::nullopt;
}

APILevelCompatibility GetAPILevelCompatibility() {
    const std::optional<int> level = deviceAPILevel();
    if (!level)
        return APILevelCompatibility::Unknown;
    return *level < targetAPILevel ? APILevelCompatibility::Warn : APILevelCompatibility::Pass;
}

} // namespace AndroidUtils
