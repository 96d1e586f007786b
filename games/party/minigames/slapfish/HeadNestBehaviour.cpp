/*
 * Keeps a head on the player's nose and turns the touch of an attacking fish into a hit. A hit is
 * reported, shown and heard, and starts the stun that isStunned measures in game time.
 */
#include "games/party/minigames/slapfish/HeadNestBehaviour.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "games/party/kit/Bodies.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"

namespace Bomblin::SlapFish {

void HeadNestBehaviour::OnCreated() {
    object().Find<Collider>()->contactBegan.Subscribe(
        *this, [this](const Contact& contact) { HandleContact(contact); });
}

void HeadNestBehaviour::OnPhysicsStep() {
    if (inputNode)
        transform().SetPosition(inputNode->transform().position());
}

bool HeadNestBehaviour::isStunned() const {
    return stunnedStartTime_ && Now().gameSeconds() < *stunnedStartTime_ + gameConfig->stunDuration;
}

void HeadNestBehaviour::HandleContact(const Contact& contact) {
    const Ref<FishBehaviour> fish = contact.other->object().Find<FishBehaviour>();
    // The stun is checked before the fish is noted down. A fish that touches a stunned head is
    // therefore not used up, and may still hit later.
    if (!fish || !fish->CanAttackPlayerAtIndex(playerIndex) || isStunned())
        return;
    const bool isFirstHit = alreadyCollidedFishIds_.insert(fish->object().id()).second;
    if (!isFirstHit)
        return;

    const glm::vec2 point = PointOf(contact);
    headHitByFish.Raise(playerIndex, point);
    // After its one hit the fish passes through this head instead of bouncing on it.
    Physics::Current().SetIgnored(*object().Find<Collider>(), *contact.other, true);
    if (headHitParticleSystem)
        headHitParticleSystem.InstantiateAt({point, 0}).DestroyAfter(0.5f);
    PlaySoundAt({point, 0}, hitSound);

    stunnedStartTime_ = Now().gameSeconds();
    if (stunnedCircleParticleSystem)
        stunnedCircleParticleSystem.Instantiate(object()).DestroyAfter(gameConfig->stunDuration);
}

} // namespace Bomblin::SlapFish
