#pragma once

#include "gameframework/GameCatalogue.h"

GameCatalogue AllGames();

void RegisterAllScenes(Scenes& scenes, const GameCatalogue& games = AllGames());
