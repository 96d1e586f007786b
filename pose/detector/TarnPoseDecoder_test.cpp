/*
 * Checks the decoding at two levels: whole maps through the decoder, with drawn poses to compare
 * with, and single steps on small maps whose values are mostly set by hand. Many of the latter
 * cases sit right at a limit, such as seven agreeing samples against eight, so a changed constant
 * or comparison shows up here. Tests of later steps build the lists of nodes that earlier steps
 * would have given.
 */
#include "pose/detector/TarnPoseDecoder.h"

#include "pose/testing/TestPoseMaps.h"
#include "pose/testing/TestPoses.h"

#include <gtest/gtest.h>
#include <opencv2/imgproc.hpp>

using namespace TarnPoseDetectionUtils;

// Scales the wanted pose to the pixels of the found one, so the tolerance is in those pixels too.
// A node must be present in both or absent in both.
static void ExpectNear(const Pose& found, const Pose& wanted, double scale, double tolerance) {
    for (int i = 0; i < Pose::nodeNumber; ++i) {
        ASSERT_EQ(found.nodes[i].isDetected, wanted.nodes[i].isDetected) << PoseConfig::kPoseNodeNames[i];
        EXPECT_LE(cv::norm(found.nodes[i].ToPoint() - wanted.nodes[i].ToPoint() * scale), tolerance)
            << PoseConfig::kPoseNodeNames[i];
    }
}

TEST(TarnPoseDecoder, FindsEverybodyInTheTargetsPixels) {
    const std::shared_ptr<Pose> left = StandingPose({70, 40}, 1.5);
    const std::shared_ptr<Pose> right = StandingPose({180, 45}, 1.4);
    TestPoseMaps maps;
    maps.Add(*left);
    maps.Add(*right);

    TarnPoseDecoder decoder(false);
    PoseResult result = decoder.DecodePose(maps.nodeMaps, maps.pafMaps, {1280, 720});
    ASSERT_EQ(result.poses.size(), 2u);
    // Poses come in the order in which their limbs were joined, not from left to right.
    if (result.poses[0]->Chest().x > result.poses[1]->Chest().x)
        std::swap(result.poses[0], result.poses[1]);
    ExpectNear(*result.poses[0], *left, 5, 10); // two pixels of the map
    ExpectNear(*result.poses[1], *right, 5, 10);
    EXPECT_EQ(result.NodeList(Pose::kLeftKneeNodeIndex).size(), 2u);
    // Limbs refer to nodes by this number, which is used as an index into the list.
    for (std::size_t i = 0; i < result.allNodes.size(); ++i)
        EXPECT_EQ(result.allNodes[i].uniqueId, int(i));

    // The same decoder again: nothing of the two bodies may be left in the memory it keeps.
    result = decoder.DecodePose(TestPoseMaps().nodeMaps, TestPoseMaps().pafMaps, {1280, 720});
    EXPECT_TRUE(result.poses.empty());
    EXPECT_TRUE(result.allNodes.empty());
}

TEST(TarnPoseDecoder, LeavesOutBodiesOfFewNodes) {
    Pose pose = *StandingPose({128, 40}, 1.5);
    const auto keepOnly = [&](std::initializer_list<int> nodeIndexes) {
        Pose part;
        for (const int index : nodeIndexes)
            part.nodes[index] = pose.nodes[index];
        TestPoseMaps maps;
        maps.Add(part);
        return TarnPoseDecoder(false).DecodePose(maps.nodeMaps, maps.pafMaps, {256, 144}).poses.size();
    };
    // Three nodes are fewer than the five needed; with both arms there are seven.
    EXPECT_EQ(keepOnly({1, 2, 5}), 0u);
    EXPECT_EQ(keepOnly({1, 2, 5, 3, 4, 6, 7}), 1u);
}

TEST(TarnPoseDecoder, KeepsBothArmsOfABodySeenFromTheSide) {
    const std::shared_ptr<Pose> pose = StandingPose({128, 40}, 1.5);
    // The shoulders now lie so near the chest that the limbs to them have no direction to go by.
    pose->nodes[Pose::kLeftShoulderNodeIndex].x = pose->nodes[Pose::kRightShoulderNodeIndex].x = 128;
    TestPoseMaps maps;
    maps.Add(*pose);
    TarnPoseDecoder decoder(false);
    decoder.joinsShouldersInOnePlace = true;
    const PoseResult result = decoder.DecodePose(maps.nodeMaps, maps.pafMaps, {256, 144});
    ASSERT_EQ(result.poses.size(), 1u);
    ExpectNear(*result.poses[0], *pose, 1, 2);
}

TEST(PoseDecoding, TheSimpleWayFindsNodesAmongTheCells) {
    TestPoseMaps maps;
    maps.AddNode(Pose::kNoseNodeIndex, {40, 28}); // between two cells, which are equally likely
    maps.AddNode(Pose::kLeftEarNodeIndex, {100, 60});
    PoseNodeLists peaks;
    NaivelyExtractPoseNodesFromHeatMaps(maps.nodeMaps, peaks);
    // Cell centres are 8 pixels apart, at 36 and 44 here, so 40 is halfway. Cells 4 and 5 get the
    // same value and both count as peaks.
    EXPECT_EQ(peaks[Pose::kNoseNodeIndex].size(), 2u);

    PoseResult result;
    ExtractPoseNodesFromHeatMapsUsingSimpleAlgo(maps.nodeMaps, result);
    ASSERT_EQ(result.allNodes.size(), 2u);
    // Of the two equal cells the first stays. Positions are left in cells: the ear at (100, 60) is
    // in cell (12, 7).
    EXPECT_EQ(result.NodeList(Pose::kNoseNodeIndex)[0].ToPoint(), cv::Point2d(4, 3));
    EXPECT_EQ(result.NodeList(Pose::kLeftEarNodeIndex)[0].ToPoint(), cv::Point2d(12, 7));
    EXPECT_EQ(result.NodeList(Pose::kLeftEarNodeIndex)[0].uniqueId, 1);
}

TEST(PoseDecoding, LimitsTheLongEdge) {
    EXPECT_EQ(ComputePoseProcessSize({256, 144}), cv::Size2d(256, 144));
    // The long edge is brought to 320 and the other follows: 256 * 320 / 456 is about 179.6, and
    // the fraction is kept.
    EXPECT_EQ(ComputePoseProcessSize({456, 256}), cv::Size2d(320, 256 * 320 / 456.0));
    EXPECT_EQ(ComputePoseProcessSize({256, 456}), cv::Size2d(256 * 320 / 456.0, 320));
}

TEST(PoseDecoding, EnlargesLikeOpenCV) {
    cv::Mat map(18, 32, CV_32FC2);
    cv::randu(map, -1, 1);
    for (const cv::Size size : {cv::Size(256, 144), cv::Size(320, 179), cv::Size(32, 18)}) {
        cv::Mat smooth, plain;
        cv::resize(map, smooth, size, 0, 0, cv::INTER_CUBIC);
        cv::resize(map, plain, size, 0, 0, cv::INTER_LINEAR);
        EnlargedMap enlarged(map, size);
        // Two opposite corners, where interpolation needs values from beyond the border.
        for (const cv::Rect area :
            {cv::Rect(0, 0, 25, 9), cv::Rect(size.width - 20, size.height - 15, 20, 15)}) {
            // Areas are enlarged with cubic interpolation, single vectors linearly, so each has
            // its own reference. The values are indexed from the corner of the area, not of the
            // map.
            const cv::Mat1f& values = enlarged.ReadArea(1, area);
            for (int y = 0; y < area.height; ++y)
                for (int x = 0; x < area.width; ++x) {
                    const cv::Point place = area.tl() + cv::Point(x, y);
                    ASSERT_NEAR(values(y, x), smooth.at<cv::Vec2f>(place)[1], 1e-4) << place << size;
                    const cv::Point2f vector = enlarged.ReadVector(place.x, place.y, 0);
                    ASSERT_NEAR(vector.x, plain.at<cv::Vec2f>(place)[0], 1e-4) << place << size;
                    ASSERT_NEAR(vector.y, plain.at<cv::Vec2f>(place)[1], 1e-4) << place << size;
                }
        }
    }
}

static std::vector<cv::Point> Places(const std::vector<PoseNode>& nodes) {
    std::vector<cv::Point> places;
    for (const PoseNode& node : nodes)
        places.emplace_back(node.x, node.y);
    return places;
}

TEST(PoseDecoding, PeaksAreNoLowerThanTheirNeighbours) {
    cv::Mat1f map = cv::Mat1f::zeros(6, 10);
    map(0, 0) = 0.1f;             // in the corner, just enough
    map(0, 5) = 0.09f;            // too low
    map(3, 4) = map(3, 5) = 0.8f; // a flat top has two
    map(3, 6) = 0.5f;
    map(2, 3) = 0.3f; // only a corner away from the top
    EnlargedMap nodeMaps(map, map.size());
    std::vector<PoseNode> nodes;
    SelectivelyExtractPoseNodesFromHeatMaps(nodeMaps, 0, {0, 0, 10, 6}, nodes);
    // Row by row. (3, 2) is among them because only the four direct neighbours are compared.
    EXPECT_EQ(Places(nodes), (std::vector<cv::Point> {{0, 0}, {3, 2}, {4, 3}, {5, 3}}));

    // The window may reach out of the map, and its edge is compared with what lies beyond.
    nodes.clear();
    SelectivelyExtractPoseNodesFromHeatMaps(nodeMaps, 0, {-5, -5, 7, 7}, nodes);
    // The 0.5 at (6, 3) is the highest value in this window, yet gives no node because of the 0.8
    // at (5, 3) just outside.
    SelectivelyExtractPoseNodesFromHeatMaps(nodeMaps, 0, {6, 2, 50, 50}, nodes);
    EXPECT_EQ(Places(nodes), (std::vector<cv::Point> {{0, 0}}));
}

TEST(PoseDecoding, OfNodesSideBySideTheFirstStays) {
    std::vector<PoseNode> nodes(5);
    const std::vector<cv::Point> places {{40, 20}, {41, 20}, {42, 20}, {50, 20}, {50, 20}};
    for (std::size_t i = 0; i < nodes.size(); ++i)
        nodes[i] = {.x = places[i].x, .y = places[i].y};
    // (41, 20) goes too, but only after (42, 20) was compared with it. From the front it would be
    // erased first, and (42, 20) would stay, being two pixels from (40, 20).
    RemoveDuplicatedNode(nodes);
    EXPECT_EQ(Places(nodes), (std::vector<cv::Point> {{40, 20}, {50, 20}})); // (42, 20) is next to (41, 20)
}

// Two nodes of limb 0 on a map that is looked at as it is; the limb runs the right way in some columns.
static std::vector<PoseLimbCandidate> FindLimb(
    int length, int agreeingFrom, float strength = 1, bool joinsShouldersInOnePlace = false) {
    // Two channels for each limb, x and y. Only the x part of limb 0 is set, on row 5, where both
    // nodes lie.
    cv::Mat pafMaps = cv::Mat::zeros(40, 60, CV_32FC(34));
    for (int x = agreeingFrom; x < pafMaps.cols; ++x)
        pafMaps.ptr<float>(5, x)[0] = strength;
    PoseResult nodes;
    nodes.allNodes = {{.x = 0, .y = 5, .uniqueId = 0}, {.x = length, .y = 5, .uniqueId = 1}};
    // Gives 0, 0, 1, 2, 2 and so on: type 1 has node 0, type 2 has node 1, and the others are
    // empty.
    for (int i = 0; i <= Pose::nodeNumber; ++i)
        nodes.firstNodes[i] = std::clamp(i - 1, 0, 2); // the chest and the right shoulder
    PoseLimbCandidateLists limbs;
    ExtractLimbsFromPafsAndNodes(
        EnlargedMap(pafMaps, pafMaps.size()), nodes, limbs, joinsShouldersInOnePlace);
    return limbs[0];
}

TEST(PoseDecoding, LimbsNeedTheAgreementOfMostSamples) {
    // The ten samples fall on columns 0 to 9. From column 3 on seven agree, from column 2 on
    // eight; the other two then count as 0, so the mean is 0.8.
    EXPECT_TRUE(FindLimb(9, 3).empty()); // 7 of 10
    ASSERT_EQ(FindLimb(9, 2).size(), 1u);
    EXPECT_NEAR(FindLimb(9, 2)[0].confidence, 0.8, 1e-5);
    EXPECT_TRUE(FindLimb(9, 0, 0.05f).empty());
    EXPECT_TRUE(FindLimb(2, 9).empty());
    EXPECT_EQ(FindLimb(2, 9, 1, true).size(), 1u); // a shoulder from the side needs none
    // Three pixels are no longer short enough, so the map is asked, and it is zero there.
    EXPECT_TRUE(FindLimb(3, 9, 1, true).empty());
    // Half the height of 40 is 20, and 20 / 30 - 1 takes a third off a perfect score.
    EXPECT_NEAR(FindLimb(30, 0)[0].confidence, 1 - 1 / 3.0, 1e-5); // long for this map
}

TEST(PoseDecoding, PartsOfOneBodyGrowTogether) {
    std::vector<PoseNode> allNodes(8);
    for (PoseNode& node : allNodes)
        node.confidence = 0.5f;
    std::vector<PoseWithConfidence> poses;
    AddLimbToPoses({0, 1, 1}, 2, allNodes, poses); // right shoulder to elbow
    // Has no node in common with the first limb, so a second body begins. Each has 1 for the limb
    // and 0.5 for either node, 2 in all.
    AddLimbToPoses({2, 3, 1}, 6, allNodes, poses); // chest to right hip
    EXPECT_EQ(poses.size(), 2u);
    // Touches both bodies. They have no node type in common and become one, which gains only the
    // limb's 1, as the nodes are counted already.
    AddLimbToPoses({2, 0, 1}, 0, allNodes, poses); // chest to right shoulder
    ASSERT_EQ(poses.size(), 1u);
    EXPECT_EQ(poses[0].nodeIds[Pose::kRightHipNodeIndex], 3);
    EXPECT_EQ(poses[0].nodeIds[Pose::kRightElbowNodeIndex], 1);
    EXPECT_FLOAT_EQ(poses[0].confidence, 2 + 2 + 1);

    // Two bodies stay apart: the first one gets the other end.
    AddLimbToPoses({4, 5, 1}, 0, allNodes, poses);
    // Touches the first body at chest 2 and the second at shoulder 5. Both have a chest, so they
    // can't be merged.
    AddLimbToPoses({2, 5, 1}, 0, allNodes, poses);
    ASSERT_EQ(poses.size(), 2u);
    EXPECT_EQ(poses[0].nodeIds[Pose::kRightShoulderNodeIndex], 5);
    EXPECT_EQ(poses[1].nodeIds[Pose::kRightShoulderNodeIndex], 5);
}
