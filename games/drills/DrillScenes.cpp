#include "games/drills/DrillScenes.h"

#include "engine/scene/Scenes.h"
#include "games/drills/ReactionDrillScene.h"
#include "games/drills/targets/DemoPlayer.h"

void RegisterDrillScenes(Scenes& scenes) {
    scenes.Register("ReactionDrill", BuildReactionDrillScene);

    // Plays by itself, with `--camera virtual`.
    scenes.Register("ReactionDrillDemo", [](SceneObject& scene) {
        BuildReactionDrillScene(scene);
        scene.Add<DemoPlayer>();
    });
}
