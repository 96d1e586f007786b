#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Elements.h"
#include "games/party/art/Sketch.h"

namespace Bomblin {

// What the party's menus stand on: magenta, with white rings.
SceneObject& AddPartyFloor(ElementParent parent);

// Pennants all across the screen, hanging from the origin, which is their middle.
Sketch Bunting();
constexpr float belowBunting = 148; // where round buttons are free of it

} // namespace Bomblin
