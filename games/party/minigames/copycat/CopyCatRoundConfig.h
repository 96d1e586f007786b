#pragma once

#include "engine/camera/virtualplayer/LimbAngles.h"
#include "games/drills/holeinawall/CoachPoseConfig.h"

#include <string>
#include <vector>

namespace Bomblin::CopyCat {

using Tarn::HoleInAWall::CoachPoseConfig;
using virtualplayer::LimbAngles;

struct CopyCatRoundConfig {
    std::string spriteHint;                   // a figure
    LimbAngles angles;                        // of its limbs, for drawn players
    std::vector<CoachPoseConfig> poseConfigs; // of which a player's best counts
};

struct Level {
    std::vector<CopyCatRoundConfig> configs;
};

// The pose counts as the figure shows it, and mirrored.
CopyCatRoundConfig RoundOf(std::string figure, const LimbAngles& angles);

} // namespace Bomblin::CopyCat
