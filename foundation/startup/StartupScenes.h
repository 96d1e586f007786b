#pragma once

class SceneObject;

// The picture that greets the player, and the objects that stay for the whole run.
void BuildSplashScene(SceneObject& scene);

void BuildInitialScene(SceneObject& scene);
