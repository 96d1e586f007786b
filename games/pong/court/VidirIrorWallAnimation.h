#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "games/pong/court/Court.h"

#include <map>

class AudioSourceManager;

namespace VidirIror {

// Builds the court up before the player's eyes, with the practice wall or without it.
class VidirIrorWallAnimation : public Component {
public:
    // Set by the scene, with the walls in their places
    Court court;
    Ref<AudioSourceManager> audioSourceManager;

    Task<void> AnimateWalls(bool shouldShowFrontWall, bool isReset);
    Task<void> WaitForAnimation();

protected:
    void OnCreated() override;

private:
    Task<void> AnimateWall(Ref<SceneObject> wall, std::optional<float> fromY, float toY);
    void BringIn(const Ref<SceneObject>& wall, float fromY);
    Task<void> AnimatePaddlePlanePositionIndicator();

    std::map<std::uint64_t, float> targetYById_;
    bool didShowStaticWalls_ = false;
    bool didShowFrontWall_ = false;
    int animationCount_ = 0;
};

} // namespace VidirIror
