/*
 * Chooses a date pattern by the exact locale and has DateText write the value with it.
 */
#include "foundation/text/DateTimeFormatterUtils.h"

#include "engine/text/Localization.h"
#include "engine/text/TimeText.h"

std::string DateTimeFormatterUtils::ToLocaleFormat(const DateTime& value, std::string_view locale) {
    // For all but the two Chinese locales, so French gets it too.
    const char* pattern = "MMM dd yyyy, h:mmtt";
    if (locale == "zh-Hans")
        pattern = "yyyy'年'M'月'd'日', tt h'时'm'分'";
    if (locale == "zh-Hant")
        pattern = "yyyy'年'M'月'd'日', tt h'時'm'分'";
    return DateText(value, pattern, locale);
}

std::string DateTimeFormatterUtils::ToLocaleFormat(const DateTime& value) {
    return ToLocaleFormat(value, Texts().locale.value());
}
