#pragma once

#include "engine/scene/SceneObject.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/holepatcher/GlassCrackQuadrantSpawnManager.h"
#include "games/party/minigames/holepatcher/HolePatcherGameConfig.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>

namespace Bomblin::DerivoduVevuv {

// Each player begins with 100 points, and loses them as the water rises. Whoever has none ends the game.
class HolePatcherGameRule : public MinigameRule {
public:
    static constexpr float lowestWater = -0.8f; // the y of its object
    static constexpr float highestWater = 1;

    // Set by the scene
    std::shared_ptr<const HolePatcherGameConfig> config = std::make_shared<HolePatcherGameConfig>();
    std::array<std::array<Ref<SceneObject>, 2>, playerCount> handColliders; // the left hand first
    std::array<Ref<SceneObject>, playerCount> playerWaterLevels;
    std::array<Ref<GlassCrackQuadrantSpawnManager>, playerCount> playerSpawnManagers;
    Ref<SceneObject> setupOverlay; // appears a while after the set-up has begun, and stays

protected:
    void Prepare() override;
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void OnFrame() override;
    void EndGame() override;

private:
    void LetWaterIn(int playerIndex);

    std::array<double, playerCount> playerScoresRaw_ {};                   // the water so far, in points
    std::array<std::array<double, 2>, playerCount> handLastValidTimes_ {}; // in real seconds
};

} // namespace Bomblin::DerivoduVevuv
