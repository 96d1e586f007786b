#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

#include <optional>

class ARGameCore;
class Pose;
class PoseDetection;

namespace VidirIror {

// Follows one point of a player's body, and forgets it when it has not been seen for a while.
class VidirIrorPoseNodeFollower : public Component {
public:
    // The extended ones lie beyond the hand, as if it held a bat: the arm then reaches farther.
    enum class PoseNodeType { RightHand, LeftHand, Chest, RightElbowHandExtended, LeftElbowHandExtended };

    // Set by the scene
    Ref<ARGameCore> arGameCore;
    int playerIndex = 0;
    PoseNodeType type = PoseNodeType::RightHand;
    float extensionRatio = 1.5f; // of the way from the elbow to the hand
    float nodeExpiryTime = 0.5f;

    // From -0.5 to 0.5 across the camera's picture, to the right and up; it may lie beyond.
    const std::optional<glm::vec2>& position() const { return position_; }

    void CapturePoseDetection(const PoseDetection& detection);

protected:
    void OnEnabled() override;
    void OnDisabled() override { poses_.End(); }
    void OnFrame() override;

private:
    std::optional<glm::vec2> FindPoint(const Pose& pose) const; // in pixels

    std::optional<glm::vec2> position_;
    double lastValidNodeTime_ = 0; // in real seconds
    Lifetime poses_;
};

} // namespace VidirIror
