#pragma once

// Lists of these describe a point of the body as a weighted mix of nodes.
struct NodeIndexWithRatio {
    int nodeIndex = 0;
    float ratio = 0;
};
