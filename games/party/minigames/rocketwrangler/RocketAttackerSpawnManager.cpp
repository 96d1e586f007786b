/*
 * Supplies the rocket side of the shared spawning: how long to wait, how a rocket is made, and
 * what is given back when its hunt ends. SpawnAttacker counts a rocket in and subscribes to both
 * of its endings; HandleHuntEnded counts it out and frees its body point and template. A hit also
 * costs the player a point, a miss does not.
 */
#include "games/party/minigames/rocketwrangler/RocketAttackerSpawnManager.h"

namespace Bomblin::RocketWrangler {

void RocketAttackerSpawnManager::StartSpawn(
    int playerIndex, PoseFollower& poseFollower, std::vector<Template<RocketAttacker>> templates) {
    // The interval is passed as a function, since it changes in the course of the game.
    PoseNodeAttackerSpawnManager::StartSpawn({playerIndex, poseFollower, std::move(templates),
        [this] { return SpawnInterval(); }, gameConfig->normalNodeKeys, gameConfig->hardNodeKeys});
}

float RocketAttackerSpawnManager::SpawnInterval() const {
    return OverTime(gameConfig->missileSpawnIntervalMinimum, gameConfig->missileSpawnIntervalMaximum,
        gameConfig->gameDuration);
}

RocketAttacker& RocketAttackerSpawnManager::SpawnAttacker(
    int playerIndex, NodeKey key, SceneObject& node, int templateIndex, const std::set<NodeKey>& validNodes) {
    // Players who look small cannot get away as fast.
    const float velocity = SizeOf(cannon->nose)
        * OverTime(
            gameConfig->rocketVelocityMinimum, gameConfig->rocketVelocityMaximum, gameConfig->gameDuration);
    // The values go by position into RocketAttackerConfig. Velocity and lifespan are both floats,
    // so swapping them would still compile. The hunt lasts as long as the spawn interval is at
    // this moment.
    RocketAttacker& rocket = cannon->SpawnRocket(attackerTemplate(templateIndex),
        {playerIndex, key, templateIndex, node, velocity, SpawnInterval(), validNodes});
    ++currentObjectsOnPlayer;

    rocket.rocketExpiredListener.Subscribe(
        *this, [this](const RocketAttackerConfig& hunt) { HandleHuntEnded(hunt); });
    rocket.rocketHitTargetListener.Subscribe(
        *this, [this](const RocketAttackerConfig& hunt, glm::vec2 position) {
            // Goes first, so the rocket is already counted out when listeners hear of the score.
            HandleHuntEnded(hunt);
            scoreChanged.Raise({hunt.playerIndex, -1, {position, 0}});
        });
    return rocket;
}

void RocketAttackerSpawnManager::HandleHuntEnded(const RocketAttackerConfig& hunt) {
    --currentObjectsOnPlayer;
    ReturnPoseNodeKeyToAvailablePool(hunt.targetNodeKey);
    ReturnAttackerTemplateIndexToAvailablePool(hunt.attackerTemplateIndex);
    // With no rocket left the player need not wait: if the next was due at 24 and the last hunt
    // ends at 22, it becomes due at 22.
    if (currentObjectsOnPlayer == 0)
        nextSpawnTime = elapsedGameTime;
}

} // namespace Bomblin::RocketWrangler
