/*
 * Draws random points in the region until one is good or the trials run out, and hands back the
 * last point drawn either way. GenerateNewTarget leaves the judging to IsGoodPlace, which asks the
 * physics world for hands and bodies on the layer "Pose".
 */
#include "games/drills/targets/PositionGenerator.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"

#include <fmt/format.h>

glm::vec2 PositionGenerator::GenerateNewTarget(
    float radius, const Rect& avoidBounds, const std::optional<glm::vec2>& awayFrom) {
    glm::vec2 position(0);
    bool isGood = false;
    int trials = 0;
    while (!isGood && trials < config.numGenerateTrials) {
        ++trials;
        position = RandomPointInBounds(region_);
        isGood = IsGoodPlace(position, radius, avoidBounds, awayFrom);
    }
    Log(LogLevel::Line,
        fmt::format("trials:{} ({:.2f}, {:.2f}, 0.00)satisfied {}", trials, position.x, position.y,
            isGood ? "True" : "False"));
    lastGeneratedPositonSatisfied = trials < config.numGenerateTrials;
    return position;
}

bool PositionGenerator::IsGoodPlace(glm::vec2 position, float radius, const Rect& avoidBounds,
    const std::optional<glm::vec2>& awayFrom) const {
    if (avoidBounds.Contains(position)
        || !Physics::Current().FindInCircle(position, radius, LayerNamed("Pose")).empty())
        return false;
    if (!awayFrom)
        return true;
    // The product is negative when the two lie on different sides of the centre, and 0 on the line
    // itself, which counts as good. With the centre at 0 and the last target at 0.6, x = -0.4
    // gives -0.24 and passes, while 0.2 gives 0.12 and fails.
    const bool isOnOtherSide = (awayFrom->x - avoidCenter_.x) * (position.x - avoidCenter_.x) <= 0;
    return isOnOtherSide && glm::distance(*awayFrom, position) > config.avoidLastDistance;
}

glm::vec2 PositionGenerator::RandomPointInBounds(const Rect& bounds) const {
    const Rect allowed = bounds.Intersection(maxRegion_);
    return {Rng().Between(allowed.min.x, allowed.max.x), Rng().Between(allowed.min.y, allowed.max.y)};
}
