#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/tiles/TileMap.h"
#include "games/jump/bunnyhop/character/Pickups.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"

namespace BunnyHop {

// The root of a level.
class JumpLevelGrid : public Component {
public:
    // Set by the template; any may be missing
    Ref<BHFlag> jumpGoal;
    Ref<SceneObject> pickableItemsContainer;
    Ref<SceneObject> backgroundContainer;
    Ref<TileMap> staticPlatformTilemap;
    Ref<TileMap> blockPlatformTilemap;
    Ref<SceneObject> blockTilemap; // has further tile maps with blocks
    Ref<SceneObject> fragilePlatformContainer;
    Ref<SceneObject> movingPlatformContainer;
    // What it was painted with
    TileRef defaultStaticPlatformTile;
    TileRef defaultMoivngPlatformTile;
    TileRef defaultBlockPlatformTile;

    void UpdateWithTheme(const BunnyHopTheme& theme); // once
};

} // namespace BunnyHop
