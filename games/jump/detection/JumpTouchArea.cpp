/*
 * Passes on the entry of a collider only if it belongs to the chest's object and detection is
 * enabled at that moment.
 */
#include "games/jump/detection/JumpTouchArea.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Ref.h"

namespace BunnyHop {

void JumpTouchArea::OnStart() {
    boxCollider2D = object().Find<BoxCollider>();
    boxCollider2D->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) {
        if (enableDetection && Ref<SceneObject>(other->object()) == chest)
            onJumpDetected.Raise();
    });
}

} // namespace BunnyHop
