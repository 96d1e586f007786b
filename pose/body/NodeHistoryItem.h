#pragma once

#include "pose/body/PoseNode.h"

struct NodeHistoryItem {
    PoseNode node;
    double pixelPerInch = 0; // of the pose, at that time
};
