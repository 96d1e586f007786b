#pragma once

class SceneObject;

// All screens around a game, with hardly any game in it: score comes by itself. For those who work on the
// screens, or want to look at them.
void BuildGameScreensScene(SceneObject& scene, int playerCount);
