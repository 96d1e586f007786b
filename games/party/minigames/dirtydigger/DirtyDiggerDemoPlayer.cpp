/*
 * Plays the game for a demo player, deciding anew at each call of Play. With no worthwhile
 * treasure in reach it goes home and jumps; otherwise it leans towards the best one and punches.
 * Both branches time themselves by nextMove_, so a wait begun in one carries over into the other.
 */
#include "games/party/minigames/dirtydigger/DirtyDiggerDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/dirtydigger/CaveMap.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameRule.h"

namespace Bomblin::DirtyDigger {

constexpr int leastWorthwhilePoints = 2;
constexpr float secondsBetweenJumps = 0.85f;

Ref<InteractableBlock> DirtyDiggerDemoPlayer::BestTreasure() {
    const CaveMap& cave =
        *ActiveScene().FindInChildren<DirtyDiggerGameRule>()->playerAvatars[playerIndex]->caveMap;
    Ref<InteractableBlock> best;
    // One below the limit, because the comparison is strict: a bone with 2 points is taken, a worm
    // with 1 is not. Among equals the first found wins.
    int bestPoints = leastWorthwhilePoints - 1;
    for (const Ref<InteractableBlock>& block : cave.object().FindAllInChildren<InteractableBlock>()) {
        if (block->CanBeHit() && block->BlockValue().pointValue > bestPoints) {
            best = block;
            bestPoints = block->BlockValue().pointValue;
        }
    }
    return best;
}

void DirtyDiggerDemoPlayer::Play() {
    const double now = Now().gameSeconds();
    const float hesitation = skill().secondsToReact * Rng().Between(0, 0.5f);
    body().Relax();
    const Ref<InteractableBlock> treasure = BestTreasure();
    if (!treasure) {
        WalkTo(HomeX());
        if (now >= nextMove_) {
            body().Jump();
            nextMove_ = now + secondsBetweenJumps + hesitation;
        }
        return;
    }

    if (now >= nextMove_) {
        isPunching_ = !isPunching_;
        nextMove_ = now + 0.25f + hesitation;
    }
    const glm::vec2 target = treasure->transform().position();
    WalkTo(glm::mix(HomeX(), target.x, 0.35f));
    // A block counts only the beginning of a touch, so the hand has to swing clear, to 0.45 above
    // the middle, between punches.
    Reach(target.x < HomeX() ? Side::Left : Side::Right, target + glm::vec2(0, isPunching_ ? 0.05f : 0.45f));
}

} // namespace Bomblin::DirtyDigger
