#include "games/jump/JumpGames.h"

void AddJumpGames([[maybe_unused]] GameCatalogue& games) {
    // One line for each game, in the order of the home screen.
}
