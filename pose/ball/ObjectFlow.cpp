/*
 * Keeps the sightings of one object, newest first, and measures its size and movement over the
 * latest of them. AddItem fills the deque and drops what is too old; the other methods rely on its
 * order to take recent items from the front. A player is attached to the newest item afterwards.
 */
#include "pose/ball/ObjectFlow.h"

#include "pose/body/PoseDetection.h"
#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"

void ObjectFlow::AddItem(ObjectFlowItem item) {
    items_.push_front(std::move(item));
    // Stops at the new item at the latest, so the deque is not empty afterwards.
    while (items_.back().frameTime < items_.front().frameTime - kMaxDurationItemHistoryToCache)
        items_.pop_back();
}

std::vector<ObjectFlowItem> ObjectFlow::LatestItems(int maxCount) const {
    // A negative count gives no items, and one that is too large gives all.
    return {items_.begin(), items_.begin() + std::clamp(maxCount, 0, ItemCount())};
}

double ObjectFlow::AvgWidth() const {
    std::vector<double> widths;
    for (std::size_t i = 0; i < std::min(items_.size(), kSizeMaxSamplingNumberForFlowMatching); ++i)
        widths.push_back(items_[i].detection.rect.width);
    return BasicUtils::Average(widths);
}

// A ball 20 wide that alternates between rows 60 and 120 is 30 from the middle each time, which
// gives 1.5.
double ObjectFlow::RecentAvgMoveRate() const {
    if (items_.size() < 2)
        return 0;
    const double earliest = items_.front().frameTime - kFlowMoveRateComputationTimeWindow;
    std::vector<double> widths;
    std::vector<cv::Point2d> centers;
    cv::Point2d sum;
    for (const ObjectFlowItem& item : items_) {
        if (item.frameTime < earliest)
            break;
        widths.push_back(item.detection.rect.width);
        centers.push_back(OpenCVUtils::Center(item.detection.rect));
        sum += centers.back();
    }

    const cv::Point2d middle = sum / (double(centers.size()) + 1e-9);
    std::vector<double> distances;
    for (const cv::Point2d& center : centers)
        distances.push_back(OpenCVUtils::Norm(center - middle));
    return BasicUtils::Average(distances) / BasicUtils::Average(widths);
}

void ObjectFlow::AttachPlayerInfoIfPossible(double curFrameTime, const PoseDetection& poseDetection) {
    if (items_.empty() || items_.front().frameTime != curFrameTime)
        return;
    const cv::Point2d center = OpenCVUtils::Center(items_.front().detection.rect);
    double smallest = std::numeric_limits<double>::infinity();
    for (const std::optional<PlayerPose>& player : poseDetection.playerPoseByPlayerIndex) {
        if (!player || !player->pose)
            continue;
        for (const PoseNode& node : player->pose->nodes) {
            const double distance = OpenCVUtils::Norm(node.ToPoint() - center);
            // With equal distances the earlier player stays; without a detected node nobody is
            // attached.
            if (!node.isDetected || distance >= smallest)
                continue;
            smallest = distance;
            items_.front().playerPose = player;
        }
    }
}
