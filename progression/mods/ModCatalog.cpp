/*
 * Answers questions about the active mods of one game and enforces that mods sharing a tag exclude
 * each other. Nothing is cached; each answer is worked out from the current states.
 */
#include "progression/mods/ModCatalog.h"

#include <stdexcept>

std::vector<std::shared_ptr<Mod>> ModCatalog::activeMods() const {
    std::vector<std::shared_ptr<Mod>> active;
    for (const std::shared_ptr<Mod>& mod : mods)
        if (mod->isActive())
            active.push_back(mod);
    return active;
}

ModTag ModCatalog::activeTags() const {
    const std::vector<std::shared_ptr<Mod>> active = activeMods();
    if (active.empty())
        throw std::logic_error("No mod is active");
    ModTag tags = ModTag::None;
    for (const std::shared_ptr<Mod>& mod : active)
        tags = tags | mod->modConfig->tags;
    return tags;
}

int ModCatalog::activeModsActivityPointsMultiplier() const {
    // The modifiers are added up, so the result is 0 when no mod is active.
    int sum = 0;
    for (const std::shared_ptr<Mod>& mod : activeMods())
        sum += mod->modConfig->activityPointsModifier;
    return sum;
}

void ModCatalog::DeactivateOtherModsIfNeeded(const Mod& mod) {
    // Compares ids, not pointers: another Mod object with the same id can share its state, and
    // switching that off would undo the activation. Tags 9 and 8 overlap (9 & 8 = 8); a mod with
    // ModTag::None excludes nothing.
    for (const std::shared_ptr<Mod>& other : mods)
        if (other->id() != mod.id() && Overlap(other->modConfig->tags, mod.modConfig->tags))
            other->DeactivateMod();
}
