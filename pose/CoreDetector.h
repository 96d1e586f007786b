#pragma once

#include "engine/async/Event.h"
#include "pose/CoreDetectorRuntimeSettings.h"
#include "pose/body/PoseDetection.h"

#include <opencv2/core/mat.hpp>

class BallDetectionConfig;
class BallDetectionEngine;
class Dribble;
class DribbleDetectionConfig;
class DribbleDetectionEngine;
struct FitnessMoveDetection;
class FitnessMoveEngine;
class HandPoseDetection;
class HandPoseDetectionEngine;
class PoseDetectionConfig;
class PoseDetectionEngine;

// Runs all detectors on each frame, in a fixed order, and makes them when they are first wanted. For the
// main thread.
class CoreDetector {
public:
    struct Settings {
        bool enablePerformanceLogs = false;
        // These may be missing.
        std::shared_ptr<const BallDetectionConfig> ballDetectionConfig;
        std::shared_ptr<const DribbleDetectionConfig> dribbleDetectionConfig;
        std::shared_ptr<const PoseDetectionConfig> poseDetectionConfig;
        int poseScaleLevelOverride = 0;
    };

    explicit CoreDetector(Settings settings);
    ~CoreDetector();

    Event<PoseDetection> capturePoseDetection;
    Event<Dribble> captureDribbleDetection;
    Event<FitnessMoveDetection> captureFitnessMoveDetection;
    Event<HandPoseDetection> captureHandPoseDetection;

    // The frame is only looked at during the call. Gives the debug frame, which is empty until it is wanted
    // for the first time.
    const cv::Mat& Process(
        const cv::Mat& processFrame, double frameTime, const CoreDetectorRuntimeSettings& runtimeSettings);

    const BallDetectionEngine* ballEngine() const { return ballEngine_.get(); } // none until it is wanted

    operator const CancellationToken&() const { return lifetime_; }

private:
    void InitializePoseEngineIfNeeded();
    bool IsPoseEngineOutdated(double frameWidthHeightRatio) const;
    void DetectPoseIfNeeded();
    void HandlePoseDetection(const PoseDetection& detection);
    void DetectBallFlowIfNeeded();
    void DetectDribbleIfNeeded();
    void DetectFitnessMoveIfNeeded();
    void CreateHandPoseEngineIfNeeded();
    std::vector<int> InterestedHandIndexes() const;

    void RenderDebugFrame();
    void RenderPoseDebugInfoIfNeeded();
    void RenderBallDebugInfoIfNeeded();
    void RenderDribbleDebugInfoIfNeeded();
    void RenderFitnessMoveDebugInfoIfNeeded();
    void RenderHandPoseDebugInfoIfNeeded();
    void RenderDebugLines();

    Settings settings_;

    // Of the frame at hand.
    std::optional<CoreDetectorRuntimeSettings> runtimeSettings_; // a copy: listeners may change theirs
    const cv::Mat* processFrame_ = nullptr;
    double curFrameTime_ = 0;

    cv::Mat debugFrame_;
    std::unique_ptr<PoseDetectionEngine> poseEngine_;
    std::unique_ptr<BallDetectionEngine> ballEngine_;
    std::unique_ptr<DribbleDetectionEngine> dribbleEngine_;
    std::vector<std::unique_ptr<FitnessMoveEngine>> fitnessEngineByPlayerIndex_;
    std::unique_ptr<HandPoseDetectionEngine> handPoseEngine_;
    std::optional<PoseDetection> latestPoseDetection_; // may be some frames old
    Lifetime lifetime_;
};
