#include "app/AllScenes.h"

#include "app/showcase/ShowcaseScenes.h"
#include "pose/PoseScenes.h"

void RegisterAllScenes(Scenes& scenes) {
    RegisterShowcaseScenes(scenes);
    RegisterPoseScenes(scenes);
}
