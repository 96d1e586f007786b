#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Template.h"
#include "games/drills/melee/sword/SlayAttackUtils.h"

class Collider3D;

namespace Game::SlayAttack {

class CharacterController;

// What a paladin carries or strikes with. One that can hit has a Collider3D.
class Equipment : public Component {
public:
    Event<Ref<Equipment>> hitSuccessObserver;

    // Set by the scene
    EquipmentType type {};
    Ref<CharacterController> owner;
    Ref<SceneObject> meshObject; // what is seen of it
    int damageAmount = 1;

    bool isAttacking = false; // in the part of a move that hurts

    bool isActive() const { return meshObject && meshObject->IsActive(); }
    void SetMeshStatus(bool isShown) const { meshObject->SetActive(isShown); }
    void HitSuccess();
};

// The tip of a sword or of a foot, beside its Equipment: it draws a trail, and bursts where it hits.
class PaladinWeapon : public Component {
public:
    // Set by the scene
    Ref<SceneObject> tip;
    Ref<SceneObject> trail; // may be missing
    Template<SceneObject> explosionPrefab;

    bool showTrail = false;

    void TriggerExplosion() const { explosionPrefab.InstantiateAt(tip->transform().position()); }

protected:
    void OnFrame() override;
};

using PaladinSword = PaladinWeapon;
using PaladinKick = PaladinWeapon;

// A part of a paladin that the equipment of others can hit, for as long as they touch. It has a Collider3D.
class Attackable : public Component {
public:
    Event<Ref<Attackable>, Ref<Equipment>> hitObserver;

    // Set by the scene
    AttackableType type {};
    Ref<CharacterController> owner;

protected:
    void OnCreated() override;

private:
    void HandleTouch(const Ref<Collider3D>& other);
};

// Tells whoever makes and clears away objects that one is to go. No scene of ours raises it.
class DestroyObject : public Component {
public:
    Event<Ref<SceneObject>> destroyObserver;
};

// Flies straight ahead, for a while.
class ProjectileMotion : public Component {
public:
    float velocity = 1; // units a second
    std::int64_t lifeTimeInMs = 2000;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    std::int64_t startTime_ = 0; // in Unix milliseconds
};

} // namespace Game::SlayAttack
