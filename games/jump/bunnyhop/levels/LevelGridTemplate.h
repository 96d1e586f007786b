#pragma once

#include "engine/scene/Template.h"

#include <string>
#include <vector>

namespace BunnyHop {

class JumpLevelGrid;

// The level that rows of signs describe, the top one first. `assets/bunny-hop-levels.txt` explains the signs.
Template<JumpLevelGrid> LevelGridTemplate(std::vector<std::string> rows);

} // namespace BunnyHop
