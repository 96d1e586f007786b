#pragma once

#include "progression/mods/ModConfig.h"

// Two for the left hand and an epic one, of Whack a Mole.
inline ModCatalogConfig SampleMods() {
    const auto make = [](ModSettings settings, const char* nameKey, const char* picture) {
        settings.name = settings.description = Localized(nameKey);
        settings.image = PictureAsset(picture);
        return std::make_shared<ModConfig>(settings);
    };
    constexpr auto durable = ModConfig::ConsumableType::Durable;
    const ModSettings hammer {.id = ModId::WaMMetalHammerLeft,
        .maxInventoryCount = 3,
        .activityPointsModifier = 1,
        .tags = ModTag::LeftHand};
    const ModSettings paw {.id = ModId::WaMPawLeft,
        .rarity = ModRarity::Rare,
        .consumableType = durable,
        .requiredUnlockCount = 3,
        .activityPointsModifier = 15,
        .tags = ModTag::LeftHand | ModTag::ExtraLife};
    const ModSettings theme {.id = ModId::WaMConstructionTheme,
        .rarity = ModRarity::Epic,
        .consumableType = durable,
        .requiredUnlockCount = 5};
    return {GameId::WhackAMole,
        {make(hammer, "mods_title", "icons/coin"), make(paw, "mods_use", "icons/cherries"),
            make(theme, "mods_remove", "icons/chest")}};
}
