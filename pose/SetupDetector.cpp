/*
 * Judges from each pose detection how well the player stands in the frame. A detection first sets
 * the momentary state of every issue, which then enters that issue's history; the history decides
 * whether the issue is raised or cleared. The first raised issue in order of priority goes out
 * through captureDetection. The list of issues must be filled before detections arrive, since
 * judging only updates entries that exist. The debug drawing reads what the latest detection left
 * behind.
 */
#include "pose/SetupDetector.h"

#include "engine/core/Time.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/drawing/Colors.h"

#include <opencv2/imgproc.hpp>

#include <map>

// The order decides which of several raised issues is reported: a player both too close and too
// low is told Too Close. None has no entry, as it stands for no raised issue.
static constexpr std::array issueTypesSortedByDisplayPriority {SetupIssueType::TooClose,
    SetupIssueType::TooFar, SetupIssueType::ChestTooHigh, SetupIssueType::ChestTooLow,
    SetupIssueType::ChestTooLeft, SetupIssueType::ChestTooRight, SetupIssueType::NoPose};

static std::string TextOf(SetupIssueType type) {
    switch (type) {
    case SetupIssueType::None:
        return "None";
    case SetupIssueType::NoPose:
        return "No Pose";
    case SetupIssueType::ChestTooHigh:
        return "Too High";
    case SetupIssueType::ChestTooLow:
        return "Too Low";
    case SetupIssueType::ChestTooLeft:
        return "Too Left";
    case SetupIssueType::ChestTooRight:
        return "Too Right";
    case SetupIssueType::TooFar:
        return "Too Far";
    case SetupIssueType::TooClose:
        return "Too Close";
    }
    throw std::out_of_range("type");
}

void SetupDetector::OnCreated() {
    for (const SetupIssueType type : issueTypesSortedByDisplayPriority)
        issues_.push_back({.type = type, .infoHistory = History<SetupIssueInfo>(issueEvaluationTimeWindow)});
}

void SetupDetector::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void SetupDetector::HandlePoseDetection(const PoseDetection& detection) {
    ProcessDetection(detection);
    for (Issue& issue : issues_)
        AnalyzeHistory(issue);

    // Several issues can be raised at once; the list keeps the display order, so the first match
    // is the most important.
    const auto raised =
        std::find_if(issues_.begin(), issues_.end(), [](const Issue& issue) { return issue.isActivated; });
    currentIssue_ = raised == issues_.end() ? SetupIssueType::None : raised->type;
    captureDetection.Raise({hasEnoughData_, currentIssue_});
}

void SetupDetector::ProcessDetection(const PoseDetection& detection) {
    const double now = Now().physicsSeconds();
    // A negative start time means that no detection has come yet. The clock starts with the first
    // detection, even one without a player.
    if (startDetectionTime_ < 0)
        startDetectionTime_ = now;
    hasEnoughData_ = now - startDetectionTime_ > issueEvaluationTimeWindow;

    // Issues that aren't judged in this frame must count as absent. Without a player only NoPose
    // is judged, so a raised TooClose can clear after the player has left.
    for (Issue& issue : issues_)
        issue.info = {};
    if (const PlayerPose* player = detection.GetPlayerPose(playerIndex)) {
        ppi_ = player->pose->pixelsPerInch;
        JudgeDistance(detection.frameSize.y);
        JudgeChest(player->pose->Chest(), detection.frameSize);
    } else {
        // An excess of 1 with no margin meets both conditions.
        Judge(SetupIssueType::NoPose, 1, 0);
    }
    for (Issue& issue : issues_) {
        issue.infoHistory.Add(issue.info, now);
        issue.infoHistory.UpdateCurrentFrameTime(now);
    }
}

void SetupDetector::JudgeDistance(float frameHeight) {
    const double frameHeightInches = frameHeight / ppi_;
    // A frame 720 pixels high at 12 pixels per inch shows 60 inches, which gives (60 - 40) / (90 -
    // 40) = 0.4, well between the limits. At 8 pixels per inch it shows 90 inches and the ratio is
    // 1, where TooFar meets the loose condition but not the strict one.
    const double distanceRatio =
        (frameHeightInches - frameHeightMinInches) / (frameHeightMaxInches - frameHeightMinInches);
    Judge(SetupIssueType::TooClose, -distanceRatio, distanceRatioStrictLooseHalfMarginForDistanceIssue);
    Judge(SetupIssueType::TooFar, distanceRatio - 1, distanceRatioStrictLooseHalfMarginForDistanceIssue);
}

void SetupDetector::JudgeChest(const PoseNode& chest, glm::vec2 frameSize) {
    const double left = ppi_ * chestToLeftMinInches;
    const double top = ppi_ * chestToTopMinInches;
    const double right = frameSize.x - ppi_ * chestToRightMinInches;
    const double bottom = frameSize.y - ppi_ * chestToBottomMinInches;
    // A player very near the camera can make the limits meet or cross: a height of 720 at 24
    // pixels per inch puts top and bottom both at 288. The rectangle is then left empty, because
    // cv::Rect would sort crossed corners into a valid-looking area. The chest is still judged by
    // the limits themselves.
    safeAreaRect_ = right > left && top < bottom
        ? cv::Rect(cv::Point(int(left), int(top)), cv::Point(int(right), int(bottom)))
        : cv::Rect();

    const double halfMargin = ppi_ * chestStrictLooseHalfMarginInches;
    Judge(SetupIssueType::ChestTooHigh, top - chest.y, halfMargin);
    Judge(SetupIssueType::ChestTooLow, chest.y - bottom, halfMargin);
    Judge(SetupIssueType::ChestTooLeft, left - chest.x, halfMargin);
    Judge(SetupIssueType::ChestTooRight, chest.x - right, halfMargin);
}

// The excess says how far beyond the limit something is.
void SetupDetector::Judge(SetupIssueType type, double excess, double halfMargin) {
    // With a half margin of 20 pixels, an excess of 25 meets both conditions, 10 only the loose
    // one and -25 neither.
    for (Issue& issue : issues_)
        if (issue.type == type)
            issue.info = {excess > halfMargin, excess > -halfMargin};
}

// Adds up the time for which the issue was there (or gone, if it is raised).
void SetupDetector::AnalyzeHistory(Issue& issue) const {
    const auto& history = issue.infoHistory.ItemsFromNewToOld();
    float seconds = 0;
    // Items run from new to old, and each span between two frames is credited to the older one. A
    // single item therefore adds no time.
    for (std::size_t i = 1; i < history.size(); ++i) {
        const SetupIssueInfo& older = history[i].item;
        // A frame that meets only the loose condition counts neither towards raising nor towards
        // clearing, so the verdict stays.
        if (issue.isActivated ? !older.hasIssueUnderLooseCondition : older.hasIssueUnderStrictCondition)
            seconds += float(history[i - 1].frameTime - history[i].frameTime);
    }
    // With a window of 1 second and a ratio of 0.7, 0.8 seconds of strict issue raise it. Clearing
    // then needs more than 0.7 seconds without even the loose condition.
    if (seconds > issueEvaluationTimeWindow * issueChangeStateRatio)
        issue.isActivated = !issue.isActivated;
}

void SetupDetector::DrawOnDebugFrame(cv::Mat& frame) {
    // The scale is 0 until a player has been seen. Later it keeps its last value, so the safe area
    // stays drawn when the player is gone.
    if (ppi_ == 0)
        return;
    const auto write = [&](const std::string& text, cv::Point place, const cv::Scalar& color) {
        cv::putText(frame, text, place, cv::FONT_HERSHEY_PLAIN, 1, color);
    };
    cv::rectangle(frame, safeAreaRect_, Colors::green2Color);
    write(hasEnoughData_ ? TextOf(currentIssue_) : "Getting Data", {frame.cols - 80, frame.rows - 20},
        Colors::green2Color);

    const cv::Point center = OpenCVUtils::Center(safeAreaRect_);
    const std::map<SetupIssueType, cv::Point> placesAroundSafeArea {
        {SetupIssueType::ChestTooHigh, {center.x, safeAreaRect_.y}},
        {SetupIssueType::ChestTooLow, {center.x, safeAreaRect_.br().y}},
        {SetupIssueType::ChestTooLeft, {safeAreaRect_.x, center.y}},
        {SetupIssueType::ChestTooRight, {safeAreaRect_.br().x, center.y}},
    };
    // Shows the latest frame, not the history, so these texts can differ from the verdict in the
    // corner.
    for (const Issue& issue : issues_) {
        if (!issue.info.hasIssueUnderLooseCondition)
            continue;
        const cv::Scalar& color =
            issue.info.hasIssueUnderStrictCondition ? Colors::redColor : Colors::yellowColor;
        const auto place = placesAroundSafeArea.find(issue.type);
        // Distance and missing pose have no side of the area and share one corner. With the
        // default margin they don't overlap: the two distance excesses add up to -1, and NoPose is
        // judged only without a player.
        if (place == placesAroundSafeArea.end())
            write(TextOf(issue.type), {10, frame.rows - 20}, color);
        else if (!safeAreaRect_.empty())
            write(TextOf(issue.type), place->second, color);
    }
}
