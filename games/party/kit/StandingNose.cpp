/*
 * Learns a standing player's nose height and size from the frames: for a short time the measured
 * values are taken as they are, and afterwards each follows its measurement at a limited speed.
 * Scaled and AsAdult use both to map points between an adult's reach and the player's, and undo
 * each other.
 */
#include "games/party/kit/StandingNose.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/standing/PlayerSize.h"
#include "games/party/core/Players.h"

#include <algorithm>

namespace Bomblin {

constexpr float secondsToMeasureHeight = 0.4f; // too short for a first duck
constexpr float secondsToMeasureSize = 2;      // for at first, only a part of the body may be seen
constexpr float riseSpeed = 0.02f;
constexpr float sinkSpeed = 0.005f;

// A child's, which hold until the player is seen
constexpr float smallHeight = 1;
constexpr float smallSize = 0.7f;

static void Follow(std::optional<float>& value, float now, bool isMeasuring) {
    const float seconds = Now().frameSeconds();
    // In one second the value may rise by 0.02 but sink by only 0.005, so a duck hardly lowers it.
    // An empty value takes the measurement even after the measuring time.
    value = value && !isMeasuring
        ? std::clamp(now, *value - sinkSpeed * seconds, *value + riseSpeed * seconds)
        : now;
}

float StandingNose::height() const { return playerSize ? height_.value_or(smallHeight) : adultHeight; }

float StandingNose::size() const { return playerSize ? size_.value_or(smallSize) : 1; }

float StandingNose::MiddleX() const {
    return SideOf(object().FindInParents<PoseFollower>()->poseIndex) * worldWidth / 4;
}

glm::vec2 StandingNose::Scaled(glm::vec2 adultsPoint) const {
    // With height 1 and size 0.7, a point 0.5 above an adult's nose, at 1.88, lands at 1 + 0.35 =
    // 1.35.
    return glm::vec2(MiddleX(), height()) + size() * (adultsPoint - glm::vec2(MiddleX(), adultHeight));
}

glm::vec2 StandingNose::AsAdult(glm::vec2 point) const {
    return glm::vec2(MiddleX(), adultHeight) + (point - glm::vec2(MiddleX(), height())) / size();
}

void StandingNose::OnFrame() {
    if (!playerSize)
        return;
    secondsSeen_ += Now().frameSeconds();
    Follow(height_, transform().position().y, secondsSeen_ <= secondsToMeasureHeight);
    if (const auto size = playerSize->Of(object().FindInParents<PoseFollower>()->poseIndex))
        Follow(size_, *size, secondsSeen_ <= secondsToMeasureSize);
}

} // namespace Bomblin
