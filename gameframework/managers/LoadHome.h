#pragma once

#include "engine/async/Task.h"

#include <string>

// Goes to the home screen. A downloaded scene, if one is named, is unloaded first; should that fail, it is
// logged. The caller's scene goes on the way.
Task<void> LoadHome(std::string unloadedScene);
