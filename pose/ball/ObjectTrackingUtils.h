#pragma once

#include "pose/ball/ObjectFlow.h"
#include "pose/tracking/TrackingUtils.h"

#include <map>

using ObjectFlows = std::map<int, std::shared_ptr<ObjectFlow>>; // by their ids

// Tells which of the objects that were just found is which of those that are followed.
namespace ObjectTrackingUtils {

inline constexpr double kTimeInSecondsToSearchForNearestPreviousItemToGetMovementInformation = 0.35;
inline constexpr double kTimeInSecondsForKeepInactiveDribbleFlow = 0.5;
inline constexpr double kFlowBSizeRejectionFactor = 1.5;
inline constexpr double kMovingDribbleFlowMoveRateThres = 0.3; // from here on, an object moves

// New objects get the next ids. Those that weren't seen for a while go.
void UpdateObjectFlow(ObjectFlows& flowById, const ObjectDetectionResult& newDetectionResult,
    int& totalNumDribbleFlowsCreated, double frameTime);

MatchResult MatchFlowAndNewDetection(
    const ObjectFlow& flow, const ObjectDetection& newDetection, double frameTime);

// How far it rose between the two, in its own widths; 0 if that took too long.
double ComputeYChangeRatio(const ObjectFlowItem& curItem, const ObjectFlowItem& prevItem);

void AddNewItemIntoFlow(const ObjectDetection& detection, ObjectFlow& flow, double frameTime);

} // namespace ObjectTrackingUtils
