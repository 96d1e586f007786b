#include "games/jump/bunnyhop/demo/BunnyHopDemoPlayer.h"

#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/character/Hero.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/platformer/Character.h"

namespace BunnyHop {

constexpr float pictureWidth = 32.0f / 9;
constexpr float jumpDelay = 0.3f; // of the crouch and the detector

void BunnyHopDemoPlayer::Play() {
    const Platformer::Character& hero = *game->playerStateController->object().Find<Platformer::Character>();
    if (!game->levelGrid || game->playerStateController->disablePoseController())
        return;

    const RouteFinder::Advice advice = route_.Advise(*game->levelGrid, hero, jumpDelay);
    WalkTo(advice.x / (steeringGain * steeringWidth) * pictureWidth);
    if (advice.shouldJump)
        body().Jump();
}

} // namespace BunnyHop
