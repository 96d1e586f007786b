#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "pose/common/History.h"
#include "pose/debug/GyroSetupState.h"

// Tells whether the phone leans back as far as its camera needs to see the whole player.
class GyroSetupController : public Component {
public:
    Event<GyroSetupState> StateUpdated; // every frame

    float minYAngle = 11; // degrees
    float maxYAngle = 18;
    float isGoodTiltSmoothWindow = 1; // seconds

    // A tilt to try out where there is no sensor.
    bool useOverwriteAngle = false;
    float overwriteAngle = 0; // degrees

    const GyroSetupState& state() const { return state_; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void UpdateInstantState();
    void UpdateSmoothedState();

    GyroSetupState state_;
    History<bool> isGoodTiltHistory_ {0};
};
