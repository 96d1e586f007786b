#pragma once

class SceneObject;

// The picture of each camera.
void BuildCameraTestScene(SceneObject& scene);
