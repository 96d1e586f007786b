#pragma once

#include "pose/common/BenchmarkTimer.h"
#include "pose/detector/TarnPoseDetectionUtils.h"

// Turns the maps of the pose network into bodies, however many there are. Keeps its memory for the next
// time; for one thread at a time.
class TarnPoseDecoder {
public:
    explicit TarnPoseDecoder(bool enablePerformanceLogs)
        : benchmarkTimer_("Pose Decode", enablePerformanceLogs) {}

    bool joinsShouldersInOnePlace = false; // for networks whose chest is the middle of the shoulders

    // Positions are in pixels of an image of the target size.
    PoseResult DecodePose(const cv::Mat& nodeMaps, const cv::Mat& pafMaps, cv::Size targetImageSize);

private:
    EnlargedMap nodeMaps_;
    EnlargedMap pafMaps_;
    TarnPoseDetectionUtils::PoseLimbCandidateLists limbs_;
    BenchmarkTimer benchmarkTimer_;
};
