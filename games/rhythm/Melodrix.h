/*
 * Declares the game's tile and the function that adds Melodrix to a catalogue.
 */
#pragma once

#include "engine/scene/Template.h"

class GameCatalogue;
class GameTile;

namespace Rhythm {

Template<GameTile> MelodrixTile();

void AddMelodrix(GameCatalogue& games);

} // namespace Rhythm
