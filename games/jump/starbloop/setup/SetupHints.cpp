/*
 * Lets two hints follow a bird's state: the ground patch is switched on and off as often as the
 * bird waits for a player, while the arrow fades once and then destroys its object.
 */
#include "games/jump/starbloop/setup/SetupHints.h"

#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "games/jump/starbloop/LevelState.h"

namespace FlappyJump {

void GroundSetupHint::Follow(Bird& bird) {
    bird.state.Subscribe(
        *this, [this](Bird::State state) { object().SetActive(state == Bird::State::WaitingForPlayer); });
}

void SetupArrow::Follow(Bird& bird) {
    WhenFirst(bird.state, Bird::State::StartReadyAnimation, *this, [this] { FadeAway(); });
}

void SetupArrow::FadeAway() {
    for (const Ref<SpriteRenderer>& child : children)
        Animate(AlphaOf(*child), 0, {.seconds = animationDuration});
    // Waits as long as the fades take, so the sprites don't vanish halfway.
    object().DestroyAfter(animationDuration);
}

} // namespace FlappyJump
