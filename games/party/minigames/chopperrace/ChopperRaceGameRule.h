#pragma once

#include "engine/scene/Ref.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/chopperrace/ChopperBehavior.h"
#include "games/party/minigames/chopperrace/ChopperRaceGameConfig.h"
#include "pose/common/History.h"
#include "pose/motion/CrazyMotionDetector.h"

#include <array>
#include <memory>
#include <optional>

class PoseFollower;

namespace Bomblin::ChopperRace {

// Moving lifts a chopper, tilting the head steers it, and its height is the score. The race is over when one
// is at the top or both are down; then each player's best height counts.
class ChopperRaceGameRule : public MinigameRule {
public:
    static constexpr float scoreOnTheGround = -8; // at the foot of the picture, below the pads

    // Set by the scene
    std::shared_ptr<const ChopperRaceGameConfig> config = std::make_shared<ChopperRaceGameConfig>();
    std::array<Ref<ChopperBehavior>, playerCount> choppers;
    std::array<Ref<CrazyMotionDetector>, playerCount> crazyMotionDetectors;
    std::array<Ref<PoseFollower>, playerCount> poseFollowers;

protected:
    void Prepare() override;
    void StartGame() override;
    void OnPhysicsStep() override;
    void HandleTimeUp() override { EndWithBestHeights(); }
    void EndGame() override;

private:
    static constexpr double energyWindow = 0.5; // seconds

    void Lift();
    std::optional<float> CurrentEnergy(int playerIndex) const; // none of a player who is not seen
    void Steer(int playerIndex) const;
    void UpdateScore(int playerIndex);
    void EndWithBestHeights();

    std::array<History<float>, playerCount> energies_ {
        History<float>(energyWindow), History<float>(energyWindow)}; // by game seconds
    double lastEnergyUpdateTime_ = 0;                                // in physics seconds
    float chopperHeight_ = 0;
};

} // namespace Bomblin::ChopperRace
