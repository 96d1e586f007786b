#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Label;

// Counts the frames that are drawn.
class PerfStats : public Component {
public:
    float interval = 5; // seconds
    Ref<Label> label;   // may be missing; shows the rate of the last frame, and the average

    float lastFpsAvg = 0; // frames per second in the last whole interval

protected:
    void OnFrame() override;

private:
    int frameCount_ = 0;
    double seconds_ = 0;
};
