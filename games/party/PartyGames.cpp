#include "games/party/PartyGames.h"

void AddPartyGames([[maybe_unused]] GameCatalogue& games) {
    // One line for each game, in the order of the home screen.
}
