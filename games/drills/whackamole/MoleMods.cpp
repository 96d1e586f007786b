/*
 * Puts the chosen mods on the players and lists which mods there are. ApplyMods goes through the
 * active mods and the players, Apply picks what an id stands for, and the Wear methods build
 * followers with a figure on them. They read the references that AddMoleMods sets, so that has to
 * run first, and the lists of flaming hands must be filled in the order of the players.
 * MoleModCatalog works apart from this: it turns a table into configs, whose tags ApplyMods reads
 * again later.
 */
#include "games/drills/whackamole/MoleMods.h"

#include "engine/physics/CircleCollider.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/UIImage.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/DynamicHeartsHealthBarController.h"
#include "games/drills/whackamole/Garden.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/Pose.h"
#include "pose/followers/PlayerKnob.h"
#include "pose/followers/PlayerPatch.h"
#include "progression/mods/ModManager.h"

namespace WhackAMole {

namespace {

constexpr int armoredHeartCount = 5;
constexpr glm::vec3 offScreen(-1000, -1000, 0);
// Used as the ratio from elbow to wrist: 1 would be the wrist itself, so 1.3 lies past it by three
// tenths of the forearm, where the hand is.
constexpr float handAtForearm = 1.3f;

struct Forearm {
    int elbow;
    int wrist;
};

// Detectors see a mirror image: the left arm is their right one.
constexpr Forearm leftForearm {Pose::kRightElbowNodeIndex, Pose::kRightWristNodeIndex};
constexpr Forearm rightForearm {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex};

} // namespace

// ---- Wearing them ----------------------------------------------------------------------------------

void MoleMods::ApplyMods() {
    const std::vector<std::shared_ptr<Mod>> mods = ActiveModsOf(gameCore->activity->id);
    ModTag allTags = ModTag::None;
    // The tags are joined before anything is put on, so that the theme knows of a hammer even if
    // the hammer comes later in the list.
    for (const std::shared_ptr<Mod>& mod : mods)
        allTags = allTags | mod->modConfig->tags;
    // Mods are applied once for each player, so what is shared (the theme, the number of hearts)
    // is set again for a second player. That does no harm as long as those steps set fixed values
    // and don't add to them.
    for (const std::shared_ptr<Mod>& mod : mods)
        for (int i = 0; i < gameCore->detectionManager->numOfPlayers; ++i)
            Apply(mod->id(), allTags, i);
}

void MoleMods::Apply(ModId id, ModTag allTags, int playerIndex) {
    switch (id) {
    case ModId::WaMMetalHammerLeft:
        WearHammer(Hand::Left, playerIndex);
        break;
    case ModId::WaMMetalHammerRight:
        WearHammer(Hand::Right, playerIndex);
        break;
    case ModId::WaMArmor2Hp:
        WearArmor(playerIndex);
        break;
    case ModId::WaMConstructionTheme:
        ShowTheme();
        WearMole("mole-helmet", playerIndex);
        // The theme brings paws along, but only for hands that no active mod claims. With the left
        // hammer on, allTags has LeftHand, so just the right paw is added. The theme's own row has
        // neither hand tag, or it would block its own paws.
        if (!Overlap(allTags, ModTag::LeftHand))
            WearPaw(Hand::Left, playerIndex);
        if (!Overlap(allTags, ModTag::RightHand))
            WearPaw(Hand::Right, playerIndex);
        break;
    case ModId::WaMCharacterMole:
        WearMole("mole-plain", playerIndex);
        break;
    case ModId::WaMPawLeft:
        WearPaw(Hand::Left, playerIndex);
        break;
    case ModId::WaMPawRight:
        WearPaw(Hand::Right, playerIndex);
        break;
    default:
        break;
    }
}

// The new object hangs under the mods, not under the player; it finds its body through the
// detection manager and playerIndex. The caller still has to say which nodes to follow.
template <class Follower> Follower& MoleMods::AddFollower(const char* name, int playerIndex) {
    SceneObject& worn = object().Add(name);
    worn.transform().SetLocalPosition(offScreen);
    Follower& follower = worn.Add<Follower>();
    follower.cvDetectionManager = gameCore->detectionManager;
    follower.videoFrameRect = gameCore->videoFrameTransform;
    follower.playerIndex = playerIndex;
    return follower;
}

void MoleMods::HideFlamingHand(Hand hand, int playerIndex) const {
    const std::vector<Ref<SceneObject>>& hands =
        hand == Hand::Left ? playerFlamingLeftHands : playerFlamingRightHands;
    // The lists may be empty or shorter than the number of players; then there is no hand to hide,
    // and the mod is still put on.
    if (playerIndex < int(hands.size()))
        hands[std::size_t(playerIndex)]->SetActive(false);
}

// It goes on where the forearm ends, and its head is twice as wide as a fist.
void MoleMods::WearHammer(Hand hand, int playerIndex) {
    HideFlamingHand(hand, playerIndex);
    const Forearm arm = hand == Hand::Left ? leftForearm : rightForearm;
    PlayerPatch& patch = AddFollower<PlayerPatch>("Hammer", playerIndex);
    // The wrist is the origin and the y axis runs towards the elbow, so the hammer turns with the
    // forearm and negative y points away from the arm.
    patch.originDefinition = {{arm.wrist, 1}};
    patch.yEndDefinition = {{arm.elbow, 1}};
    patch.rotateStrategy = PlayerPatch::RotateStrategy::RotateWithY;
    AddFigure(patch.object(), "hammer", {0, -80}, 216, Order::hands).transform().SetLocalAngle(135);
    // The hammer has a collider of its own because its head is well away from the hand.
    CircleCollider& head = patch.object().Add<CircleCollider>();
    head.isTrigger = true;
    head.SetRadius(0.14f);
    // Beyond the wrist, as y grows towards the elbow. It has to be moved together with the figure
    // above, or hits will no longer match what is seen.
    head.SetOffset({0, -0.22f});
}

void MoleMods::WearPaw(Hand hand, int playerIndex) {
    HideFlamingHand(hand, playerIndex);
    const Forearm arm = hand == Hand::Left ? leftForearm : rightForearm;
    PlayerKnob& knob = AddFollower<PlayerKnob>("Paw", playerIndex);
    knob.startNodeIndex = arm.elbow;
    knob.endNodeIndex = arm.wrist;
    knob.knobRatio = handAtForearm;
    knob.radiusInInches = 0;
    knob.radiusInWorld = 0.15f;
    // One picture serves both hands, and the left one is its mirror image. No collider is added
    // here, unlike for the hammer.
    AddFigure(knob.object(), "paw", {0, 0}, 540, Order::hands).isFlippedSideways = hand == Hand::Left;
}

void MoleMods::WearArmor(int playerIndex) {
    // MoleRound::StartGame compares maxHealth with 3 to make room for the hearts, so armor must be
    // put on before the round starts.
    dynamicHeartsHealthBar->maxHealth = armoredHeartCount;
    PlayerPatch& patch = AddFollower<PlayerPatch>("Armor", playerIndex);
    patch.originDefinition = {{Pose::kChestNodeIndex, 1}};
    patch.xEndDefinition = {{Pose::kLeftShoulderNodeIndex, 1}};
    // The x axis runs from the chest to a shoulder and sets both angle and size, so the shield
    // leans with the player and grows as the shoulders look wider.
    patch.rotateStrategy = PlayerPatch::RotateStrategy::RotateWithX;
    patch.scaleStrategy = PlayerPatch::ScaleStrategy::ScaleWithX;
    AddFigure(patch.object(), "shield", {0, -650}, 1300, Order::costumes); // in half widths of the shoulders
}

void MoleMods::WearMole(const char* figure, int playerIndex) {
    PlayerKnob& knob = AddFollower<PlayerKnob>("Mole", playerIndex);
    // With the same node at both ends there is no direction to go in, so the figure sits on the
    // nose whatever the ratio is.
    knob.startNodeIndex = knob.endNodeIndex = Pose::kNoseNodeIndex;
    knob.radiusInInches = 13;
    knob.smoothTime = 0.03f;
    AddFigure(knob.object(), figure, {0, -20}, 540, Order::costumes);
}

// The building site takes the place of the camera picture. Both are set to fixed states, so a
// second call for a second player changes nothing.
void MoleMods::ShowTheme() const {
    themeBackground->SetActive(true);
    moleThemeVideoFrameToDisable->SetActive(false);
}

// The lists of flaming hands are still empty when this returns; AddRule adds one entry to both for
// each player.
MoleMods& AddMoleMods(SceneObject& game, ARGameCore& core, DynamicHeartsHealthBarController& hearts) {
    MoleMods& mods = game.Add("Mods").Add<MoleMods>();
    mods.gameCore = core;
    mods.dynamicHeartsHealthBar = hearts;
    mods.themeBackground = AddBuildingSite(game);
    mods.moleThemeVideoFrameToDisable = core.videoBackground->object();
    return mods;
}

// ---- Which there are -------------------------------------------------------------------------------

namespace {

struct ModRow {
    ModId id;
    const char* key; // of its texts
    const char* figure;
    ModRarity rarity;
    int unlockCount;
    int inventoryCount; // 0: it is never used up
    int points;
    ModTag tags;
};

// The tags do more than describe: MakeConfig picks the type by them, and Apply uses them to see
// which hands are taken. The theme is a MainCharacter too, because it also puts a mole on the
// player.
constexpr ModRow modRows[] = {
    {ModId::WaMMetalHammerLeft, "hammer_left", "hammer", ModRarity::Common, 1, 5, 2, ModTag::LeftHand},
    {ModId::WaMMetalHammerRight, "hammer_right", "hammer", ModRarity::Common, 1, 5, 2, ModTag::RightHand},
    {ModId::WaMPawLeft, "paw_left", "paw", ModRarity::Common, 1, 0, 1, ModTag::LeftHand},
    {ModId::WaMPawRight, "paw_right", "paw", ModRarity::Common, 1, 0, 1, ModTag::RightHand},
    {ModId::WaMArmor2Hp, "armor", "shield", ModRarity::Rare, 1, 3, 1, ModTag::ExtraLife},
    {ModId::WaMCharacterMole, "mole", "mole-plain", ModRarity::Rare, 3, 0, 2, ModTag::MainCharacter},
    {ModId::WaMConstructionTheme, "building_site", "construction", ModRarity::Epic, 5, 0, 4,
        ModTag::Background | ModTag::MainCharacter},
};

// The game looks at the ids; what a mod changes is in its type.
std::shared_ptr<const ModConfig> MakeConfig(const ModSettings& settings) {
    // The order matters only for rows with several tags. The theme has Background and
    // MainCharacter and must be caught by the second test, since the last line takes whatever is
    // left, armor included.
    if (Overlap(settings.tags, ModTag::LeftHand | ModTag::RightHand))
        return std::make_shared<WaMChangeHandModConfig>(settings);
    if (Overlap(settings.tags, ModTag::Background))
        return std::make_shared<WaMChangeThemeModConfig>(settings);
    return std::make_shared<WaMChangeCharacterModConfig>(settings);
}

} // namespace

// Both games get the same rows and differ only in the id. Texts are found by key: "paw_left" leads
// to "mole_mod_paw_left" and "mole_mod_paw_left_description".
ModCatalogConfig MoleModCatalog(GameId game) {
    using enum ModSettings::ConsumableType;
    ModCatalogConfig catalog {.gameId = game};
    for (const ModRow& row : modRows) {
        const std::string key = std::string("mole_mod_") + row.key;
        // An inventoryCount of 0 makes a mod durable, yet one must fit into the inventory, hence
        // the maximum of at least 1. A hammer, with 5, is consumable and can be held five times.
        catalog.mods.push_back(MakeConfig({.id = row.id,
            .rarity = row.rarity,
            .name = Localized(key),
            .description = Localized(key + "_description"),
            .image = PictureAsset(std::string("icons/") + row.figure),
            .consumableType = row.inventoryCount > 0 ? Consumable : Durable,
            .maxInventoryCount = std::max(1, row.inventoryCount),
            .requiredUnlockCount = row.unlockCount,
            .activityPointsModifier = row.points,
            .tags = row.tags}));
    }
    return catalog;
}

} // namespace WhackAMole
