/*
 * Shows the objects of goList one at a time at random places, moves them to usedList_, and swaps
 * the lists when a wave is through. OnFrame counts down the pause before a wave and then the gap
 * before an object.
 */
#include "games/party/prototypes/QZSpawnManager.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

namespace Bomblin {

void QZSpawnManager::OnEnabled() {
    for (const Ref<SceneObject>& waiting : goList)
        waiting->SetActive(false);
    globalTimer_ = startDelay;
    goTimer_ = Rng().Between(minSpawnTime, maxSpawnTime);
}

void QZSpawnManager::OnFrame() {
    if (!isWaveRunning_) {
        globalTimer_ -= Now().frameSeconds();
        if (globalTimer_ > 0)
            return;
        isWaveRunning_ = true;
        globalTimer_ = delayBetweenSets;
        startDelay = 0; // is waited for once
    }
    goTimer_ -= Now().frameSeconds();
    if (goTimer_ < 0)
        ShowNext();
}

void QZSpawnManager::ShowNext() {
    if (goList.empty()) {
        isWaveRunning_ = false;
        // goTimer_ stays below zero here, so the next wave shows its first object in the frame in
        // which it begins.
        goList.swap(usedList_);
        return;
    }

    const auto next = goList.begin() + std::ptrdiff_t(Rng().Below(goList.size()));
    glm::vec3 position;
    for (int axis = 0; axis < 3; ++axis)
        position[axis] = Rng().Between(spawnBoxMin[axis], spawnBoxMax[axis]);
    (*next)->transform().SetLocalPosition(position);
    (*next)->SetActive(true);
    // The copy goes first, since erase invalidates next.
    usedList_.push_back(*next);
    goList.erase(next);
    goTimer_ = Rng().Between(minSpawnTime, maxSpawnTime);
}

} // namespace Bomblin
