#include "games/rhythm/RhythmGames.h"

#include "gameframework/GameCatalogue.h"
#include "games/rhythm/Melodrix.h"

void AddRhythmGames(GameCatalogue& games) {
    // One line for each game.
    Rhythm::AddMelodrix(games);
}
