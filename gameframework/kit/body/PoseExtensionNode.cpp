/*
 * Places a node on the line through two others, hiding it unless both are active; glm::mix doesn't
 * clamp, so a ratio above 1 goes beyond the second node.
 */
#include "gameframework/kit/body/PoseExtensionNode.h"

#include "engine/scene/SceneObject.h"

void PoseExtensionNode::UpdatePosition() {
    const bool isShown = firstNode->object().IsActive() && secondNode->object().IsActive();
    object().SetActive(isShown);
    if (!isShown)
        return;
    transform().SetPosition(
        glm::mix(firstNode->transform().position(), secondNode->transform().position(), ratio));
    normalizedPosition = glm::mix(firstNode->normalizedPosition, secondNode->normalizedPosition, ratio);
    poseScale = (firstNode->poseScale + secondNode->poseScale) / 2;
}
