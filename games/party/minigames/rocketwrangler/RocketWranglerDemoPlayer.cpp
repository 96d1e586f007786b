#include "games/party/minigames/rocketwrangler/RocketWranglerDemoPlayer.h"

#include "engine/core/Rotation.h"
#include "engine/scene/SceneObject.h"
#include "games/party/core/Players.h"

#include <cmath>

namespace Bomblin::RocketWrangler {

constexpr float alarmingDistance = 0.75f;
constexpr float safeDistance = 0.5f; // behind a rocket
constexpr float innerPlace = 0.35f;  // from the middle
constexpr float outerPlace = 1.5f;

static bool HasPassed(const RocketAttacker& rocket) {
    const glm::vec3 way = rocket.config().target->transform().position() - rocket.transform().position();
    return glm::dot(way, rocket.transform().right()) < -safeDistance;
}

float RocketWranglerDemoPlayer::EscapeFrom(const RocketAttacker& rocket) const {
    const glm::vec2 way = rocket.config().target->transform().position() - rocket.transform().position();
    const auto turnNeededAt = [&](float x) {
        return std::abs(SignedAngle(glm::vec2(rocket.transform().right()), way + glm::vec2(x - Hips().x, 0)));
    };
    const float inner = SideOf(playerIndex) * innerPlace;
    const float outer = SideOf(playerIndex) * outerPlace;
    return turnNeededAt(inner) > turnNeededAt(outer) ? inner : outer;
}

void RocketWranglerDemoPlayer::Play() {
    if (dodged_ && dodged_->state() == RocketAttackerState::Live && !HasPassed(*dodged_))
        return;
    WalkTo(HomeX());
    for (const Ref<RocketAttacker>& rocket : ActiveScene().FindAllInChildren<RocketAttacker>()) {
        const RocketAttackerConfig& hunt = rocket->config();
        const bool isNear = glm::distance(rocket->transform().position(), hunt.target->transform().position())
            < alarmingDistance;
        const bool isComing = rocket->state() == RocketAttackerState::Live && !HasPassed(*rocket);
        if (hunt.playerIndex == playerIndex && isNear && isComing && HasNoticed(*rocket)) {
            dodged_ = rocket;
            if (!RollBlunder())
                WalkTo(EscapeFrom(*rocket));
            return;
        }
    }
}

} // namespace Bomblin::RocketWrangler
