#include "games/party/minigames/rocketwrangler/RocketAttackerSpawnManager.h"

namespace Bomblin::RocketWrangler {

void RocketAttackerSpawnManager::StartSpawn(
    int playerIndex, PoseFollower& poseFollower, std::vector<Template<RocketAttacker>> templates) {
    PoseNodeAttackerSpawnManager::StartSpawn({playerIndex, poseFollower, std::move(templates),
        [this] { return SpawnInterval(); }, gameConfig->normalNodeKeys, gameConfig->hardNodeKeys});
}

float RocketAttackerSpawnManager::SpawnInterval() const {
    return OverTime(gameConfig->missileSpawnIntervalMinimum, gameConfig->missileSpawnIntervalMaximum,
        gameConfig->gameDuration);
}

RocketAttacker& RocketAttackerSpawnManager::SpawnAttacker(
    int playerIndex, NodeKey key, SceneObject& node, int templateIndex, const std::set<NodeKey>&) {
    // Players who look small cannot get away as fast.
    const float velocity = cannon->nose->size()
        * OverTime(
            gameConfig->rocketVelocityMinimum, gameConfig->rocketVelocityMaximum, gameConfig->gameDuration);
    RocketAttacker& rocket =
        cannon->SpawnRocket(attackerTemplate(templateIndex), {playerIndex, node, velocity, SpawnInterval()});
    ++currentObjectsOnPlayer;

    rocket.rocketExpiredListener.Subscribe(*this, [=, this] { HandleHuntEnded(key, templateIndex); });
    rocket.rocketHitTargetListener.Subscribe(*this, [=, this](glm::vec2 position) {
        HandleHuntEnded(key, templateIndex);
        scoreChanged.Raise({playerIndex, -1, {position, 0}});
    });
    return rocket;
}

void RocketAttackerSpawnManager::HandleHuntEnded(NodeKey key, int templateIndex) {
    --currentObjectsOnPlayer;
    ReturnPoseNodeKeyToAvailablePool(key);
    ReturnAttackerTemplateIndexToAvailablePool(templateIndex);
    if (currentObjectsOnPlayer == 0)
        nextSpawnTime = elapsedGameTime;
}

} // namespace Bomblin::RocketWrangler
