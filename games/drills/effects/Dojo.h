#pragma once

class GameCatalogue;

// The scene "Dojo", without a tile: a ninja, a bag, a gong and a paw answer the player's hands, and the
// number keys show what can happen to the whole picture.
void AddDojo(GameCatalogue& games);
