#pragma once

#include "engine/scene/SceneObject.h"

#include <vector>

// Finds places for several targets at once: apart from each other, and not on the players.
class RandomLocationTargetGenerator : public Component {
public:
    // Set by the scene
    std::vector<Ref<SceneObject>> players; // those with an AvoidPoseController are kept free
    Ref<SceneObject> targetArea;           // its place and scale are those of the rectangle for targets
    int numOfTrials = 100;
    float minDistanceBetweenTargets = 0.5f;

    // If there is no room beside the players, what is farthest apart; nothing if all of it is too close.
    std::vector<glm::vec3> GenerateTargetLocations(float targetRadius, int numOfTargets) const;

    bool IsGoodPose(float targetRadius, const std::vector<glm::vec3>& targetLocations) const;
    glm::vec3 RandomPositionInArea() const;
    glm::vec3 TargetAreaTopLeftCenter() const; // the corner with the smallest x and y
};
