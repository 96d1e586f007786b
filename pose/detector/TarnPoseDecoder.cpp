#include "pose/detector/TarnPoseDecoder.h"

#include "pose/body/PoseUtils.h"

using namespace TarnPoseDetectionUtils;

static constexpr int enlargement = 8;
static constexpr std::size_t usualNodeCount = 100; // of a few people; more is possible

PoseResult TarnPoseDecoder::DecodePose(
    const cv::Mat& nodeMaps, const cv::Mat& pafMaps, cv::Size targetImageSize) {
    const cv::Size size = ComputePoseProcessSize(nodeMaps.size() * enlargement);
    nodeMaps_.Set(nodeMaps, size);
    pafMaps_.Set(pafMaps, size);

    PoseResult result;
    result.allNodes.reserve(usualNodeCount);
    benchmarkTimer_.Record("Nodes");
    ExtractPoseNodesFromHeatMapsUsingCoarseToFineAlgo(nodeMaps, nodeMaps_, result);
    benchmarkTimer_.Record("Limbs & Others");
    AssemblePoses(result);
    PoseUtils::ScaleNodes(result.allNodes, float(targetImageSize.width / double(size.width)),
        float(targetImageSize.height / double(size.height)));
    SelectPoses(poses_, result);
    benchmarkTimer_.Finalize(200);
    return result;
}

void TarnPoseDecoder::AssemblePoses(const PoseResult& result) {
    poses_.clear();
    for (int limbIndex = 0; limbIndex < Pose::limbNumber; ++limbIndex) {
        ExtractLimbsFromPafsAndNodes(pafMaps_, result, limbIndex, limbs_);
        for (const PoseLimbCandidate& limb : limbs_)
            AddLimbToPoses(limb, limbIndex, result.allNodes, poses_);
    }
}
