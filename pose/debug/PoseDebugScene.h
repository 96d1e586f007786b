#pragma once

class SceneObject;

// The camera's picture, what is detected in it, and how long that takes.
void BuildPoseDebugScene(SceneObject& scene);
