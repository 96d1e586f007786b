#pragma once

class SceneObject;

namespace Reaction {

void BuildReactionDrillScene(SceneObject& scene);

// The game without the screens around it. It begins at once, and a virtual player plays, if the camera is
// one:
// `./run --scene ReactionDemo --camera virtual`
void BuildReactionDemo(SceneObject& scene);

} // namespace Reaction
