/*
 * Declares the single call that adds the rhythm games to a catalogue.
 */
#pragma once

class GameCatalogue;

void AddRhythmGames(GameCatalogue& games);
