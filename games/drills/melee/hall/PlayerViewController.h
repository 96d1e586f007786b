#pragma once

#include "engine/scene/SceneObject.h"

#include <optional>

class CvDetectionManager;
class PoseDetection;
class UIRectangle;

namespace Game::SlayAttack {

enum class PlayerViewType { Rotational, Lateral };

// Moves its object, and so the cameras on it, when the player steps aside.
class PlayerViewController : public Component {
public:
    bool active = true; // not during special moves
    float smoothness = 10;

    virtual PlayerViewType type() const = 0;
    virtual void UpdateView() = 0; // by its owner, in every frame

protected:
    float ShareOfThisFrame() const;
};

class RotationalPlayerViewController : public PlayerViewController {
public:
    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> videoFrameTransform;
    int playerIndex = 0;
    float maxAngle = 60; // degrees
    float range = 0.3f;  // so far from the middle gives half of that

    PlayerViewType type() const override { return PlayerViewType::Rotational; }
    void UpdateView() override;

    glm::vec3 GetWorldPositionForPoseNode(glm::vec2 point, glm::vec2 frameSize) const;
    float MovingDistance2Rotation(const glm::vec3& position) const;

protected:
    void OnCreated() override;

private:
    void HandlePoseDetection(const PoseDetection& detection);

    std::optional<glm::vec3> chestPosition_; // in the last pose
};

// It goes on also while it is not `active`.
class LateralPlayerViewController : public PlayerViewController {
public:
    // Set by the scene
    Ref<SceneObject> chestPosition;
    float maxDistance = 1;
    float sensitivity = 1;

    PlayerViewType type() const override { return PlayerViewType::Lateral; }
    void UpdateView() override;

    glm::vec3 TargetPosition(const glm::vec3& position) const;
};

} // namespace Game::SlayAttack
