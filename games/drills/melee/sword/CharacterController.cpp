/*
 * Runs one fighter as a set of states, driven by calls from outside, by events of his animations
 * and by hits on his attackables. A move starts an animation and sets the state; the animation's
 * events later switch the weapons on and off and end the attack. The current state decides what is
 * accepted, so the order of state changes matters throughout. Results go out through the
 * observers, and it is left to their listeners to decide what a blow does to him.
 */
#include "games/drills/melee/sword/CharacterController.h"

#include "engine/core/Time.h"
#include "engine/motion/Animator.h"

namespace Game::SlayAttack {

constexpr std::int64_t attackRecvCooldown = 500; // milliseconds
constexpr float secondsUntilProjectile = 0.5f;
constexpr float secondsUntilDead = 1;
constexpr glm::vec3 projectilePlace(0, 1.15f, 0.6f);

void CharacterController::OnCreated() {
    characterAnimator_ = object().Find<Animator>();
    PaladinAnimationEventController& events = *object().Find<PaladinAnimationEventController>();
    events.attackStateObserver.Subscribe(
        *this, std::bind_front(&CharacterController::AttackStateDidUpdated, this));
    events.attackCompletionObserver.Subscribe(
        *this, std::bind_front(&CharacterController::AttackDidCompleted, this));
    events.deathCompletionObserver.Subscribe(*this, [this] { SetDead(); });
    for (const Ref<Attackable>& attackable : attackables)
        attackable->hitObserver.Subscribe(
            *this, std::bind_front(&CharacterController::AttackDidReceived, this));
    for (const Ref<Equipment>& equipment : equipments)
        ListenTo(*equipment);

    // The cooldown starts to count here, so blows in his first 500 milliseconds have no effect.
    lastAttackReceivedTime_ = Now().unixMilliseconds();
    // Set directly and not through SetState, so stateObserver is not raised for the start state.
    state_ = startState;
    characterAnimator_->SetBool("WalkForward", state_ == CharacterState::WalkForward);
}

void CharacterController::ListenTo(Equipment& equipment) {
    equipment.hitSuccessObserver.Subscribe(*this,
        [this](const Ref<Equipment>& used) { attackSuccessObserver.Raise(used, lastPerformedAttackType_); });
}

void CharacterController::SetState(CharacterState state) {
    if (state == state_)
        return;
    state_ = state;
    stateObserver.Raise(state);
}

// ---- Attacks ---------------------------------------------------------------------------------------

bool CharacterController::PerformAttack(AttackType attack) {
    if (state_ != CharacterState::Idle && state_ != CharacterState::Attack)
        return false;
    // A new attack may follow during a running one. Its animation is triggered, but stateObserver
    // stays silent because the state does not change.
    SetState(CharacterState::Attack);
    characterAnimator_->SetTrigger(SlayAttackUtils::AttackTypeToString(attack));
    lastPerformedAttackType_ = attack;
    // The equipment put away here comes back in AttackDidCompleted, whether the move ends by
    // itself or is broken off by a blow.
    if (attack == AttackType::TwoHandLeftRightMove) {
        for (const Ref<Equipment>& equipment : hiddenableEquipments)
            equipment->SetMeshStatus(false);
        CallAfter(secondsUntilProjectile, [this] { FireProjectile(); });
    }
    return true;
}

void CharacterController::FireProjectile() {
    // The place is given in his own space, 1.15 up and 0.6 along his z axis, so it turns with him.
    // The rotation has to be copied separately.
    Equipment& thrown = projectile.InstantiateAt(transform().ToWorld(projectilePlace));
    thrown.transform().SetRotation(transform().rotation());
    // Whoever is hit reads the owner's state and role from the equipment, so the projectile needs
    // its owner before it can strike.
    thrown.owner = *this;
    ListenTo(thrown);
}

void CharacterController::AttackStateDidUpdated(AttackType attack, bool hurts) const {
    if (attack == AttackType::SlashLeftToRight || attack == AttackType::SlashRightToLeft)
        SetHurting(EquipmentType::PaladinSword, hurts);
    else if (attack == AttackType::Kicking)
        SetHurting(EquipmentType::PaladinKick, hurts);
}

void CharacterController::SetHurting(EquipmentType type, bool hurts) const {
    for (const Ref<Equipment>& equipment : equipments)
        if (equipment->type == type) {
            // The victim's AttackDidReceived checks this flag. Equipment of a type passed to this
            // method must have a PaladinWeapon on its object.
            equipment->isAttacking = hurts;
            equipment->object().Find<PaladinWeapon>()->showTrail = hurts;
        }
}

// A move that was cut short has not said that it hurts no more.
void CharacterController::AttackDidCompleted(AttackType attack) {
    // The end of the animation and the damage methods both lead here. Whichever comes first leaves
    // the state Attack, so a second call for the same attack does nothing.
    if (state_ != CharacterState::Attack)
        return;
    Log(LogLevel::Line, "[AttackDidCompleted] " + SlayAttackUtils::AttackTypeToString(attack));
    SetHurting(EquipmentType::PaladinSword, false);
    SetHurting(EquipmentType::PaladinKick, false);
    for (const Ref<Equipment>& equipment : hiddenableEquipments)
        equipment->SetMeshStatus(true);
    // Listeners are called while the state is still Attack; Idle follows after they have returned.
    attackCompletedObserver.Raise(attack);
    SetState(CharacterState::Idle);
}

// ---- Other moves -----------------------------------------------------------------------------------

void CharacterController::ShieldStateDidUpdate(ShieldState shield) {
    // The shield is ignored while he walks, attacks or dies, and so are shield states other than
    // Up and Down.
    const bool isFree = state_ == CharacterState::Idle || state_ == CharacterState::ShieldUp;
    if (!isFree || (shield != ShieldState::Up && shield != ShieldState::Down))
        return;
    characterAnimator_->SetBool("ShieldIsOn", shield == ShieldState::Up);
    SetState(shield == ShieldState::Up ? CharacterState::ShieldUp : CharacterState::Idle);
}

void CharacterController::StartWalking() {
    SetState(CharacterState::WalkForward);
    characterAnimator_->SetBool("WalkForward", true);
}

void CharacterController::StopWalking() {
    SetState(CharacterState::Idle);
    characterAnimator_->SetBool("WalkForward", false);
}

void CharacterController::RemoveHelmet() const {
    for (const Ref<Equipment>& equipment : equipments)
        if (equipment->type == EquipmentType::PaladinHelmet)
            equipment->SetMeshStatus(false);
}

// ---- Being hit -------------------------------------------------------------------------------------

void CharacterController::AttackDidReceived(
    const Ref<Attackable>& attackable, const Ref<Equipment>& equipment) {
    const std::int64_t now = Now().unixMilliseconds();
    const bool isWeapon =
        equipment->type != EquipmentType::PaladinShield && equipment->type != EquipmentType::PaladinHelmet;
    // Touching a weapon is not enough: it must be in the hurting part of its move, and its owner
    // must still be attacking.
    const bool hurts =
        isWeapon && equipment->isAttacking && equipment->owner->state() == CharacterState::Attack;
    // After a blow at 1000 milliseconds, one at 1400 is dropped and one at 1500 counts. Dropped
    // blows do not prolong the cooldown, as the time is stored only below.
    if (!hurts || now - lastAttackReceivedTime_ < attackRecvCooldown)
        return;
    lastAttackReceivedTime_ = now;
    if (const Ref<PaladinWeapon> weapon = equipment->object().Find<PaladinWeapon>())
        weapon->TriggerExplosion();
    impactObserver.Raise(attackable, equipment);
}

void CharacterController::TriggerSimpleDamage() {
    AttackDidCompleted(lastPerformedAttackType_);
    characterAnimator_->SetTrigger("SimpleDamage");
}

void CharacterController::TriggerSevereDamage() {
    AttackDidCompleted(lastPerformedAttackType_);
    characterAnimator_->SetTrigger("SevereDamage");
}

void CharacterController::SetDying(const Equipment& cause) {
    // Tested before anything is changed, so a wrong cause leaves his state as it was.
    if (cause.type == EquipmentType::PaladinShield || cause.type == EquipmentType::PaladinHelmet)
        throw std::out_of_range("type");
    // This must come before the state Dying. In the other order the call would return at once and
    // leave his weapons hurting, and during an attack it is this call that sets Idle.
    AttackDidCompleted(lastPerformedAttackType_);
    SetState(CharacterState::Dying);
    characterAnimator_->SetBool(
        cause.type == EquipmentType::PaladinProjectile ? "FlyingBackDeath" : "Death", true);
}

void CharacterController::SetDead() {
    CallAfter(secondsUntilDead, [this] { SetState(CharacterState::Dead); });
}

} // namespace Game::SlayAttack
