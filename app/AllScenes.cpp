#include "app/AllScenes.h"

#include "app/showcase/ElementScenes.h"
#include "app/showcase/ShowcaseScenes.h"
#include "pose/PoseScenes.h"

void RegisterAllScenes(Scenes& scenes) {
    RegisterShowcaseScenes(scenes);
    RegisterElementScenes(scenes);
    RegisterPoseScenes(scenes);
}
