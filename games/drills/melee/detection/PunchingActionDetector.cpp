/*
 * Turns a stream of poses into forward and backward punches. Each usable pose goes to the front of
 * a short history, and Advance then moves a state machine: a quick change of depth makes a punch
 * pending, a settled hand confirms and reports it, and settling again makes way for the next.
 * Leaving the area near the chest drops whatever was under way.
 */
#include "games/drills/melee/detection/PunchingActionDetector.h"

#include "engine/scene/SceneObject.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <algorithm>

namespace Game::SlayAttack {

void PunchingActionDetector::OnStart() {
    if (cvDetectionManager)
        cvDetectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void PunchingActionDetector::HandlePoseDetection(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!object().IsActive() || !player)
        return;
    const PoseNode& node = player->pose->nodes.at(std::size_t(nodeIndex));
    const PoseNode& chest = player->pose->nodes.at(std::size_t(referenceIndex));
    const PoseNode& shoulder = player->pose->nodes.at(std::size_t(shoulderIndex));
    if (!node.isDetected || !chest.isDetected || !shoulder.isDetected)
        return;

    const auto time = float(player->frameTime);
    // Old samples go by age, so a slow camera leaves fewer of them. The minimum of 2 below is
    // needed because Advance and HasSettled read the sample before the newest.
    std::erase_if(history_, [&](const Data& old) { return time - old.frameTime >= validTimeWindow; });
    history_.push_front({time, node.ToVector3(), chest.ToVector3(), shoulder.ToVector3()});
    if (int(history_.size()) >= std::max(2, minNumOfSamples))
        Advance();
}

bool PunchingActionDetector::IsNearChest() const {
    float sum = 0;
    // The signed distances are averaged over the history before the sign is dropped, which evens
    // out jitter and suits either shoulder.
    for (const Data& sample : history_)
        sum += sample.chestPos.x - sample.shoulderPos.x;
    const float halfShoulders = std::abs(sum) / float(history_.size());
    const glm::vec3 way = history_.front().nodePos - history_.front().chestPos;
    // y grows downwards and has no limit upwards, so a hand over the head is still near.
    return way.y < halfShoulders * validVerticalFactor
        && std::abs(way.x) < halfShoulders * validHorizontalFactor;
}

bool PunchingActionDetector::HasSettled(float lastChange) const {
    const float seconds = history_[0].frameTime - history_[1].frameTime;
    // Poses 0.05 s apart with settleSeconds at 0.04 give 1.25, so a change below 12.5 is settled
    // when idleThreshold is 10. Faster poses never lower the limit.
    const float patience = settleSeconds > 0 ? std::max(1.0f, seconds / settleSeconds) : 1;
    return std::abs(lastChange) < idleThreshold * patience;
}

void PunchingActionDetector::Advance() {
    const float depth = history_[0].ComputeZDiff();
    const float lastChange = depth - history_[1].ComputeZDiff();
    // The sample before the newest counts however old it is; older ones must lie within
    // quickSeconds.
    float lowest = depth, highest = depth;
    for (std::size_t i = 1; i < history_.size(); ++i)
        if (i == 1 || history_[0].frameTime - history_[i].frameTime < quickSeconds) {
            lowest = std::min(lowest, history_[i].ComputeZDiff());
            highest = std::max(highest, history_[i].ComputeZDiff());
        }
    const bool hasComeForward = depth - lowest > MovementThreshold();
    const bool hasGoneBack = highest - depth > MovementThreshold();
    const bool hasSettled = HasSettled(lastChange);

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
    } else {
        const bool isForward = state_ == State::PositiveMovingPending;
        // With quickSeconds set, a fist may spring back a little: from 110 to 85 is no turn at a
        // threshold of 40. Without it, a single step the other way is enough.
        const bool hasTurnedRound =
            quickSeconds > 0 ? (isForward ? hasGoneBack : hasComeForward) : isForward == (lastChange < 0);
        // This comes before the turn, so a tiny step back still confirms the punch.
        if (hasSettled) {
            state_ = isForward ? State::PositiveMoving : State::NegativeMoving;
            FireAction();
        } else if (hasTurnedRound) {
            state_ = State::Idle;
        }
    }
}

void PunchingActionDetector::FireAction() {
    const float time = history_.front().frameTime;
    float& lastTime = lastDetectedTimeDictionary_[state_];
    // Forward and backward have separate times. A report held back here doesn't renew its time, so
    // it can't delay later ones further.
    if (time - lastTime < validTimeWindow)
        return;
    lastTime = time;
    (state_ == State::PositiveMoving ? positivePunchObserver : negativePunchObserver).Raise();
}

} // namespace Game::SlayAttack
