#pragma once

class SceneObject;

void BuildReactionDrillScene(SceneObject& scene);

// The game without the screens around it. It begins at once, and a virtual player plays, if the camera is
// one:
// `./run --scene ReactionDrillDemo --camera virtual`
void BuildReactionDrillDemo(SceneObject& scene);
