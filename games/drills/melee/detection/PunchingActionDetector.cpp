#include "games/drills/melee/detection/PunchingActionDetector.h"

#include "engine/scene/SceneObject.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

namespace Game::SlayAttack {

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
        Advance(history_[0].ComputeZDiff() - history_[1].ComputeZDiff());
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

void PunchingActionDetector::Advance(float depthChange) {
    const bool hasSettled = std::abs(depthChange) < idleThreshold;
    if (!IsNearChest()) {
        state_ = State::Idle;
    } else if (state_ == State::Idle) {
        if (std::abs(depthChange) > MovementThreshold())
            state_ = depthChange > 0 ? State::PositiveMovingPending : State::NegativeMovingPending;
    } else if (state_ == State::PositiveMoving || state_ == State::NegativeMoving) {
        if (hasSettled)
            state_ = State::Idle;
    } else if (const bool isForward = state_ == State::PositiveMovingPending; hasSettled) {
        state_ = isForward ? State::PositiveMoving : State::NegativeMoving;
        FireAction();
    } else if (isForward != (depthChange > 0)) { // it turned round without a stop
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
