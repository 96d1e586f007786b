#pragma once

#include "engine/core/Rect.h"

#include <optional>

// Finds places for the targets of one player: at random, but not on the player, and by turns at the left and
// at the right. One for each round.
class PositionGenerator {
public:
    struct Configuration {
        int numGenerateTrials = 200;
        float avoidLastDistance = 0.5f; // from the target before
    };

    // Targets come into `region` where it lies within `maxRegion`. The sides count from avoidCenter.x.
    PositionGenerator(const Rect& maxRegion, const Rect& region, glm::vec2 avoidCenter)
        : maxRegion_(maxRegion), region_(region), avoidCenter_(avoidCenter) {}

    Configuration config;
    bool lastGeneratedPositonSatisfied = true; // else there was no good place: it is just some place

    // The middle of a target of that size. With `awayFrom`, on the other side than that one.
    glm::vec2 GenerateNewTarget(
        float radius, const Rect& avoidBounds, const std::optional<glm::vec2>& awayFrom = {});
    glm::vec2 RandomPointInBounds(const Rect& bounds) const;

private:
    bool IsGoodPlace(glm::vec2 position, float radius, const Rect& avoidBounds,
        const std::optional<glm::vec2>& awayFrom) const;

    Rect maxRegion_;
    Rect region_;
    glm::vec2 avoidCenter_;
};
