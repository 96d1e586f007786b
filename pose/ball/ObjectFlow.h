#pragma once

#include "pose/ball/ObjectDetection.h"
#include "pose/body/PlayerPose.h"

#include <deque>

class PoseDetection;

// An object, seen once.
struct ObjectFlowItem {
    double frameTime = 0; // seconds since the start
    ObjectDetection detection;
    double yChangeRatio = 0;              // how far it rose since it was last seen, in its own widths
    std::optional<PlayerPose> playerPose; // of the player whose body was nearest
};

// One object, as it was seen in the last few seconds.
class ObjectFlow {
public:
    static constexpr double kFlowMoveRateComputationTimeWindow = 2;         // seconds
    static constexpr double kMaxDurationItemHistoryToCache = 4;             // seconds
    static constexpr std::size_t kSizeMaxSamplingNumberForFlowMatching = 4; // items

    explicit ObjectFlow(int id) : flowId(id) {}

    const int flowId;

    void AddItem(ObjectFlowItem item);

    int ItemCount() const { return int(items_.size()); }
    const std::deque<ObjectFlowItem>& GetItemHistory() const { return items_; } // the newest first
    const ObjectFlowItem* LatestItem() const { return items_.empty() ? nullptr : &items_.front(); }
    const ObjectFlowItem* EarliestItem() const { return items_.empty() ? nullptr : &items_.back(); }
    std::vector<ObjectFlowItem> LatestItems(int maxCount) const; // the newest first

    double AvgWidth() const;          // lately
    double RecentAvgMoveRate() const; // how far it gets from the middle of its way, in its own widths

    // Only if it was seen in the current frame.
    void AttachPlayerInfoIfPossible(double curFrameTime, const PoseDetection& poseDetection);

private:
    std::deque<ObjectFlowItem> items_;
};
