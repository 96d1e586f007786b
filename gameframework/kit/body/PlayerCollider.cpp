/*
 * Copies the node's position each frame, also to the debug view, and sets the node's radius once
 * at the start.
 */
#include "gameframework/kit/body/PlayerCollider.h"

#include "engine/physics/CircleCollider.h"

void PlayerCollider::OnStart() {
    if (colliderRadius > 0)
        poseNode->Find<CircleCollider>()->SetRadius(colliderRadius);
}

void PlayerCollider::OnFrame() {
    transform().SetPosition(poseNode->transform().position());
    if (debugView)
        debugView->transform().SetPosition(transform().position());
}
