/*
 * Holds the one GameDataStore that instance() hands out by reference.
 */
#include "foundation/settings/GameDataStore.h"

#include "engine/core/ProcessValue.h"

static ProcessValue<GameDataStore> store;

GameDataStore& GameDataStore::instance() { return *store; }
