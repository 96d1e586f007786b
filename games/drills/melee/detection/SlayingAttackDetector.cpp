/*
 * Turns a run of motion events into one report at its start. Each event renews a timestamp, and
 * OnFrame ends the stroke once that is too old.
 */
#include "games/drills/melee/detection/SlayingAttackDetector.h"

#include "engine/core/Time.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/motion/DirectionalMotionDetector.h"

namespace Game::SlayAttack {

void SlayingAttackDetector::OnStart() {
    const Ref<CvDetectionManager> poses =
        gameCore ? gameCore->detectionManager : directionalMotionDetector->cvDetectionManager;
    if (poses)
        poses->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& detection) { frameSize_ = detection.frameSize; });
    // Motion counts after a pose has given the frame a size; until then events are dropped and
    // start no stroke.
    directionalMotionDetector->captureDetection.Subscribe(
        *this, [this](const DirectionalMotionDetection& detection) {
            if (detection.hasEnoughMotion && frameSize_ != glm::vec2(0))
                HandleMotion();
        });
}

void SlayingAttackDetector::HandleMotion() {
    // An empty time means that no stroke is going on, so this has to be read before the time is
    // renewed.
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
