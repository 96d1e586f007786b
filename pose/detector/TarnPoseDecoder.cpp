/*
 * Runs the steps from raw maps to finished bodies: finds nodes, joins them to limbs, then limbs to
 * poses. Coordinates are pixels of the enlarged maps until the nodes are scaled.
 */
#include "pose/detector/TarnPoseDecoder.h"

#include "pose/body/PoseUtils.h"

using namespace TarnPoseDetectionUtils;

static constexpr int enlargement = 8;
static constexpr std::size_t usualNodeCount = 100; // of a few people; more is possible

PoseResult TarnPoseDecoder::DecodePose(
    const cv::Mat& nodeMaps, const cv::Mat& pafMaps, cv::Size targetImageSize) {
    const cv::Size2d size = ComputePoseProcessSize(nodeMaps.size() * enlargement);
    // Maps of 57 by 32 cells give 320 by 179.6, cut to 179 rows.
    const cv::Size wholePixels(int(size.width), int(size.height));
    nodeMaps_.Set(nodeMaps, wholePixels);
    pafMaps_.Set(pafMaps, wholePixels);

    PoseResult result;
    result.allNodes.reserve(usualNodeCount);
    benchmarkTimer_.Record("Nodes");
    ExtractPoseNodesFromHeatMapsUsingCoarseToFineAlgo(nodeMaps, nodeMaps_, result);
    benchmarkTimer_.Record("Limbs & Others");
    ExtractLimbsFromPafsAndNodes(pafMaps_, result, limbs_, joinsShouldersInOnePlace);
    // Limbs are scored at map pixels, so scaling waits for them; poses copy the nodes, so it can't
    // come later.
    PoseUtils::ScaleNodes(result.allNodes, float(targetImageSize.width / size.width),
        float(targetImageSize.height / size.height));
    ExtractPoseFromNodesAndLimbs(result.allNodes, limbs_, result.poses);
    benchmarkTimer_.Finalize(200);
    return result;
}
