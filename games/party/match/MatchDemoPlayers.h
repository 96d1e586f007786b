#pragma once

class SceneObject;

namespace Bomblin::Landing {

// Two drawn players for the party's scene, who slap the wheel and play whichever minigame comes up.
void AddMatchDemoPlayers(SceneObject& scene);

} // namespace Bomblin::Landing
