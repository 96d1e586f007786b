/*
 * Moves a chopper for a demo player. Every call corrects the course by a tilt of the head, while a
 * new flapping effort is drawn only about once a game second.
 */
#include "games/party/minigames/chopperrace/ChopperRaceDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/chopperrace/ChopperRaceGameRule.h"

#include <algorithm>

namespace Bomblin::ChopperRace {

constexpr float heightBetweenClouds = 1.1f;
constexpr float innerPath = 0.32f, outerPath = 0.56f; // from the middle: the lower cloud is passed inside
constexpr float mostSideways = 0.35f;                 // of the chopper's upward direction

void ChopperRaceDemoPlayer::Play() {
    Steer();
    if (Now().gameSeconds() < nextChange_)
        return;
    nextChange_ = Now().gameSeconds() + 1;
    // At a quickness of 1 the effort lies between 0.45 and 0.66.
    body().Do(Exercise::Flap, 0.6f * skill().quickness * Rng().Between(0.75f, 1.1f));
}

void ChopperRaceDemoPlayer::Steer() const {
    const Transform& chopper =
        ActiveScene().FindInChildren<ChopperRaceGameRule>()->choppers[playerIndex]->transform();
    const float path =
        SideOf(playerIndex) * (chopper.position().y < heightBetweenClouds ? innerPath : outerPath);
    // At x 0.2 with a path of 0.32 the wanted lean is 2 * 0.12 = 0.24. If up().x is 0.2, the turn
    // below is 5 * 0.04 = 0.2.
    const float sideways = std::clamp(2 * (path - chopper.position().x), -mostSideways, mostSideways);
    const float turn = 5 * (sideways - chopper.up().x);
    body().TiltHead(Side::Right, std::clamp(turn, -1.f, 1.f));
}

} // namespace Bomblin::ChopperRace
