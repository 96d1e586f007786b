#pragma once

#include "progression/mods/ModId.h"

#include <map>
#include <memory>

// How much of a mod the player has.
struct ModState {
    ModId modId {};
    int inventoryCount = 0;
    int unlockCount = 0;
    bool isVisible = true;
    bool isActive = false;
};

struct ModOverallState {
    std::map<ModId, std::shared_ptr<ModState>> state;
    int version = 0;
};
