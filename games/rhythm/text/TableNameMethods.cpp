/*
 * Ties text lookups to the game's own table and passes font lookups on to the host's function of
 * the same name.
 */
#include "games/rhythm/text/TableNameMethods.h"

#include "engine/text/Localization.h"
#include "engine/text/LocalizedString.h"
#include "foundation/text/TableNameMethods.h"

#include <fmt/format.h>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Rhythm {

std::string TableNameMethods::LocalizationTable(TableName tableName) {
    // A new TableName value throws until it gets a name here.
    if (tableName != TableName::MainTable)
        throw std::out_of_range(fmt::format("tableName: {}", int(tableName)));
    return "MelodrixLocalizationTable";
}

std::string TableNameMethods::GetLocalizedString(const std::string& key, TableName tableName) {
    return Texts().Text(LocalizationTable(tableName), key);
}

FontAsset TableNameMethods::GetLocaleTMPFont(
    std::string_view locale, const LocalizationFontSettings& fontSettings) {
    // The leading :: is needed: without it the call would find this function again and recurse
    // without end.
    return ::TableNameMethods::GetLocaleTMPFont(locale, fontSettings);
}

LocalizedString MelodrixText(std::string key) {
    return {std::move(key), TableNameMethods::LocalizationTable(TableName::MainTable)};
}

} // namespace Rhythm
