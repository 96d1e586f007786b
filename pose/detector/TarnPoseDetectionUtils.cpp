/*
 * Finds people in the maps of the network in three steps: peaks in the node maps become nodes,
 * pairs of nodes are scored against the limb maps and the best ones kept, and these limbs are
 * joined into bodies. The steps share one numbering: a node's id is its index in the list of all
 * nodes, and limbs and growing bodies hold only such ids, with -1 for a missing node. So the list
 * must be free of duplicates and numbered before limbs are sought, and must keep its order
 * afterwards. Weak bodies are dropped only at the very end.
 */
#include "pose/detector/TarnPoseDetectionUtils.h"

#include "pose/body/PoseUtils.h"

namespace TarnPoseDetectionUtils {

static constexpr int neededAgreeingSamples = 8;
static constexpr int neededNodes = 5;
// Limbs add to the sum as well, but it is divided by the number of nodes alone.
static constexpr double neededMeanConfidence = 0.4;
// To either side, so a window spans three cells.
static constexpr double coarseSearchHalfWidth = 1.5; // cells
static constexpr double shortestShoulderLimb = 3;    // pixels; a shorter one has no direction to speak of
static constexpr float sideViewShoulderScore = 0.5f;

cv::Size2d ComputePoseProcessSize(cv::Size2d modelInputSize) {
    const auto [width, height] = modelInputSize;
    constexpr double limit = postProcessLongEdgeLimit;
    cv::Size2d limited = modelInputSize;
    if (limited.width > limit)
        limited = {limit, height * limit / width};
    // Starts from the given size, not from the one limited above, and so keeps the shape: 480 by
    // 640 is first 320 by 426.7 and then 240 by 320.
    if (limited.height > limit)
        limited = {width * limit / height, limit};
    return limited;
}

// Visits the pixels of the area that are likely enough, and no less so than any of their four neighbours,
// which may lie outside of the area, but not of the map.
template <class ValueAt, class Visit>
static void ForEachPeak(cv::Rect area, cv::Size mapSize, ValueAt valueAt, Visit visit) {
    for (int y = area.y; y < area.br().y; ++y) {
        for (int x = area.x; x < area.br().x; ++x) {
            const float value = valueAt(x, y);
            // Equal neighbours don't rule a pixel out, or a flat top would give no peak at all;
            // RemoveDuplicatedNode deals with the doubles. The border is tested before each
            // neighbour so that nothing outside of the map is read.
            if (value >= nodeConfidenceAcceptThreshold
                && (y + 1 == mapSize.height || valueAt(x, y + 1) <= value)
                && (y == 0 || valueAt(x, y - 1) <= value)
                && (x + 1 == mapSize.width || valueAt(x + 1, y) <= value)
                && (x == 0 || valueAt(x - 1, y) <= value))
                visit(x, y, value);
        }
    }
}

template <class Visit> static void ForEachPeakOfChannel(const cv::Mat& maps, int channel, Visit visit) {
    const auto valueAt = [&](int x, int y) { return maps.ptr<float>(y, x)[channel]; };
    ForEachPeak({{}, maps.size()}, maps.size(), valueAt, visit);
}

void NaivelyExtractPoseNodesFromHeatMaps(const cv::Mat& nodeMaps, PoseNodeLists& outputNodeLists) {
    // Only appends, in cells of the given maps. Numbering and removing doubles are left to the
    // caller.
    for (int channel = 0; channel < Pose::nodeNumber; ++channel)
        ForEachPeakOfChannel(nodeMaps, channel, [&](int x, int y, float value) {
            outputNodeLists[channel].push_back({.x = x, .y = y, .confidence = value, .isDetected = true});
        });
}

void SelectivelyExtractPoseNodesFromHeatMaps(
    EnlargedMap& nodeMaps, int channelIndex, cv::Rect area, std::vector<PoseNode>& outputNodes) {
    const cv::Rect map(cv::Point(), nodeMaps.size());
    area &= map;
    // A window wholly outside of the map is no error; it just has no peaks.
    if (area.empty())
        return;
    // One more pixel on each side, as far as the map goes: a slope that rises further beyond the
    // window then gives no false peak at its edge.
    const cv::Rect withNeighbours = cv::Rect(area.x - 1, area.y - 1, area.width + 2, area.height + 2) & map;
    const cv::Mat1f& values = nodeMaps.ReadArea(channelIndex, withNeighbours);
    // The values start at (0, 0) of the area that was read, while peaks are given in pixels of the
    // whole map.
    const auto valueAt = [&](int x, int y) { return values(y - withNeighbours.y, x - withNeighbours.x); };
    ForEachPeak(area, nodeMaps.size(), valueAt, [&](int x, int y, float value) {
        outputNodes.push_back({.x = x, .y = y, .confidence = value, .isDetected = true});
    });
}

// From the end, so that each is compared with all that were before it, whether they stay or not.
void RemoveDuplicatedNode(std::vector<PoseNode>& nodes, std::size_t firstNode) {
    // Nodes before this one belong to other types and are left alone, even at the same place.
    const auto first = nodes.begin() + std::ptrdiff_t(firstNode);
    for (auto node = nodes.end(); node != first;) {
        --node;
        const bool isRepeated = std::any_of(first, node, [&](const PoseNode& earlier) {
            // Means the same pixel or one directly beside it; a diagonal neighbour makes 2 and
            // stays.
            return std::abs(earlier.x - node->x) + std::abs(earlier.y - node->y) < 2;
        });
        // Erasing returns the node after the gap, from where the loop steps back. The first node
        // has none before it and is never erased, so the iterator to it stays valid.
        if (isRepeated)
            node = nodes.erase(node);
    }
}

// Makes the nodes that were appended since the last channel the list of this one, and numbers them.
static void FinishChannel(int channel, PoseResult& output) {
    // Channels have to be finished in rising order, as the end of one is the start of the next.
    RemoveDuplicatedNode(output.allNodes, std::size_t(output.firstNodes[channel]));
    output.firstNodes[channel + 1] = int(output.allNodes.size());
    // Has to follow the removal, which moves nodes to other indexes.
    for (int id = output.firstNodes[channel]; id < output.firstNodes[channel + 1]; ++id)
        output.allNodes[std::size_t(id)].uniqueId = id;
}

void ExtractPoseNodesFromHeatMapsUsingCoarseToFineAlgo(
    const cv::Mat& downsampledNodeMaps, EnlargedMap& nodeMaps, PoseResult& output) {
    const double ratio = double(nodeMaps.size().width) / downsampledNodeMaps.cols;
    const auto pixelOf = [&](double cell) { return int(ratio * cell); };
    for (int channel = 0; channel < Pose::nodeNumber; ++channel) {
        ForEachPeakOfChannel(downsampledNodeMaps, channel, [&](int x, int y, float) {
            // With a ratio of 8, cell 4 is searched from pixel 20 to pixel 44. Windows of cells
            // close together overlap and may give the same peak twice, until the channel is
            // finished.
            const cv::Point first(pixelOf(x - coarseSearchHalfWidth), pixelOf(y - coarseSearchHalfWidth));
            const cv::Point last(pixelOf(x + coarseSearchHalfWidth), pixelOf(y + coarseSearchHalfWidth));
            // A rectangle made from two corners leaves out the second one, hence the added pixel.
            SelectivelyExtractPoseNodesFromHeatMaps(
                nodeMaps, channel, {first, last + cv::Point(1, 1)}, output.allNodes);
        });
        FinishChannel(channel, output);
    }
}

void ExtractPoseNodesFromHeatMapsUsingSimpleAlgo(const cv::Mat& nodeMaps, PoseResult& output) {
    PoseNodeLists peaks;
    NaivelyExtractPoseNodesFromHeatMaps(nodeMaps, peaks);
    for (int channel = 0; channel < Pose::nodeNumber; ++channel) {
        output.allNodes.insert(output.allNodes.end(), peaks[channel].begin(), peaks[channel].end());
        FinishChannel(channel, output);
    }
}

static bool IsShoulder(int limbIndex) {
    // Only the second end counts, so the limb from shoulder to elbow is not meant.
    const int end = PoseConfig::limbToNodeIndexes[limbIndex][1];
    return end == Pose::kLeftShoulderNodeIndex || end == Pose::kRightShoulderNodeIndex;
}

// Follows the line between the two nodes and sees whether the limb runs the same way. Lines longer than
// half the picture are less likely.
static std::optional<float> ScoreLimb(
    const EnlargedMap& pafMaps, int limbIndex, const PoseNode& a, const PoseNode& b) {
    const cv::Point2f way(float(b.x - a.x), float(b.y - a.y));
    const float length = std::hypot(way.x, way.y);
    // Two nodes on one pixel have no direction, and the division below needs a length.
    if (length == 0)
        return std::nullopt;

    constexpr int samples = pafSampleNumberForComputingLimbConfidence;
    // One step fewer than there are samples, so that both ends are sampled.
    const cv::Point2f step = way * (1.0f / (samples - 1));
    const cv::Point2f direction = way / length;
    cv::Point2f place(float(a.x), float(a.y));
    float sum = 0;
    int agreeing = 0;
    for (int i = 0; i < samples; ++i, place += step) {
        const cv::Point2f limb =
            pafMaps.ReadVector(int(std::lrint(place.x)), int(std::lrint(place.y)), 2 * limbIndex);
        // The direction has length 1, so this is the share of the limb vector that runs along the
        // line: negative if it points from b to a, 0 if it runs across.
        const float agreement = limb.dot(direction);
        sum += agreement;
        agreeing += agreement > pafScoreAcceptThreshold;
    }
    // 0 up to half the height, then falling towards -1. In a map 144 high a line of 96 gets 72 /
    // 96 - 1 = -0.25, which the mean agreement has to outweigh.
    const float prior = std::min(0.0f, 0.5f * float(pafMaps.size().height) / length - 1);
    const float score = sum / samples + prior;
    return agreeing >= neededAgreeingSamples && score > 0 ? std::optional(score) : std::nullopt;
}

// Those that are accepted move to the front.
static void KeepBestLimbs(std::vector<PoseLimbCandidate>& candidates) {
    // The strongest limb takes its two nodes first. Of 0-5 with 0.9, 0-6 with 0.8 and 1-6 with 0.7
    // the first and the last stay: 0-6 is refused because of node 0 and so doesn't block node 6.
    std::sort(candidates.begin(), candidates.end(),
        [](const auto& one, const auto& other) { return one.confidence > other.confidence; });
    auto end = candidates.begin();
    for (const PoseLimbCandidate& candidate : candidates) {
        const bool isTaken = std::any_of(candidates.begin(), end, [&](const PoseLimbCandidate& better) {
            return better.nodeIdA == candidate.nodeIdA || better.nodeIdB == candidate.nodeIdB;
        });
        // The end never passes the candidate being read, so none is overwritten before its turn.
        if (!isTaken)
            *end++ = candidate;
    }
    candidates.erase(end, candidates.end());
}

void ExtractLimbsFromPafsAndNodes(const EnlargedMap& pafMaps, const PoseResult& nodes,
    PoseLimbCandidateLists& outputLimbCandidateLists, bool joinsShouldersInOnePlace) {
    for (int limbIndex = 0; limbIndex < Pose::limbNumber; ++limbIndex) {
        const bool joinsNearNodes = joinsShouldersInOnePlace && IsShoulder(limbIndex);
        // A short shoulder limb gets its fixed score without a look at the map, even if both nodes
        // are on one pixel, where ScoreLimb would refuse it.
        const auto scoreOf = [&](const PoseNode& a, const PoseNode& b) {
            return joinsNearNodes && PoseUtils::NodeDistance(a, b) < shortestShoulderLimb
                ? sideViewShoulderScore
                : ScoreLimb(pafMaps, limbIndex, a, b);
        };
        const auto [indexA, indexB] = PoseConfig::limbToNodeIndexes[limbIndex];
        std::vector<PoseLimbCandidate>& candidates = outputLimbCandidateLists[limbIndex];
        // The decoder passes the same lists for each picture, and limbs of the last one would
        // refer to nodes that are gone.
        candidates.clear();
        for (const PoseNode& a : nodes.NodeList(indexA))
            for (const PoseNode& b : nodes.NodeList(indexB))
                if (const std::optional<float> score = scoreOf(a, b))
                    candidates.push_back({a.uniqueId, b.uniqueId, *score});
        KeepBestLimbs(candidates);
    }
}

static bool ShareNodeType(const PoseWithConfidence& one, const PoseWithConfidence& other) {
    for (int i = 0; i < Pose::nodeNumber; ++i)
        if (one.nodeIds[i] >= 0 && other.nodeIds[i] >= 0)
            return true;
    return false;
}

static void Merge(PoseWithConfidence& pose, const PoseWithConfidence& other) {
    // Needs poses that share no node type: at least one of the two ids is then -1, and the larger
    // is the one to keep.
    for (int i = 0; i < Pose::nodeNumber; ++i)
        pose.nodeIds[i] = std::max(pose.nodeIds[i], other.nodeIds[i]);
    pose.confidence += other.confidence;
}

void AddLimbToPoses(const PoseLimbCandidate& limb, int limbIndex, const std::vector<PoseNode>& allNodes,
    std::vector<PoseWithConfidence>& poses) {
    const auto [indexA, indexB] = PoseConfig::limbToNodeIndexes[limbIndex];
    const auto isTouched = [&](const PoseWithConfidence& pose) {
        return pose.nodeIds[indexA] == limb.nodeIdA || pose.nodeIds[indexB] == limb.nodeIdB;
    };
    // What happens depends on how many bodies hold one of the limb's nodes: none starts a new
    // body, one may be extended, two are merged or the first gets the other end, and with three or
    // more the limb is left out.
    const auto first = std::find_if(poses.begin(), poses.end(), isTouched);
    if (first == poses.end()) {
        PoseWithConfidence& pose = poses.emplace_back();
        pose.nodeIds.fill(-1);
        pose.nodeIds[indexA] = limb.nodeIdA;
        pose.nodeIds[indexB] = limb.nodeIdB;
        pose.confidence =
            limb.confidence + allNodes[limb.nodeIdA].confidence + allNodes[limb.nodeIdB].confidence;
        return;
    }

    const auto second = std::find_if(first + 1, poses.end(), isTouched);
    const bool areTwo = second != poses.end();
    if (areTwo && std::any_of(second + 1, poses.end(), isTouched))
        return;
    // Two parts without a common type are taken for one person. Their nodes are in their sums
    // already, so only the limb is added.
    if (areTwo && !ShareNodeType(*first, *second)) {
        Merge(*first, *second);
        first->confidence += limb.confidence;
        poses.erase(second);
    } else if (areTwo || first->nodeIds[indexB] != limb.nodeIdB) {
        // Either a single body has end A and gains B, or two bodies share a type and stay apart;
        // the first then takes B in place of what it had there.
        first->nodeIds[indexB] = limb.nodeIdB;
        first->confidence += limb.confidence + allNodes[limb.nodeIdB].confidence;
    }
}

static bool IsEnoughSeen(const PoseWithConfidence& pose) {
    const auto nodeCount =
        std::count_if(pose.nodeIds.begin(), pose.nodeIds.end(), [](int nodeId) { return nodeId >= 0; });
    // The count is tested first, so the division never meets a zero. Five nodes of 0.5 and four
    // limbs of 0.3 make 3.7 / 5 = 0.74, which is enough.
    return nodeCount >= neededNodes && pose.confidence / float(nodeCount) > neededMeanConfidence;
}

void ExtractPoseFromNodesAndLimbs(const std::vector<PoseNode>& allNodes,
    const PoseLimbCandidateLists& limbCandidateLists, std::vector<std::shared_ptr<Pose>>& outputPoses) {
    std::vector<PoseWithConfidence> candidates;
    for (int limbIndex = 0; limbIndex < Pose::limbNumber; ++limbIndex)
        for (const PoseLimbCandidate& limb : limbCandidateLists[limbIndex])
            AddLimbToPoses(limb, limbIndex, allNodes, candidates);

    for (const PoseWithConfidence& candidate : candidates) {
        if (!IsEnoughSeen(candidate))
            continue;
        Pose& pose = *outputPoses.emplace_back(std::make_shared<Pose>());
        // Nodes are copied, so they must have their final positions by now. Types without an id
        // keep what a new pose has.
        for (int i = 0; i < Pose::nodeNumber; ++i)
            if (candidate.nodeIds[i] >= 0)
                pose.nodes[i] = allNodes[candidate.nodeIds[i]];
    }
}

} // namespace TarnPoseDetectionUtils
