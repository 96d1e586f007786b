#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

#include <vector>

namespace Bomblin {

// Switches its objects on one by one, in any order and anywhere in a box; after a pause, the next wave.
class QZSpawnManager : public Component {
public:
    // Set by the scene. Times are seconds.
    std::vector<Ref<SceneObject>> goList; // still to come in this wave
    glm::vec3 spawnBoxMin {0};
    glm::vec3 spawnBoxMax {0};
    float startDelay = 15;
    float delayBetweenSets = 3;
    float minSpawnTime = 2;
    float maxSpawnTime = 4;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ShowNext();

    std::vector<Ref<SceneObject>> usedList_;
    float globalTimer_ = 0; // until the next wave
    float goTimer_ = 0;     // until the next object
    bool isWaveRunning_ = false;
};

} // namespace Bomblin
