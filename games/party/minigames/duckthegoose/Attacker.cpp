/*
 * Takes a bird through its whole life as one coroutine: it walks to and fro, flies at its target,
 * then shrinks into the distance and destroys its object. Movement goes through SetVelocity, which
 * splits the work between the body and OnFrame. Aim stores the target's position, which the flash
 * of the trajectory, the turning and the test for arrival all read. The config must hold a target
 * node by the time the attack begins.
 */
#include "games/party/minigames/duckthegoose/Attacker.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Rotation.h"
#include "engine/core/Time.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "foundation/common/RandomUtils.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"

#include <algorithm>

namespace Bomblin::DedoVuva {

constexpr float baseTimeDelayBeforeAttack = 1.5f;
constexpr float timeDelayBeforeAttackDeltaRange = 0.25f;
constexpr float directionChangeTimeThreshold = 0.5f;
constexpr float directionChangeProbability = 0.2f;
constexpr float walkingVelocity = 0.3f;
constexpr float timeDelayForTrajectoryUpdate = 0.25f;
constexpr float attackAnimationDuration = 0.45f;
constexpr float continueFlightDuration = 1.5f;
constexpr float arrivalDistance = 0.3f;
constexpr float trajectoryPicturesPerUnit = 8;

// Body and depthVelocity_ have to change together, or the bird would keep drifting in depth after
// a stop.
void Attacker::SetVelocity(glm::vec3 velocity) {
    object().Find<RigidBody>()->SetVelocity(velocity);
    depthVelocity_ = velocity.z;
}

void Attacker::OnFrame() {
    if (depthVelocity_ != 0)
        transform().SetPosition(
            transform().position() + glm::vec3(0, 0, depthVelocity_ * Now().frameSeconds()));
}

Task<void> Attacker::Act() {
    co_await Walk();
    co_await Attack();
    co_await FlyOff();
}

Task<void> Attacker::Walk() {
    animator->SetFloat("xSpeed", walkingVelocity);
    float direction = 1;
    // Spends the random time in steps of half a second, the last one cut short: 1.6 seconds become
    // 0.5, 0.5, 0.5 and 0.1. A turn drawn after a step takes effect in the next one.
    for (float left =
             RandomUtils::UniformMeanDelta(baseTimeDelayBeforeAttack, timeDelayBeforeAttackDeltaRange);
         left > 0; left -= directionChangeTimeThreshold) {
        SetVelocity({direction * walkingVelocity, 0, 0});
        co_await Delay(std::min(left, directionChangeTimeThreshold));
        if (Rng().Between(0, 1) <= directionChangeProbability)
            direction = -direction;
    }
    // Only the animation stops here; the body keeps its walking velocity until Attack aims.
    animator->SetFloat("xSpeed", 0);
}

void Attacker::Aim() {
    targetLocation_ = config_.targetNode->transform().position();
    const glm::vec3 way = targetLocation_ - transform().position();
    // Normalizing a zero vector would divide by zero, so a bird already at its target gets no
    // velocity.
    SetVelocity(way == glm::vec3(0) ? way : config_.speed * glm::normalize(way));
}

void Attacker::FlashTrajectory() const {
    LineRenderer& line = trajectoryLineTemplate.InstantiateAt(transform().position());
    line.space = PointSpace::World;
    // The points are fixed here, so the line does not follow when the bird aims again.
    line.points = {targetLocation_, transform().position()};
    line.pictureLength = 1 / trajectoryPicturesPerUnit;
    line.object().DestroyAfter(attackAnimationDuration);
}

Task<void> Attacker::Attack() {
    // Has to come first, since the line and the flight below use the stored target.
    Aim();
    if (const Ref<SceneObject> core = ActiveScene().FindNamed("ARGameCore"))
        core->Find<ARGameCore>()->audioSourceManager->soundEffect->PlayOnce(initiateAttackAudioClip);
    animator->SetTrigger("InitiateAttack");
    FlashTrajectory();
    if (config_.updateTrajectoryInFlight)
        CallEvery(timeDelayForTrajectoryUpdate, [this] { Aim(); });

    const glm::vec3 start = transform().position();
    for (glm::vec3 way = targetLocation_ - start; glm::length(way) > arrivalDistance;
         way = targetLocation_ - transform().position()) {
        const glm::quat facing = RotationFromDegrees({0, glm::degrees(std::atan2(way.x, way.z)), 0});
        // The share is 1 at the start, so the figure faces the target at once. Half way there it
        // is 0.5, and each frame closes half of the angle that is left. The cap matters when the
        // target moves further off than it was at first.
        const float share = std::min(1.f, glm::length(way) / glm::distance(start, targetLocation_));
        Transform& figure = animator->transform();
        figure.SetRotation(glm::slerp(figure.rotation(), facing, share));
        co_await NextFrame();
    }
    // Ends the repeated aiming before the stop; otherwise the next call would set the bird moving
    // again and spoil the flight away.
    CancelCalls();
    SetVelocity({0, 0, 0});
    animator->SetTrigger("ArrivedAtTarget");
    object().Find<Collider>()->SetEnabled(false);
    co_await Delay(attackAnimationDuration);
}

Task<void> Attacker::FlyOff() {
    SetVelocity(
        {config_.playerIndex == 0 ? -1 : config_.speed, Rng().Between(-0.3f, 0.3f), Rng().Between(5, 6)});
    // Not awaited: the shrinking runs alongside the delay of equal length below, so the figure is
    // down to nothing when the object goes.
    Animate(LocalScaleOf(animator->object()), glm::vec3(0), {.seconds = continueFlightDuration});
    co_await Delay(continueFlightDuration);
    // The last step of Act, so the coroutine uses no member after this.
    object().Destroy();
}

} // namespace Bomblin::DedoVuva
