#include "games/drills/melee/detection/PunchingActionDetector.h"

#include "engine/scene/SceneObject.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <algorithm>
#include <ranges>

namespace Game::SlayAttack {

constexpr float quickSeconds = 0.25f;  // in which a punch is done
constexpr float settleSeconds = 0.04f; // between poses; in more time, even a hand that settles moves more

void PunchingActionDetector::OnStart() {
    if (cvDetectionManager)
        cvDetectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void PunchingActionDetector::HandlePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!object().IsActive() || !player || !player->pose)
        return;
    const PoseNode& node = player->pose->nodes.at(std::size_t(nodeIndex));
    const PoseNode& chest = player->pose->nodes.at(std::size_t(referenceIndex));
    const PoseNode& shoulder = player->pose->nodes.at(std::size_t(shoulderIndex));
    if (!node.isDetected || !chest.isDetected || !shoulder.isDetected)
        return;

    const auto time = float(player->frameTime);
    std::erase_if(history_, [&](const Data& old) { return time - old.frameTime >= validTimeWindow; });
    history_.push_front({time, node.ToVector3(), chest.ToVector3(), shoulder.ToVector3()});
    if (int(history_.size()) >= std::max(2, minNumOfSamples))
        Advance();
}

bool PunchingActionDetector::IsNearChest() const {
    float sum = 0;
    for (const Data& sample : history_)
        sum += sample.chestPos.x - sample.shoulderPos.x;
    const float halfShoulders = std::abs(sum) / float(history_.size());
    const glm::vec3 way = history_.front().nodePos - history_.front().chestPos;
    return way.y < halfShoulders * validVerticalFactor
        && std::abs(way.x) < halfShoulders * validHorizontalFactor;
}

void PunchingActionDetector::Advance() {
    const float depth = history_[0].ComputeZDiff();
    const float lastChange = depth - history_[1].ComputeZDiff();
    const auto isRecent = [&](const Data& sample) {
        return history_[0].frameTime - sample.frameTime < quickSeconds;
    };
    const auto [lowest, highest] = std::ranges::minmax(
        history_ | std::views::take_while(isRecent) | std::views::transform(&Data::ComputeZDiff));
    const bool hasComeForward = depth - lowest > MovementThreshold();
    const bool hasGoneBack = highest - depth > MovementThreshold();
    const float secondsOfLastChange = history_[0].frameTime - history_[1].frameTime;
    const bool hasSettled =
        std::abs(lastChange) < idleThreshold * std::max(1.0f, secondsOfLastChange / settleSeconds);

    if (!IsNearChest()) {
        state_ = State::Idle;
    } else if (state_ == State::Idle) {
        if (lastChange > 0 && hasComeForward && depth > leastReach)
            state_ = State::PositiveMovingPending;
        else if (lastChange < 0 && hasGoneBack)
            state_ = State::NegativeMovingPending;
    } else if (state_ == State::PositiveMoving || state_ == State::NegativeMoving) {
        if (hasSettled)
            state_ = State::Idle;
    } else if (const bool isForward = state_ == State::PositiveMovingPending; hasSettled) {
        state_ = isForward ? State::PositiveMoving : State::NegativeMoving;
        FireAction();
    } else if (isForward ? hasGoneBack : hasComeForward) { // it turned round without a stop
        state_ = State::Idle;
    }
}

void PunchingActionDetector::FireAction() {
    const float time = history_.front().frameTime;
    float& lastTime = lastDetectedTimeDictionary_[state_];
    if (time - lastTime < validTimeWindow)
        return;
    lastTime = time;
    (state_ == State::PositiveMoving ? positivePunchObserver : negativePunchObserver).Raise();
}

} // namespace Game::SlayAttack
