#pragma once

class SceneObject;

// How the phone has to lean. Where there is no sensor, a slider leans it.
void BuildGyroTestScene(SceneObject& scene);
