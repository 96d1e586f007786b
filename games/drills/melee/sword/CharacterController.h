#pragma once

#include "games/drills/melee/detection/ShieldActionDetector.h"
#include "games/drills/melee/sword/Equipment.h"

class Animator;

namespace Game::SlayAttack {

// What the events of a paladin's animations call.
class PaladinAnimationEventController : public Component {
public:
    Event<AttackType, bool> attackStateObserver; // whether the attack hurts from now on
    Event<AttackType> attackCompletionObserver;
    Event<> deathCompletionObserver;

    void AttackStart(AttackType attack) const { attackStateObserver.Raise(attack, true); }
    void AttackEnd(AttackType attack) const { attackStateObserver.Raise(attack, false); }
    void AttackAnimationDidCompleted(AttackType attack) const { attackCompletionObserver.Raise(attack); }
    void DeathAnimationDidCompleted() const { deathCompletionObserver.Raise(); }
};

// One paladin, the player's or an enemy: what he is doing, with which equipment, and what hits him. His
// object has an Animator and a PaladinAnimationEventController.
class CharacterController : public Component {
public:
    Event<CharacterState> stateObserver;
    Event<Ref<Attackable>, Ref<Equipment>> impactObserver; // he was hit
    Event<Ref<Equipment>, AttackType> attackSuccessObserver;
    Event<AttackType> attackCompletedObserver;

    // Set by the scene
    CharacterRole role = CharacterRole::None;
    CharacterState startState = CharacterState::Idle;
    std::vector<Ref<Attackable>> attackables;
    std::vector<Ref<Equipment>> equipments;
    std::vector<Ref<Equipment>> hiddenableEquipments; // put away for the move with two hands,
    Template<Equipment> projectile;                   // which throws this

    CharacterState state() const { return state_; }
    void SetState(CharacterState state);

    bool PerformAttack(AttackType attack); // false if he is busy with anything but another attack
    void ShieldStateDidUpdate(ShieldState shield);
    void StartWalking();
    void StopWalking();

    // A blow breaks off his own attack.
    void TriggerSimpleDamage();
    void TriggerSevereDamage();
    void SetDying(const Equipment& cause);
    void SetDead(); // a little later

    void RemoveHelmet() const;
    void RemoveDeadBody() const { object().Destroy(); }

protected:
    void OnCreated() override;

private:
    void FireProjectile();
    void AttackStateDidUpdated(AttackType attack, bool hurts) const;
    void SetHurting(EquipmentType type, bool hurts) const;
    void AttackDidCompleted(AttackType attack);
    void AttackDidReceived(const Ref<Attackable>& attackable, const Ref<Equipment>& equipment);
    void ListenTo(Equipment& equipment);

    Ref<Animator> characterAnimator_;
    CharacterState state_ = CharacterState::Idle;
    AttackType lastPerformedAttackType_ {};
    std::int64_t lastAttackReceivedTime_ = 0; // in Unix milliseconds
};

} // namespace Game::SlayAttack
