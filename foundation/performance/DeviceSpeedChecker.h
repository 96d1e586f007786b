#pragma once

#include "engine/async/Task.h"
#include "foundation/performance/DeviceCompatibilityLevel.h"
#include "foundation/settings/PoseDetectionTestResult.h"

#include <functional>
#include <vector>

class PoseDetectionConfig;

// Measures how fast this device runs each pose model, and has the best one that is fast enough used from then
// on. That takes some seconds, on a worker thread, at every start of the application.
class DeviceSpeedChecker {
public:
    static constexpr int numberOfRunForPoseDetectionCheck = 6;
    static constexpr double droppingUnstableSampleThreshold = 5; // milliseconds between two runs
    static constexpr int preferredFPS = 30;
    static constexpr int minFPS = 5;
    static constexpr float detectionTimeout = 2; // seconds for one run

    explicit DeviceSpeedChecker(std::shared_ptr<PoseDetectionConfig> poseDetectionConfig);

    // All of it. Goes on when the checker is gone.
    Task<void> RunPoseDetectionConfigAdjustment() const;

    // Only measures.
    static Task<std::vector<PoseDetectionTestResult>> GetAllAverageFPSForPoseDetection();
    static Task<double> AverageTimeNeededForPoseDetectionMs(
        std::string modelName, ProcessorType processorType, int numberOfRun, CancellationToken token = {});

    // By the last check that has ended, perhaps in an earlier run of the application.
    static DeviceCompatibilityLevel GetPoseDetectionSpeedLevel();

    // --- How it decides

    // Starts one run after the other; each returns its milliseconds. One that takes too long counts as
    // failed, and so do those that would have begun before it has ended.
    using Run = std::function<Task<double>()>;
    static Task<std::vector<double>> TimeRuns(
        Run run, int numberOfRun, std::string name, CancellationToken token = {});

    // Without the runs that something else has slowed down. If nothing is left, the median of all runs, where
    // one that never ended counts as long as the time limit.
    static double AverageOfStableSamples(std::vector<double> milliseconds, int numberOfRun);

    struct Choice {
        PoseDetectionTestResult preferredResult; // empty if no model is fast enough
        PoseDetectionTestResult resultToSelect;
    };
    static Choice Choose(std::vector<PoseDetectionTestResult> results);

private:
    std::shared_ptr<PoseDetectionConfig> poseDetectionConfig_;
};
