#pragma once

#include "engine/async/Event.h"
#include "pose/common/AccumulativeNumber.h"
#include "pose/detector/Pose3dInfoComputer.h"
#include "pose/detector/PoseResult.h"
#include "pose/tracking/PlayerTrackingUtils.h"

class PoseDetectionConfig;
class TarnPoseDetector;

// What to draw beside the skeletons.
struct PoseIndicators {
    bool handBox = false;
    bool shoeBoxes = false;
    bool headBox = false;
    bool bodyBox = false;
    bool rawBox = false;
    bool extBox = false;
    bool estBox = false;
};

// Finds the players in a stream of frames. The network runs on a worker, for one frame at a time; frames
// that come meanwhile are passed over, so that a pose is never older than it must be. For the main thread.
class PoseDetectionEngine {
public:
    struct Settings {
        double frameWidthHeightRatio = 16 / 9.0;
        std::shared_ptr<const PoseDetectionConfig> poseDetectionConfig;
        int poseScaleLevelOverride = 0; // 0: that of the configuration
        std::optional<PlayerTrackingConfig> trackingConfig;
        int numOfPlayers = 1;
        std::vector<glm::vec2> playerPositions; // shares of the frame; side by side where it has none
        bool enablePerformanceLogs = false;
        bool shouldCompute3dInfo = false;
    };

    // The network is loaded with the first frame; if that fails, it is tried again with the next. For frames
    // of an unusual shape there is none.
    explicit PoseDetectionEngine(const Settings& settings);
    ~PoseDetectionEngine();

    Event<PoseDetection> capturePoseDetection;

    // Every frame. It is only looked at during the call.
    void Process(const cv::Mat& frame, double frameTime, bool shouldReturnFrameInDetection);

    void SetTrackingConfig(const std::optional<PlayerTrackingConfig>& config) {
        settings_.trackingConfig = config;
    }

    double frameWidthHeightRatio() const { return settings_.frameWidthHeightRatio; }
    int numOfPlayers() const { return settings_.numOfPlayers; }
    std::optional<cv::Size> GetPoseDetectorInputSize() const { return inputSize_; }

    void DrawOnDebugFrame(cv::Mat& debugFrame, const PoseIndicators& indicators) const;
    std::vector<std::string> DebugLines() const;

    static std::optional<cv::Size> ChoosePoseInputSize(double frameWidthHeightRatio, int scaleLevel);

    // Without those too small to be a player.
    static std::vector<std::shared_ptr<Pose>> SelectValidPoses(
        const std::vector<std::shared_ptr<Pose>>& poses, cv::Size frameSize);

    operator const CancellationToken&() const { return lifetime_; }

private:
    void ChooseInputSize();
    void CreatePlayers();
    Task<std::shared_ptr<TarnPoseDetector>> LoadDetector() const;
    Task<void> DetectPose(std::shared_ptr<const cv::Mat> frame, double frameTime);
    void ProcessPoseResult(PoseResult result, double frameTime, double runningTimeInSeconds);
    void TrackPosesAndUpdateFlows(double frameTime);
    void NumberFromLeftToRight(std::vector<TrackingLink>& links,
        const std::vector<std::shared_ptr<Pose>>& poses, int frameWidth) const;

    Settings settings_;
    std::optional<cv::Size> inputSize_;
    std::shared_ptr<TarnPoseDetector> poseDetector_;
    std::shared_ptr<cv::Mat> frameForPoseDetection_;
    std::optional<Task<void>> task_;
    bool returnFrameInDetection_ = false;

    std::vector<PlayerPoseFlow> playerPoseFlowByPlayerIndex_;
    std::vector<Pose3dInfoComputer> pose3dInfoComputerByPlayerIndex_;
    PoseResult lastPoseResult_;
    PoseDetection lastPoseDetection_;
    AccumulativeNumber accPoseDetectionTime_ {100};
    Lifetime lifetime_;
};
