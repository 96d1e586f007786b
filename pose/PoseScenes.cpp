/*
 * Makes three debug and test scenes available by name, handing over their build functions rather
 * than finished scenes.
 */
#include "pose/PoseScenes.h"

#include "engine/scene/Scenes.h"
#include "pose/debug/CameraTestScene.h"
#include "pose/debug/GyroTestScene.h"
#include "pose/debug/PoseDebugScene.h"

void RegisterPoseScenes(Scenes& scenes) {
    scenes.Register("PoseDebug", BuildPoseDebugScene);
    scenes.Register("CameraTest", BuildCameraTestScene);
    scenes.Register("GyroTest", BuildGyroTestScene);
}
