#pragma once

#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"

#include <string>
#include <vector>

namespace BunnyHop {

struct LevelStarTimes {
    float limit = 0;      // seconds; any finish earns one star
    float twoStars = 0;   // with most of the cherries
    float threeStars = 0; // with all of them
};

LevelRef MakeLevel(const std::string& name, LevelStarTimes times, const std::vector<std::string>& rows);

// Those of `assets/bunny-hop-levels.txt`.
JumpLevelSeries ReadLevels();

} // namespace BunnyHop
