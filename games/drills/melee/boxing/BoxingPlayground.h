#pragma once

class GameCatalogue;

namespace Game::SlayAttack {

// The scenes "Boxing" and "BoxingDemo": a sparring partner in a ring, without a tile. "BoxingStrict" and
// "BoxingCasual" try the other controllers.
void AddBoxingPlayground(GameCatalogue& games);

} // namespace Game::SlayAttack
