#pragma once

#include "engine/render/Color.h"

#include <vector>

namespace LaserDodge {

// The colours of one level.
struct LaserDodgeLevelStyle {
    Color levelBarColor;
    Color frameTrackColor;
    Color frameBeamColor;
    Color shimColor;
    std::vector<Color> cloudColor; // each particle takes one
    std::vector<Color> starTrackColor;
};

} // namespace LaserDodge
