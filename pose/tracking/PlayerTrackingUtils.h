#pragma once

#include "pose/body/PlayerPose.h"
#include "pose/common/History.h"
#include "pose/tracking/PlayerTrackingConfig.h"
#include "pose/tracking/TrackingUtils.h"

// Tells the players from each other and from bystanders: by where somebody stands, how large they are, and
// how well that continues what the player did.

// Where a player's chest is expected, as shares of the frame.
struct PlayerInfo {
    double normalizedXPosition = 0.5;
    double normalizedYPosition = 0.5;
};

struct PlayerPoseFlow {
    PlayerInfo playerInfo;
    History<PlayerPose> poseFlow;
};

namespace PlayerTrackingUtils {

inline constexpr double kNormalizedXSigmaForXScore = 0.2;
inline constexpr double kNormalizedYSigmaForYScore = 0.4;
inline constexpr double kRefInchesOfFullPerson = 67; // these fill the height of the frame
inline constexpr double kRefInchesOfHalfPerson = 36;
inline constexpr double kPoseScaleSigmaForScaleScore = 0.2;

struct PositionScore {
    double horizontal = 0;
    double vertical = 0;
};

PositionScore CalculatePositionScore(const PlayerInfo& playerInfo, const Pose& pose, cv::Size frameSize);
double CalculateScaleScore(const Pose& pose, cv::Size frameSize, double refInches);
double CalculatePoseScalePositionSimilarityScore(const Pose& pose1, const Pose& pose2, cv::Size frameSize,
    double sigmaX, double sigmaY, double poseScaleSigma);
double MatchScoreBetweenPoseAndPlayerInfo(
    const PlayerInfo& playerInfo, const Pose& pose, cv::Size frameSize, PlayerTrackingStrategy strategy);
MatchResult MatchPoseToPlayerPoseFlow(const PlayerPoseFlow& flow, const Pose& pose, cv::Size frameSize,
    const PlayerTrackingConfig& trackingConfig);

} // namespace PlayerTrackingUtils
