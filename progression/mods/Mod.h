#pragma once

#include "progression/mods/ModConfig.h"
#include "progression/mods/ModState.h"

struct ModCatalog;

// Something that changes a game, and that its player wins: another character, one more life. Changes show at
// once wherever the same mod is held; they are saved by the ModManager's UpdateMod or UpdateModCatalog.
class Mod {
public:
    Mod(std::shared_ptr<const ModConfig> config, std::shared_ptr<ModState> state)
        : modConfig(std::move(config)), modState(std::move(state)) {}

    const std::shared_ptr<const ModConfig> modConfig;
    const std::shared_ptr<ModState> modState;

    ModId id() const { return modConfig->id; }
    bool isActive() const { return modState->isActive; }
    bool isConsumable() const { return modConfig->consumableType == ModConfig::ConsumableType::Consumable; }
    bool isDurable() const { return modConfig->consumableType == ModConfig::ConsumableType::Durable; }
    bool isLocked() const { return modState->unlockCount < modConfig->requiredUnlockCount; }
    bool activatable() const { return !isLocked() && modState->inventoryCount >= 1; }
    std::string DisplayName() const { return modConfig->name.Text(); }

    // Whether it is active now. Either way, the mods of the catalogue (if there is one) that share a tag with
    // it are switched off.
    bool ActivateMod(ModCatalog* parentModCatalog, bool forceActivate);
    void DeactivateMod() { modState->isActive = false; }
    void ConsumeMod();

    // Units count towards the unlock while it is locked, then towards the inventory.
    void IncrementUnlockOrInventoryCount(int count);
    void DecrementUnlockOrInventoryCount(int count);
    void ToggleLock();
};
