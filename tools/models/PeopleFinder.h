#pragma once

#include "NetworkWriter.h"

// What the trained network says for every cell of its grid. A cell covers 4 x 4 pixels.
struct PoseHeads {
    Tensor center;    // (1, rows, columns, 1): a person's middle lies here
    Tensor nodeHeat;  // (1, rows, columns, 17): a node of that type lies here
    Tensor nodeReach; // (1, rows, columns, 34): from a person's middle to its nodes, in cells, y before x
    Tensor
        nodeOffset; // (1, rows, columns, 34): from the cell's corner to the node in it, in cells, y before x
};

// The people found, strongest first; empty places have scores near 0.
struct People {
    Tensor y, x;       // (people, 18): nodes in cells of the network's grid
    Tensor nodeScores; // (people, 18)
};

// Adds the steps that read up to `count` people from the heads.
People FindPeople(NetworkWriter& writer, const PoseHeads& heads, int count);
