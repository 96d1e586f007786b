/*
 * Passes the catalogue on to Bomblin, which registers everything itself.
 */
#include "games/party/PartyGames.h"

#include "games/party/JambooParty.h"

void AddPartyGames(GameCatalogue& games) { Bomblin::AddJambooParty(games); }
