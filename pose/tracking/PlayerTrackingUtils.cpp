/*
 * Scores how well a pose fits a player. The strategy rates the chest's place, the body's size or
 * both, and MatchPoseToPlayerPoseFlow adds how closely the pose continues the player's newest one.
 * Places are compared as shares of the frame, sizes in pixels per inch. The scores serve to rank
 * poses against each other, as no pose is rejected here.
 */
#include "pose/tracking/PlayerTrackingUtils.h"

#include "pose/common/BasicUtils.h"

using BasicUtils::Gaussian;

namespace PlayerTrackingUtils {

static constexpr double similaritySigma = 0.1;

PositionScore CalculatePositionScore(const PlayerInfo& playerInfo, const Pose& pose, cv::Size frameSize) {
    const double x = double(pose.Chest().x) / frameSize.width;
    const double y = double(pose.Chest().y) / frameSize.height;
    return {Gaussian(std::abs(x - playerInfo.normalizedXPosition), kNormalizedXSigmaForXScore),
        Gaussian(std::abs(y - playerInfo.normalizedYPosition), kNormalizedYSigmaForYScore)};
}

double CalculateScaleScore(const Pose& pose, cv::Size frameSize, double refInches) {
    // A pose without a measured scale can't be rated by size.
    if (pose.pixelsPerInch <= 0)
        return 0;
    // The scale at which refInches fill the frame's height: 144 pixels and 36 inches give 4 pixels
    // per inch.
    const double idealPixelsPerInch = frameSize.height / refInches;
    // Only being too small costs points. At 1 pixel per inch instead of 4 the difference is 0.75,
    // while 4 and 8 both have a difference of 0.
    return Gaussian(1 - std::min(1.0, pose.pixelsPerInch / idealPixelsPerInch), kPoseScaleSigmaForScaleScore);
}

double CalculatePoseScalePositionSimilarityScore(const Pose& pose1, const Pose& pose2, cv::Size frameSize,
    double sigmaX, double sigmaY, double poseScaleSigma) {
    const cv::Point2d way = pose1.Chest().ToPoint() - pose2.Chest().ToPoint();
    // With a sigma of 0.1 and a frame 256 pixels wide, the bell is 25.6 pixels wide.
    const double xScore = Gaussian(std::abs(way.x), frameSize.width * sigmaX);
    const double yScore = Gaussian(std::abs(way.y), frameSize.width * sigmaY);

    const auto [smaller, larger] = std::minmax(pose1.pixelsPerInch, pose2.pixelsPerInch);
    // The ratio makes the order of the poses irrelevant: 2 and 4 differ by 0.5 either way. The
    // check also keeps a scale of 0 out of the division.
    const double scaleScore = smaller > 0 ? Gaussian(1 - smaller / larger, poseScaleSigma) : 0;
    return (xScore + yScore + scaleScore) / 3;
}

double MatchScoreBetweenPoseAndPlayerInfo(
    const PlayerInfo& playerInfo, const Pose& pose, cv::Size frameSize, PlayerTrackingStrategy strategy) {
    const auto scoreWithPosition = [&](double refInches) {
        const PositionScore position = CalculatePositionScore(playerInfo, pose, frameSize);
        // The mean gives place two thirds of the weight and size one third.
        return (position.horizontal + position.vertical + CalculateScaleScore(pose, frameSize, refInches))
            / 3;
    };
    switch (strategy) {
    case PlayerTrackingStrategy::PositionAndIdealFullBodyScale:
        return scoreWithPosition(kRefInchesOfFullPerson);
    case PlayerTrackingStrategy::PositionAndIdealHalfBodyScale:
        return scoreWithPosition(kRefInchesOfHalfPerson);
    case PlayerTrackingStrategy::AlwaysLargest:
        // Grows with the body's size, from 0 for a pose without a scale. The place doesn't count.
        return 1 - Gaussian(pose.pixelsPerInch, frameSize.height / kRefInchesOfFullPerson);
    case PlayerTrackingStrategy::IdealHalfBodyScale:
        return CalculateScaleScore(pose, frameSize, kRefInchesOfHalfPerson);
    case PlayerTrackingStrategy::IdealFullBodyScale:
        return CalculateScaleScore(pose, frameSize, kRefInchesOfFullPerson);
    }
    // Reached only by a value outside the enum.
    throw std::out_of_range("strategy");
}

MatchResult MatchPoseToPlayerPoseFlow(const PlayerPoseFlow& flow, const Pose& pose, cv::Size frameSize,
    const PlayerTrackingConfig& trackingConfig) {
    double score =
        MatchScoreBetweenPoseAndPlayerInfo(flow.playerInfo, pose, frameSize, trackingConfig.strategy);
    // The newest pose comes first and must not be null. A player without earlier poses gets the
    // strategy's score alone.
    if (const auto& earlier = flow.poseFlow.ItemsFromNewToOld(); !earlier.empty())
        score += trackingConfig.consistencyRateForPositionAndScale
            * CalculatePoseScalePositionSimilarityScore(*earlier.front().item.pose, pose, frameSize,
                similaritySigma, similaritySigma, similaritySigma);
    // Always a match, so even a poor pose can be linked if no better one competes.
    return {true, score};
}

} // namespace PlayerTrackingUtils
