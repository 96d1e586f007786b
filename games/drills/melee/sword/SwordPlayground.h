#pragma once

class GameCatalogue;

namespace Game::SlayAttack {

// The scenes "Sword" and "SwordDemo": a knight against raiders, without a tile.
void AddSwordPlayground(GameCatalogue& games);

} // namespace Game::SlayAttack
