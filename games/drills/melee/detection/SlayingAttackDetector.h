#pragma once

#include "games/drills/melee/detection/AttackDetector.h"

class ARGameCore;
class DirectionalMotionDetector;

namespace Game::SlayAttack {

// Reports a stroke once, when it begins.
class SlayingAttackDetector : public AttackDetector {
public:
    // Set by the scene
    Ref<DirectionalMotionDetector> directionalMotionDetector;
    Ref<ARGameCore> gameCore; // may be missing; the poses are then those of the motion detector
    std::int64_t detectionThreshold =
        50; // milliseconds without motion, after which the next one is a new stroke

    void Reset() { lastDetectionTime_.reset(); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandleMotion();

    glm::vec2 frameSize_ {0}; // of the last pose; motion before the first one doesn't count
    std::optional<std::int64_t> lastDetectionTime_; // while a stroke goes on, in Unix milliseconds
};

} // namespace Game::SlayAttack
