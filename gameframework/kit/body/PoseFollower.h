#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/body/CustomLabel.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

class CvDetectionManager;
class Pose;
class PoseDetection;
class PoseFollowerNode;
class UIRectangle;

// Moves one object for each point of a player's body, over the camera's picture: what touches, boxes in or
// follows the player works on these. It is shown while the player is seen, each node while it is seen itself.
class PoseFollower : public Component {
public:
    enum class NormalizedCoordinatesOrigin {
        TopLeft,
        TopMid,
        TopRight,
        CenterLeft,
        CenterMid,
        CenterRight,
        BottomLeft,
        BottomMid,
        BottomRight,
    };

    static constexpr float kRefInchesOfHalfPerson = 36;

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> videoFrameTransform;         // where the camera's picture is seen
    int poseIndex = 0;                            // of the player
    float sampleTimeout = 0.5f;                   // seconds until a node that isn't seen is hidden
    std::vector<Ref<PoseFollowerNode>> poseNodes; // in the order of Pose::nodes
    NormalizedCoordinatesOrigin normalizedCoordinatesOrigin = NormalizedCoordinatesOrigin::BottomMid;

    // After every detection: the pose, if there is one, and the size of its frame.
    Event<std::shared_ptr<Pose>, glm::vec2> onPoseNodePositionsUpdated;

    // Empty if no node has that label, which is an error.
    Ref<SceneObject> GetPoseNodeObject(CustomLabel::Key key) const;

    glm::vec3 GetWorldPositionForPoseNode(glm::vec2 point, glm::vec2 frameSize) const;
    glm::vec2 GetNormalizedPositionForPoseNode(glm::vec2 point, glm::vec2 frameSize) const;
    float Height() const; // of the camera's picture

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandlePoseDetection(const PoseDetection& detection);
    void MoveNodes(const Pose& pose, glm::vec2 frameSize);

    std::array<std::optional<double>, 18> lastUpdateTimes_; // of each node, in real seconds
};
