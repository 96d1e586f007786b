#pragma once

#include "engine/text/LocalizedString.h"
#include "foundation/text/TableNameMethods.h"

namespace VidirIror {

// A text of the pong's own table.
inline LocalizedString PongText(std::string key) {
    return {std::move(key), TableNameMethods::LocalizationTable(TableName::VidirIrorTable)};
}

} // namespace VidirIror
