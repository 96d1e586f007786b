/*
 * Turns game ids into metagame types and these into the words that analytics reports use.
 */
#pragma once

#include "foundation/catalogue/GameId.h"

#include <string>

namespace Bomblin {

enum class MetagameType { FirstToFive, Unknown };

namespace MetagameTypeExtensions {

inline std::string GetAnalyticsKey(MetagameType) { return "metagame_type"; }

inline std::string GetAnalyticsValue(MetagameType type) {
    return type == MetagameType::FirstToFive ? "First_To_Five" : "Unknown";
}

// Only FirstToFive has its own type, so MiniGameCollection is reported as Unknown.
inline MetagameType GetMetagameTypeFromGameId(GameId gameId) {
    return gameId == GameId::FirstToFive ? MetagameType::FirstToFive : MetagameType::Unknown;
}

} // namespace MetagameTypeExtensions

} // namespace Bomblin
