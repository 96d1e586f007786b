/*
 * Copies a node's position and collider radius on every frame while the node is active. The
 * collider is looked up once in OnStart, so poseNode must be set before.
 */
#include "gameframework/kit/body/PoseCircle.h"

#include "engine/physics/CircleCollider.h"

void PoseCircle::OnStart() {
    if (poseNode)
        circleCollider2D_ = poseNode->Find<CircleCollider>();
    OnFrame();
}

void PoseCircle::OnFrame() {
    isValid_ = poseNode && poseNode->IsActive();
    if (!isValid_)
        return;
    center_ = poseNode->transform().position();
    radius_ = circleCollider2D_->radius();
}

Rect PoseCircle::ToBounds() const {
    return isValid_ ? Rect::FromCenter(center_, glm::vec2(2 * radius_)) : Rect();
}
