/*
 * Checks the comparison with two standing poses that differ in place and size, turning or
 * mirroring parts of the candidate to see which differences are forgiven and how the rest is
 * scored. The expected numbers follow from the 10 degrees of grace, the distance between unit
 * vectors and the weights of the components. A last test covers the measuring of chosen nodes.
 */
#include "pose/comparison/PoseComparison.h"

#include "pose/body/PoseHelpers.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

#include <numeric>

class PoseComparisonTest : public testing::Test {
protected:
    static PoseComparison::Positions PositionsOf(const Pose& pose) {
        PoseComparison::Positions positions;
        for (const PoseNode& node : pose.nodes)
            positions.push_back(node.ToVector2());
        return positions;
    }

    // Turns the nodes around the origin node, which keeps its place even if it is in the list.
    // Results are rounded to whole pixels, so the tests need some tolerance.
    static void Turn(Pose& pose, const std::vector<int>& nodeIndexes, int originIndex, double degrees) {
        const cv::Point2d origin = pose.nodes[originIndex].ToPoint();
        const double cosine = std::cos(degrees * M_PI / 180), sine = std::sin(degrees * M_PI / 180);
        for (const int i : nodeIndexes) {
            const cv::Point2d way = pose.nodes[i].ToPoint() - origin;
            pose.nodes[i].x = int(std::lround(origin.x + way.x * cosine - way.y * sine));
            pose.nodes[i].y = int(std::lround(origin.y + way.x * sine + way.y * cosine));
        }
    }

    const std::vector<int> leftArm {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex};
    const std::shared_ptr<Pose> target = StandingPose({1000, 300}, 10);
    const std::shared_ptr<Pose> candidate = StandingPose({3000, 900}, 25);
    // Needs the target, so it has to be declared after it: members are initialised in that order.
    PoseComparison comparison = PoseComparison().RegisterTarget(PositionsOf(*target));
};

TEST_F(PoseComparisonTest, PlaceSizeAndASmallTurnDoNotMatter) {
    std::vector<int> all(Pose::nodeNumber);
    std::iota(all.begin(), all.end(), 0);
    // 5 degrees are within the grace of 10, so the fit undoes the whole turn and only rounding is
    // left.
    Turn(*candidate, all, Pose::kChestNodeIndex, 5);
    comparison.SetCandidate(*candidate);
    EXPECT_THAT(comparison.componentSimilarities(), testing::Each(testing::Gt(98)));
    EXPECT_GT(comparison.overallScore(), 99);

    // In the size of the target.
    const PoseComparison::Positions fitted = comparison.matchingNodePositions();
    // The fitted positions have the chest at (0, 0), so the target is moved there too.
    const glm::vec2 chest = target->Chest().ToVector2();
    for (int i = 0; i < Pose::nodeNumber; ++i)
        EXPECT_LT(glm::distance(fitted[i], target->nodes[i].ToVector2() - chest), 8) << i;
}

TEST_F(PoseComparisonTest, ALimbMayTurnALittleAndFurtherIfItIsNotSeenWell) {
    // Builds a new pose for each call, so that turns don't add up. The wrist's confidence is taken
    // from the candidate at the time of the call, which lets the test lower it between calls.
    const auto similarityAt = [&](double degrees) {
        const std::shared_ptr<Pose> turned = StandingPose({3000, 900}, 25);
        turned->nodes[Pose::kLeftWristNodeIndex].confidence = candidate->LeftWrist().confidence;
        Turn(*turned, leftArm, Pose::kLeftShoulderNodeIndex, degrees);
        const std::vector<double> similarities = comparison.SetCandidate(*turned).componentSimilarities();
        EXPECT_GT(similarities[3], 99); // the other arm
        return similarities[2];
    };
    EXPECT_GT(similarityAt(9), 99);
    // The fit takes back 10 of the 30 degrees. The 20 that are left put the unit vectors 2 *
    // sin(10°) = 0.347 apart, which scores about 65.3.
    EXPECT_NEAR(similarityAt(30), 100 * (1 - 2 * std::sin(10 * M_PI / 180)), 0.5);
    // 170 degrees are left, a distance of almost 2; the negative result is raised to 0.
    EXPECT_EQ(similarityAt(180), 0);
    candidate->nodes[Pose::kLeftWristNodeIndex].confidence = 0;
    // One node without confidence makes the grace 7, thus 70 degrees: 69 are undone in full, while
    // of 90 there remain 20, again about 65.
    EXPECT_GT(similarityAt(69), 99);
    EXPECT_LT(similarityAt(90), 70);
}

TEST_F(PoseComparisonTest, LimbsCountMoreThanTheBody) {
    // Only the limbs are right.
    for (const int i : {Pose::kNoseNodeIndex, Pose::kLeftShoulderNodeIndex, Pose::kRightShoulderNodeIndex,
             Pose::kLeftHipNodeIndex, Pose::kRightHipNodeIndex}) {
        // Moving a node by twice this way, backwards, mirrors it through the chest. What hangs on
        // it moves along, so that the limbs keep their own directions. The limbs' nodes are found
        // as i + 1 and i + 2, which depends on the numbering in Pose.
        const glm::vec2 way = candidate->nodes[i].ToVector2() - candidate->Chest().ToVector2();
        std::vector<int> part {i};
        if (i == Pose::kNoseNodeIndex)
            part = {i, Pose::kLeftEyeNodeIndex, Pose::kRightEyeNodeIndex, Pose::kLeftEarNodeIndex,
                Pose::kRightEarNodeIndex};
        else
            part.insert(part.end(), {i + 1, i + 2});
        for (const int node : part)
            candidate->nodes[node].ApplyOffset(int(-2 * way.x), int(-2 * way.y));
    }
    // The eyes and ears moved along with the nose and would still match, so they are turned around
    // it to make the head wrong as well.
    Turn(*candidate,
        {Pose::kLeftEyeNodeIndex, Pose::kRightEyeNodeIndex, Pose::kLeftEarNodeIndex,
            Pose::kRightEarNodeIndex},
        Pose::kNoseNodeIndex, 180);
    comparison.SetCandidate(*candidate);
    EXPECT_EQ(comparison.componentSimilarities()[0], 0);
    EXPECT_EQ(comparison.componentSimilarities()[1], 0);
    // The four limbs weigh 4 * 2.25 = 9 of 1.44 + 1.5625 + 9 = 12.0025 in all, and 9 / 12.0025 is
    // 74.98 %.
    EXPECT_NEAR(comparison.overallScore(), 74.98, 0.5);
}

TEST_F(PoseComparisonTest, AnEmptyPoseIsUnlikeAnything) {
    EXPECT_EQ(comparison.overallScore(), 0); // nor is there a score before the first pose
    comparison.SetCandidate(Pose());
    // All vectors are (0, 0), at distance 1 from each direction of the target, so every component
    // scores 0.
    EXPECT_EQ(comparison.overallScore(), 0);
    EXPECT_THAT(comparison.matchingNodePositions(), testing::Each(glm::vec2(0)));
}

TEST(PoseHelpers, MeasuresChosenNodes) {
    const std::shared_ptr<Pose> pose = StandingPose({100, 40}, 2);
    // With no node chosen, the rect is the point where the pose was placed, without a size.
    EXPECT_EQ(PoseHelpers::ComputePoseRect(*pose, {}), cv::Rect2d(100, 40, 0, 0));
    // The rect reaches from 22 to 90 in height and from 100 to 110 in width.
    EXPECT_EQ(PoseHelpers::ComputePoseRect(*pose, {Pose::kNoseNodeIndex, Pose::kLeftHipNodeIndex}),
        cv::Rect2d(100, 22, 10, 68));
    pose->nodes[Pose::kNoseNodeIndex].isDetected = false;
    // An undetected node gives no rect at all when it is the only one chosen, unlike an empty
    // choice.
    EXPECT_EQ(PoseHelpers::ComputePoseRect(*pose, {Pose::kNoseNodeIndex}), std::nullopt);
}
