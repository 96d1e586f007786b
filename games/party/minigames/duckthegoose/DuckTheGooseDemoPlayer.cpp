#include "games/party/minigames/duckthegoose/DuckTheGooseDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameRule.h"

namespace Bomblin::DedoVuva {

constexpr float nappingChance = 0.1f;
constexpr float secondsUntilDuck = 0.3f; // after a raccoon was noticed
constexpr float duckSeconds = 1.4f;

void DuckTheGooseDemoPlayer::Play() {
    const double now = Now().gameSeconds();
    const Ref<RaccoonBehaviour> raccoon =
        ActiveScene().FindInChildren<DuckTheGooseGameRule>()->spawnManagers[playerIndex]->raccoon();
    if (raccoon && raccoon != noticed_ && HasNoticed(*raccoon)) {
        noticed_ = raccoon;
        if (!RollBlunder() && Rng().Between(0, 1) >= nappingChance) {
            if (now >= standUpTime_)
                duckTime_ = now + secondsUntilDuck;
            standUpTime_ = now + secondsUntilDuck + duckSeconds;
        }
    }
    body().Squat(now >= duckTime_ && now < standUpTime_ ? 1 : 0);
}

} // namespace Bomblin::DedoVuva
