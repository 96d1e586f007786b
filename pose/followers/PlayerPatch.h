#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "pose/body/NodeIndexWithRatio.h"

#include <glm/glm.hpp>

class CvDetectionManager;
class PlayerPose;
class PoseDetection;
class UIRectangle;

// A piece that a player wears, turned and stretched with the body, such as armour. It is off while its part
// of the body isn't seen.
class PlayerPatch : public Component {
public:
    enum class ScaleStrategy { NoScale, ScaleWithX, ScaleWithY, ScaleWithXY };
    enum class RotateStrategy { NoRotation, RotateWithX, RotateWithY };

    // Set by the scene, or by the game right after it has made the piece
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> videoFrameRect; // where the camera's picture is seen
    int playerIndex = 0;
    std::vector<NodeIndexWithRatio> originDefinition;
    std::vector<NodeIndexWithRatio> xEndDefinition; // where its right end goes; may be empty
    std::vector<NodeIndexWithRatio> yEndDefinition; // and its upper end
    ScaleStrategy scaleStrategy = ScaleStrategy::NoScale;
    RotateStrategy rotateStrategy = RotateStrategy::NoRotation;
    float turnOffTimeThreshold = 0.2f; // seconds

protected:
    void OnStart() override;

private:
    // A way on the body, as the world sees it.
    struct Axis {
        glm::vec3 direction;
        float length = 1;
    };

    void HandlePoseDetection(const PoseDetection& detection);
    bool UpdatePatch(const PoseDetection& detection);
    void Rotate(const Axis& x, const Axis& y);
    void Scale(const Axis& x, const Axis& y);
    void TurnOn(bool isOn);

    bool isOn_ = false;
    double lastValidTime_ = 0; // of the physics
};
