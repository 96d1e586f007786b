/*
 * Each call of Play either lets a dodge go on or looks for the next rocket to dodge. A rocket
 * counts if it is live, hunts this player and is near and noticed. The way out is then chosen once
 * and kept until the rocket has passed, is no longer live or is gone. All distances grow with the
 * scale of the rocket.
 */
#include "games/party/minigames/rocketwrangler/RocketWranglerDemoPlayer.h"

#include "engine/core/Rotation.h"
#include "engine/scene/SceneObject.h"

#include <cmath>

namespace Bomblin::RocketWrangler {

// For an adult. Rockets are as large as their player looks.
constexpr float alarmingDistance = 0.75f;
constexpr float safeDistance = 0.5f; // behind a rocket
constexpr float sidestep = 0.55f;

static float ScaleOf(const RocketAttacker& rocket) { return rocket.transform().localScale().x; }

// Measured along the rocket's right axis: at scale 0.7 the mark must lie more than 0.35 behind.
static bool HasPassed(const RocketAttacker& rocket) {
    const glm::vec3 way = rocket.config().target->transform().position() - rocket.transform().position();
    return glm::dot(way, rocket.transform().right()) < -safeDistance * ScaleOf(rocket);
}

// Assumes that the mark moves sideways as far as the hips. For a rocket that points straight down,
// with the mark at (0.1, -1) from it, the hips at home and scale 1, left needs a turn of 24
// degrees and right one of 33, so right wins.
float RocketWranglerDemoPlayer::EscapeFrom(const RocketAttacker& rocket) const {
    const glm::vec2 way = rocket.config().target->transform().position() - rocket.transform().position();
    const auto turnNeededAt = [&](float x) {
        return std::abs(SignedAngle(glm::vec2(rocket.transform().right()), way + glm::vec2(x - Hips().x, 0)));
    };
    const float left = HomeX() - sidestep * ScaleOf(rocket);
    const float right = HomeX() + sidestep * ScaleOf(rocket);
    return turnNeededAt(left) > turnNeededAt(right) ? left : right;
}

void RocketWranglerDemoPlayer::Play() {
    if (dodged_ && dodged_->state() == RocketAttackerState::Live && !HasPassed(*dodged_))
        return;
    WalkTo(HomeX());
    for (const Ref<RocketAttacker>& rocket : ActiveScene().FindAllInChildren<RocketAttacker>()) {
        const RocketAttackerConfig& hunt = rocket->config();
        const bool isNear = glm::distance(rocket->transform().position(), hunt.target->transform().position())
            < alarmingDistance * ScaleOf(*rocket);
        const bool isComing = rocket->state() == RocketAttackerState::Live && !HasPassed(*rocket);
        if (hunt.playerIndex == playerIndex && isNear && isComing && HasNoticed(*rocket)) {
            // Set even if a blunder follows, so that the next calls return at the top and do not
            // roll again for this rocket.
            dodged_ = rocket;
            if (!RollBlunder())
                WalkTo(EscapeFrom(*rocket));
            return;
        }
    }
}

} // namespace Bomblin::RocketWrangler
