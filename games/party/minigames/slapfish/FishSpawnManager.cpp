/*
 * Makes a fish at its own place whenever the deadline has passed, and keeps a reference to each so
 * that EndGame can remove them. An empty deadline means that spawning is off.
 */
#include "games/party/minigames/slapfish/FishSpawnManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "games/party/art/Effects.h"

namespace Bomblin::SlapFish {

void FishSpawnManager::StartSpawn() { nextSpawnDeadline_ = Now().physicsSeconds(); }

void FishSpawnManager::OnPhysicsStep() {
    if (!nextSpawnDeadline_ || Now().physicsSeconds() < *nextSpawnDeadline_)
        return;
    nextSpawnDeadline_ = Now().physicsSeconds() + ComputeNextSpawnInterval();

    FishBehaviour& fish = fishTemplate.InstantiateAt(transform().position());
    // Must come before SetConfig, which reads the speed of the leap from it.
    fish.gameConfig = gameConfig;
    fish.SetConfig({opponentHeadCollider, playerIndex});
    fishesSpawned_.push_back(fish);
    Spray(
        transform().position(), {.figure = "party-drop", .count = 7, .size = 0.055f, .direction = {45, 135}});
    PlaySoundAt(transform().position(), Sound("splash"), 0.6f);
}

void FishSpawnManager::EndGame() {
    StopSpawn();
    // Fish that have already sunk leave empty references behind.
    for (const Ref<FishBehaviour>& fish : fishesSpawned_)
        if (fish)
            fish->object().Destroy();
}

} // namespace Bomblin::SlapFish
