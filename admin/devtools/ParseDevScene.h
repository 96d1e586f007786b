#pragma once

class SceneObject;

// One page of buttons, with the history of what they did beside them.
void BuildParseDevScene(SceneObject& scene);
