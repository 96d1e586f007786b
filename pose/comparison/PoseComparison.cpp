/*
 * Splits the body into components and compares each by the vectors from its origin node to its
 * other nodes. RegisterTarget stores these vectors for the target; SetCandidate then builds the
 * same for the player, fits them to the target and keeps them in input_ with their weights and
 * similarity. The scores and the fitted positions are read from input_ alone. The component table,
 * the target's vectors and input_ go together by index.
 */
#include "pose/comparison/PoseComparison.h"

#include "pose/body/Pose.h"
#include "pose/comparison/PoseComparisonUtils.h"

struct BodyComponent {
    int originNodeIndex;
    std::vector<int> nodeIndices;
};

// What hangs on others comes after them.
static const std::vector<BodyComponent> bodyComponents {
    {Pose::kChestNodeIndex,
        {Pose::kNoseNodeIndex, Pose::kLeftShoulderNodeIndex, Pose::kRightShoulderNodeIndex,
            Pose::kLeftHipNodeIndex, Pose::kRightHipNodeIndex}},
    {Pose::kNoseNodeIndex,
        {Pose::kLeftEyeNodeIndex, Pose::kRightEyeNodeIndex, Pose::kLeftEarNodeIndex,
            Pose::kRightEarNodeIndex}},
    {Pose::kLeftShoulderNodeIndex, {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex}},
    {Pose::kRightShoulderNodeIndex, {Pose::kRightElbowNodeIndex, Pose::kRightWristNodeIndex}},
    {Pose::kLeftHipNodeIndex, {Pose::kLeftKneeNodeIndex, Pose::kLeftAnkleNodeIndex}},
    {Pose::kRightHipNodeIndex, {Pose::kRightKneeNodeIndex, Pose::kRightAnkleNodeIndex}},
};

static std::vector<float> StandardWeights() {
    std::vector<float> weights(Pose::nodeNumber, 1);
    weights[Pose::kChestNodeIndex] = 0; // everything is seen from there
    return weights;
}

// A node that isn't known is taken to go on from the chest through the origin.
static std::vector<glm::vec2> NodeDiffs(
    const BodyComponent& component, const PoseComparison::Positions& positions) {
    const glm::vec2 origin = positions.at(component.originNodeIndex);
    std::vector<glm::vec2> diffs;
    for (const int nodeIndex : component.nodeIndices) {
        const glm::vec2 position = positions.at(nodeIndex);
        // Exactly (0, 0) means unknown, so a small tolerance is enough. The factor below is the
        // node's place in the list: with the shoulder at (100, 0) from the chest, an unknown elbow
        // gets (0, 0) and an unknown wrist (100, 0).
        const bool isKnown = glm::dot(position, position) >= 1e-10f;
        diffs.push_back(isKnown ? position - origin
                                : (origin - positions.at(Pose::kChestNodeIndex)) * float(diffs.size()));
    }
    return diffs;
}

PoseComparison::PoseComparison() : PoseComparison(StandardWeights()) {}

PoseComparison::PoseComparison(std::vector<float> weights) : weights_(std::move(weights)) {
    if (weights_.size() != Pose::nodeNumber)
        throw std::invalid_argument("A pose comparison needs a weight for each node");
}

// Replaces the former target, but a candidate that was already set keeps its scores until
// SetCandidate is called again.
PoseComparison& PoseComparison::RegisterTarget(const Positions& positions) {
    targetNodeDiffs_.clear();
    for (const BodyComponent& component : bodyComponents)
        targetNodeDiffs_.push_back(NodeDiffs(component, positions));
    return *this;
}

PoseComparison& PoseComparison::SetCandidate(const Pose& pose) {
    Positions positions;
    for (const PoseNode& node : pose.nodes)
        positions.push_back(node.ToVector2());
    input_.clear();
    for (std::size_t i = 0; i < bodyComponents.size(); ++i) {
        Component& input = input_.emplace_back();
        input.nodeDiffs = NodeDiffs(bodyComponents[i], positions);
        // Every node with confidence 0 widens the turn that is forgiven: 10 degrees for a limb
        // seen in full, 70 with one such node, 130 with two.
        double graceLevel = 1;
        for (const int nodeIndex : bodyComponents[i].nodeIndices) {
            input.weights.push_back(weights_[nodeIndex]);
            if (pose.nodes[nodeIndex].confidence == 0)
                graceLevel += 6;
        }
        // Throws if no target has been registered.
        const std::vector<glm::vec2>& target = targetNodeDiffs_.at(i);
        // The fit changes nodeDiffs in place and must come before the similarity, which would
        // otherwise count the forgiven turn as an error.
        PoseComparisonUtils::FixRotationAndScale(input.weights, input.nodeDiffs, target, graceLevel);
        input.similarity =
            PoseComparisonUtils::PoseDistanceToPercentage(input.weights, input.nodeDiffs, target);
    }
    return *this;
}

std::vector<double> PoseComparison::componentSimilarities() const {
    std::vector<double> similarities;
    for (const Component& component : input_)
        similarities.push_back(component.similarity);
    return similarities;
}

// The fewer nodes a component has, the more it weighs. With weights of 1, the torso gets (6 / 5)²
// = 1.44, the head (5 / 4)² = 1.5625 and each limb (3 / 2)² = 2.25.
double PoseComparison::Component::Weight() const {
    double sum = 1;
    for (const float weight : weights)
        sum += std::sqrt(weight);
    return std::pow(sum / double(weights.size()), 2);
}

// The starting 1 in Weight keeps the divisor above zero, even if all node weights are 0.
double PoseComparison::overallScore() const {
    double sum = 0;
    double weightSum = 0;
    for (const Component& component : input_) {
        sum += component.Weight() * component.similarity;
        weightSum += component.Weight();
    }
    return input_.empty() ? 0 : sum / weightSum;
}

PoseComparison::Positions PoseComparison::matchingNodePositions() const {
    Positions positions(Pose::nodeNumber, glm::vec2(0));
    for (std::size_t i = 0; i < input_.size(); ++i) {
        const auto& [originNodeIndex, nodeIndices] = bodyComponents[i];
        // The origin must have its place already, which the order of the table ensures: the torso
        // places the shoulder before the arm is added to it. The chest stays at (0, 0).
        for (std::size_t k = 0; k < nodeIndices.size(); ++k)
            positions[nodeIndices[k]] = positions[originNodeIndex] + input_[i].nodeDiffs[k];
    }
    return positions;
}
