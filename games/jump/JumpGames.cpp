/*
 * Passes one catalogue to the jump games and their testbeds in turn, and leaves what is added to
 * each of them.
 */
#include "games/jump/JumpGames.h"

#include "games/jump/bunnyhop/BunnyHop.h"
#include "games/jump/skipnik/Skipnik.h"
#include "games/jump/starbloop/Starbloop.h"
#include "games/jump/testbed/JumpTestbeds.h"

void AddJumpGames(GameCatalogue& games) {
    // One line for each game.
    JumpRope::AddSkipnik(games);
    BunnyHop::AddBunnyHop(games);
    FlappyJump::AddStarbloop(games);
    BunnyHop::AddJumpTestbeds(games);
}
