/*
 * Turns a figure's limb angles into target positions and weights that a detected pose can be
 * compared with. RoundOf makes two such targets, one as given and one with the sides swapped.
 */
#include "games/party/minigames/copycat/CopyCatRoundConfig.h"

#include "pose/body/Pose.h"

#include <cmath>
#include <map>

namespace Bomblin::CopyCat {

// A cat's angles on a person's proportions, in inches from the chest. Detectors see a mirror image, so the
// nodes that they call right are at the left.
static CoachPoseConfig CoachPoseOf(const LimbAngles& angles) {
    CoachPoseConfig coach;
    // Walks a limb from its root outwards. The three nodes of a limb must have consecutive
    // indices, as ++node finds the next joint.
    const auto addLimb = [&](int rootNode, glm::vec2 root, LimbAngles::Limb limb, float length,
                             float weight) {
        glm::vec2 joint = coach.nodePositions[rootNode] = root;
        coach.weights[rootNode] = 0.2f;
        int node = rootNode;
        for (const float degrees : {limb.upper, limb.lower}) {
            const float angle = glm::radians(degrees);
            // At 0 degrees a limb hangs down, at 90 it points away from the body and at 180 up, on
            // either side thanks to the sign of root.x. From a shoulder at x 7.5, an upper arm of
            // 11.3 at 90 degrees ends at x 18.8.
            joint += length * glm::vec2(glm::sign(root.x) * std::sin(angle), -std::cos(angle));
            coach.nodePositions[++node] = joint;
            coach.weights[node] = weight;
        }
    };
    addLimb(Pose::kRightShoulderNodeIndex, {-7.5f, 0}, angles.leftArm, 11.3f, 3);
    addLimb(Pose::kLeftShoulderNodeIndex, {7.5f, 0}, angles.rightArm, 11.3f, 3);
    addLimb(Pose::kRightHipNodeIndex, {-5, -22}, angles.leftLeg, 17.5f, 1);
    addLimb(Pose::kLeftHipNodeIndex, {5, -22}, angles.rightLeg, 17.5f, 1);

    coach.nodePositions[Pose::kNoseNodeIndex] = {0, 8};
    coach.weights[Pose::kNoseNodeIndex] = 0.2f;
    const std::map<int, glm::vec2> face {{Pose::kRightEyeNodeIndex, {-1.5f, 9.5f}},
        {Pose::kLeftEyeNodeIndex, {1.5f, 9.5f}}, {Pose::kRightEarNodeIndex, {-3.5f, 8.5f}},
        {Pose::kLeftEarNodeIndex, {3.5f, 8.5f}}};
    for (const auto& [node, position] : face) {
        coach.nodePositions[node] = position;
        coach.weights[node] = 0.01f;
    }
    return coach;
}

CopyCatRoundConfig RoundOf(std::string figure, const LimbAngles& angles) {
    // Angles are measured outwards on both sides, so swapping the limbs is enough to mirror the
    // pose.
    const LimbAngles mirrored {angles.rightArm, angles.leftArm, angles.rightLeg, angles.leftLeg};
    return {std::move(figure), angles, {CoachPoseOf(angles), CoachPoseOf(mirrored)}};
}

} // namespace Bomblin::CopyCat
