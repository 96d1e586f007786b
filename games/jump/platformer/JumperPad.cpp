/*
 * Listens to the trigger on its object; a touch goes through the virtual FindTarget, and the
 * controller found, if any, is launched with optional feedbacks.
 */
#include "games/jump/platformer/JumperPad.h"

#include "engine/scene/SceneObject.h"
#include "games/jump/OptionalFeedbacks.h"

namespace Platformer {

void JumperPad::OnStart() {
    object().Find<Collider>()->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(other); });
}

Ref<CharacterController> JumperPad::FindTarget(const Collider& other) const {
    const bool isBelow = other.transform().position().y < transform().position().y;
    if (isBelow && !canBeActivatedFromBelow)
        return {};
    return other.object().Find<CharacterController>();
}

void JumperPad::HandleTouch(const Ref<Collider>& other) {
    const Ref<CharacterController> target = FindTarget(*other);
    if (!target)
        return;
    // Counted from the pad: the throw ends at the same height, wherever the character touched it.
    const float aboveThePad = target->transform().position().y - transform().position().y;
    // With launchHeight 1, a character 0.3 above the pad is launched by 0.7, one 0.2 below it by
    // 1.2, and one already higher than 1 by 0.
    target->Launch(std::max(0.0f, launchHeight - aboveThePad));
    PlayIfPresent(launchFeedbacks);
}

} // namespace Platformer
