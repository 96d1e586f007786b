/*
 * Shows a level bar worked by keys and a sky of drifting clouds, without a game around them. The
 * controller counts passed planes and raises events, to which BuildComponentGallery subscribes the
 * bar. The sky spawns its first clouds across the screen, then adds more from beyond the left
 * edge, and keeps them in a list until EndGame destroys them.
 */
#include "games/drills/laserdodge/ComponentGallery.h"

#include "engine/core/Random.h"
#include "engine/input/Keys.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/Elements.h"
#include "games/drills/laserdodge/LaserDodgeLevelProgressBar.h"

namespace LaserDodge {

void LaserDodgeComponentGalleryController::NewLevel() {
    levelProgress_ = 0;
    levelChanged.Raise(level_, LevelProgressMax());
}

void LaserDodgeComponentGalleryController::OnFrame() {
    if (WentDown(Key::Space)) {
        levelProgressChanged.Raise(++levelProgress_);
        if (levelProgress_ == LevelProgressMax()) {
            // The progress has just reached level_ + 1, so it is the number of the next level. The
            // bar stays full for half a second before NewLevel empties it.
            level_ = levelProgress_;
            CallAfter(0.5f, [this] { NewLevel(); });
        }
    } else if (WentDown(Key::Return)) {
        // On level 0 this begins the same level again.
        level_ = std::max(0, level_ - 1);
        NewLevel();
    }
}

// The end is left out: 10 and 25 give 10 to 24. It must lie above lowest, or the range would be
// empty.
static int WholeBetween(int lowest, int end) { return lowest + int(Rng().Below(std::size_t(end - lowest))); }

void SkyObjectScript::StartSpawningClouds() {
    CallAfter(1, [this] {
        SpawnNewRandomCloudOffScreen();
        CallEvery(5, std::bind_front(&SkyObjectScript::SpawnNewRandomCloudOffScreen, this));
    });
    for (int count = 0; count < WholeBetween(10, 25); ++count)
        SpawnCloud(WholeBetween(-100, 1920));
}

void SkyObjectScript::SpawnCloud(int spawnPositionX) {
    const Camera& camera = *Camera::Main();
    // The place is taken as a share of the screen, so it fits any picture size: x = -200 gives
    // about -0.1, just outside the left edge.
    const glm::vec2 share = glm::vec2(spawnPositionX, WholeBetween(650, 1100)) / glm::vec2(1920, 1080);
    RigidBody& cloud =
        cloudTemplate.InstantiateAt(camera.ToWorld(share * camera.pictureSize(), 10), object());
    const float scale = Rng().Between(0.05f, 0.15f);
    cloud.transform().SetLocalScale({scale, scale, 1});
    cloud.SetVelocity({0.05f, 0});
    spawnedClouds_.push_back(cloud.object());
}

void SkyObjectScript::EndGame() {
    // Without this the delayed first call or the repeating one would go on adding clouds.
    CancelCalls();
    for (const Ref<SceneObject>& cloud : spawnedClouds_)
        cloud->Destroy();
    spawnedClouds_.clear();
}

static RigidBody& BuildCloud(SceneObject& object) {
    SpriteRenderer& sprite = object.Add<SpriteRenderer>();
    sprite.picture = Picture("icons/cloud");
    sprite.size = glm::vec2(4);
    RigidBody& body = object.Add<RigidBody>();
    // Without gravity the clouds keep their height and drift sideways.
    body.gravityScale = 0;
    return body;
}

void BuildComponentGallery(SceneObject& scene) {
    SceneObject& camera = scene.Add("Camera");
    camera.transform().SetLocalPosition({0, 1, -10});
    camera.Add<Camera>().background = Look::mat;

    SkyObjectScript& sky = scene.Add("Sky").Add<SkyObjectScript>();
    // Set before the deferred start below, which instantiates it.
    sky.cloudTemplate = {"Cloud", BuildCloud};
    sky.CallAfter(0, [&sky] { sky.StartSpawningClouds(); });

    auto& bar = LaserDodgeLevelProgressBar::AddTo(AddScreen(scene).object(), Center({}, {1, 1}));
    auto& keys = scene.Add<LaserDodgeComponentGalleryController>();
    keys.levelChanged.Subscribe(bar, [&bar](int, int planes) { bar.LevelChanged(planes); });
    keys.levelProgressChanged.Subscribe(bar, [&bar](int progress) { bar.LevelProgressChanged(progress); });
}

} // namespace LaserDodge
