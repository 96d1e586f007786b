#pragma once

#include "engine/physics/EdgeCollider.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/tiles/TileMap.h"

namespace BunnyHop {

// A piece of a level that is an object of its own, not a cell of a tile map.
class StandalonePlatform : public Component {
public:
    // Set by the template
    Ref<SceneObject> spriteContainer;
    Ref<EdgeCollider> edgeCollider;
    TileRef ruleTile; // that it was drawn with
};

} // namespace BunnyHop
