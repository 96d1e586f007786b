/*
 * Plays by timing: it looks for a basket whose arrival below the hips matches the fall of an egg,
 * then holds a squat until standUpTime_.
 */
#include "games/party/minigames/eggdrop/EggDropDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

#include <cmath>

namespace Bomblin::EggDrop {

constexpr float secondsUntilEggLands = 0.68f; // from the decision to squat
constexpr float squatSeconds = 0.65f;

void EggDropDemoPlayer::Play() {
    for (const auto& basket : ActiveScene().FindAllInChildren<EggDropBasketBehaviour>()) {
        const bool wantsEgg = basket->numberOfContents() < basket->config().targetContentsN;
        if (basket->config().playerIndex != playerIndex || !wantsEgg || basket == served_)
            continue;
        const float velocity = basket->object().Find<RigidBody>()->velocity().x;
        // Negative once the basket has passed. At 0.5 units away and 0.5 units a second it is 1,
        // so the squat waits until about 0.68.
        const float secondsAway = (Hips().x - basket->transform().position().x) / velocity;
        if (std::abs(secondsAway - secondsUntilEggLands - timingError_) < 0.05f) {
            served_ = basket;
            // A blunder ends the squat at once, yet the basket counts as served.
            standUpTime_ = Now().gameSeconds() + (RollBlunder() ? 0 : squatSeconds);
            timingError_ = 3 * RollTimingError() + Rng().Between(-0.1f, 0.1f);
        }
    }
    body().Squat(Now().gameSeconds() < standUpTime_ ? 1 : 0);
}

} // namespace Bomblin::EggDrop
