#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Template.h"

class RigidBody;

namespace LaserDodge {

// Drives a level bar by keys: the space bar passes a plane, Return loses a level.
class LaserDodgeComponentGalleryController : public Component {
public:
    Event<int, int> levelChanged; // with its number of planes
    Event<int> levelProgressChanged;

    int LevelProgressMax() const { return level_ + 1; }

protected:
    void OnStart() override { NewLevel(); }
    void OnFrame() override;

private:
    void NewLevel();

    int level_ = 0;
    int levelProgress_ = 0;
};

// Clouds that drift across the upper part of the screen.
class SkyObjectScript : public Component {
public:
    Template<RigidBody> cloudTemplate; // set by the scene

    void StartSpawningClouds();
    void EndGame(); // they go

private:
    void SpawnCloud(int spawnPositionX); // in pixels of a screen of 1920 x 1080
    void SpawnNewRandomCloudOffScreen() { SpawnCloud(-200); }

    std::vector<Ref<SceneObject>> spawnedClouds_;
};

// Both, to be looked at.
void BuildComponentGallery(SceneObject& scene);

} // namespace LaserDodge
