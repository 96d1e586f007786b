#pragma once

#include "foundation/text/LocalizationFontSettings.h"
#include "foundation/text/LocalizationKeys.h"

#include <string>
#include <string_view>
#include <vector>

enum class TableName { MainTable, VidirIrorTable, DribbleTable };

// Texts in the player's language, as they are now. A label that should follow a later choice of language
// takes `Localized("key")` instead.
//
//     TableNameMethods::LocalizedString(SummaryKeys::Winner)
namespace TableNameMethods {

// These throw std::out_of_range for any other number.
std::string LocalizationTable(TableName tableName);
std::string LocalizationKey(SettingsViewKeys keys);
std::string LocalizationKey(GenericButtonKeys keys);
std::string LocalizationKey(SummaryKeys keys);
std::string LocalizationKey(GameHistoryViewKeys keys);
std::string LocalizationKey(AlertDialogKeys keys);

// The arguments fill "{0}", "{1}" and so on.
std::string GetTableString(const std::string& key, TableName tableName = TableName::MainTable,
    const std::vector<std::string>& arguments = {});

template <class Keys>
std::string LocalizedString(
    Keys keys, TableName tableName = TableName::MainTable, const std::vector<std::string>& arguments = {}) {
    return GetTableString(LocalizationKey(keys), tableName, arguments);
}

FontAsset GetLocaleTMPFont(std::string_view locale, const LocalizationFontSettings& fontSettings);

} // namespace TableNameMethods
