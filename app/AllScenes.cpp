#include "app/AllScenes.h"

#include "app/showcase/ShowcaseScenes.h"
#include "foundation/FoundationScenes.h"
#include "games/drills/DrillScenes.h"
#include "pose/PoseScenes.h"

void RegisterAllScenes(Scenes& scenes) {
    RegisterShowcaseScenes(scenes);
    RegisterPoseScenes(scenes);
    RegisterFoundationScenes(scenes);
    RegisterDrillScenes(scenes);
}
