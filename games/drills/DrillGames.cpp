#include "games/drills/DrillGames.h"

#include "games/drills/reaction/Reaction.h"

void AddDrillGames(GameCatalogue& games) {
    // One line for each game, in the order of the home screen.
    Reaction::AddReaction(games);
}
