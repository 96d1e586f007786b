#pragma once

class SceneObject;

// One field for each kind of drawing component, and for the effects on the whole picture.
void AddDrawingComponents(SceneObject& scene);
