#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"

namespace Rhythm {

// Counts the frames, and may show their rate.
class PerfStats : public Component {
public:
    // Set by the scene
    Ref<Label> label;   // may be missing
    float interval = 5; // seconds

    float lastFpsAvg = 0; // in the last whole interval

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    double intervalStart_ = 0;
    int intervalFrameCount_ = 0;
};

} // namespace Rhythm
