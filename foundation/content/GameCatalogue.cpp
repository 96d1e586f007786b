/*
 * Fetches the catalogue from the services of the current world.
 */
#include "foundation/content/GameCatalogue.h"

#include "engine/core/World.h"

GameCatalogue& GameCatalogue::instance() { return World::Current().services.Get<GameCatalogue>(); }
