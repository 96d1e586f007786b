#pragma once

class SceneObject;

// The parts of the interface and the games in all their states, made of drawing components alone.
void AddDrawnParts(SceneObject& scene);
