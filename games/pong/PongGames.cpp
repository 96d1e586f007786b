#include "games/pong/PongGames.h"

void AddPongGames([[maybe_unused]] GameCatalogue& games) {
    // One line for each game, in the order of the home screen.
}
