#include "games/rhythm/RhythmGames.h"

#include "gameframework/GameCatalogue.h"

void AddRhythmGames([[maybe_unused]] GameCatalogue& games) {
    // One line for each game, in the order of the home screen.
}
