#pragma once

class GameCatalogue;

namespace Game::SlayAttack {

// The scenes "Boxing" and "BoxingDemo": a sparring partner in a ring, without a tile.
void AddBoxingPlayground(GameCatalogue& games);

} // namespace Game::SlayAttack
