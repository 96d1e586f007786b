#pragma once

#include "pose/detector/EnlargedMap.h"
#include "pose/detector/PoseResult.h"

// The steps from the pose network's maps to bodies. The network says where each kind of node is likely to
// be, and for each limb in which direction it runs. So first come the nodes, then the limbs between them,
// then bodies grow together from limbs that share nodes.

// A possible limb, by the ids of its nodes.
struct PoseLimbCandidate {
    int nodeIdA = -1;
    int nodeIdB = -1;
    float confidence = 0;
};

// A body that is still growing, by the ids of its nodes; -1 where it has none.
struct PoseWithConfidence {
    std::array<int, Pose::nodeNumber> nodeIds;
    float confidence = 0;
};

namespace TarnPoseDetectionUtils {

inline constexpr int postProcessLongEdgeLimit = 320;
inline constexpr float nodeConfidenceAcceptThreshold = 0.1f;
inline constexpr int pafSampleNumberForComputingLimbConfidence = 10;
inline constexpr float pafScoreAcceptThreshold = 0.05f;

// At most so large are the maps looked at.
cv::Size2d ComputePoseProcessSize(cv::Size2d modelInputSize);

// Appends the peaks of each kind of node to its list, as the cells of the map have them.
using PoseNodeLists = std::array<std::vector<PoseNode>, Pose::nodeNumber>;
void NaivelyExtractPoseNodesFromHeatMaps(const cv::Mat& nodeMaps, PoseNodeLists& outputNodeLists);

// Appends the peaks within an area, which may reach out of the map.
void SelectivelyExtractPoseNodesFromHeatMaps(
    EnlargedMap& nodeMaps, int channelIndex, cv::Rect area, std::vector<PoseNode>& outputNodes);

// Of those side by side, the first stays. Looks only at the nodes from the given place on.
void RemoveDuplicatedNode(std::vector<PoseNode>& nodes, std::size_t firstNode = 0);

// All nodes with their ids: looked for among the network's cells, then to the pixel around what was found.
void ExtractPoseNodesFromHeatMapsUsingCoarseToFineAlgo(
    const cv::Mat& downsampledNodeMaps, EnlargedMap& nodeMaps, PoseResult& output);

// The same at the map's own size, without a closer look.
void ExtractPoseNodesFromHeatMapsUsingSimpleAlgo(const cv::Mat& nodeMaps, PoseResult& output);

// The possible limbs of each kind, best first. No node is in two of a kind. Some networks take the middle of
// the shoulders for the chest: seen from the side, these three are in one place, and no direction tells that
// they belong together.
using PoseLimbCandidateLists = std::array<std::vector<PoseLimbCandidate>, Pose::limbNumber>;
void ExtractLimbsFromPafsAndNodes(const EnlargedMap& pafMaps, const PoseResult& nodes,
    PoseLimbCandidateLists& outputLimbCandidateLists, bool joinsShouldersInOnePlace = false);

// Has to see all limbs, kind by kind.
void AddLimbToPoses(const PoseLimbCandidate& limb, int limbIndex, const std::vector<PoseNode>& allNodes,
    std::vector<PoseWithConfidence>& poses);

// Puts the limbs together, and keeps the bodies of which enough is seen.
void ExtractPoseFromNodesAndLimbs(const std::vector<PoseNode>& allNodes,
    const PoseLimbCandidateLists& limbCandidateLists, std::vector<std::shared_ptr<Pose>>& outputPoses);

} // namespace TarnPoseDetectionUtils
