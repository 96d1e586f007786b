/*
 * Turns detections into positions of scene objects. OnStart subscribes to the detection manager;
 * each detection then shows or hides the whole player, moves the detected nodes, and tells the
 * subscribers. OnFrame works on its own clock, hiding nodes whose last detection is too old, so a
 * node missed for a moment stays where it was.
 */
#include "gameframework/kit/body/PoseFollower.h"

#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/core/World.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/PoseFollowerNode.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

void PoseFollower::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void PoseFollower::HandlePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(poseIndex);
    const std::shared_ptr<Pose> pose = player ? player->pose : nullptr;
    object().SetActive(pose != nullptr);
    if (pose)
        MoveNodes(*pose, detection.frameSize);
    // Raised after the nodes have moved, as hands are placed from them, and also with a null pose
    // when the player is gone.
    onPoseNodePositionsUpdated.Raise(pose, detection.frameSize);
    World::Current().time.HurryPhysics(); // so that this very frame shows what was hit
}

void PoseFollower::MoveNodes(const Pose& pose, glm::vec2 frameSize) {
    for (std::size_t i = 0; i < pose.nodes.size(); ++i) {
        if (!pose.nodes[i].isDetected)
            continue;
        lastUpdateTimes_[i] = Now().realSeconds();
        const glm::vec2 point = pose.nodes[i].ToVector2();
        PoseFollowerNode& node = *poseNodes[i];
        node.transform().SetPosition(GetWorldPositionForPoseNode(point, frameSize));
        node.normalizedPosition = GetNormalizedPositionForPoseNode(point, frameSize);
        // A frame 144 high has 4 pixels per inch at scale 1, so 2 pixels per inch give 0.5.
        node.poseScale = float(pose.pixelsPerInch) / (frameSize.y / kRefInchesOfHalfPerson);
        node.object().SetActive(true);
    }
}

void PoseFollower::OnFrame() {
    for (std::size_t i = 0; i < poseNodes.size(); ++i) {
        const std::optional<double>& lastUpdate = lastUpdateTimes_[i];
        // A node that was never detected has no time, and is hidden too.
        if (!lastUpdate || Now().realSeconds() - *lastUpdate > sampleTimeout)
            poseNodes[i]->object().SetActive(false);
    }
}

Ref<SceneObject> PoseFollower::GetPoseNodeObject(CustomLabel::Key key) const {
    // Hands are not in poseNodes, so their labels aren't found here.
    for (const Ref<PoseFollowerNode>& node : poseNodes)
        if (const Ref<CustomLabel> label = node->object().Find<CustomLabel>(); label && label->HasLabel(key))
            return node->object();
    Log(LogLevel::Error, "PoseFollower doesn't not have a node called " + std::string(NameOf(key)));
    return {};
}

float PoseFollower::Height() const { return videoFrameTransform->size().y; }

// The middle of the picture's lower edge is the middle of the floor.
glm::vec3 PoseFollower::GetWorldPositionForPoseNode(glm::vec2 point, glm::vec2 frameSize) const {
    // World units per pixel: a picture 2 high with a frame of 144 puts the point (128, 36) of a
    // 256 wide frame at (0, 1.5).
    const float scale = Height() / frameSize.y;
    if (point.y == frameSize.y)
        return {0, 0, 0};
    return {(point.x - frameSize.x / 2) * scale, (frameSize.y - point.y) * scale, 0};
}

glm::vec2 PoseFollower::GetNormalizedPositionForPoseNode(glm::vec2 point, glm::vec2 frameSize) const {
    using enum NormalizedCoordinatesOrigin;
    const glm::vec2 part = point / frameSize;
    // The enum runs row by row, three to a row: BottomMid is 7, so column 1 and row 2.
    const int column = int(normalizedCoordinatesOrigin) % 3;
    const int row = int(normalizedCoordinatesOrigin) / 3;
    const float xs[] = {part.x, part.x - 0.5f, 1 - part.x};
    // Downwards from the top edge, but upwards from the middle and the lower edge.
    const float ys[] = {part.y, 0.5f - part.y, 1 - part.y};
    const bool isKnown = normalizedCoordinatesOrigin >= TopLeft && normalizedCoordinatesOrigin <= BottomRight;
    // The arrays are read just for known origins: a value of 9 would give row 3, past the end of
    // ys.
    return isKnown ? glm::vec2(xs[column], ys[row]) : glm::vec2(0);
}
