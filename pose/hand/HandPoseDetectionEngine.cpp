/*
 * Runs the hand detector on a worker and brings its results back to the main thread. Process
 * copies the frame and starts the task; the task makes the detector if there is none, looks for
 * each wanted hand, then stores and announces what it found. DrawOnDebugFrame draws from these
 * stored results.
 */
#include "pose/hand/HandPoseDetectionEngine.h"

#include "pose/body/PoseDetection.h"
#include "pose/hand/HandPoseDetector.h"
#include "pose/hand/HandPoseDrawingUtils.h"

HandPoseDetectionEngine::HandPoseDetectionEngine(bool enablePerformanceLogs)
    : enablePerformanceLogs_(enablePerformanceLogs), frameForDetection_(std::make_shared<cv::Mat>()) {}

HandPoseDetectionEngine::~HandPoseDetectionEngine() = default;

void HandPoseDetectionEngine::Process(
    const PoseDetection& poseDetection, const std::vector<int>& handIndexes, bool outputDebugFrame) {
    const PlayerPose* player = poseDetection.GetPlayerPose(0);
    // While a task runs it reads frameForDetection_, so this check also keeps the copy below from
    // overwriting its frame.
    if (!player || !poseDetection.frame || handIndexes.empty() || (task_ && task_->IsRunning()))
        return;
    // The provider overwrites its frame with the next one, so the worker needs its own. The Mat is
    // reused.
    poseDetection.frame->copyTo(*frameForDetection_);
    task_ = DetectHandPoseAsync(
        detector_, enablePerformanceLogs_, frameForDetection_, player->pose, handIndexes, outputDebugFrame);
}

Task<void> HandPoseDetectionEngine::DetectHandPoseAsync(std::shared_ptr<HandPoseDetector> detector,
    bool enablePerformanceLogs, std::shared_ptr<const cv::Mat> frame, std::shared_ptr<const Pose> pose,
    std::vector<int> handIndexes, bool outputDebugFrame) {
    co_await OnWorker();
    // Sets just the task's own pointer. The member is left to the main thread, which gets it below
    // for the next task.
    if (!detector)
        detector = std::make_shared<HandPoseDetector>(enablePerformanceLogs);
    std::vector<HandPoseDetection> detections;
    for (const int handIndex : handIndexes)
        detections.push_back(detector->DetectHandPose(*frame, *pose, handIndex, outputDebugFrame));

    co_await OnMainThread();
    detector_ = detector;
    for (const HandPoseDetection& detection : detections) {
        // Stored even without a pose, so that a hand that is lost is no longer drawn.
        lastHandPoseDetectionByHandIndex_.at(detection.handIndex) = detection;
        captureHandPoseDetection.Raise(detection);
    }
}

void HandPoseDetectionEngine::DrawOnDebugFrame(cv::Mat& debugFrame) const {
    for (const HandPoseDetection& detection : lastHandPoseDetectionByHandIndex_)
        if (detection.handPose)
            HandPoseDrawingUtils::DrawPose(debugFrame, *detection.handPose, 4, std::nullopt, 2);
}
