/*
 * Plays for one side by watching for that side's raccoon, then planning when to duck and when to
 * stand up, and squatting in between.
 */
#include "games/party/minigames/duckthegoose/DuckTheGooseDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/duckthegoose/AttackerSpawnManager.h"

#include <algorithm>

namespace Bomblin::DedoVuva {

constexpr float nappingChance = 0.1f;
constexpr float earliestDuck = 0.55f; // after a raccoon has risen; who sees it later ducks at once
constexpr float duckSeconds = 1.4f;

void DuckTheGooseDemoPlayer::Play() {
    const double now = Now().gameSeconds();
    Ref<RaccoonBehaviour> raccoon;
    for (const Ref<AttackerSpawnManager>& thrower : ActiveScene().FindAllInChildren<AttackerSpawnManager>())
        if (thrower->playerIndex == playerIndex)
            raccoon = thrower->raccoon();
    if (raccoon && raccoon != noticed_ && HasNoticed(*raccoon)) {
        // Remembered before the dice are rolled, so each raccoon gets one chance to be missed and
        // not one per frame.
        noticed_ = raccoon;
        if (!RollBlunder() && Rng().Between(0, 1) >= nappingChance) {
            const double nextDuck = now + std::max(0.f, earliestDuck - skill().secondsToReact);
            // If it is still down, or about to duck, for the last raccoon, only the time to stand
            // up moves, so it does not pop up in between.
            if (now >= standUpTime_)
                duckTime_ = nextDuck;
            standUpTime_ = nextDuck + duckSeconds;
        }
    }
    body().Squat(now >= duckTime_ && now < standUpTime_ ? 1 : 0);
}

} // namespace Bomblin::DedoVuva
