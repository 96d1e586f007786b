/*
 * Declares the global function that adds the party games.
 */
#pragma once

class GameCatalogue;

void AddPartyGames(GameCatalogue& games);
