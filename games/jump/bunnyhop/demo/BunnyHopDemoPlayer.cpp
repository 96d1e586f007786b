/*
 * Plays the game through the body: it asks the RouteFinder where the hero should be, turns that
 * into a place for the player and adds human error. It does nothing without a level or while the
 * keyboard is in charge.
 */
#include "games/jump/bunnyhop/demo/BunnyHopDemoPlayer.h"

#include "engine/core/Time.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/character/Hero.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/platformer/Character.h"

#include <algorithm>
#include <cmath>

namespace BunnyHop {

constexpr float steeringRatio = steeringGain * steeringWidth / (32.0f / 9); // the hero's way to the player's
constexpr float jumpDelay = 0.3f;                                           // of the crouch and the detector
constexpr float forgetfulSeconds = 1;

void BunnyHopDemoPlayer::Play() {
    const Platformer::Character& hero = *game->playerStateController->object().Find<Platformer::Character>();
    if (!game->levelGrid || game->playerStateController->disablePoseController())
        return;

    const double now = Now().gameSeconds();
    if (hero.controller().velocity.y > 0)
        lastRise_ = now;
    // Only a hero on the ground waits for the reaction time; in the air it is steered at once.
    if (hero.controller().IsGrounded() && !HasReactedTo(now - lastRise_))
        return;

    // Starts from the default margin each time, so the addition does not pile up.
    route_.edgeMargin = RouteFinder().edgeMargin + skill().aimError * steeringRatio; // one knows oneself
    const RouteFinder::Advice advice = route_.Advise(*game->levelGrid, hero, jumpDelay);
    if (now >= steersAgain_)
        WalkTo(PlaceFor(advice.x));
    if (advice.shouldJump) {
        if (RollBlunder())
            steersAgain_ = now + forgetfulSeconds;
        // A negative error would mean a jump before the advice, so it counts as none.
        CallAfter(std::max(0.0f, RollTimingError()), [this] { body().Jump(); });
    }
}

// Where to stand, so that the hero goes to `x`. The error wanders slowly.
float BunnyHopDemoPlayer::PlaceFor(float x) const {
    const float error = skill().aimError * float(std::sin(1.3 * Now().gameSeconds()));
    // The ratio is about 1.36: x = 0.68 asks for place 0.5.
    return x / steeringRatio + error;
}

} // namespace BunnyHop
