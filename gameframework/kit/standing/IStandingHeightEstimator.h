#pragma once

#include "engine/async/Event.h"
#include "engine/core/Rect.h"

#include <optional>

namespace Helper {

// Knows where the floor is in the world, and how tall a player stands on it.
class IStandingHeightEstimator {
public:
    virtual ~IStandingHeightEstimator() = default;

    Event<int> didCalculateStandingHeight; // once, with the pose index: from now on there is an estimate
    int poseIndex = 0;

    // From the floor to the top of the head, around x = 0.
    virtual std::optional<Rect> GetPlayerStandingRect(float widthToHeightAspectRatio) = 0;
};

} // namespace Helper
