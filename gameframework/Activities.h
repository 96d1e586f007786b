#pragma once

#include "foundation/catalogue/ActivityBase.h"

#include <functional>

// The activity of this name, which a game's tile and scenes share. At the first call in a World it is made
// with the usual play button, and `fill` says the rest.
std::shared_ptr<ActivityBase> EnsureActivity(
    const std::string& name, const std::function<void(ActivityBase&)>& fill);
