#pragma once

#include "PeopleFinder.h"

struct PoseMaps {
    Tensor nodeHeat;       // (1, rows, columns, 18)
    Tensor affinityFields; // (1, rows, columns, 34)
};

// Adds the steps that draw people into the maps the application decodes. The positions
// of `people` must be in cells of these maps.
PoseMaps DrawPoses(NetworkWriter& writer, const People& people, int rows, int columns);
