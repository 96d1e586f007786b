#pragma once

class DribbleDetectionConfig {
public:
    bool reverseLeftRight = true; // right for mirrored frames, in which a left hand is taken for a right one
    bool shouldIgnoreKneeHeight = true; // otherwise the ball has to come below the knees
};
