/*
 * Walks the next animal to be won about the field in straight steps, under a sign with its
 * progress, until the shared jump count reaches its threshold. Initialize has to come before the
 * start, which already reads the index and the count. From then on one coroutine runs a cycle of
 * step, test, new heading and turn. The count is tested only at the end of a step, so the animal
 * stands still when the win is celebrated and raised, and then it shrinks and is destroyed.
 */
#include "games/jump/skipnik/field/NextUnlockCharacter.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"
#include "games/jump/skipnik/art/Meadow.h"
#include "games/jump/skipnik/stats/StatsManager.h"

#include <cmath>

namespace JumpRope {

constexpr float wandererScale = 0.2f;
constexpr float firstHeading = -135;
constexpr int mostHeadingDraws = 100;
constexpr float shrinkSeconds = 1;

// Heading 0 points along +z and 90 along +x, so -135 leads towards negative x and negative z.
static glm::vec2 DirectionOf(float heading) {
    return {std::sin(glm::radians(heading)), std::cos(glm::radians(heading))};
}

void NextUnlockCharacter::Initialize(
    StatsManager& statsManager, int wanderingCharacterIndex, const Rect& taboo) {
    statsManager_ = statsManager;
    characterIndex_ = wanderingCharacterIndex;
    taboo_ = taboo;
}

void NextUnlockCharacter::OnStart() {
    activeCharacter_ = (*config)[characterIndex_].template_.Instantiate(object());
    activeCharacter_->ConfigureAsWanderingCharacter();
    activeCharacter_->transform().SetLocalScale(glm::vec3(wandererScale));
    activeCharacter_->SetYaw(firstHeading);

    const int required = (*config)[characterIndex_].requiredCount;
    // The sign counts from the previous animal's threshold, not from zero. With thresholds of 100
    // and 250, a count of 130 shows as 30 of 150.
    const int lastRequired = characterIndex_ > 0 ? (*config)[characterIndex_ - 1].requiredCount : 0;
    Canvas& signboard = AddSignboard(object(), activeCharacter_->shownHeight() + 0.07f);
    signboard.order = 0; // behind the animals that are nearer
    UnlockProgress& progress = UnlockProgress::AddTo(signboard);
    statsManager_->jumpCount.Subscribe(
        *this, [=, &progress](int count) { progress.Show(count - lastRequired, required - lastRequired); });
    Forget(Walk());
}

Task<void> NextUnlockCharacter::Walk() {
    Animate(LocalScaleOf(object()), glm::vec3(0), {.easing = Easing::OutBack, .to = TweenTo::From});
    // The first step follows the heading that OnStart gave the animal, and CanStep is not asked
    // about it.
    for (float heading = firstHeading;;) {
        const glm::vec2 step = DirectionOf(heading) * stepDistance;
        const glm::vec3 goal = transform().localPosition() + glm::vec3(step.x, 0, step.y);
        co_await Animate(LocalPositionOf(object()), goal,
            {.seconds = stepDistance / movementSpeed, .easing = Easing::Linear})
            ->Finished();
        if (statsManager_->jumpCount.value() >= (*config)[characterIndex_].requiredCount)
            break;

        heading = NextHeading({goal.x, goal.z}, heading);
        // Only the animal turns. The object that moves also carries the sign, which must not turn
        // with it.
        co_await Animate(LocalRotationOf(activeCharacter_->object()), Yaw(heading), {.seconds = turningTime})
            ->Finished();
    }

    if (celebrationEffect)
        celebrationEffect.InstantiateAt(transform().position());
    if (celebrationSound)
        PlaySound(celebrationSound);
    characterUnlocked.Raise(characterIndex_);
    Animate(LocalScaleOf(object()), glm::vec3(0), {.seconds = shrinkSeconds});
    object().DestroyAfter(shrinkSeconds);
}

bool NextUnlockCharacter::CanStep(glm::vec2 position, float heading) const {
    constexpr int sampleCount = 8;
    const glm::vec2 step = DirectionOf(heading) * stepDistance;
    // At a step of 0.6 the samples lie 0.075 apart. The radius and the z limits are tested at the
    // goal alone: both areas are convex, so a step that starts inside and ends inside never leaves
    // them.
    for (int i = 1; i <= sampleCount; ++i)
        if (taboo_.Contains(position + step * float(i) / float(sampleCount)))
            return false;
    const glm::vec2 goal = position + step;
    return glm::length(goal) <= wanderingRadius && goal.y >= nearest && goal.y <= farthest;
}

// Rejection sampling, from a fan that opens wider with every draw.
float NextUnlockCharacter::NextHeading(glm::vec2 position, float heading) const {
    for (int draw = 1; draw <= mostHeadingDraws; ++draw) {
        // The fan reaches 10 degrees to either side at first and the full circle from draw 18 on.
        // The remainder wraps the sum, so 170 plus 30 becomes -160.
        const float spread = std::min(180.0f, 10.0f * float(draw));
        const float candidate = std::remainder(heading + Rng().Between(-spread, spread), 360.0f);
        if (CanStep(position, candidate))
            return candidate;
    }
    return glm::degrees(std::atan2(-position.x, -position.y)); // to the origin
}

} // namespace JumpRope
