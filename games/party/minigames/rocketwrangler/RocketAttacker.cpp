#include "games/party/minigames/rocketwrangler/RocketAttacker.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Rotation.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"

namespace Bomblin::RocketWrangler {

using enum RocketAttackerState;

constexpr float targetingSeconds = 3;

void RocketAttacker::OnCreated() {
    body_ = object().Find<RigidBody>();
    body_->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(other->object()); });
    object().Find<Collider>()->SetEnabled(false);
    rocketSprite->SetActive(false);
    flame->SetActive(false);
    CallAfter(targetingSeconds, [this] { BeginHunt(); });
}

void RocketAttacker::SetConfig(const RocketAttackerConfig& config) {
    config_ = config;
    if (!poseNodeFollower_)
        poseNodeFollower_ = nodeFollowingBehaviour.InstantiateAt(config.target->transform().position());
    poseNodeFollower_->inputNode = config.target;
}

void RocketAttacker::BeginHunt() {
    state_ = Live;
    object().Find<Collider>()->SetEnabled(true);
    flame->SetActive(true);
    PopIn(*flame);
    trailsParticleSystem->Play();
    CallAfter(config_.lifespan, [this] {
        if (state_ == Live)
            Expire();
    });
}

void RocketAttacker::OnPhysicsStep() {
    if (state_ != Live)
        return;
    const glm::vec2 way = config_.target->transform().position() - transform().position();
    const float heading = glm::degrees(std::atan2(way.y, way.x));
    transform().SetAngle(TurnTowards(transform().angle(), heading, rotateSpeed * Time::physicsStepSeconds));
    body_->SetVelocity(config_.velocity * transform().right());
}

void RocketAttacker::HandleTouch(const SceneObject& other) {
    if (state_ == Live && &other == &poseNodeFollower_->object())
        Explode();
    else if ((state_ == Live || state_ == Expired) && other.tag == boundaryTag)
        Crash();
}

void RocketAttacker::EndHunt() const {
    if (poseNodeFollower_)
        poseNodeFollower_->TriggerDestroyTarget();
    if (flame && trailsParticleSystem) { // unless all of it is being destroyed
        flame->SetActive(false);
        trailsParticleSystem->Stop();
    }
}

void RocketAttacker::Expire() {
    state_ = Expired;
    EndHunt();
    body_->gravityScale = 1;
    Spray(trailsParticleSystem->transform().position(),
        {.figure = "party-puff", .count = 4, .speed = {0.1f, 0.4f}, .gravity = -0.5f});
    rocketExpiredListener.Raise();
}

void RocketAttacker::Explode() {
    constexpr float seconds = 0.75f;
    state_ = DestroyedByHitTarget;
    EndHunt();
    body_->Stop();
    rocketSprite->SetActive(false);
    object().DestroyAfter(seconds);

    const glm::vec3 position = transform().position();
    Flash(position, Sketch().Figure("collision", {0, 0}, 270), seconds);
    Spray(position);
    PlaySoundAt(position, Sound("heart-lost"));
    rocketHitTargetListener.Raise(position);
}

void RocketAttacker::Crash() {
    if (state_ == Live) // it has missed, too
        Expire();
    state_ = DestroyedByHitBoundary;
    body_->Stop();
    body_->gravityScale = 0;
    CallAfter(1, [this] { PlaySoundAt(transform().position(), Sound("pop-1")); });
    object().DestroyAfter(1.75f);
}

} // namespace Bomblin::RocketWrangler
