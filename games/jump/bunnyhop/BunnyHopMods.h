/*
 * Declares the configs that let a mod carry a hero or a theme, and the look that results when the
 * active ones are applied.
 */
#pragma once

#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"
#include "progression/mods/ModConfig.h"

#include <memory>

namespace BunnyHop {

struct BhCharacterModConfig : ModConfig {
    BhCharacterModConfig(ModSettings settings, CharacterType hero)
        : ModConfig(std::move(settings)), characterType(hero) {}

    CharacterType characterType;
};

struct BhThemeModConfig : ModConfig {
    // The theme is looked up once, when the config is made, and then shared with each look that
    // uses it.
    BhThemeModConfig(ModSettings settings, ThemeId id) : ModConfig(std::move(settings)), theme(ThemeOf(id)) {}

    std::shared_ptr<const BunnyHopTheme> theme;
};

ModCatalogConfig BunnyHopMods();

struct BunnyHopLook {
    CharacterType character = CharacterType::Bunny;
    // Empty unless set; LookOfActiveMods fills it with the default theme first.
    std::shared_ptr<const BunnyHopTheme> theme;
};

BunnyHopLook LookOfActiveMods(
    std::shared_ptr<const BunnyHopTheme> defaultTheme); // a later mod overrides an earlier one

} // namespace BunnyHop
