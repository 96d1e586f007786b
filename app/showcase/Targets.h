#pragma once

class SceneObject;

// What players hit and avoid, made of drawing components.
void AddTargets(SceneObject& scene);
