#pragma once

#include "progression/mods/Mod.h"

// All mods of one game.
struct ModCatalog {
    GameId gameId {};
    std::vector<std::shared_ptr<Mod>> mods;

    std::vector<std::shared_ptr<Mod>> activeMods() const;
    ModTag activeTags() const; // std::logic_error if none is active
    int activeModsActivityPointsMultiplier() const;

    void DeactivateOtherModsIfNeeded(const Mod& mod); // those that share a tag with it
};
