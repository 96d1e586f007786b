#include "games/drills/holeinawall/WallShapes.h"

#include "pose/body/Pose.h"

namespace Tarn::HoleInAWall {

namespace {

using virtualplayer::LimbAngles;
using Limb = LimbAngles::Limb;

constexpr Limb together {5, 5}, apart {20, 20}, straight {0, 0}, tucked {60, -40};

constexpr bool IsStanding(const Limb& leg) { return leg.upper <= together.upper; }

constexpr WallShape shapes[] = {
    {0, LimbAngles::Symmetric({90, 90}, together)},   // T
    {0, LimbAngles::Symmetric({140, 140}, together)}, // Y
    {0, LimbAngles::Symmetric({90, 180}, together)},  // goal
    {0, LimbAngles::Symmetric({130, 130}, {25, 25})}, // star
    {0, LimbAngles::Symmetric({150, 215}, together)}, // roof
    {1, {{90, 180}, {90, 90}, apart, apart}},         // signal
    {1, {{175, 175}, {90, 90}, together, together}},  // corner
    {1, {{135, 135}, {60, 60}, apart, apart}},        // slope
    {1, {{90, 180}, {90, 0}, apart, apart}},          // zigzag
    {1, LimbAngles::Symmetric({90, 180}, {55, 0})},   // sumo
    {2, {{90, 90}, {90, 90}, tucked, straight}},      // flamingo
    {2, {{150, 215}, {150, 215}, tucked, straight}},  // tree
    {2, {{140, 140}, {90, 90}, {50, 50}, straight}},  // kick
    {2, {{90, 0}, {90, 180}, {75, 0}, straight}},     // runner
};

// The body, in pixels
constexpr glm::vec2 shoulder(70, 0), hip(40, -210), eye(14, 100), ear(34, 90); // from the chest
constexpr float noseHeight = 85, ankleHeight = 30;
constexpr float upperArm = 118, forearm = 108, thigh = 156, shin = 156;

// `side` is -1 at the left of the picture.
glm::vec2 Direction(float degrees, float side) {
    return {side * std::sin(glm::radians(degrees)), -std::cos(glm::radians(degrees))};
}

// The three nodes of a limb follow each other.
void PlaceLimb(std::vector<glm::vec2>& nodes, std::size_t first, glm::vec2 root, const Limb& limb, float side,
    glm::vec2 lengths) {
    nodes[first] = root * glm::vec2(side, 1);
    nodes[first + 1] = nodes[first] + lengths.x * Direction(limb.upper, side);
    nodes[first + 2] = nodes[first + 1] + lengths.y * Direction(limb.lower, side);
}

} // namespace

std::span<const WallShape> WallShapes() { return shapes; }

const WallShape& WallShapeOf(int poseIndex) {
    if (poseIndex < 1 || poseIndex > int(std::size(shapes)))
        throw std::out_of_range("There is no such shape");
    return shapes[poseIndex - 1];
}

// Detectors see a mirror image: their right side is at the left of the picture.
std::vector<glm::vec2> NodesOf(const LimbAngles& angles) {
    std::vector<glm::vec2> nodes(Pose::nodeNumber, glm::vec2(0));
    nodes[Pose::kNoseNodeIndex] = {0, noseHeight};
    nodes[Pose::kLeftEyeNodeIndex] = eye;
    nodes[Pose::kRightEyeNodeIndex] = {-eye.x, eye.y};
    nodes[Pose::kLeftEarNodeIndex] = ear;
    nodes[Pose::kRightEarNodeIndex] = {-ear.x, ear.y};
    PlaceLimb(nodes, Pose::kRightShoulderNodeIndex, shoulder, angles.leftArm, -1, {upperArm, forearm});
    PlaceLimb(nodes, Pose::kLeftShoulderNodeIndex, shoulder, angles.rightArm, 1, {upperArm, forearm});
    PlaceLimb(nodes, Pose::kRightHipNodeIndex, hip, angles.leftLeg, -1, {thigh, shin});
    PlaceLimb(nodes, Pose::kLeftHipNodeIndex, hip, angles.rightLeg, 1, {thigh, shin});

    const float lowerAnkle =
        std::min(nodes[Pose::kLeftAnkleNodeIndex].y, nodes[Pose::kRightAnkleNodeIndex].y);
    for (glm::vec2& node : nodes)
        node.y += ankleHeight - lowerAnkle;
    return nodes;
}

// Arms make the shape; legs are found less exactly. What is as in standing hardly counts: it would make up
// for arms that are wrong.
CoachPoseConfig CoachPoseConfigOf(int poseIndex) {
    constexpr float arm = 1, leg = 0.3f, standing = 0.001f;
    const LimbAngles& angles = WallShapeOf(poseIndex).angles;
    CoachPoseConfig config {.poseIndex = poseIndex, .nodePositions = NodesOf(angles)};
    config.weights.assign(Pose::nodeNumber, standing);
    config.weights[Pose::kChestNodeIndex] = 0;
    const auto weigh = [&](std::size_t root, float weight) {
        config.weights[root + 1] = config.weights[root + 2] = weight;
    };
    weigh(Pose::kLeftShoulderNodeIndex, arm);
    weigh(Pose::kRightShoulderNodeIndex, arm);
    weigh(Pose::kRightHipNodeIndex, IsStanding(angles.leftLeg) ? standing : leg); // a mirror image
    weigh(Pose::kLeftHipNodeIndex, IsStanding(angles.rightLeg) ? standing : leg);
    return config;
}

// The coach faces the player, and is a mirror to them.
ToyPose CoachPoseOf(const LimbAngles& angles) {
    ToyPose pose;
    const auto bend = [&](const char* upper, const char* lower, const Limb& limb, float side) {
        pose.degrees[upper] = {0, 0, side * limb.upper};
        pose.degrees[lower] = {0, 0, side * (limb.lower - limb.upper)};
    };
    bend("armRight", "forearmRight", angles.leftArm, 1);
    bend("armLeft", "forearmLeft", angles.rightArm, -1);
    bend("thighRight", "shinRight", angles.leftLeg, 1);
    bend("thighLeft", "shinLeft", angles.rightLeg, -1);
    return pose;
}

} // namespace Tarn::HoleInAWall
