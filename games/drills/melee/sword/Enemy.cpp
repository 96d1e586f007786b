/*
 * Lets an enemy act through the CharacterController on the same object: he walks to his target,
 * strikes when near enough and reacts to blows. The walking part works out the distance and the
 * attacking part reads it, so both must be on the object. His state ties them together, as walking
 * and new strikes wait while he is busy or dying.
 */
#include "games/drills/melee/sword/Enemy.h"

#include "engine/core/Random.h"
#include "engine/core/Rotation.h"
#include "engine/core/Time.h"

#include <fmt/format.h>

namespace Game::SlayAttack {

constexpr int severeHitPoints = 2; // with no more left, he staggers

void EnemyWalkingController::OnFrame() {
    CharacterController& character = *object().Find<CharacterController>();
    // While he is busy, withinAttackDistance keeps its last value.
    if (character.state() != CharacterState::Idle && character.state() != CharacterState::WalkForward)
        return;
    const glm::vec3 way = SlayAttackUtils::RemoveY(target->transform().position() - transform().position());
    withinAttackDistance_ = glm::length(way) <= attackDistanceThreshold;
    if (withinAttackDistance_) {
        // This brings him back to Idle, the state that EnemyAttackController waits for.
        character.StopWalking();
    } else if (character.state() == CharacterState::WalkForward) {
        transform().SetPosition(
            transform().position() + glm::normalize(way) * walkingSpeed * Now().frameSeconds());
    } else {
        // He turns to the target only when he sets off, and takes his first step in the next
        // frame.
        transform().SetRotation(LookRotation(way));
        character.StartWalking();
    }
}

void EnemyAttackController::OnFrame() {
    CharacterController& character = *object().Find<CharacterController>();
    const bool isReady = object().Find<EnemyWalkingController>()->withinAttackDistance()
        && character.state() == CharacterState::Idle;
    if (!enableAttack || !isReady || Rng().Between(0, 1) >= attackChance)
        return;
    character.PerformAttack(availableAttacks[Rng().Below(availableAttacks.size())]);
    // The first chance of 1 makes him strike at once. After that it is 0.01 a frame, which at 60
    // frames a second means a wait of about 1.7 seconds on average.
    attackChance = NextAttackChance();
}

void EnemyMeleeController::OnCreated() {
    CharacterController& character = *object().Find<CharacterController>();
    character.impactObserver.Subscribe(
        *this, [this](const Ref<Attackable>& attackable, const Ref<Equipment>& equipment) {
            AttackDidReceived(*attackable, *equipment);
        });
    character.RemoveHelmet();
}

void EnemyMeleeController::AttackDidReceived(const Attackable& attackable, Equipment& equipment) {
    using namespace SlayAttackUtils;
    Log(LogLevel::Line,
        fmt::format("[AttackDidReceived] hit = {}, by = {}, using = {},hp before hit = {}",
            AttackableTypeToString(attackable.type), CharacterRoleToString(equipment.owner->role),
            EquipmentTypeToString(equipment.type), hp));
    if (hp == 0 || equipment.owner->role != CharacterRole::MainCharacter)
        return;
    // With 4 hit points and a damage of 1, the blows leave 3, 2, 1 and 0: one simple reaction, two
    // severe ones, then death.
    hp = std::max(hp - equipment.damageAmount, 0);
    equipment.HitSuccess();
    CharacterController& character = *object().Find<CharacterController>();
    if (hp == 0)
        character.SetDying(equipment);
    else if (hp <= severeHitPoints)
        character.TriggerSevereDamage();
    else
        character.TriggerSimpleDamage();
}

} // namespace Game::SlayAttack
