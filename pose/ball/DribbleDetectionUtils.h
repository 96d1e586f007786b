#pragma once

#include "pose/ball/Dribble.h"

// What can be told from the way of a ball and the players near it.
namespace DribbleDetectionUtils {

inline constexpr double kBallYChangeThresholdRatio = 0.05; // less is no movement
inline constexpr double kGoingUpStateTimeLimit = 0.5;      // seconds
inline constexpr double kDroppingTimeLimit = 0.5;          // seconds
inline constexpr double kLeftRightProbThreshold = 0.7;
inline constexpr double kBallMoveRatioSpeedIsCrossoverMinRequirement = 2.5;

using Items = std::vector<ObjectFlowItem>; // the newest first

// A dribble that has just begun, or the incomplete one when it is done. Until then, that gets the new
// sightings. Candidates use up ids, too.
std::optional<Dribble> TryToGetDribbleFromBallFlow(const ObjectFlow& flow, Dribble* incompleteDribble,
    double curFrameTime, int& nextDribbleId, bool reverseLeftRight, bool shouldIgnoreKneeHeight);

int RatioToDirection(double yChangeRatio); // 1 rises, -1 falls, 0 is still

double ComputeEstKneeY(const Items& items); // 0 if no knee was seen
bool ComputeDribbleValid(const Items& items, double estKneeY, bool shouldIgnoreKneeHeight);

double ComputeAverageBallSize(const Items& items);
double ComputeBallRatioSpeed(const Items& items, double avgBallSize);

// While it fell and while it rose; -1 if no arm was seen.
std::pair<double, double> ComputeLeftProbs(const Items& items, double avgBallSize, double startGoingUpTime);
DribbleType ComputeDribbleType(double leftDroppingProb, double leftGoingUpProb, double ballMoveRatioSpeed);

} // namespace DribbleDetectionUtils
