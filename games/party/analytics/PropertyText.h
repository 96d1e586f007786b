#pragma once

#include "engine/text/NumberText.h"
#include "foundation/catalogue/GameId.h"

#include <string>

namespace Bomblin {

// The party sends all properties of its events as texts.
inline std::string PropertyText(bool value) { return value ? "True" : "False"; }
inline std::string PropertyText(int value) { return std::to_string(value); }
inline std::string PropertyText(float value) { return ShortText(value); }
inline std::string PropertyText(GameId value) { return std::string(GameIdMethods::StringValue(value)); }

} // namespace Bomblin
