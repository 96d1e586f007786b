#pragma once

#include "engine/scene/Component.h"

// Logs the frame rate every second.
class FpsMonitor : public Component {
protected:
    void OnFrame() override;

private:
    int frameCount_ = 0;
    std::int64_t curSecond_ = 0; // of the wall clock
};
