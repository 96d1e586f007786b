#include "games/drills/melee/detection/SlayingAttackDetector.h"

#include "engine/core/Time.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/motion/DirectionalMotionDetector.h"

namespace Game::SlayAttack {

void SlayingAttackDetector::OnStart() {
    if (gameCore)
        gameCore->detectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection&) { hasSeenPose_ = true; });
    directionalMotionDetector->captureDetection.Subscribe(
        *this, [this](const DirectionalMotionDetection& detection) {
            if (detection.hasEnoughMotion && (hasSeenPose_ || !gameCore))
                HandleMotion();
        });
}

void SlayingAttackDetector::HandleMotion() {
    const bool isNew = !lastDetectionTime_;
    lastDetectionTime_ = Now().unixMilliseconds();
    if (isNew)
        Notify();
}

void SlayingAttackDetector::OnFrame() {
    if (lastDetectionTime_ && Now().unixMilliseconds() - *lastDetectionTime_ >= detectionThreshold)
        Reset();
}

} // namespace Game::SlayAttack
