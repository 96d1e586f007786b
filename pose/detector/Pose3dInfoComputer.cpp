#include "pose/detector/Pose3dInfoComputer.h"

static constexpr float metersPerInch = 0.0254f;

struct LengthPriorItem {
    int startNodeIndex;
    int endNodeIndex;
    float refSize;  // inches
    bool isForward; // of the two possible places, the end is at the one nearer to the camera
};

// Elbows come before the wrists that hang on them.
static constexpr std::array<LengthPriorItem, 4> lengthPriorItems {{
    {Pose::kRightShoulderNodeIndex, Pose::kRightElbowNodeIndex, 11, true},
    {Pose::kLeftShoulderNodeIndex, Pose::kLeftElbowNodeIndex, 11, true},
    {Pose::kRightElbowNodeIndex, Pose::kRightWristNodeIndex, 9.5f, true},
    {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex, 9.5f, true},
}};

// How a camera sees the room: in metres, with the camera at zero.
struct CameraView {
    glm::vec2 frameSize;
    float focalLength; // pixels

    // What the node's pixel shows at a distance of one metre.
    glm::vec3 RayThrough(const PoseNode& node) const {
        return glm::vec3((node.ToVector2() - frameSize / 2.0f) / focalLength, 1);
    }
};

void Pose3dInfoComputer::ReceiveNewPoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex_);
    if (!player)
        return;
    ppiHistory_.UpdateCurrentFrameTime(player->frameTime);
    if (player->pose->pixelsPerInchForCore != 0)
        ppiHistory_.Add(player->pose->pixelsPerInchForCore, player->frameTime);
    ComputeUsingLengthPrior(*player->pose, detection.frameSize);
}

// The limb ends where the ray through the end node is as far from the start as the limb is long. Where it
// never comes so near, the nearest point has to do.
static float EndDepth(
    const CameraView& view, const PoseNode& start, const PoseNode& end, const LengthPriorItem& limb) {
    const glm::vec3 startPoint = view.RayThrough(start) * (start.z / view.focalLength);
    const glm::vec3 ray = view.RayThrough(end);
    const float length = limb.refSize * metersPerInch;

    const float a = glm::dot(ray, ray);
    const float b = -2 * glm::dot(startPoint, ray);
    const float c = glm::dot(startPoint, startPoint) - length * length;
    const float root = std::sqrt(std::max(0.0f, b * b - 4 * a * c));
    return (-b + (limb.isForward ? -root : root)) / (2 * a) * view.focalLength;
}

void Pose3dInfoComputer::ComputeUsingLengthPrior(Pose& pose, glm::vec2 frameSize) const {
    const auto& scales = ppiHistory_.ItemsFromNewToOld();
    if (scales.empty())
        return;
    double sum = 0;
    for (const TimedItem<double>& scale : scales)
        sum += scale.item;
    const float pixelsPerMeter = float(sum / double(scales.size())) / metersPerInch;

    const CameraView view {frameSize, frameSize.x * 1500 / 1080};
    const float bodyDepth = view.focalLength * view.focalLength / pixelsPerMeter;
    for (const int index :
        {Pose::kChestNodeIndex, Pose::kLeftShoulderNodeIndex, Pose::kRightShoulderNodeIndex})
        pose.nodes[index].z = bodyDepth;

    for (const LengthPriorItem& limb : lengthPriorItems) {
        const PoseNode& start = pose.nodes[limb.startNodeIndex];
        PoseNode& end = pose.nodes[limb.endNodeIndex];
        if (start.isDetected && end.isDetected)
            end.z = EndDepth(view, start, end, limb);
    }
}
