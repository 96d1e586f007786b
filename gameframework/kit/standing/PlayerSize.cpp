/*
 * Turns poses into a size for each player, and fits places and runs to such a size. Each pose
 * event goes to Measure, which averages distances by player index, and Of divides the usual
 * distance by that average.
 */
#include "gameframework/kit/standing/PlayerSize.h"

#include "gameframework/kit/standing/ApparentDistance.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <algorithm>

constexpr double usualDistance = 3.1;
constexpr int posesToAverage = 16;

void PlayerSize::OnCreated() {
    detectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { Measure(detection); });
}

void PlayerSize::Measure(const PoseDetection& detection) {
    // Players who stay keep their averages; those cut off at the end start anew when they return.
    distances_.resize(std::size_t(detection.NumOfPlayers()), MovingAverage(posesToAverage));
    for (int i = 0; i < detection.NumOfPlayers(); ++i) {
        const PlayerPose* player = detection.GetPlayerPose(i);
        if (!player)
            continue;
        if (const float distance = ApparentDistance(*player->pose, detection.frameSize.y); distance > 0)
            distances_[std::size_t(i)].Add(distance);
    }
}

std::optional<float> PlayerSize::Of(int playerIndex) const {
    // A value of 0 means that nothing was measured yet, and must not become a divisor.
    if (playerIndex >= int(distances_.size()) || distances_[std::size_t(playerIndex)].value == 0)
        return {};
    return float(usualDistance / distances_[std::size_t(playerIndex)].value);
}

glm::vec3 PlaceAroundPlayer(const glm::vec3& adultsPlace, float middle, float size) {
    constexpr float largestSpread = 1.3f;  // beyond that, things would leave the picture
    constexpr float shoulderHeight = 1.2f; // where the picture is 2 high
    const glm::vec3 shoulders(middle, shoulderHeight, adultsPlace.z);
    // Stretches the way from the shoulders: with the middle at -0.9 and size 1.2, x = -0.4 becomes
    // -0.9 + 1.2 * 0.5 = -0.3. Sizes below 1 count as 1.
    return shoulders + std::clamp(size, 1.0f, largestSpread) * (adultsPlace - shoulders);
}

float RunOfPlayer(float adultsRun, float size) { return adultsRun * std::min(size, 1.0f); }
