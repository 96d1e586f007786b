#pragma once

#include "engine/scene/Ref.h"

class CvDetectionManager;
class SceneObject;
class UIRectangle;

// Things that the first player wears and holds, and a ring around the ball.
void AddPoseDebugPieces(
    SceneObject& parent, Ref<CvDetectionManager> detectionManager, Ref<UIRectangle> pictureRect);
