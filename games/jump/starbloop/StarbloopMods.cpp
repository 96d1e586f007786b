/*
 * Lists the flyers a player can unlock in this game. StarbloopMods pairs each mod id with a
 * character, a picture and a rarity, and FlyerMod turns them into a config that carries the
 * character along with the general settings.
 */
#include "games/jump/starbloop/StarbloopMods.h"

#include "engine/text/LocalizedString.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/content/AssetReference.h"
#include "progression/mods/ModId.h"

#include <memory>
#include <string>

namespace FlappyJump {

static std::shared_ptr<const ModConfig> FlyerMod(
    ModId id, Character character, const std::string& figure, ModRarity rarity) {
    // The name's text key comes from the character table, so Balloon gives
    // "starbloop_mod_balloon", while the description is shared. The unlock count follows from the
    // rarity alone.
    const ModSettings settings {.id = id,
        .rarity = rarity,
        .name = Localized("starbloop_mod_" + std::string(CharacterExtension::GetName(character))),
        .description = Localized("starbloop_mod_text"),
        .image = PictureAsset("icons/" + figure),
        .consumableType = ModSettings::ConsumableType::Durable,
        .requiredUnlockCount = UnitsToUnlock(rarity),
        .tags = ModTag::MainCharacter};
    return std::make_shared<StarbloopCharacterModConfig>(settings, character);
}

ModCatalogConfig StarbloopMods() {
    using enum ModRarity;
    // These picture names repeat the ones in the character table; change both together, or the
    // offer shows a different flyer from the one in flight.
    return {GameId::FlappyJump,
        {FlyerMod(ModId::StarbloopBalloon, Character::Balloon, "balloon", Common),
            FlyerMod(ModId::StarbloopBunny, Character::Bunny, "toy-bunny", Common),
            FlyerMod(ModId::StarbloopMonkey, Character::Monkey, "toy-monkey", Common),
            FlyerMod(ModId::StarbloopSuperHero, Character::SuperHero, "person-superhero", Rare),
            FlyerMod(ModId::StarbloopAlicorn, Character::Ailcorn, "toy-alicorn", Epic)}};
}

} // namespace FlappyJump
