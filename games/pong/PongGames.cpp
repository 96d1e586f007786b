#include "games/pong/PongGames.h"

#include "games/pong/SpacePong.h"

void AddPongGames(GameCatalogue& games) {
    // One line for each game.
    VidirIror::AddSpacePong(games);
}
