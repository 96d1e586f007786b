#include "pose/PoseScenes.h"

#include "engine/scene/Scenes.h"
#include "pose/debug/PoseDebugScene.h"

void RegisterPoseScenes(Scenes& scenes) { scenes.Register("PoseDebug", BuildPoseDebugScene); }
