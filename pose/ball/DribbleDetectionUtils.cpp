/*
 * Recognises a dribble from a ball's sightings, newest first. StartDribble looks for the moment
 * the ball turns upwards and gathers the fall before it; ContinueDribble adds the rise until the
 * ball falls again or time is up, and then has the dribble summarised. The Compute functions keep
 * no state and supply the measurements for both steps.
 */
#include "pose/ball/DribbleDetectionUtils.h"

#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"

namespace DribbleDetectionUtils {

int RatioToDirection(double yChangeRatio) {
    // Changes below 0.05 either way are taken as jitter: 0.04 gives 0, while 0.05 gives 1 and -0.2
    // gives -1.
    if (std::abs(yChangeRatio) < kBallYChangeThresholdRatio)
        return 0;
    return yChangeRatio > 0 ? 1 : -1;
}

// Walks back over the fall to where the ball came up the last time.
static bool CollectFall(Dribble& dribble, const std::deque<ObjectFlowItem>& history, double curFrameTime) {
    bool hasFallen = false;
    // Starts at 1 because the caller has already stored the newest sighting. With directions 1, 0,
    // -1, -1, 1 from the newest on, all five end up in the items and the walk stops at the last.
    // If the ball was already rising at index 1, it stops there without a fall, so a dribble can
    // begin only at the first rising sighting.
    for (std::size_t i = 1; i < history.size(); ++i) {
        const ObjectFlowItem& item = history[i];
        if (std::abs(item.frameTime - curFrameTime) > kDroppingTimeLimit)
            break;
        dribble.items.push_back(item);
        const int direction = RatioToDirection(item.yChangeRatio);
        hasFallen |= direction < 0;
        if (direction > 0) {
            // If the history ends here, the rising sighting itself has to serve.
            dribble.prevItem = i + 1 < history.size() ? history[i + 1] : item;
            break;
        }
    }
    return hasFallen;
}

// If the ball has just bounced.
static std::optional<Dribble> StartDribble(
    const ObjectFlow& flow, double curFrameTime, int& nextDribbleId, bool shouldIgnoreKneeHeight) {
    const std::deque<ObjectFlowItem>& history = flow.GetItemHistory();
    // Reads the first sighting unchecked; the caller has ruled out an empty flow.
    if (RatioToDirection(history[0].yChangeRatio) <= 0)
        return std::nullopt;
    Dribble dribble;
    dribble.id = nextDribbleId++;
    // The sighting before the first rising one is the closest to the bounce.
    dribble.startGoingUpTime = history.size() >= 3 ? history[1].frameTime : curFrameTime;
    dribble.items = {history[0]};
    if (!CollectFall(dribble, history, curFrameTime))
        return std::nullopt;
    // Needs the complete fall, as do the check below and the vote on the player, so the items must
    // be collected first.
    dribble.estKneeY = ComputeEstKneeY(dribble.items);
    if (!ComputeDribbleValid(dribble.items, dribble.estKneeY, shouldIgnoreKneeHeight))
        return std::nullopt;
    dribble.flowId = flow.flowId;
    dribble.flowMoveRate = flow.RecentAvgMoveRate();
    dribble.ComputeInfoInDroppingPhase();
    return dribble;
}

// Whether the ball has stopped rising.
static bool ContinueDribble(
    Dribble& dribble, const ObjectFlow& flow, double curFrameTime, bool reverseLeftRight) {
    const ObjectFlowItem& latest = *flow.LatestItem();
    const bool isFalling = RatioToDirection(latest.yChangeRatio) < 0;
    // Standing still doesn't end the rise, only falling or time does. After a bounce at 10.0, a
    // rising ball at 10.5 still belongs to it, one at 10.6 doesn't.
    if (!isFalling && std::abs(curFrameTime - dribble.startGoingUpTime) <= kGoingUpStateTimeLimit) {
        // The ball may not have been seen in this frame; then the latest sighting is already
        // stored and must not be added twice. Inserting in front keeps the newest first.
        if (latest.frameTime > dribble.items.front().frameTime)
            dribble.items.insert(dribble.items.begin(), latest);
        return false;
    }
    dribble.state = DribbleDetectionState::Done;
    dribble.flowMoveRate = flow.RecentAvgMoveRate();
    // The sighting that ends the dribble is kept apart, so it doesn't count in the size, speed or
    // probabilities that Summarize takes from the items.
    dribble.nextItem = latest;
    dribble.Summarize(reverseLeftRight);
    return true;
}

std::optional<Dribble> TryToGetDribbleFromBallFlow(const ObjectFlow& flow, Dribble* incompleteDribble,
    double curFrameTime, int& nextDribbleId, bool reverseLeftRight, bool shouldIgnoreKneeHeight) {
    if (flow.ItemCount() == 0)
        return std::nullopt;
    if (!incompleteDribble)
        return StartDribble(flow, curFrameTime, nextDribbleId, shouldIgnoreKneeHeight);
    const bool isDone = ContinueDribble(*incompleteDribble, flow, curFrameTime, reverseLeftRight);
    // Moves the content out of the caller's dribble, which must not be used afterwards.
    return isDone ? std::optional(std::move(*incompleteDribble)) : std::nullopt;
}

double ComputeEstKneeY(const Items& items) {
    std::vector<double> rows;
    // Each detected knee in each sighting weighs the same: knees at rows 300 and 320 give 310.
    for (const ObjectFlowItem& item : items)
        if (item.playerPose)
            for (const PoseNode* knee : item.playerPose->pose->KneeList())
                if (knee->isDetected)
                    rows.push_back(knee->y);
    return BasicUtils::Average(rows);
}

bool ComputeDribbleValid(const Items& items, double estKneeY, bool shouldIgnoreKneeHeight) {
    // Rows grow downwards, so a ball is low enough when its bottom edge reaches the knee row or
    // passes it; one sighting is enough. With no knee seen the limit is 0, which any box reaching
    // into the frame meets.
    return shouldIgnoreKneeHeight || std::any_of(items.begin(), items.end(), [&](const ObjectFlowItem& item) {
        return item.detection.rect.br().y >= estKneeY;
    });
}

double ComputeAverageBallSize(const Items& items) {
    std::vector<double> heights;
    for (const ObjectFlowItem& item : items)
        heights.push_back(item.detection.rect.height);
    return BasicUtils::Average(heights);
}

double ComputeBallRatioSpeed(const Items& items, double avgBallSize) {
    if (items.empty())
        return 0;
    const ObjectFlowItem& newest = items.front();
    const ObjectFlowItem& oldest = items.back();
    const double way =
        OpenCVUtils::Center(newest.detection.rect).x - OpenCVUtils::Center(oldest.detection.rect).x;
    // The tiny terms prevent a division by zero, as with a single sighting, which gives 0. A ball
    // of 20 pixels that moves 60 in half a second has a speed of 6.
    return way / (avgBallSize + 1e-9) / (newest.frameTime - oldest.frameTime + 1e-9);
}

std::pair<double, double> ComputeLeftProbs(const Items& items, double avgBallSize, double startGoingUpTime) {
    struct Nearness {
        double left = 0;
        double right = 0;
        // Sums of 1.5 for the left and 0.5 for the right give 0.75. Without usable arms, or with
        // both far from the ball, the sum is practically 0 and the answer is -1.
        double LeftProb() const { return left + right > 1e-9 ? left / (left + right) : -1; }
    };
    Nearness dropping, goingUp;
    for (const ObjectFlowItem& item : items) {
        if (!item.playerPose)
            continue;
        const Pose& pose = *item.playerPose->pose;
        // Wrists are preferred; elbows stand in when a wrist is missing. Both sides must be
        // detected, or the one that is seen would win by default. The break keeps a sighting from
        // counting twice.
        for (const auto& [left, right] : {pose.WristList(), pose.ElbowList()}) {
            if (!left->isDetected || !right->isDetected)
                continue;
            const cv::Point2d ball = OpenCVUtils::Center(item.detection.rect);
            // The sighting at the bounce itself counts as rising; the margin allows for rounding.
            Nearness& phase = item.frameTime >= startGoingUpTime - 1e-9 ? goingUp : dropping;
            phase.left += BasicUtils::Gaussian(OpenCVUtils::Norm(left->ToPoint() - ball), avgBallSize);
            phase.right += BasicUtils::Gaussian(OpenCVUtils::Norm(right->ToPoint() - ball), avgBallSize);
            break;
        }
    }
    return {dropping.LeftProb(), goingUp.LeftProb()};
}

DribbleType ComputeDribbleType(double leftDroppingProb, double leftGoingUpProb, double ballMoveRatioSpeed) {
    const bool areArmsKnown = leftDroppingProb > 1e-9 && leftGoingUpProb > 1e-9;
    const auto isLeft = [](double probability) { return probability >= kLeftRightProbThreshold; };
    const auto isRight = [](double probability) { return probability <= 1 - kLeftRightProbThreshold; };
    // Both phases have to be clear, at least 0.7 or at most 0.3: 0.8 and then 0.25 is a crossover
    // from left to right. Anything in between goes on to the speed.
    if (areArmsKnown) {
        if (isLeft(leftDroppingProb) && isLeft(leftGoingUpProb))
            return DribbleType::Left;
        if (isLeft(leftDroppingProb) && isRight(leftGoingUpProb))
            return DribbleType::LeftToRightCrossover;
        if (isRight(leftDroppingProb) && isLeft(leftGoingUpProb))
            return DribbleType::RightToLeftCrossover;
        if (isRight(leftDroppingProb) && isRight(leftGoingUpProb))
            return DribbleType::Right;
    }
    // Also reached without known arms, so a fast sideways ball can still be called a crossover.
    if (std::abs(ballMoveRatioSpeed) > kBallMoveRatioSpeedIsCrossoverMinRequirement)
        return ballMoveRatioSpeed < 0 ? DribbleType::LeftToRightCrossover : DribbleType::RightToLeftCrossover;
    if (!areArmsKnown)
        return DribbleType::Unknown;
    // For a slow ball with unclear arms, the average decides: 0.6 and 0.5 add up to 1.1, which is
    // Left.
    return leftDroppingProb + leftGoingUpProb > 1 ? DribbleType::Left : DribbleType::Right;
}

} // namespace DribbleDetectionUtils
