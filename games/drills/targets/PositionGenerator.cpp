#include "games/drills/targets/PositionGenerator.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"

#include <fmt/format.h>

glm::vec2 PositionGenerator::GenerateNewTarget(
    float radius, const Rect& avoidBounds, const std::optional<glm::vec2>& awayFrom) {
    glm::vec2 place(0);
    bool isGood = false;
    int trials = 0;
    while (!isGood && trials < config.numGenerateTrials) {
        ++trials;
        place = RandomPointInBounds(region_);
        isGood = IsGoodPlace(place, radius, avoidBounds, awayFrom);
    }
    Log(LogLevel::Line, fmt::format("trials:{} ({}, {}) satisfied {}", trials, place.x, place.y, isGood));
    lastGeneratedPositonSatisfied = trials < config.numGenerateTrials;
    return place;
}

bool PositionGenerator::IsGoodPlace(
    glm::vec2 place, float radius, const Rect& avoidBounds, const std::optional<glm::vec2>& awayFrom) const {
    if (avoidBounds.Contains(place)
        || !Physics::Current().FindInCircle(place, radius, LayerNamed("Pose")).empty())
        return false;
    if (!awayFrom)
        return true;
    const bool isOnOtherSide = (awayFrom->x - avoidCenter_.x) * (place.x - avoidCenter_.x) <= 0;
    return isOnOtherSide && glm::distance(*awayFrom, place) > config.avoidLastDistance;
}

glm::vec2 PositionGenerator::RandomPointInBounds(const Rect& bounds) const {
    const Rect allowed = bounds.Intersection(maxRegion_);
    return {Rng().Between(allowed.min.x, allowed.max.x), Rng().Between(allowed.min.y, allowed.max.y)};
}
