/*
 * Turns single frames into tracked balls. Process looks for balls, sorts them into flows that live
 * on from frame to frame, and then attaches the players to those flows. Result and
 * DrawOnDebugFrame only read what the latest Process left behind, so they have to be called after
 * it.
 */
#include "pose/ball/BallDetectionEngine.h"

#include "pose/ball/BallDetectionConfig.h"
#include "pose/ball/BallDetectionUtils.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/drawing/Colors.h"

#include <fmt/format.h>
#include <opencv2/imgproc.hpp>

BallDetectionEngine::BallDetectionEngine(const BallDetectionConfig& config, bool enablePerformanceLogs)
    : ballDetector_(config.CurrentProcessorType(), config.modelName, enablePerformanceLogs) {}

void BallDetectionEngine::Process(
    const cv::Mat& frame, double frameTime, const PoseDetection* poseDetection) {
    curFrameTime_ = frameTime;
    curFrameSize_ = frame.size();
    // With several players there is no single region to search, so the detector gets no pose and
    // looks at the whole frame, just as with none.
    const bool hasOnePlayer = poseDetection && poseDetection->NumOfPlayers() == 1;
    const ObjectDetectionResult balls = BallDetectionUtils::DetectBalls(
        frame, ballDetector_, hasOnePlayer ? poseDetection->GetPlayerPose(0) : nullptr);
    ObjectTrackingUtils::UpdateObjectFlow(ballFlowById_, balls, totalNumDribbleFlowsCreated_, frameTime);
    // Comes after the update, so that the flows already take in this frame's balls.
    if (poseDetection)
        for (const auto& [id, flow] : ballFlowById_)
            flow->AttachPlayerInfoIfPossible(frameTime, *poseDetection);
}

BallFlowDetection BallDetectionEngine::Result() const {
    BallFlowDetection result {
        .frameSize = glm::vec2(curFrameSize_.width, curFrameSize_.height), .frameTime = curFrameTime_};
    // Only a longer flow replaces the chosen one, so the first met wins a tie. Without flows it
    // stays null, but size and time are still filled in.
    for (const auto& [id, flow] : ballFlowById_)
        if (!result.majorBallFlow || flow->ItemCount() > result.majorBallFlow->ItemCount())
            result.majorBallFlow = flow;
    return result;
}

void BallDetectionEngine::DrawOnDebugFrame(cv::Mat& debugFrame) const {
    for (const auto& [id, flow] : ballFlowById_) {
        const cv::Scalar& color = Colors::GetDebugColor(id);
        const std::deque<ObjectFlowItem>& items = flow->GetItemHistory();
        for (std::size_t i = 0; i < std::min<std::size_t>(items.size(), 10); ++i) {
            const cv::Rect box = OpenCVUtils::ToRect2i(items[i].detection.rect);
            // An exact comparison will do, because the flows were updated with this very value.
            // Older sightings get a thin box and no score.
            const bool isCurrent = items[i].frameTime == curFrameTime_;
            cv::rectangle(debugFrame, box, color, isCurrent ? 2 : 1);
            if (isCurrent)
                cv::putText(debugFrame, fmt::format("c: {:.2f}", items[i].detection.score), box.tl(),
                    cv::FONT_HERSHEY_PLAIN, 1.5, color);
        }
    }
}
