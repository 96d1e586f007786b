/*
 * Keeps the hall supplied with enemies: each frame it takes away the dead ones and, when one is
 * due and there is room, brings in a new one at a spotlight. The list of enemies serves both the
 * limit on their number and the choice of a free place.
 */
#include "games/drills/melee/sword/EnemySpawnManager.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "games/drills/melee/sword/Enemy.h"

#include <algorithm>

namespace Game::SlayAttack {

constexpr float entranceSeconds = 2; // the spotlight is there first

void EnemySpawnLocationController::OnCreated() {
    glm::vec3 place = spotLight->transform().position();
    place.y = spotLightHeight;
    spotLight->transform().SetPosition(place);
}

void EnemySpawnLocationController::TriggerEntrance() const { spotLight->SetTrigger("Entrance"); }

void EnemySpawnManager::OnFrame() {
    // The loop runs over a copy, because enemies are erased from the list on the way.
    for (const Ref<CharacterController>& enemy : std::vector(enemyList_))
        if (enemy->state() == CharacterState::Dead) {
            std::erase(enemyList_, enemy);
            enemy->RemoveDeadBody();
        }
    // With nobody left, the next enemy comes without waiting for the interval.
    const bool isDue = enemyList_.empty() || Now().unixMilliseconds() - lastSpawnTime_ > spawnInterval;
    if (isDue && int(enemyList_.size()) < maxNumOfEnemies)
        SpawnEnemy();
}

// Another one than the last, if there is any other, and none whose visitor would be in the way.
Ref<EnemySpawnLocationController> EnemySpawnManager::RandomLocation() const {
    std::vector<Ref<EnemySpawnLocationController>> others = spawnLocations;
    std::erase(others, lastSpawnLocation_);
    // Occupied places are dropped only if a free one remains; otherwise one of them is used again.
    // With a single location the list is empty after the first visit, and that location is taken.
    if (std::ranges::any_of(others, [this](const auto& other) { return IsFree(other); }))
        std::erase_if(others, [this](const auto& other) { return !IsFree(other); });
    return others.empty() ? spawnLocations.at(0) : others[Rng().Below(others.size())];
}

// A dead visitor has left the list, so his place is free again.
bool EnemySpawnManager::IsFree(const Ref<EnemySpawnLocationController>& location) const {
    return std::ranges::find(enemyList_, location->lastVisitor) == enemyList_.end();
}

void EnemySpawnManager::SpawnEnemy() {
    lastSpawnLocation_ = RandomLocation();
    lastSpawnTime_ = Now().unixMilliseconds();
    lastSpawnLocation_->TriggerEntrance();

    CharacterController& enemy =
        enemyPrefab.InstantiateAt(lastSpawnLocation_->transform().position(), object());
    SceneObject& body = enemy.object();
    body.Find<EnemyWalkingController>()->target = mainCharacter;
    body.Find<EnemyAttackController>()->enableAttack = enableAttack;
    body.Find<EnemyMeleeController>()->hp = initialHp;
    // He stays inactive while the spotlight makes its entrance, but is listed at once, so he
    // already counts towards the limit and occupies his place.
    body.SetActive(false);
    enemy.CallAfter(entranceSeconds, [&body] { body.SetActive(true); });
    enemyList_.push_back(enemy);
    lastSpawnLocation_->lastVisitor = enemy;
}

} // namespace Game::SlayAttack
