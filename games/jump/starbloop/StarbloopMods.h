#pragma once

#include "games/jump/starbloop/art/Character.h"
#include "progression/mods/ModConfig.h"

namespace FlappyJump {

// Gives the first player another flyer.
struct StarbloopCharacterModConfig : ModConfig {
    StarbloopCharacterModConfig(ModSettings settings, Character flyer)
        : ModConfig(std::move(settings)), character(flyer) {}

    Character character;
};

ModCatalogConfig StarbloopMods();

} // namespace FlappyJump
