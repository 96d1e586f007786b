#pragma once

#include "engine/scene/SceneObject.h"
#include "pose/body/PoseConfig.h"

#include <span>

class LineRenderer;

// Draws a pose as a coloured figure that fits into the rectangle on the same object.
class PoseVisualizer : public Component {
public:
    bool invertY = false; // of the positions that are given
    float lineWidth = 0.03f;

    // The bones. Those that the scene doesn't set are made.
    Ref<LineRenderer> chestToNose, noseToLeftEye, noseToRightEye, leftEyeToLeftEar, rightEyeToRightEar;
    Ref<LineRenderer> chestToLeftShoulder, leftShoulderToLeftElbow, leftElbowToLeftWrist;
    Ref<LineRenderer> chestToRightShoulder, rightShoulderToRightElbow, rightElbowToRightWrist;
    Ref<LineRenderer> chestToLeftHip, leftHipToLeftKnee, leftKneeToLeftAnkle;
    Ref<LineRenderer> chestToRightHip, rightHipToRightKnee, rightKneeToRightAnkle;

    // One for each node, in any unit. The surer a node is, the stronger it is drawn.
    void SetPose(std::span<const float, PoseConfig::nodeNumber> confidences,
        std::span<const glm::vec2, PoseConfig::nodeNumber> nodePositions);

protected:
    void OnCreated() override;
};
