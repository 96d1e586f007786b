/*
 * Plays by hammering on one block with alternating hands. Each call of Play chooses the block
 * anew, walks under it, and sets a goal for both hands; when nothing can be hit, the body relaxes.
 */
#include "games/party/minigames/icebreaker/IceBreakerDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

#include <cmath>

namespace Bomblin::IceBreaker {

constexpr float swingSeconds = 0.3f; // beyond the time to react
constexpr float backswing = 0.65f;
constexpr float highestTarget = 1.25f; // what lies higher is still falling, or rests on the picks themselves

Ref<IceBlock> IceBreakerDemoPlayer::HighestBlock() const {
    Ref<IceBlock> highest;
    float bestRank = 0;
    for (const Ref<IceBlock>& block : ActiveScene().FindAllInChildren<IceBlock>()) {
        const glm::vec2 position = block->transform().position();
        // A block at height 1 and half a unit aside ranks 0.95, still ahead of one at 0.9 right in
        // front.
        const float rank = position.y - 0.1f * std::abs(position.x - Hips().x); // the nearest of a row
        const bool isTarget = block->playerIndex == playerIndex && block->state() == IceBlock::State::Normal
            && position.y < highestTarget;
        if (isTarget && rank > bestRank) {
            highest = block;
            bestRank = rank;
        }
    }
    return highest;
}

void IceBreakerDemoPlayer::Play() {
    const Ref<IceBlock> block = HighestBlock();
    if (!block) {
        body().Relax();
        return;
    }
    if (Now().gameSeconds() >= nextSwing_) {
        striking_ = Other(striking_);
        // With 0.5 seconds to react, a swing lasts between 0.5 and 0.7 seconds.
        nextSwing_ = Now().gameSeconds() + swingSeconds + skill().secondsToReact * Rng().Between(0.4f, 0.8f);
    }

    const glm::vec2 target = block->transform().position();
    const glm::vec2 aside(striking_ == Side::Left ? -0.08f : 0.08f, 0);
    WalkTo(target.x);
    Reach(striking_, target + aside + glm::vec2(0, 0.1f));
    // Three times the offset to the opposite side puts the resting hand on its own side, raised so
    // that it comes down with speed when the hands change over.
    Reach(Other(striking_), target - 3.f * aside + glm::vec2(0, backswing));
}

} // namespace Bomblin::IceBreaker
