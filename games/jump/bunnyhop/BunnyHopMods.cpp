/*
 * Defines the mods of this game and turns the active ones into a look for a level. BunnyHopMods
 * lists two heroes and two themes, with texts, pictures and points derived by Settings.
 * LookOfActiveMods goes the other way: it tells the config types apart by dynamic_cast and takes
 * the hero or theme out of them.
 */
#include "games/jump/bunnyhop/BunnyHopMods.h"

#include "engine/storage/StoredSettings.h"
#include "engine/text/LocalizedString.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/content/AssetReference.h"
#include "progression/mods/Mod.h"
#include "progression/mods/ModCatalog.h"
#include "progression/mods/ModId.h"
#include "progression/mods/ModManager.h"

#include <string>

namespace BunnyHop {

// Texts are found by name: "monkey" gives the keys bunny_hop_mod_monkey and
// bunny_hop_mod_monkey_text, so a new mod needs both. The figure "toy-monkey" becomes
// icons/toy-monkey.
static ModSettings Settings(
    ModId id, const std::string& name, const std::string& figure, ModRarity rarity, ModTag tags) {
    // An epic mod has a points modifier of 4; every other rarity gets 2.
    const bool isEpic = rarity == ModRarity::Epic;
    return {.id = id,
        .rarity = rarity,
        .name = Localized("bunny_hop_mod_" + name),
        .description = Localized("bunny_hop_mod_" + name + "_text"),
        .image = PictureAsset("icons/" + figure),
        .consumableType = ModSettings::ConsumableType::Durable,
        .requiredUnlockCount = UnitsToUnlock(rarity),
        .activityPointsModifier = isEpic ? 4 : 2,
        .tags = tags};
}

ModCatalogConfig BunnyHopMods() {
    using enum ModRarity;
    constexpr ModTag hero = ModTag::MainCharacter, theme = ModTag::Background | ModTag::Platform;
    return {GameId::ZedudeJump,
        {std::make_shared<BhCharacterModConfig>(
             Settings(ModId::BunnyHopMonkey, "monkey", "toy-monkey", Rare, hero), CharacterType::Monkey),
            std::make_shared<BhCharacterModConfig>(
                Settings(ModId::BunnyHopAlicorn, "alicorn", "toy-alicorn", Epic, hero),
                CharacterType::Alicorn),
            std::make_shared<BhThemeModConfig>(
                Settings(ModId::BunnyHopJungleTheme, "jungle", "palm-tree", Common, theme), ThemeId::Jungle),
            std::make_shared<BhThemeModConfig>(
                Settings(ModId::BunnyHopSnowTheme, "snow", "snowman", Rare, theme), ThemeId::Snow)}};
}

BunnyHopLook LookOfActiveMods(std::shared_ptr<const BunnyHopTheme> defaultTheme) {
    // With no active mod the result is the default theme with the bunny. A hero mod leaves the
    // theme alone and a theme mod the hero, so one of each combine.
    BunnyHopLook look {.theme = std::move(defaultTheme)};
    for (const std::shared_ptr<Mod>& mod : ActiveModsOf(GameId::ZedudeJump)) {
        if (const auto* hero = dynamic_cast<const BhCharacterModConfig*>(mod->modConfig.get()))
            look.character = hero->characterType;
        else if (const auto* scenery = dynamic_cast<const BhThemeModConfig*>(mod->modConfig.get()))
            look.theme = scenery->theme;
    }
    return look;
}

} // namespace BunnyHop
