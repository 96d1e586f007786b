#pragma once

class SceneObject;

// The home screen with a tile for every drawing and every state that there is.
void AddTilePage(SceneObject& scene);
