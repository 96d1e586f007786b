#pragma once

#include "engine/device/Machine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/analytics/PerfStats.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <optional>

namespace Rhythm {

// Samples frame rates and memory during a play, for the report at its end.
class MetricsTracker : public Component {
public:
    struct Rate {
        int average = 0;
        int min = -1; // none yet
        int max = -1;

        void NoteExtremes();
    };

    // Set by the scene
    Ref<PerfStats> renderingFPS;
    Ref<CvDetectionManager> detectionManager; // may be missing
    float detectionInterval = 5;              // seconds of inference
    bool showLog = false;
    int logInterval = 5;
    float memoryInterval = 0; // seconds between two readings; 0: one in each frame

    Rate rendering;
    Rate detection; // frames per second of inference, not of the wall clock
    glm::ivec2 frameSize {0};
    MemoryUse memory;

    void StartTracking() { isTracking_ = true; }
    void StopTracking() { isTracking_ = false; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandlePoseDetection(const PoseDetection& poseDetection);
    void LogFigures();

    bool isTracking_ = false;
    int detectionCount_ = 0;
    double inferenceSeconds_ = 0;
    std::optional<double> lastLogTime_;
    std::optional<double> lastMemoryTime_;
};

} // namespace Rhythm
