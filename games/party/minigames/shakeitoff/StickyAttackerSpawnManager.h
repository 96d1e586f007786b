/*
 * Supplies what the general spawner needs for burrs: the pace and the node keys from the config,
 * and a way to make one burr. Each new burr homes on its node, and its events lead back here,
 * where they free its place and pass its score changes on.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/party/kit/PoseNodeAttacker.h"
#include "games/party/kit/PoseNodeAttackerSpawnManager.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameConfig.h"
#include "games/party/minigames/shakeitoff/StickyAttacker.h"

#include <memory>
#include <set>
#include <vector>

namespace Bomblin::ShakeItOff {

// Puts burrs on one player, less often as the game goes on.
class StickyAttackerSpawnManager : public PoseNodeAttackerSpawnManager<StickyAttacker> {
public:
    std::shared_ptr<const ShakeItOffGameConfig> config = std::make_shared<ShakeItOffGameConfig>();

    void StartSpawning(
        int playerIndex, PoseFollower& poseFollower, std::vector<Template<StickyAttacker>> templates) {
        const auto pace = [this] {
            return OverTime(config->spawnIntervalMinimum, config->spawnIntervalMaximum, config->gameDuration);
        };
        StartSpawn({playerIndex, poseFollower, std::move(templates), pace, config->normalNodeKeys,
            config->hardNodeKeys});
    }

protected:
    // Wherever a burr flies to, it gives back the node that it got here.
    StickyAttacker& SpawnAttacker(int playerIndex, NodeKey key, SceneObject& node, int templateIndex,
        const std::set<NodeKey>& validNodes) override {
        StickyAttacker& burr = attackerTemplate(templateIndex).InstantiateAt(node.transform().position());
        burr.SetConfig({playerIndex, key, templateIndex, validNodes});
        burr.initialTarget = node;
        ++currentObjectsOnPlayer;
        // Key and template index are copied into the handler. The burr's own config cannot serve
        // here, as its label and player change when it sticks to the opponent.
        burr.leftInitialTarget.Subscribe(*this, [=, this] {
            --currentObjectsOnPlayer;
            ReturnPoseNodeKeyToAvailablePool(key);
            ReturnAttackerTemplateIndexToAvailablePool(templateIndex);
        });

        // Both the loss for being hit and the points for a removal go out through the one event,
        // each with the index of its player.
        const auto passOn = [this](const ScoreChangedEvent& change) { scoreChanged.Raise(change); };
        burr.jointCreatedListener.Subscribe(*this, passOn);
        burr.jointBrokenListener.Subscribe(*this, passOn);
        return burr;
    }
};

} // namespace Bomblin::ShakeItOff
