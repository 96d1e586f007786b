#pragma once

#include "engine/text/LocalizedString.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/content/AssetReference.h"
#include "progression/mods/ModId.h"

#include <memory>
#include <vector>

enum class ModRarity { Common, Rare, Epic };

// What our games ask for. The usual ones can be used at once, so that hardly anybody's first chest holds
// parts only.
constexpr int UnitsToUnlock(ModRarity rarity) {
    return rarity == ModRarity::Common ? 1 : rarity == ModRarity::Rare ? 3 : 2;
}

// Bit flags. Two mods of one game that share one exclude each other.
enum class ModTag {
    None = 0,
    MainCharacter = 1,
    Background = 2,
    Platform = 4,
    LeftHand = 8,
    RightHand = 16,
    ExtraLife = 32,
};

constexpr ModTag operator|(ModTag one, ModTag other) { return ModTag(int(one) | int(other)); }
constexpr bool Overlap(ModTag one, ModTag other) { return (int(one) & int(other)) != 0; }

// The fields of a ModConfig, as a record that can be written with their names.
struct ModSettings {
    enum class ConsumableType {
        Consumable, // a unit is used up by every rewarded game
        Durable,    // stays once it is unlocked
    };

    ModId id {};
    ModRarity rarity = ModRarity::Common;
    LocalizedString name;
    LocalizedString description;
    AssetReferencePtr image; // PictureAsset("icons/hammer")
    ConsumableType consumableType = ConsumableType::Consumable;
    int maxInventoryCount = 1;
    int requiredUnlockCount = 1;
    int activityPointsModifier = 0; // added to the base points while it is active
    ModTag tags = ModTag::None;
};

// What a mod is. A game derives its own kinds, with what it needs to apply them:
//
//     struct BhThemeModConfig : ModConfig {
//         BhThemeModConfig(ModSettings settings, Theme shown) : ModConfig(std::move(settings)), theme(shown)
//         {} Theme theme;
//     };
struct ModConfig : ModSettings {
    explicit ModConfig(ModSettings settings) : ModSettings(std::move(settings)) {}
    virtual ~ModConfig() = default;
};

// The mods of one game, in the order in which they are shown. For GameCatalogue::AddMods.
struct ModCatalogConfig {
    GameId gameId {};
    std::vector<std::shared_ptr<const ModConfig>> mods;
};
