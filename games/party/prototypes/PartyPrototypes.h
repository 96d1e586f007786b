#pragma once

#include "engine/scene/SceneObject.h"

namespace Bomblin {

// For developers, "PartyPrototypes": a fish that the player's right hand steers. It looks where it swims, and
// swells when it meets something, such as the attacker that comes for it now and then.
void BuildPartyPrototypes(SceneObject& scene);

} // namespace Bomblin
