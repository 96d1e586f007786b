/*
 * Assigns the detections of each frame to the flows of earlier frames. UpdateObjectFlow has them
 * paired by the score of MatchFlowAndNewDetection, starts a flow for each detection left over,
 * adds the items and last removes flows not seen for too long. A new flow gets its first item at
 * once, which matching and removal rely on when they read the latest one.
 */
#include "pose/ball/ObjectTrackingUtils.h"

#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"

namespace ObjectTrackingUtils {

double ComputeYChangeRatio(const ObjectFlowItem& curItem, const ObjectFlowItem& prevItem) {
    if (prevItem.frameTime
        < curItem.frameTime - kTimeInSecondsToSearchForNearestPreviousItemToGetMovementInformation)
        return 0;
    const double down =
        OpenCVUtils::Center(curItem.detection.rect).y - OpenCVUtils::Center(prevItem.detection.rect).y;
    // Rows grow downwards, so the sign is turned: from row 50 to row 48 at width 20 gives 0.1.
    return -down / (curItem.detection.rect.width + 1e-9);
}

void AddNewItemIntoFlow(const ObjectDetection& detection, ObjectFlow& flow, double frameTime) {
    ObjectFlowItem item {.frameTime = frameTime, .detection = detection};
    // Has to come before AddItem, after which the latest item would be this one.
    if (const ObjectFlowItem* latest = flow.LatestItem())
        item.yChangeRatio = ComputeYChangeRatio(item, *latest);
    flow.AddItem(std::move(item));
}

MatchResult MatchFlowAndNewDetection(
    const ObjectFlow& flow, const ObjectDetection& newDetection, double frameTime) {
    // The braces make minmax return copies; given two arguments, it would return references, one
    // of them to the temporary from AvgWidth.
    const auto [small, big] = std::minmax({flow.AvgWidth(), newDetection.rect.width});
    const double sizeRatio = big / (small + 1e-9);
    if (sizeRatio > kFlowBSizeRejectionFactor)
        return {};
    const ObjectFlowItem& latest = *flow.LatestItem();
    const cv::Point2d way =
        OpenCVUtils::Center(latest.detection.rect) - OpenCVUtils::Center(newDetection.rect);
    const double sizeScore = BasicUtils::Gaussian(sizeRatio - 1, 0.3);
    const double meanSize = (big + small) / 2;

    // What bounces may be anywhere above or below; what lies still is still there.
    if (flow.RecentAvgMoveRate() > kMovingDribbleFlowMoveRateThres)
        return {true,
            BasicUtils::Gaussian(std::abs(frameTime - latest.frameTime), 0.15) * sizeScore
                * BasicUtils::Gaussian(std::abs(way.x), 2 * meanSize)};
    // Here the height counts too, and the spread is 5 pixels for a size of 20, against 40 sideways
    // for a moving ball.
    return {true, 2 * sizeScore * BasicUtils::Gaussian(OpenCVUtils::Norm(way), 0.25 * meanSize)};
}

void UpdateObjectFlow(ObjectFlows& flowById, const ObjectDetectionResult& newDetectionResult,
    int& totalNumDribbleFlowsCreated, double frameTime) {
    std::vector<std::shared_ptr<ObjectFlow>> flows;
    for (const auto& [id, flow] : flowById)
        flows.push_back(flow);
    const std::vector<TrackingLink> links = TrackingUtils::GetMatch(flows, newDetectionResult,
        [&](const std::shared_ptr<ObjectFlow>& flow, const ObjectDetection& detection) {
            return MatchFlowAndNewDetection(*flow, detection, frameTime);
        });

    std::vector<std::shared_ptr<ObjectFlow>> flowByDetection(newDetectionResult.size());
    for (const TrackingLink& link : links)
        flowByDetection[link.index2] = flows[link.index1];
    for (std::size_t i = 0; i < newDetectionResult.size(); ++i) {
        std::shared_ptr<ObjectFlow>& flow = flowByDetection[i];
        if (!flow) {
            // The counter only grows here, so an id is not used again after its flow is gone.
            flow = std::make_shared<ObjectFlow>(totalNumDribbleFlowsCreated++);
            flowById[flow->flowId] = flow;
        }
        AddNewItemIntoFlow(newDetectionResult[i], *flow, frameTime);
    }
    std::erase_if(flowById, [&](const auto& entry) {
        return entry.second->LatestItem()->frameTime < frameTime - kTimeInSecondsForKeepInactiveDribbleFlow;
    });
}

} // namespace ObjectTrackingUtils
