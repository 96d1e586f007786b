#pragma once

#include "engine/text/LocalizedString.h"
#include "foundation/text/LocalizationFontSettings.h"

#include <string>
#include <string_view>

namespace Rhythm {

enum class TableName { MainTable };

// The game has a table of its own, so that it can be shipped without the host's.
namespace TableNameMethods {

std::string LocalizationTable(TableName tableName);
std::string GetLocalizedString(const std::string& key, TableName tableName = TableName::MainTable);
FontAsset GetLocaleTMPFont(std::string_view locale, const LocalizationFontSettings& fontSettings);

} // namespace TableNameMethods

// For labels, which then follow the player's language.
LocalizedString MelodrixText(std::string key);

} // namespace Rhythm
