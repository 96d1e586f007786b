/*
 * Needs only a forward declaration of the catalogue that it fills.
 */
#pragma once

class GameCatalogue;

void AddPongGames(GameCatalogue& games);
