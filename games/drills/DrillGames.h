/*
 * Declares the call that adds the drills to a catalogue.
 */
#pragma once

class GameCatalogue;

void AddDrillGames(GameCatalogue& games);
