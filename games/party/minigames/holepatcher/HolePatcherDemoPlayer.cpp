/*
 * Steers a demo player's hands onto the cracks of its own porthole. Play first settles which crack
 * each side holds, then relaxes the body and stretches out each hand that has one.
 */
#include "games/party/minigames/holepatcher/HolePatcherDemoPlayer.h"

#include "engine/scene/SceneObject.h"

namespace Bomblin::DerivoduVevuv {

constexpr float drippingFlow = 0.02f;
constexpr float pouringFlow = 0.5f;
constexpr float handLength = 0.07f; // beyond the wrist

void HolePatcherDemoPlayer::Play() {
    for (const Ref<GlassCrackTarget>& crack : ActiveScene().FindAllInChildren<GlassCrackTarget>()) {
        if (crack->config().playerIndex != playerIndex || !HasNoticed(*crack))
            continue;
        Ref<GlassCrackTarget>& held =
            held_[crack->transform().position().x < HomeX() ? Side::Left : Side::Right];
        if (!held
            || (held->currentFlowRatePercentageOfMaximum() < drippingFlow
                && crack->currentFlowRatePercentageOfMaximum() > pouringFlow))
            held = crack;
    }

    body().Relax();
    for (const auto& [hand, crack] : held_) {
        if (!crack)
            continue;
        const glm::vec2 goal = crack->transform().position();
        // The wrist stops 0.07 short of the crack on the line from the shoulder, so that the hand
        // beyond it covers the crack.
        Reach(hand, goal - handLength * glm::normalize(goal - Shoulder(hand)));
    }
}

} // namespace Bomblin::DerivoduVevuv
