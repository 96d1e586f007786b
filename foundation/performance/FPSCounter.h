#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"

// The frame rate of the scene, a few times a second.
class FPSCounter : public Component {
public:
    // Set by the scene, in seconds
    float timeToSkip = 1; // a scene is slow while it starts
    float updateInterval = 0.3f;

    const ReactiveProperty<float>& fps() const { return fps_; } // 0 until the first is known

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    ReactiveProperty<float> fps_;
    float remainingTimeToSkip_ = 0;
    float remainingTimeInInterval_ = 0;
    float total_ = 0; // of the frame rates
    int frameCount_ = 0;
    bool wasLogged_ = false;
};
