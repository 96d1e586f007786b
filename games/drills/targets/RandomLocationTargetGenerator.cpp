/*
 * Throws whole sets of random places into the target area and takes the first whose places are far
 * enough apart and clear of the players. GenerateTargetLocations remembers the widest set on the
 * way, in case no set is clear of the players.
 */
#include "games/drills/targets/RandomLocationTargetGenerator.h"

#include "engine/core/Random.h"
#include "engine/core/Rect.h"
#include "games/drills/targets/AvoidPoseController.h"

#include <algorithm>

static float SmallestDistance(const std::vector<glm::vec3>& places) {
    // With fewer than two places no pair is compared, so 100 stands and passes the usual minimum.
    float smallest = 100; // of one place alone
    for (std::size_t i = 0; i < places.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            smallest = std::min(smallest, glm::distance(places[i], places[j]));
    return smallest;
}

std::vector<glm::vec3> RandomLocationTargetGenerator::GenerateTargetLocations(
    float targetRadius, int numOfTargets) const {
    std::vector<glm::vec3> best;
    float bestDistance = 0;
    for (int trial = 0; trial < numOfTrials; ++trial) {
        std::vector<glm::vec3> places;
        for (int i = 0; i < numOfTargets; ++i)
            places.push_back(RandomPositionInArea());
        const float distance = SmallestDistance(places);
        // Such a set is dropped before it can become the best one, so even the fallback keeps the
        // minimum distance.
        if (distance < minDistanceBetweenTargets)
            continue;
        if (distance > bestDistance) {
            best = places;
            bestDistance = distance;
        }
        if (IsGoodPose(targetRadius, places))
            return places;
    }
    return best;
}

bool RandomLocationTargetGenerator::IsGoodPose(
    float targetRadius, const std::vector<glm::vec3>& targetLocations) const {
    std::vector<Rect> targets;
    for (const glm::vec3& position : targetLocations)
        targets.push_back(Rect::FromCenter(position, glm::vec2(2 * targetRadius)));
    // Players that are inactive or have no AvoidPoseController block nothing. Each target counts
    // as the square around its circle, so corners are judged a little too strictly.
    return std::none_of(players.begin(), players.end(), [&](const Ref<SceneObject>& player) {
        const Ref<AvoidPoseController> avoid = player->Find<AvoidPoseController>();
        return player->IsActive() && avoid && avoid->OverLapWithTargets(targets);
    });
}

glm::vec3 RandomLocationTargetGenerator::RandomPositionInArea() const {
    const glm::vec3 size = targetArea->transform().localScale();
    return TargetAreaTopLeftCenter() + glm::vec3(Rng().Between(0, size.x), Rng().Between(0, size.y), 0);
}

glm::vec3 RandomLocationTargetGenerator::TargetAreaTopLeftCenter() const {
    // The scale is the full size, so half of it leads from the middle to the corner: a middle of
    // -1 with a scale of 2 gives -2.
    const glm::vec3 corner = targetArea->transform().position() - targetArea->transform().localScale() / 2.0f;
    return {corner.x, corner.y, 0};
}
