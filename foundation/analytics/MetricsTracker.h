#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class CvDetectionManager;
class PerfStats;
class PoseDetection;

// How well a game runs: the frames that are drawn, those in which players are looked for, and memory. Lowest
// and highest values are kept from one session to the next.
class MetricsTracker : public Component {
public:
    // Set by the scene
    Ref<PerfStats> renderingFPS;
    Ref<CvDetectionManager> detectionManager; // may be missing
    float detectionInterval = 5;              // seconds of detection that a rate is taken from
    bool showLog = false;
    int logInterval = 5; // seconds

    // Frames per second. -1: nothing was measured yet.
    int averageRenderingFPS = 0;
    int minRenderingFPS = -1;
    int maxRenderingFPS = -1;
    int averageDetectionFPS = 0;
    int minDetectionFPS = -1;
    int maxDetectionFPS = -1;

    int frameWidth = 0; // of the camera's picture
    int frameHeight = 0;

    // Megabytes
    float allocatedRam = 0;
    float reservedRam = 0; // with libraries and pictures
    float monoRam = 0;

    void StartTracking();
    void StopTracking() { isTracking_ = false; }

    void HandlePoseResult(const PoseDetection& poseResult);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ReadMemory();
    void LogFigures() const;

    bool isTracking_ = false;
    int detectionIntervalFrameCount_ = 0;
    double elapsedTime_ = 0; // that the detector was running
};
