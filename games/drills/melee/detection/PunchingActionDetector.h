#pragma once

#include "games/drills/melee/detection/AttackDetector.h"

#include <glm/glm.hpp>

#include <deque>
#include <limits>
#include <map>

class CvDetectionManager;
class PoseDetection;

namespace Game::SlayAttack {

// A punch is a quick change of how far a hand is before the chest, which then settles, with the hand near the
// chest in the picture all the while. It is reported when it settles.
class PunchingActionDetector : public Component {
public:
    enum class State { Idle, PositiveMoving, NegativeMoving, PositiveMovingPending, NegativeMovingPending };

    Event<> positivePunchObserver; // forwards
    Event<> negativePunchObserver; // backwards

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    int playerIndex = 0;
    int nodeIndex = 0;
    int referenceIndex = 0; // the chest
    int shoulderIndex = 0;
    float validTimeWindow = 0; // seconds of samples, and the least between two reports of a direction
    int minNumOfSamples = 5;
    float idleThreshold = 10; // a smaller change of depth from one pose to the next is none
    float sensitivity = 0.5f;
    float validHorizontalFactor = 3; // how far from the chest, in ways from there to the shoulder
    float validVerticalFactor = 2;   // and how far below it

    // For cameras of any speed. Without these, only the change between the last two poses counts.
    float quickSeconds = 0;  // in which the whole change of a punch is seen
    float settleSeconds = 0; // between poses; in more time, even a hand that settles moves more
    float leastReach = -std::numeric_limits<float>::infinity(); // before the chest, for a forward punch

    // The least change of depth that is a punch.
    float MovementThreshold() const { return idleThreshold / sensitivity; }
    void HandlePoseDetection(const PoseDetection& detection);

protected:
    void OnStart() override;

private:
    struct Data {
        float frameTime;
        glm::vec3 nodePos;
        glm::vec3 chestPos;
        glm::vec3 shoulderPos;

        float ComputeZDiff() const { return chestPos.z - nodePos.z; }
    };

    bool IsNearChest() const;
    bool HasSettled(float lastChange) const;
    void Advance();
    void FireAction();

    std::deque<Data> history_; // the newest first
    std::map<State, float> lastDetectedTimeDictionary_;
    State state_ = State::Idle;
};

// Reports the forward punches of such a detector.
class PunchingAttackDetector : public AttackDetector {
public:
    Ref<PunchingActionDetector> detector; // set by the scene

protected:
    void OnStart() override {
        detector->positivePunchObserver.Subscribe(*this, [this] { Notify(); });
    }
};

} // namespace Game::SlayAttack
