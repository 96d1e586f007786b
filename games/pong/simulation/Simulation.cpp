/*
 * Advances a match tick by tick. The constructor seeds the state and has the systems prepare the
 * ball, the server and the front wall. Step then wraps the state in a Tick and passes it through
 * the physics and the systems, each working on what the earlier ones left, so another order would
 * give another match.
 */
#include "games/pong/simulation/Simulation.h"

#include "games/pong/simulation/systems/VidirIrorBallSystem.h"
#include "games/pong/simulation/systems/VidirIrorBotSystem.h"
#include "games/pong/simulation/systems/VidirIrorCommandsSystem.h"
#include "games/pong/simulation/systems/VidirIrorGamePlaySystem.h"
#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"
#include "games/pong/simulation/systems/VidirIrorSlowMotionSystem.h"

namespace VidirIror {

namespace {

void StepPhysics(Tick& tick) {
    SphereBody& body = tick.state.ball.body;
    // The step length is part of the state: in slow motion it shrinks, and the ball covers less
    // ground in a tick.
    body.Advance(tick.state.deltaTime);

    const Fixed2 half = tick.tuning().environmentSpec.environmentSize / 2;
    // Gathered over all planes, so a ball in a corner reports one contact and not two.
    bool hasTouched = false;
    // A plane is its inward normal and its distance from the centre. Side -1 is the wall at x =
    // +half.x, which faces left.
    for (const Fixed side : {-1, 1}) {
        hasTouched |= body.BounceOff({{side, 0, 0}, half.x});
        hasTouched |= body.BounceOff({{0, side, 0}, half.y});
    }
    // Only player 1's end can be closed. Player 0's has no plane here, so a missed ball flies out.
    if (const Fixed3& wall = tick.state.wall.position; !IsAtInvalidPosition(wall.xy()))
        hasTouched |= body.BounceOff({{0, 0, -1}, wall.z});
    if (hasTouched)
        VidirIrorBallSystem::OnWallContactEnded(tick);
}

} // namespace

Simulation::Simulation(const VidirIrorRuntimeConfig& config, const SimulationRules& rules)
    : gameMode_(config.gameMode), rules_(rules) {
    state_.random = FixedRandom::FromSeed(config.seed);
    // Set once, since taking the wall off the court changes only x and y.
    state_.wall.position.z = rules.gameSpec.paddleSpec.planeZPosition;
    Tick start {state_, gameMode_, rules_};
    VidirIrorBallSystem::UpdateBallRadius(start);
    VidirIrorGamePlaySystem::UpdateInitialServingPlayer(start);
    VidirIrorGamePlaySystem::UpdateFrontWall(start);
}

TickOutput Simulation::Step(std::span<const PlayerTick> players, TickKind kind) {
    ++state_.tickNumber;
    // Further entries are dropped, as the state has room for two players.
    Tick tick {state_, gameMode_, rules_,
        players.first(std::min<std::size_t>(players.size(), maxPlayerCount)), kind};
    VidirIrorCommandsSystem::TakeRunData(tick);
    StepPhysics(tick);
    VidirIrorBotSystem::Update(tick);
    VidirIrorPaddleSystem::Update(tick);
    VidirIrorBallSystem::Update(tick);
    VidirIrorGamePlaySystem::UpdateState(tick);
    VidirIrorSlowMotionSystem::Update(tick);
    VidirIrorCommandsSystem::Update(tick);
    return std::move(tick.output);
}

} // namespace VidirIror
