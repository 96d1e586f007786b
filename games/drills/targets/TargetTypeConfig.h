#pragma once

#include "games/drills/targets/HittableTarget.h"

#include <vector>

// The kinds of a round's targets, in order.
class TargetTypeConfig : public Component {
public:
    std::vector<HittableTarget::State> list;
};
