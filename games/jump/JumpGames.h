/*
 * Lets a caller register the jump games with GameCatalogue merely declared.
 */
#pragma once

class GameCatalogue;

void AddJumpGames(GameCatalogue& games);
