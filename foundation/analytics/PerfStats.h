#pragma once

#include "engine/scene/Component.h"

// Counts the frames that are drawn.
class PerfStats : public Component {
public:
    float interval = 5; // seconds

    float lastFpsAvg = 0; // frames per second in the last whole interval

protected:
    void OnFrame() override;

private:
    int frameCount_ = 0;
    double seconds_ = 0;
};
