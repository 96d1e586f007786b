/*
 * Moves a fish from its leap to its end in the water. SetConfig gives it its upward speed, and
 * each physics step turns it along its flight and adds scaled gravity. Once high enough it can be
 * slapped, though heads are still ignored. A hard enough slap makes the opponent's head solid for
 * it, and from then on HeadNestBehaviour lets it count as a hit.
 */
#include "games/party/minigames/slapfish/FishBehaviour.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Rotation.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "foundation/common/RandomUtils.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/slapfish/HeadNestBehaviour.h"

#include <cmath>

namespace Bomblin::SlapFish {

constexpr float fishTimeSlowYThreshold = 0.6f;
constexpr float secondsToOpponent = 0.9f; // of a slapped fish

void FishBehaviour::OnCreated() {
    body_ = object().Find<RigidBody>();
    collider_ = object().Find<Collider>();
    collider_->SetEnabled(false);
    collider_->contactBegan.Subscribe(*this, [this](const Contact& contact) { HandleContact(contact); });
    collider_->contactStayed.Subscribe(*this, [this](const Contact& contact) {
        if (contact.other->object().Find<StrikingHand>()) // a slap may begin with the fish on the hand
            HandleContact(contact);
    });
}

// Takes the old scale out before putting the new one in. From 0.5 to 0.25, a speed of 2 becomes 4
// and then 1.
void FishBehaviour::SetTimeScale(float timeScale) {
    Quicken(1 / timeScale_);
    timeScale_ = std::abs(timeScale);
    Quicken(timeScale_);
}

// Mass falls as speed rises, so momentum stays the same: a factor of 2 doubles the speed and
// halves the mass. The factor must not be zero.
void FishBehaviour::Quicken(float factor) {
    body_->mass /= factor;
    body_->SetVelocity(factor * body_->velocity());
    body_->SetAngularVelocity(factor * body_->angularVelocity());
}

void FishBehaviour::SetConfig(const FishConfig& config) {
    config_ = config;
    body_->SetVelocity(
        {0, RandomUtils::UniformMeanDelta(gameConfig->initialVelocity, gameConfig->initialVelocityDelta)});
}

void FishBehaviour::OnPhysicsStep() {
    if (!enabledCollider() && transform().position().y >= fishTimeSlowYThreshold)
        BecomeSlappable();
    const glm::vec2 velocity = body_->velocity();
    // Without speed there is no direction to face, so the last angle stays.
    if (velocity != glm::vec2(0))
        Face(velocity);
    body_->SetVelocity(velocity + Time::physicsStepSeconds * timeScale_ * Physics::Current().gravity());
}

void FishBehaviour::BecomeSlappable() {
    // Set directly and not through SetTimeScale, so the fish keeps its speed and mass, and just
    // the gravity added in each step changes.
    timeScale_ = gameConfig->fishTimeSlowScale;
    collider_->SetEnabled(true);
    for (const Ref<SceneObject>& head : ActiveScene().FindAllTagged(HeadNestBehaviour::tag))
        Physics::Current().SetIgnored(*collider_, *head->Find<Collider>(), true);
}

// Its nose is up as steeply as it flies, and never down. To the left it swims mirrored.
void FishBehaviour::Face(glm::vec2 velocity) const {
    // Absolute values keep the angle between 0 and 90 degrees: a fish falling to the left at (-1,
    // -1) still gets 45.
    const float steepness = glm::degrees(std::atan2(std::abs(velocity.y), std::abs(velocity.x)));
    const float mostDegrees = gameConfig->fishRotationSpeed * Time::physicsStepSeconds;
    Transform& figure = picture ? picture->transform() : transform();
    figure.SetLocalAngle(TurnTowards(figure.localAngle(), steepness, mostDegrees));
    // Near the top of a steep leap the sideways speed may change sign by very little. Below 0.5
    // the fish keeps its side, so that it does not flicker.
    if (picture && std::abs(velocity.x) > 0.5f)
        picture->parent()->transform().SetLocalScale({velocity.x < 0 ? -1 : 1, 1, 1});
}

void FishBehaviour::HandleContact(const Contact& contact) {
    const SceneObject& hand = contact.other->object();
    if (!IsHand(hand) || !IsStriking(hand) || contact.points.empty())
        return;
    // The threshold applies to the sum over all points of the contact, so a flat slap is not
    // weaker for being spread out.
    float impulse = 0;
    glm::vec2 middle(0);
    for (const ContactPoint& point : contact.points) {
        impulse += point.normalImpulse;
        middle += point.position / float(contact.points.size());
    }
    if (impulse < gameConfig->minimumTotalImpulseToTriggerAttackingState)
        return;

    canAttackPlayerAtIndex_ = OpponentOf(config_.intendedPlayerIndex);
    Physics::Current().SetIgnored(*collider_, *config_.opponentHeadCollider, false);
    if (trail && trail->IsPlaying())
        return; // a hand that follows through is one slap
    // Raises or lowers the flight by the head's difference from an adult's over 0.9 seconds: a
    // head 0.45 lower takes 0.5 off the upward speed.
    if (const Ref<HeadNestBehaviour> head = config_.opponentHeadCollider->object().Find<HeadNestBehaviour>())
        body_->SetVelocity(body_->velocity() + glm::vec2(0, head->heightOverAdults() / secondsToOpponent));
    if (trail)
        trail->Play();
    Burst(middle);
    animationController->SetTrigger("isAttacking");
    PlaySoundAt({middle, 0}, Sound("fish-slap"));
}

// It drifts for a while, then sinks.
void FishBehaviour::OnCollideWithDestructiveBoundary(Collider& boundary) {
    if (trail)
        trail->Stop();
    // The water holds the fish for three seconds. Then it is ignored, which leaves two seconds of
    // sinking before the fish is destroyed.
    CallAfter(3, [this, water = Ref(boundary)] {
        body_->gravityScale = 3;
        Physics::Current().SetIgnored(*collider_, *water, true);
    });
    object().DestroyAfter(5);
}

} // namespace Bomblin::SlapFish
