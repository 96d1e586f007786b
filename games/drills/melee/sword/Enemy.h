#pragma once

#include "games/drills/melee/sword/CharacterController.h"

// The three components that make a paladin an enemy. They are on his object.
namespace Game::SlayAttack {

// Walks up to the player, whenever he has nothing else to do.
class EnemyWalkingController : public Component {
public:
    Ref<SceneObject> target; // set by whoever makes him
    float attackDistanceThreshold = 1;
    float walkingSpeed = 1; // units a second

    bool withinAttackDistance() const { return withinAttackDistance_; }

protected:
    void OnFrame() override;

private:
    bool withinAttackDistance_ = false;
};

// Strikes as soon as he has arrived, and from then on at random.
class EnemyAttackController : public Component {
public:
    std::vector<AttackType> availableAttacks {AttackType::SlashLeftToRight, AttackType::SlashRightToLeft};
    bool enableAttack = true;
    float attackChance = 1; // in each frame

    static float NextAttackChance() { return 0.01f; }

protected:
    void OnFrame() override;
};

// Loses hit points to the player's blows.
class EnemyMeleeController : public Component {
public:
    int hp = 0; // set by whoever makes him

protected:
    void OnCreated() override;

private:
    void AttackDidReceived(const Attackable& attackable, Equipment& equipment);
};

} // namespace Game::SlayAttack
