#pragma once

#include <glm/glm.hpp>

#include <vector>

class Pose;

// Scores how well a player copies a pose, wherever and however large both are: for the torso, the head and
// each limb by itself.
class PoseComparison {
public:
    using Positions = std::vector<glm::vec2>; // one for each node; (0, 0) where it isn't known

    PoseComparison();                                    // all nodes count alike
    explicit PoseComparison(std::vector<float> weights); // one for each node

    PoseComparison& RegisterTarget(const Positions& positions);
    PoseComparison& SetCandidate(const Pose& pose); // after the target

    // Of the last candidate, from 0 to 100.
    std::vector<double>
    componentSimilarities() const; // torso, head, left arm, right arm, left leg, right leg
    double overallScore() const;

    // The candidate, turned and scaled like the target, with the chest at (0, 0).
    Positions matchingNodePositions() const;

private:
    // Nodes, as seen from the one that they hang on.
    struct Component {
        std::vector<glm::vec2> nodeDiffs;
        std::vector<float> weights;
        double similarity = 0;

        double Weight() const;
    };

    std::vector<float> weights_;
    std::vector<std::vector<glm::vec2>> targetNodeDiffs_;
    std::vector<Component> input_;
};
