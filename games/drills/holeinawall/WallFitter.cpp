/*
 * Averages the height of the player's lower ankle from each detection that shows both, and on Fit
 * scales and moves the wall so that the hole's ankles are at that height.
 */
#include "games/drills/holeinawall/WallFitter.h"

#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "games/drills/holeinawall/Wall.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

namespace Tarn::HoleInAWall {

constexpr float fittingSize = 0.97f;                  // of players for whom the hole is right as it is
constexpr float leastScale = 0.75f, mostScale = 1.2f; // beyond that, it would leave the picture
// Has to match ankleHeight in WallShapes.cpp, which puts the lower ankle 30 pixels above the
// wall's foot.
constexpr float anklesOfHole = 30 / Look::pixelsPerUnit;

void WallFitter::OnStart() {
    gameCore->detectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { Measure(detection); });
}

void WallFitter::Measure(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    if (!player)
        return;
    const Pose& pose = *player->pose;
    if (pose.LeftAnkle().isDetected && pose.RightAnkle().isDetected) {
        // Rows count downwards, so the larger one is the lower ankle.
        const float row = float(std::max(pose.LeftAnkle().y, pose.RightAnkle().y));
        floor_.Add(CoordinateConverter::RectSpaceToWorldSpace(
            *gameCore->videoFrameTransform, {0, row}, detection.frameSize)
                       .y);
    }
}

void WallFitter::Fit() const {
    // No ankles measured yet: the wall stays as it is.
    if (floor_.value == 0)
        return;
    const float scale = std::clamp(gameCore->SizeOf(0) / fittingSize, leastScale, mostScale);
    wall->transform().SetLocalScale(glm::vec3(scale));
    // The gap below the ankles grows with the wall, 36 pixels at a scale of 1.2.
    wall->transform().SetLocalPosition({0, float(floor_.value) - scale * anklesOfHole, 0});
}

} // namespace Tarn::HoleInAWall
