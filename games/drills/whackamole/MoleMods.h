#pragma once

#include "engine/scene/Template.h"
#include "progression/mods/ModConfig.h"

class ARGameCore;
class DynamicHeartsHealthBarController;

namespace WhackAMole {

// Dresses the players, and the room, with the mods that they have switched on.
class MoleMods : public Component {
public:
    // Set by the scene. Left and right are the player's own; lists are by player.
    Ref<ARGameCore> gameCore;
    Ref<DynamicHeartsHealthBarController> dynamicHeartsHealthBar;
    std::vector<Ref<SceneObject>> playerFlamingLeftHands; // which hammers and paws replace
    std::vector<Ref<SceneObject>> playerFlamingRightHands;
    Ref<SceneObject> themeBackground;
    Ref<SceneObject> moleThemeVideoFrameToDisable;

    void ApplyMods();

private:
    enum class Hand { Left, Right };

    void Apply(ModId id, ModTag allTags, int playerIndex);
    void WearHammer(Hand hand, int playerIndex);
    void WearPaw(Hand hand, int playerIndex);
    void WearArmor(int playerIndex);
    void WearMole(const char* figure, int playerIndex);
    void ShowTheme() const;
    void HideFlamingHand(Hand hand, int playerIndex) const;

    // Something that follows a part of that player's body; off the screen until it is seen.
    template <class Follower> Follower& AddFollower(const char* name, int playerIndex);
};

MoleMods& AddMoleMods(SceneObject& game, ARGameCore& core, DynamicHeartsHealthBarController& hearts);

struct WaMChangeCharacterModConfig : ModConfig {
    using ModConfig::ModConfig;
};
struct WaMChangeHandModConfig : ModConfig {
    using ModConfig::ModConfig;
};
struct WaMChangeThemeModConfig : ModConfig {
    using ModConfig::ModConfig;
};

ModCatalogConfig MoleModCatalog(GameId game);

} // namespace WhackAMole
