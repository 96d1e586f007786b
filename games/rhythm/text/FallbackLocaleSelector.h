#pragma once // not used by the application yet

#include "foundation/text/FallbackLocaleSelector.h"

namespace Rhythm {

namespace FallbackLocaleSelector = ::FallbackLocaleSelector;

} // namespace Rhythm
