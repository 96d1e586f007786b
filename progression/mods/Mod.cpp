/*
 * Carries out the changes to a mod's shared state: activation, use, and the counting of units.
 * Counts are kept between zero and the limits in the configuration.
 */
#include "progression/mods/Mod.h"

#include "progression/mods/ModCatalog.h"

#include <algorithm>

// Assigns the result instead of only switching on, so an unforced call for a locked or used-up mod
// also switches off one that was active. Forcing skips both conditions.
bool Mod::ActivateMod(ModCatalog* parentModCatalog, bool forceActivate) {
    modState->isActive = forceActivate || activatable();
    if (parentModCatalog)
        parentModCatalog->DeactivateOtherModsIfNeeded(*this);
    return modState->isActive;
}

void Mod::ConsumeMod() {
    if (!isConsumable())
        return;
    // With 2 units, the first use leaves 1 and the mod active; the second leaves 0 and switches it
    // off.
    modState->inventoryCount = std::max(modState->inventoryCount - 1, 0);
    if (modState->inventoryCount == 0)
        DeactivateMod();
}

void Mod::IncrementUnlockOrInventoryCount(int count) {
    if (!isLocked()) {
        modState->inventoryCount = std::min(modState->inventoryCount + count, modConfig->maxInventoryCount);
        return;
    }
    // Units beyond the requirement are lost, not carried over: with 1 required, adding 2 gives an
    // unlock count of 1 and an inventory of 1.
    modState->unlockCount = std::min(modState->unlockCount + count, modConfig->requiredUnlockCount);
    if (!isLocked())
        modState->inventoryCount = 1;
}

void Mod::DecrementUnlockOrInventoryCount(int count) {
    // Taking units from an unlocked mod leaves unlockCount alone, so an empty inventory does not
    // lock it again.
    int& units = isLocked() ? modState->unlockCount : modState->inventoryCount;
    units = std::max(units - count, 0);
}

void Mod::ToggleLock() {
    modState->unlockCount = isLocked() ? modConfig->requiredUnlockCount : 0;
    // Unlocking this way gives no unit, unlike unlocking by increments, so activatable() stays
    // false until one is added.
    modState->inventoryCount = 0;
}
