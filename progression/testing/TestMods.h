#pragma once

#include "foundation/configuration/Utils.h"
#include "progression/mods/ModManager.h"

// Switches mods on, and gives the World a ModManager that knows these.
inline ModManager& AddTestMods(std::vector<ModCatalogConfig> catalogs) {
    Utils::build().isModEnabled = true;
    return ActiveScene().Add("ModManager").Add<ModManager>([&](ModManager& manager) {
        manager.modCatalogConfigs = std::move(catalogs);
    });
}

// As if the player had won it and switched it on.
inline void GiveAndActivateMod(ModId id) {
    const std::shared_ptr<Mod> mod = ModManager::Instance()->GetMod(id);
    mod->IncrementUnlockOrInventoryCount(mod->modConfig->requiredUnlockCount);
    mod->ActivateMod(nullptr, false);
}
