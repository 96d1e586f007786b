/*
 * Puts the target on the line through two references each frame, and hides it unless both are
 * active. A ratio of 0 is at the first, 1 at the second, and 1.5 half as far again beyond.
 */
#include "gameframework/kit/body/LegacyPoseExtensionNode.h"

#include "gameframework/kit/body/PoseFollowerNode.h"

void LegacyPoseExtensionNode::OnStart() {
    firstNode_ = firstReference->Find<PoseFollowerNode>();
    secondNode_ = secondReference->Find<PoseFollowerNode>();
    targetNode_ = target->Find<PoseFollowerNode>();
}

void LegacyPoseExtensionNode::OnFrame() {
    const bool isShown = firstReference->IsActive() && secondReference->IsActive();
    target->SetActive(isShown);
    if (!isShown)
        return;
    target->transform().SetPosition(
        glm::mix(firstReference->transform().position(), secondReference->transform().position(), ratio));
    // The place in the picture is passed on only if all three are nodes.
    if (firstNode_ && secondNode_ && targetNode_)
        targetNode_->normalizedPosition =
            glm::mix(firstNode_->normalizedPosition, secondNode_->normalizedPosition, ratio);
}
