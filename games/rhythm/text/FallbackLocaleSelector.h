#pragma once

#include "foundation/text/FallbackLocaleSelector.h"

namespace Rhythm {

namespace FallbackLocaleSelector = ::FallbackLocaleSelector;

} // namespace Rhythm
