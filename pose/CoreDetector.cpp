/*
 * Takes one frame at a time through pose, ball, dribble, fitness and hand detection, then draws a
 * debug picture if it is wanted. Process stores the frame, its time and a copy of the settings in
 * members, and the steps after it read these instead of parameters. Pose results come back through
 * HandlePoseDetection, which keeps the newest one for the ball and fitness steps of this and later
 * frames. Engines are made on first need and kept when their detection is switched off; their
 * events are passed on to the listeners of this class.
 */
#include "pose/CoreDetector.h"

#include "engine/core/Log.h"
#include "pose/CvDetector.h"
#include "pose/ball/BallDetectionConfig.h"
#include "pose/ball/BallDetectionEngine.h"
#include "pose/ball/DribbleDetectionEngine.h"
#include "pose/common/ConfigurableBool.h"
#include "pose/detector/PoseDetectionEngine.h"
#include "pose/drawing/Colors.h"
#include "pose/fitness/FitnessMoveEngine.h"
#include "pose/hand/HandPoseDetectionEngine.h"

#include <fmt/format.h>
#include <opencv2/imgproc.hpp>

bool CoreDetectorRuntimeSettings::ShouldRenderDebugFrame() const {
    // A missing switch counts as off.
    return showDebugFrame && showDebugFrame->value;
}

CoreDetector::CoreDetector(Settings settings) : settings_(std::move(settings)) {
    // Only this configuration gets a default, since DetectBallFlowIfNeeded dereferences it; the
    // other two are handed on as pointers that may be null.
    if (!settings_.ballDetectionConfig)
        settings_.ballDetectionConfig = std::make_shared<BallDetectionConfig>();
}
// Defined here because the header only declares the engine types, and unique_ptr needs them
// complete to delete them.
CoreDetector::~CoreDetector() = default;

const cv::Mat& CoreDetector::Process(
    const cv::Mat& processFrame, double frameTime, const CoreDetectorRuntimeSettings& runtimeSettings) {
    // The pointer is good only as long as the caller's frame, so nothing may follow it outside a
    // call of Process; HandlePoseDetection does not use it.
    processFrame_ = &processFrame;
    curFrameTime_ = frameTime;
    runtimeSettings_ = runtimeSettings;

    // The order matters: dribbles are read from the ball flows after those are updated, and balls
    // and fitness moves use the newest pose that has come in. A hand engine made at the end gets
    // the pose detections that are raised after this point.
    InitializePoseEngineIfNeeded();
    DetectPoseIfNeeded();
    DetectBallFlowIfNeeded();
    DetectDribbleIfNeeded();
    DetectFitnessMoveIfNeeded();
    CreateHandPoseEngineIfNeeded();
    // The caller's own settings are asked here, not the copy. CvDetectionManager asks the same
    // object after the call, so if a listener turns the switch on meanwhile, a picture has been
    // drawn for it.
    if (runtimeSettings.ShouldRenderDebugFrame())
        RenderDebugFrame();
    return debugFrame_;
}

void CoreDetector::InitializePoseEngineIfNeeded() {
    // A frame without rows would make the division below meaningless. An engine from an earlier
    // frame stays as it is.
    if (processFrame_->empty())
        return Log(LogLevel::Error,
            fmt::format("Unexpected frame size during pose engine initialization: {}x{}", processFrame_->cols,
                processFrame_->rows));
    // The cast comes before the division: 256x144 gives 1.78, where whole numbers would give 1.
    const double ratio = double(processFrame_->cols) / processFrame_->rows;
    if (!IsPoseEngineOutdated(ratio))
        return;

    Log(LogLevel::Line, fmt::format("Initializing new poseEngine with WHRatio: {}", ratio));
    // Player positions go in only here, so moving them without a change of numOfPlayers or of the
    // ratio does not reach a running engine.
    poseEngine_ = std::make_unique<PoseDetectionEngine>(PoseDetectionEngine::Settings {
        .frameWidthHeightRatio = ratio,
        .poseDetectionConfig = settings_.poseDetectionConfig,
        .poseScaleLevelOverride = settings_.poseScaleLevelOverride,
        .trackingConfig = runtimeSettings_->trackingConfig,
        .numOfPlayers = runtimeSettings_->numOfPlayers,
        .playerPositions = runtimeSettings_->playerPositions,
        .enablePerformanceLogs = settings_.enablePerformanceLogs,
        .shouldCompute3dInfo = true,
    });
    // The event belongs to the engine, so each new engine needs its own subscription.
    poseEngine_->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

bool CoreDetector::IsPoseEngineOutdated(double frameWidthHeightRatio) const {
    if (!poseEngine_) {
        Log(LogLevel::Line, "Create pose engine because it's null");
        return true;
    }
    const double oldRatio = poseEngine_->frameWidthHeightRatio();
    // The shape counts, not the size: 256x144 and 640x360 have the same ratio and can share an
    // engine. The tolerance allows for rounding.
    const bool hasOtherRatio = std::abs(oldRatio - frameWidthHeightRatio) >= 1e-9;
    if (hasOtherRatio)
        Log(LogLevel::Line,
            fmt::format("Create pose engine because width-height ratio is not matched. old={} new={}",
                oldRatio, frameWidthHeightRatio));
    const bool hasOtherPlayers = poseEngine_->numOfPlayers() != runtimeSettings_->numOfPlayers;
    if (hasOtherPlayers)
        Log(LogLevel::Line,
            fmt::format("Create pose engine because numOfPlayers changes from {} to {}",
                poseEngine_->numOfPlayers(), runtimeSettings_->numOfPlayers));
    // Both checks have run by now, so both reasons are logged if both apply.
    return hasOtherRatio || hasOtherPlayers;
}

void CoreDetector::DetectPoseIfNeeded() {
    // Happens as long as no frame with a size has come.
    if (!poseEngine_)
        return Log(LogLevel::Error, "Pose Engine is not initialized.");
    // Set for each frame, even while detectPose is off, so a new tracking configuration needs no
    // new engine.
    poseEngine_->SetTrackingConfig(runtimeSettings_->trackingConfig);
    if (runtimeSettings_->detectPose)
        poseEngine_->Process(*processFrame_, curFrameTime_, true);
}

void CoreDetector::HandlePoseDetection(const PoseDetection& detection) {
    // Hands are handled before the listeners hear of the pose. The list of hands may be empty, as
    // the engine stays after both hand switches are turned off.
    if (handPoseEngine_)
        handPoseEngine_->Process(
            detection, InterestedHandIndexes(), runtimeSettings_->renderHandPoseDebugInfo);
    // Stored before the event is raised and kept until the next detection, also when a new pose
    // engine takes over.
    latestPoseDetection_ = detection;
    capturePoseDetection.Raise(detection);
}

void CoreDetector::DetectBallFlowIfNeeded() {
    if (!runtimeSettings_->detectBall)
        return;
    if (!ballEngine_) {
        Log(LogLevel::Line, "create ballEngine");
        ballEngine_ = std::make_unique<BallDetectionEngine>(
            *settings_.ballDetectionConfig, settings_.enablePerformanceLogs);
    }
    ballEngine_->Process(
        *processFrame_, curFrameTime_, latestPoseDetection_ ? &*latestPoseDetection_ : nullptr);
}

void CoreDetector::DetectDribbleIfNeeded() {
    if (!runtimeSettings_->detectDribble)
        return;
    if (!dribbleEngine_) {
        Log(LogLevel::Line, "create dribbleEngine");
        dribbleEngine_ = std::make_unique<DribbleDetectionEngine>(settings_.dribbleDetectionConfig.get());
        dribbleEngine_->captureDribble.Subscribe(
            *this, [this](const Dribble& dribble) { captureDribbleDetection.Raise(dribble); });
    }
    // Flows exist only once a ball was looked for, so detectDribble alone does no more than make
    // the engine.
    if (ballEngine_)
        dribbleEngine_->Process(ballEngine_->GetBallFlows(), curFrameTime_);
}

void CoreDetector::DetectFitnessMoveIfNeeded() {
    if (!runtimeSettings_->detectFitnessMove)
        return;
    // A change from 1 to 2 players drops the old engine too, so both start afresh with their own
    // index.
    if (int(fitnessEngineByPlayerIndex_.size()) != runtimeSettings_->numOfPlayers) {
        fitnessEngineByPlayerIndex_.clear();
        fitnessEngineByPlayerIndex_.resize(runtimeSettings_->numOfPlayers);
    }
    // The bound comes from the copy of the settings. If a listener sets numOfPlayers from 1 to 2
    // during the loop, it still ends after index 0 and the vector grows on the next frame; the
    // live value would lead to index 1 of a vector of one.
    for (int i = 0; i < runtimeSettings_->numOfPlayers; ++i) {
        std::unique_ptr<FitnessMoveEngine>& engine = fitnessEngineByPlayerIndex_[i];
        // Changed fitnessMoveSettings alone do not replace an engine; they are read when one is
        // made.
        if (!engine || engine->targetType() != runtimeSettings_->fitnessMoveType) {
            Log(LogLevel::Line, "create fitnessEngine");
            engine = std::make_unique<FitnessMoveEngine>(
                runtimeSettings_->fitnessMoveType, i, runtimeSettings_->fitnessMoveSettings);
            engine->captureDetection.Subscribe(*this, [this](const FitnessMoveDetection& detection) {
                captureFitnessMoveDetection.Raise(detection);
            });
        }
        engine->Process(
            curFrameTime_, latestPoseDetection_ ? latestPoseDetection_->GetPlayerPose(i) : nullptr);
    }
}

// It works on whatever the pose engine has found.
void CoreDetector::CreateHandPoseEngineIfNeeded() {
    // One engine serves both hands, and either is enough to make it. Which hands are wanted is
    // asked again for each detection.
    if (handPoseEngine_ || InterestedHandIndexes().empty())
        return;
    Log(LogLevel::Line, "create handPoseEngine");
    handPoseEngine_ = std::make_unique<HandPoseDetectionEngine>(settings_.enablePerformanceLogs);
    handPoseEngine_->captureHandPoseDetection.Subscribe(
        *this, [this](const HandPoseDetection& detection) { captureHandPoseDetection.Raise(detection); });
}

std::vector<int> CoreDetector::InterestedHandIndexes() const {
    std::vector<int> handIndexes;
    if (runtimeSettings_->detectLeftHandPose)
        handIndexes.push_back(Pose::kLeftIndex);
    if (runtimeSettings_->detectRightHandPose)
        handIndexes.push_back(Pose::kRightIndex);
    return handIndexes;
}

void CoreDetector::RenderDebugFrame() {
    // A deep copy, so drawing leaves the caller's frame untouched.
    processFrame_->copyTo(debugFrame_);
    RenderPoseDebugInfoIfNeeded();
    RenderBallDebugInfoIfNeeded();
    RenderDribbleDebugInfoIfNeeded();
    RenderHandPoseDebugInfoIfNeeded();
    RenderFitnessMoveDebugInfoIfNeeded();
    for (const Ref<CvDetector>& detector : runtimeSettings_->subDetectors)
        if (detector)
            detector->DrawOnDebugFrame(debugFrame_);
    // Drawn last, so that the text lies over everything else.
    RenderDebugLines();
}

void CoreDetector::RenderPoseDebugInfoIfNeeded() {
    // The box switches below count only if renderPoseDebugInfo is on.
    if (runtimeSettings_->renderPoseDebugInfo && poseEngine_)
        poseEngine_->DrawOnDebugFrame(debugFrame_,
            {
                .handBox = runtimeSettings_->renderHandIndicator,
                .shoeBoxes = runtimeSettings_->renderShoeIndicator,
                .headBox = runtimeSettings_->renderHeadIndicator,
                .bodyBox = runtimeSettings_->renderBodyIndicator,
                .rawBox = runtimeSettings_->renderRawBox,
                .extBox = runtimeSettings_->renderExtBox,
                .estBox = runtimeSettings_->renderEstBox,
            });
}

void CoreDetector::RenderBallDebugInfoIfNeeded() {
    if (runtimeSettings_->renderBallDebugInfo && ballEngine_)
        ballEngine_->DrawOnDebugFrame(debugFrame_);
}

void CoreDetector::RenderDribbleDebugInfoIfNeeded() {
    if (runtimeSettings_->renderDribbleDebugInfo && dribbleEngine_)
        dribbleEngine_->DrawOnDebugFrame(debugFrame_);
}

void CoreDetector::RenderHandPoseDebugInfoIfNeeded() {
    if (runtimeSettings_->renderHandPoseDebugInfo && handPoseEngine_)
        handPoseEngine_->DrawOnDebugFrame(debugFrame_);
}

// Of the first player.
void CoreDetector::RenderFitnessMoveDebugInfoIfNeeded() {
    // The vector is empty until fitness moves have been looked for. DetectFitnessMoveIfNeeded
    // fills each place after resizing, so index 0 holds an engine here.
    if (runtimeSettings_->renderFitnessDebugInfo && !fitnessEngineByPlayerIndex_.empty())
        fitnessEngineByPlayerIndex_[0]->DrawOnDebugFrame(debugFrame_);
}

void CoreDetector::RenderDebugLines() {
    std::vector<std::string> lines;
    const auto addLines = [&](const std::vector<std::string>& more) {
        lines.insert(lines.end(), more.begin(), more.end());
    };
    if (runtimeSettings_->renderBasicDebugInfo) {
        lines.push_back(fmt::format("time: {:.3f}", curFrameTime_));
        lines.push_back(fmt::format("process res: {}x{}", processFrame_->cols, processFrame_->rows));
        if (const auto size = poseEngine_ ? poseEngine_->GetPoseDetectorInputSize() : std::nullopt)
            lines.push_back(fmt::format("pose res: {}x{}", size->width, size->height));
    }
    if (runtimeSettings_->renderPoseDebugInfo && poseEngine_)
        addLines(poseEngine_->DebugLines());
    if (runtimeSettings_->renderFitnessDebugInfo && !fitnessEngineByPlayerIndex_.empty())
        addLines(fitnessEngineByPlayerIndex_[0]->DebugLines());
    if (runtimeSettings_->renderDribbleDebugInfo && dribbleEngine_)
        addLines(dribbleEngine_->DebugLines());

    // Lines start 220 pixels from the right edge and are 10 apart: on a 256x144 frame at x = 36,
    // with baselines at 15, 25, 35 and so on. The thirteenth, at 135, is the last that fits.
    for (std::size_t i = 0; i < lines.size(); ++i)
        cv::putText(debugFrame_, lines[i], {debugFrame_.cols - 220, 15 + 10 * int(i)}, cv::FONT_HERSHEY_PLAIN,
            0.7, Colors::pink3Color);
}
