#pragma once

#include "games/drills/melee/sword/CharacterController.h"

class Animator;

namespace Game::SlayAttack {

// A place where enemies come in, under a spotlight.
class EnemySpawnLocationController : public Component {
public:
    // Set by the scene
    Ref<Animator> spotLight;
    float spotLightHeight = 4;

    Ref<CharacterController> lastVisitor; // who came in here

    void TriggerEntrance() const;

protected:
    void OnCreated() override;
};

// Brings enemies, one after the other, and clears away the dead.
class EnemySpawnManager : public Component {
public:
    // Set by the scene
    Template<CharacterController> enemyPrefab;                     // with the components of Enemy.h
    std::vector<Ref<EnemySpawnLocationController>> spawnLocations; // one at least
    Ref<SceneObject> mainCharacter;
    int initialHp = 10;
    bool enableAttack = true;
    int maxNumOfEnemies = 2;
    std::int64_t spawnInterval = 5000; // milliseconds, unless there is none at all

    const std::vector<Ref<CharacterController>>& enemyList() const { return enemyList_; }

protected:
    void OnFrame() override;

private:
    void SpawnEnemy();
    Ref<EnemySpawnLocationController> RandomLocation() const;
    bool IsFree(const Ref<EnemySpawnLocationController>& location) const;

    std::vector<Ref<CharacterController>> enemyList_;
    Ref<EnemySpawnLocationController> lastSpawnLocation_;
    std::int64_t lastSpawnTime_ = 0; // in Unix milliseconds
};

} // namespace Game::SlayAttack
