#pragma once

#include "gameframework/kit/body/PoseFollowerNode.h"

// A point on the line through two others: the hand beyond the wrist, seen from the elbow.
class PoseExtensionNode : public PoseFollowerNode {
public:
    Ref<PoseFollowerNode> firstNode;
    Ref<PoseFollowerNode> secondNode;
    float ratio = 1; // of the way to the second one: 2 is as far again beyond it

    void UpdatePosition(); // when the others have moved
};
