/*
 * Turns contact between colliders into hit events, answers successful hits with screen effects,
 * and moves trails and projectiles frame by frame. A touch counts when the other object carries
 * shown equipment of a different owner. Whether that equipment is in the hurting part of a move is
 * not tested here, so observers of hitObserver must look at isAttacking themselves.
 */
#include "games/drills/melee/sword/Equipment.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/ScreenEffects.h"
#include "games/drills/melee/sword/CharacterController.h"

namespace Game::SlayAttack {

void Equipment::HitSuccess() {
    if (type == EquipmentType::PaladinSword || type == EquipmentType::PaladinProjectile)
        ScreenEffects::Current().Shake(0.6f);
    if (type == EquipmentType::PaladinProjectile)
        ScreenEffects::Current().ComicFlash(1);
    hitSuccessObserver.Raise(*this);
}

void PaladinWeapon::OnFrame() {
    if (!trail)
        return;
    trail->SetActive(showTrail);
    trail->transform().SetPosition(tip->transform().position());
}

void Attackable::OnCreated() {
    Collider3D& area = *object().Find<Collider3D>();
    area.triggerEntered.Subscribe(*this, std::bind_front(&Attackable::HandleTouch, this));
    // A blade may already be inside the area when its move begins to hurt, so lasting contact is
    // reported too. Observers can therefore get the same pair many times.
    area.triggerStayed.Subscribe(*this, std::bind_front(&Attackable::HandleTouch, this));
}

void Attackable::HandleTouch(const Ref<Collider3D>& other) {
    const Ref<Equipment> equipment = other->object().Find<Equipment>();
    if (equipment && equipment->owner != owner && equipment->isActive())
        hitObserver.Raise(*this, equipment);
}

void ProjectileMotion::OnCreated() { startTime_ = Now().unixMilliseconds(); }

void ProjectileMotion::OnFrame() {
    // With velocity 6 and the default 2000 ms, a projectile gets about 12 units far.
    transform().SetPosition(transform().position() + transform().forward() * velocity * Now().frameSeconds());
    if (Now().unixMilliseconds() - startTime_ > lifeTimeInMs)
        object().Destroy();
}

} // namespace Game::SlayAttack
