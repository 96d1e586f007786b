#pragma once

class GameCatalogue;

namespace Bomblin {

// Minigames for two, as a best-of match or one by one.
void AddJambooParty(GameCatalogue& games);

} // namespace Bomblin
