/*
 * Turns motion detections into presses of the switch, at most one for each run of the same
 * detection id.
 */
#include "games/rhythm/notes/StrokeControl.h"

namespace Rhythm {

void StrokeControl::OnStart() {
    directionalMotionDetector->captureDetection.Subscribe(
        *this, [this](const DirectionalMotionDetection& detection) { HandleDetection(detection); });
}

void StrokeControl::HandleDetection(const DirectionalMotionDetection& detection) {
    if (!detection.hasEnoughMotion) {
        toggleState->TurnOff();
    } else if (detection.continuousDetectionId != lastContinuousDetectionId_) {
        toggleState->TurnOn();
        // Remembered so that a switch turned off by a hit isn't pressed again by the same stroke.
        lastContinuousDetectionId_ = detection.continuousDetectionId;
    }
}

} // namespace Rhythm
