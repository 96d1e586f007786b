/*
 * Ties scene names to the functions that build them; "ReactionDrill" is also the sceneName in
 * DrillActivities.
 */
#include "games/drills/DrillScenes.h"

#include "engine/scene/Scenes.h"
#include "games/drills/reaction/ReactionDrillScene.h"

void RegisterDrillScenes(Scenes& scenes) {
    scenes.Register("ReactionDrill", BuildReactionDrillScene);
    scenes.Register("ReactionDrillDemo", BuildReactionDrillDemo);
}
