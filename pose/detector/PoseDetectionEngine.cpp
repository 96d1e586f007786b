/*
 * Takes camera frames on the main thread, has a worker find poses in them and reports which player
 * each pose belongs to. Process copies a frame and starts DetectPose, which loads the detector if
 * there is none yet, runs it on the worker and returns to the main thread with the result.
 * ProcessPoseResult then tracks the poses, adds depths if wanted and raises the event. The frame
 * buffer is shared between both threads, and the rule that only one task runs at a time keeps it
 * from changing under the network.
 */
#include "pose/detector/PoseDetectionEngine.h"

#include "engine/core/Log.h"
#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/detector/PoseDetectionConfig.h"
#include "pose/detector/TarnPoseDetector.h"
#include "pose/drawing/Colors.h"
#include "pose/drawing/PoseDrawingUtils.h"

#include <fmt/format.h>
#include <opencv2/imgproc.hpp>

// Poses below this size are dropped: in a frame 600 pixels high, those with fewer than 2.4 pixels
// per inch.
static constexpr float goodPosePixelPerInchToFrameHeightMinRatio = 0.004f;
static constexpr double poseFlowTimeWindow = 3; // seconds

PoseDetectionEngine::PoseDetectionEngine(const Settings& settings)
    : settings_(settings), frameForPoseDetection_(std::make_shared<cv::Mat>()) {
    // Has to come before ChooseInputSize, which reads the scale level from the configuration.
    if (!settings_.poseDetectionConfig)
        settings_.poseDetectionConfig = PoseDetectionConfig::Shared();
    ChooseInputSize();
    CreatePlayers();
}

PoseDetectionEngine::~PoseDetectionEngine() = default;

void PoseDetectionEngine::ChooseInputSize() {
    const int scaleLevel = settings_.poseScaleLevelOverride != 0
        ? settings_.poseScaleLevelOverride
        : settings_.poseDetectionConfig->poseModelInputScaleLevel;
    // Without a match inputSize_ stays empty, and Process then ignores every frame.
    inputSize_ = ChoosePoseInputSize(settings_.frameWidthHeightRatio, scaleLevel);
    if (!inputSize_)
        Log(LogLevel::Error,
            fmt::format("Unexpected frame width/height ratio: {}. No suitable pose model.",
                settings_.frameWidthHeightRatio));
}

void PoseDetectionEngine::CreatePlayers() {
    const std::vector<glm::vec2>& positions = settings_.playerPositions;
    for (int i = 0; i < settings_.numOfPlayers; ++i) {
        // By default the players stand side by side at half the height: two of them at 0.25 and
        // 0.75 of the width. Given positions replace this for as many players as there are.
        PlayerInfo info {(i + 0.5) / settings_.numOfPlayers, 0.5};
        if (i < int(positions.size()))
            info = {positions[i].x, positions[i].y};
        playerPoseFlowByPlayerIndex_.push_back({info, History<PlayerPose>(poseFlowTimeWindow)});
        pose3dInfoComputerByPlayerIndex_.emplace_back(i);
    }
}

std::optional<cv::Size> PoseDetectionEngine::ChoosePoseInputSize(
    double frameWidthHeightRatio, int scaleLevel) {
    // The shape must fit almost exactly. At level 144, a ratio of 16 / 9 takes 256 x 144, while
    // 1.8 is about 0.022 away from it and finds nothing.
    for (const cv::Size& size : PoseDetectionConfig::GetSizeOptions(scaleLevel))
        if (std::abs(double(size.width) / size.height - frameWidthHeightRatio) < 0.01)
            return size;
    return std::nullopt;
}

void PoseDetectionEngine::Process(const cv::Mat& frame, double frameTime, bool shouldReturnFrameInDetection) {
    // Set even when the frame is passed over, so a detection that is still running follows the
    // latest wish when it finishes.
    returnFrameInDetection_ = shouldReturnFrameInDetection;
    if (!inputSize_ || (task_ && task_->IsRunning()))
        return;
    // Writes into the same buffer each time, which is allowed only because no task is reading it
    // at this point.
    frame.copyTo(*frameForPoseDetection_);
    task_ = DetectPose(frameForPoseDetection_, frameTime);
}

// Takes some tenths of a second.
Task<std::shared_ptr<TarnPoseDetector>> PoseDetectionEngine::LoadDetector() const {
    // Everything the detector needs is copied out of the settings before the switch to the worker,
    // so nothing there reads the engine. The input size must exist, which Process has checked.
    const cv::Size inputSize = *inputSize_;
    const ProcessorType processorType = settings_.poseDetectionConfig->CurrentProcessorType();
    const std::string modelName = settings_.poseDetectionConfig->CurrentPoseModelName();
    const bool enablePerformanceLogs = settings_.enablePerformanceLogs;
    co_await OnWorker();
    co_return std::make_shared<TarnPoseDetector>(inputSize, processorType, modelName, enablePerformanceLogs);
}

Task<void> PoseDetectionEngine::DetectPose(std::shared_ptr<const cv::Mat> frame, double frameTime) {
    if (!poseDetector_)
        poseDetector_ = co_await LoadDetector();

    // On the worker, this engine may end; the detector and the frame are kept as long as they are needed.
    const std::shared_ptr<TarnPoseDetector> detector = poseDetector_;
    co_await OnWorker();
    // Starts on the worker, so neither loading the network nor waiting for a thread counts as
    // running time.
    const double startMs = BasicUtils::NowMs();
    PoseResult result = PoseUtils::PoseDetectionInRoi(*frame, *detector);
    const double seconds = (BasicUtils::NowMs() - startMs) / 1000;
    // The members below belong to the main thread, so the result is only stored after the switch
    // back.
    co_await OnMainThread();
    ProcessPoseResult(std::move(result), frameTime, seconds);
}

void PoseDetectionEngine::ProcessPoseResult(
    PoseResult result, double frameTime, double runningTimeInSeconds) {
    accPoseDetectionTime_.Add(runningTimeInSeconds);
    lastPoseResult_ = std::move(result);
    lastPoseDetection_.frameSize = glm::vec2(frameForPoseDetection_->cols, frameForPoseDetection_->rows);
    // This hands out the engine's own buffer, not a copy. The next accepted frame overwrites it,
    // so a listener that needs the picture for longer has to clone it.
    lastPoseDetection_.frame = returnFrameInDetection_ ? frameForPoseDetection_ : nullptr;
    lastPoseDetection_.runningTimeInSeconds = runningTimeInSeconds;
    // The order matters: tracking fills in the players, the depth computers look them up and write
    // into their poses, and only then do listeners get the detection.
    TrackPosesAndUpdateFlows(frameTime);
    if (settings_.shouldCompute3dInfo)
        for (Pose3dInfoComputer& computer : pose3dInfoComputerByPlayerIndex_)
            computer.ReceiveNewPoseDetection(lastPoseDetection_);
    capturePoseDetection.Raise(lastPoseDetection_);
}

// While somebody isn't seen, the others keep to the part of the picture that is theirs.
void PoseDetectionEngine::NumberFromLeftToRight(
    std::vector<TrackingLink>& links, const std::vector<std::shared_ptr<Pose>>& poses, int frameWidth) const {
    const auto xOf = [&](const TrackingLink& link) { return poses[link.index2]->Chest().x; };
    std::ranges::sort(links, {}, xOf);
    // Each pose may go no further right than leaves a number for those after it. With three
    // players and poses at 720 and 1000 of 1080 pixels, both fall into the last third. The first
    // is held back to number 1, and the second gets 2. The range is only valid while there are no
    // more links than players.
    int firstFree = 0, lastFree = settings_.numOfPlayers - int(links.size());
    for (TrackingLink& link : links) {
        link.index1 = std::clamp(settings_.numOfPlayers * xOf(link) / frameWidth, firstFree, lastFree);
        firstFree = link.index1 + 1;
        ++lastFree;
    }
}

void PoseDetectionEngine::TrackPosesAndUpdateFlows(double frameTime) {
    const cv::Size frameSize = frameForPoseDetection_->size();
    const PlayerTrackingConfig trackingConfig = settings_.trackingConfig.value_or(PlayerTrackingConfig());
    const std::vector<std::shared_ptr<Pose>> poses = SelectValidPoses(lastPoseResult_.poses, frameSize);
    // Compares the poses with what the flows hold from earlier frames, so it has to come before
    // the new poses are added. In a link, index1 is the player and index2 the place in the list of
    // valid poses.
    std::vector<TrackingLink> links = TrackingUtils::GetMatch(playerPoseFlowByPlayerIndex_, poses,
        [&](const PlayerPoseFlow& flow, const std::shared_ptr<Pose>& pose) {
            return PlayerTrackingUtils::MatchPoseToPlayerPoseFlow(flow, *pose, frameSize, trackingConfig);
        });
    // Replaces the player numbers from the matching; what remains of it is the choice of poses.
    if (trackingConfig.goesBySide)
        NumberFromLeftToRight(links, poses, frameSize.width);

    auto& players = lastPoseDetection_.playerPoseByPlayerIndex;
    // Clears all players first, so whoever has no link in this frame counts as not seen instead of
    // keeping an old pose.
    players.assign(settings_.numOfPlayers, std::nullopt);
    for (const TrackingLink& link : links) {
        players[link.index1] = PlayerPose {poses[link.index2], frameTime, link.index1};
        playerPoseFlowByPlayerIndex_[link.index1].poseFlow.Add(*players[link.index1], frameTime);
    }
    // Players who weren't seen get the new time as well; otherwise their old poses would never
    // leave the time window.
    for (PlayerPoseFlow& flow : playerPoseFlowByPlayerIndex_)
        flow.poseFlow.UpdateCurrentFrameTime(frameTime);
}

std::vector<std::shared_ptr<Pose>> PoseDetectionEngine::SelectValidPoses(
    const std::vector<std::shared_ptr<Pose>>& poses, cv::Size frameSize) {
    std::vector<std::shared_ptr<Pose>> valid;
    valid.reserve(poses.size());
    for (const std::shared_ptr<Pose>& pose : poses)
        if (pose->pixelsPerInch >= goodPosePixelPerInchToFrameHeightMinRatio * float(frameSize.height))
            valid.push_back(pose);
    return valid;
}

static void DrawBox(cv::Mat& frame, const std::optional<cv::Rect2d>& box) {
    if (box)
        cv::rectangle(frame, OpenCVUtils::ToRect2i(*box), Colors::orangeColor, 2);
}

static void DrawIndicators(cv::Mat& frame, const Pose& pose, const PoseIndicators& indicators) {
    if (indicators.handBox)
        PoseDrawingUtils::DrawPoseHands(frame, pose, 2);
    if (indicators.shoeBoxes)
        PoseDrawingUtils::DrawPoseShoes(frame, pose, 2);
    if (indicators.headBox)
        PoseDrawingUtils::DrawPoseHead(frame, pose, 2);
    if (indicators.bodyBox)
        PoseDrawingUtils::DrawPoseBody(frame, pose);
    if (indicators.rawBox)
        DrawBox(frame, pose.rawBox);
    if (indicators.estBox)
        DrawBox(frame, pose.estBox);
    if (indicators.extBox)
        DrawBox(frame, pose.extBox);
}

void PoseDetectionEngine::DrawOnDebugFrame(cv::Mat& debugFrame, const PoseIndicators& indicators) const {
    // Grey goes first and covers everything the network found, including poses that were too small
    // or matched nobody. The players' own skeletons are then drawn over it, so what stays grey
    // belongs to no player.
    PoseDrawingUtils::DrawPoses(debugFrame, lastPoseResult_.poses, 2, Colors::grayColor, 1);
    for (int i = 0; i < settings_.numOfPlayers; ++i) {
        const PlayerPose* player = lastPoseDetection_.GetPlayerPose(i);
        if (!player)
            continue;
        const Pose& pose = *player->pose;
        PoseDrawingUtils::DrawPose(debugFrame, pose, 2, std::nullopt, 1);
        DrawIndicators(debugFrame, pose, indicators);
        // Labels count from 1, while the indexes in the code start at 0.
        cv::putText(debugFrame, fmt::format("player {}", i + 1), pose.Chest().ToPoint(),
            cv::FONT_HERSHEY_PLAIN, 1, Colors::GetDebugColor(i));
    }
}

std::vector<std::string> PoseDetectionEngine::DebugLines() const {
    const PlayerPose* player = lastPoseDetection_.GetPlayerPose(0);
    // The sizes are those of the first player, or 0 while that one isn't seen. The model name
    // comes from the configuration as it is now; a detector that is already loaded keeps the model
    // it was made with.
    return {
        "ml_name: " + settings_.poseDetectionConfig->CurrentPoseModelName(),
        fmt::format("pose: {:.0f}ms", accPoseDetectionTime_.Average() * 1000),
        fmt::format("ppi: {:.2f}", player ? player->pose->pixelsPerInch : 0),
        fmt::format("ppic: {:.2f}", player ? player->pose->pixelsPerInchForCore : 0),
    };
}
