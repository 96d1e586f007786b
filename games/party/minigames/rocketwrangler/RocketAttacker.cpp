/*
 * Flies one rocket from its cannon to a hit or a miss. SetState is the one way from state to state
 * and starts what belongs to the new one: time leads from Targeting to Live and on to Expired,
 * touches lead to the two destroyed states. SetConfig has to come before the first change. A hunt
 * that ends raises one of the two events, and its mark goes with it.
 */
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Rotation.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "foundation/Logger.h"
#include "games/party/art/Effects.h"

namespace Bomblin::RocketWrangler {

using enum RocketAttackerState;

// Counts from the making of the rocket, so the wait in the cannon is part of it: if that takes 1
// second, the rocket drifts for 2.
constexpr float targetingSeconds = 3;

void RocketAttacker::OnCreated() {
    body_ = object().Find<RigidBody>();
    body_->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(other->object()); });
    // Off until BeginHunt, so a rocket that still drifts can neither hit nor crash.
    object().Find<Collider>()->SetEnabled(false);
    rocketSprite->SetActive(false);
    if (flame)
        flame->SetActive(false);
    CallAfter(targetingSeconds, [this] {
        if (state_ == Targeting)
            SetState(Live);
    });
}

void RocketAttacker::SetConfig(const RocketAttackerConfig& config) {
    config_ = config;
    // A second call keeps the mark and gives it the new target.
    if (!poseNodeFollower_)
        poseNodeFollower_ = nodeFollowingBehaviour.InstantiateAt(config.target->transform().position());
    poseNodeFollower_->transform().SetLocalScale(transform().localScale());
    poseNodeFollower_->inputNode = config.target;
    poseNodeFollower_->nodeKey = config.targetNodeKey;
}

void RocketAttacker::SetState(RocketAttackerState newState) {
    if (!config_) {
        Logger::LogError("Changed states on RocketAttacker but no config is set");
        return;
    }
    // Crash has to know the state before this one: only a rocket that was still hunting has a miss
    // to report.
    const bool wasHunting = std::exchange(state_, newState) == Live;
    if (newState == Live)
        BeginHunt();
    else if (newState == Expired)
        Expire();
    else if (newState == DestroyedByHitTarget)
        Explode();
    else if (newState == DestroyedByHitBoundary)
        Crash(wasHunting);
}

void RocketAttacker::BeginHunt() {
    object().Find<Collider>()->SetEnabled(true);
    if (flame) {
        flame->SetActive(true);
        PopIn(*flame);
    }
    trailsParticleSystem->Play();
    CallAfter(config_->lifespan, [this] {
        // By then the rocket may have hit something, and its hunt must not end twice.
        if (state_ == Live)
            SetState(Expired);
    });
}

void RocketAttacker::OnPhysicsStep() {
    if (state_ != Live)
        return;
    const glm::vec2 way = config_->target->transform().position() - transform().position();
    const float heading = glm::degrees(std::atan2(way.y, way.x));
    // Turns by a limited angle: at 20 degrees a second and a step of 0.02 seconds, by 0.4 degrees.
    // The velocity follows the rocket's own direction, not the way to the target, so it flies
    // curves and can overshoot.
    transform().SetAngle(TurnTowards(transform().angle(), heading, rotateSpeed * Time::physicsStepSeconds));
    body_->SetVelocity(config_->velocity * transform().right());
}

void RocketAttacker::HandleTouch(const SceneObject& other) {
    // Compares the object itself, so the mark of another rocket does not count. While the state is
    // Live the mark exists, as EndHunt runs only after the state has changed.
    if (state_ == Live && &other == &poseNodeFollower_->object())
        SetState(DestroyedByHitTarget);
    else if ((state_ == Live || state_ == Expired) && other.tag == boundaryTag)
        SetState(DestroyedByHitBoundary);
}

void RocketAttacker::EndHunt() const {
    // OnDestroyed calls this again after a hunt that ended earlier, so what is used here may be
    // gone.
    if (poseNodeFollower_)
        poseNodeFollower_->TriggerDestroyTarget();
    if (flame)
        flame->SetActive(false);
    if (trailsParticleSystem) // unless all of it is being destroyed
        trailsParticleSystem->Stop();
}

void RocketAttacker::Expire() {
    EndHunt();
    // The rocket is not destroyed here: it falls until it touches a boundary, which leads to
    // Crash.
    body_->gravityScale = 1;
    Spray(trailsParticleSystem->transform().position(),
        {.figure = "party-puff", .count = 4, .speed = {0.1f, 0.4f}, .gravity = -0.5f});
    rocketExpiredListener.Raise(*config_);
}

void RocketAttacker::Explode() {
    EndHunt();
    body_->Stop();
    object().DestroyAfter(explosionSeconds);
    animator->SetTrigger("explodeTrigger");
    PlaySoundAt(transform().position(), Sound("heart-lost"));
    rocketHitTargetListener.Raise(*config_, transform().position());
}

void RocketAttacker::Crash(bool hasMissed) {
    // Goes first, because Expire turns gravity on and the lines below stop the rocket and turn it
    // off again. One that had expired before skips this, or its miss would be reported twice.
    if (hasMissed)
        Expire();
    body_->Stop();
    body_->gravityScale = 0;
    CallAfter(1, [this] {
        animator->SetTrigger("explodeTrigger");
        PlaySoundAt(transform().position(), Sound("pop-1"));
    });
    // 1.75 seconds in all: one at rest, then the explosion.
    object().DestroyAfter(1 + explosionSeconds);
}

} // namespace Bomblin::RocketWrangler
