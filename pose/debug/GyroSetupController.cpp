/*
 * Works out in each frame how the device is tilted, from its gravity or from an angle set by hand,
 * and raises the result as an event. The instant state comes first, because the smoothed one is a
 * vote over the history that it fills.
 */
#include "pose/debug/GyroSetupController.h"

#include "engine/core/Time.h"
#include "engine/device/Device.h"

void GyroSetupController::OnCreated() { isGoodTiltHistory_ = History<bool>(isGoodTiltSmoothWindow); }

void GyroSetupController::OnFrame() {
    UpdateInstantState();
    UpdateSmoothedState();
    StateUpdated.Raise(state_);
}

void GyroSetupController::UpdateInstantState() {
    const float angle = glm::radians(overwriteAngle);
    // An angle of 30 gives (0, -0.87, -0.5), which the lines below turn back into 30 degrees,
    // tilted up.
    state_.gravity =
        useOverwriteAngle ? glm::vec3(0, -std::cos(angle), -std::sin(angle)) : ThisDevice().gravity;
    // A shaken sensor measures more than 1 g.
    state_.yAngle = glm::degrees(std::acos(std::clamp(-state_.gravity.y, -1.0f, 1.0f)));
    state_.isTiltedUp = state_.gravity.z < 0;
    state_.phoneYInWorld = glm::vec3(0) - glm::vec3(0, state_.gravity.y, state_.gravity.z);
    state_.isGoodTilt = state_.isTiltedUp && state_.yAngle >= minYAngle && state_.yAngle <= maxYAngle;
    state_.minYAngle = minYAngle;
    state_.maxYAngle = maxYAngle;

    const double now = Now().physicsSeconds();
    isGoodTiltHistory_.Add(state_.isGoodTilt, now);
    isGoodTiltHistory_.UpdateCurrentFrameTime(now);
}

void GyroSetupController::UpdateSmoothedState() {
    // Until the samples span more than half the window, the smoothed flag keeps its last value.
    if (isGoodTiltHistory_.TimeSpan() <= isGoodTiltSmoothWindow / 2)
        return;
    const auto& samples = isGoodTiltHistory_.ItemsFromNewToOld();
    const auto goodCount = std::count_if(
        samples.begin(), samples.end(), [](const TimedItem<bool>& sample) { return sample.item; });
    // A tie is not enough: of 6 samples, 4 must be good.
    state_.isGoodTiltSmoothed = 2 * std::size_t(goodCount) > samples.size();
}
