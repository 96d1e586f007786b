/*
 * Plays one side without a person: Play finds the player's fish, judges from its vertical speed
 * whether to swing, and reaches either for the fish or back to a waiting pose.
 */
#include "games/party/minigames/slapfish/SlapFishDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "games/party/core/Players.h"

#include <cmath>

namespace Bomblin::SlapFish {

constexpr float speedAtSwing = 0.7f; // of the fish, upwards
constexpr float speedAfterSwing = -0.9f;
constexpr float slowingOfFish = 2.45f; // a second

void SlapFishDemoPlayer::Play() {
    const Ref<FishBehaviour> previous = fish_;
    for (const Ref<FishBehaviour>& fish : ActiveScene().FindAllInChildren<FishBehaviour>())
        if (fish->config().intendedPlayerIndex == playerIndex)
            fish_ = fish;
    // The error is rolled anew when the fish changes; a new one at each call would make the hand
    // dither around the threshold.
    if (fish_ != previous)
        timingError_ = RollTimingError() + Rng().Between(-0.15f, 0.15f);

    const float side = SideOf(playerIndex);
    const Side hand = playerIndex == 0 ? Side::Right : Side::Left;
    // Without a fish the speed equals speedAfterSwing, so the strict comparison below fails and
    // fish_ is not dereferenced.
    const float speed = fish_ ? fish_->object().Find<RigidBody>()->velocity().y : speedAfterSwing;
    // An error of 0.1 raises the limit to 0.7 + 0.245 = 0.945, which starts the swing about 0.1 s
    // earlier.
    const bool isTime = speed < speedAtSwing + slowingOfFish * timingError_ && speed > speedAfterSwing;
    const float height = fish_ ? fish_->transform().position().y : 0;
    WalkTo(side * 0.8f);
    if (isTime && height > 0.8f && height < 1.5f
        && std::abs(fish_->transform().position().x - side * 0.3f) < 0.3f)
        Reach(hand, {side * 0.15f, height + 0.05f});
    else
        Reach(hand, {side * 0.72f, 1.02f});
}

} // namespace Bomblin::SlapFish
