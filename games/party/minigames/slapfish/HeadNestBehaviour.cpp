#include "games/party/minigames/slapfish/HeadNestBehaviour.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/kit/Bodies.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"

namespace Bomblin::SlapFish {

void HeadNestBehaviour::OnCreated() {
    object().Find<Collider>()->contactBegan.Subscribe(
        *this, [this](const Contact& contact) { HandleContact(contact); });
}

void HeadNestBehaviour::HandleContact(const Contact& contact) {
    const Ref<FishBehaviour> fish = contact.other->object().Find<FishBehaviour>();
    if (!fish || !fish->CanAttackPlayerAtIndex(playerIndex) || isStunned())
        return;
    const bool isFirstHit = alreadyCollidedFishIds_.insert(fish->object().id()).second;
    if (!isFirstHit)
        return;

    const glm::vec2 point = PointOf(contact);
    headHitByFish.Raise(playerIndex, point);
    Physics::Current().SetIgnored(*object().Find<Collider>(), *contact.other, true);
    Flash(point, Sketch().Figure("collision", {0, 0}, 150), 0.5f);
    PlaySoundAt({point, 0}, hitSound);

    stunEffect_ = stunEffectTemplate.Instantiate(object());
    stunEffect_->DestroyAfter(gameConfig->stunDuration);
}

} // namespace Bomblin::SlapFish
