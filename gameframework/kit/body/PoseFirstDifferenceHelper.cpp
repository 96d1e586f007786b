/*
 * Listens to the game core's poses and reports how far the chosen nodes moved between two usable
 * ones. Initialize subscribes; the first usable pose is just stored, and later ones are compared
 * with the stored pose.
 */
#include "gameframework/kit/body/PoseFirstDifferenceHelper.h"

#include "engine/core/World.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/body/PoseDetection.h"

#include <fmt/format.h>

#include <numeric>

namespace Helper {

void PoseFirstDifferenceHelper::Initialize(PoseFirstDifferenceConfig config) {
    const Ref<SceneObject> found = World::Current().scenes.root().FindNamed("ARGameCore");
    const Ref<ARGameCore> core = found ? found->Find<ARGameCore>() : Ref<ARGameCore>();
    if (!core)
        return Log(LogLevel::Error, "PoseFirstDifferenceHelper needs an ARGameCore in its scene");
    config_ = std::move(config);
    core->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

// What one node has moved, on each axis. Nothing if it isn't seen both times.
static std::optional<glm::dvec2> MovementOf(std::size_t node, const Pose& previous, const Pose& pose) {
    const PoseNode& before = previous.nodes.at(node);
    const PoseNode& now = pose.nodes.at(node);
    if (!before.isDetected || !now.isDetected)
        return {};
    // Each pose is divided by its own scale, so that a change of scale between the two is taken
    // into account: from x 100 to 104 at 2 pixels per inch is 2 inches.
    return glm::abs(glm::dvec2(now.ToVector2()) / pose.pixelsPerInch
        - glm::dvec2(before.ToVector2()) / previous.pixelsPerInch);
}

void PoseFirstDifferenceHelper::HandlePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(config_.playerIndex);
    // Checked before anything is stored, since MovementOf divides by pixelsPerInch.
    if (!player || player->pose->pixelsPerInch <= 0)
        return;
    if (!previousPose_) {
        previousPose_ = *player;
        return;
    }

    std::vector<int> nodes = config_.nodes;
    if (config_.fullBody) {
        nodes.resize(Pose::nodeNumber);
        std::iota(nodes.begin(), nodes.end(), 0);
    }
    glm::dvec2 sum(0);
    for (const int node : nodes)
        if (const auto movement = MovementOf(std::size_t(node), *previousPose_->pose, *player->pose))
            sum += *movement;
        else if (config_.fullBody)
            return;

    const double seconds = player->frameTime - previousPose_->frameTime;
    previousPose_ = *player;
    // The mean of the two axes, not of the nodes: two nodes that both move 2 inches sideways give
    // (4 + 0) / 2 = 2.
    const float result = float(sum.x + sum.y) / 2;
    if (didCalculateFirstDifference)
        didCalculateFirstDifference(result);
    Log(LogLevel::Line,
        fmt::format("sumX: {}, sumY: {}, delta: {}, scaledTimeDifference: {}, result: {}", sum.x, sum.y,
            result, seconds, result));
}

} // namespace Helper
