#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Rect.h"
#include "engine/motion/Curve.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/standing/StandingHeightEstimatorImpl.h"
#include "games/party/core/Players.h"
#include "games/party/kit/BoundaryDestructive.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/eggdrop/ConveyorBelt.h"
#include "games/party/minigames/eggdrop/EggDropBasketBehaviour.h"
#include "games/party/minigames/eggdrop/EggDropBasketConfig.h"
#include "games/party/minigames/eggdrop/EggDropGameRuleConfig.h"
#include "games/party/minigames/eggdrop/SquatBodyAreaTarget.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace Bomblin::EggDrop {

// Baskets come in equal pairs, ever faster. A squat drops an egg below the player's hips; a basket pays when
// it falls off its belt, and an egg that misses costs money.
class EggDropGameRule : public MinigameRule {
public:
    // Set by the scene
    EggDropGameRuleConfig config;
    Template<CustomLabel> eggTemplate;
    Template<EggDropBasketBehaviour> basketTemplate;
    Template<EggDropBasketBehaviour> goldBasketTemplate; // of those with a bonus
    std::shared_ptr<AudioClip> audioToneEggLaid;
    std::shared_ptr<AudioClip> backgroundAudio;
    Ref<BoundaryDestructive> bottomDestructiveBoundary;
    std::array<Ref<ConveyorBelt>, playerCount> conveyorBelts;
    std::array<Ref<StandingNose>, playerCount> noses; // which measure better; may be missing
    Curve spawnRateCurve; // seconds between pairs, by the share of the game that is over
    bool mockStandingHeightCalculation = false; // for developers: nobody is measured, and a click lays an egg

    EggDropBasketBehaviour& SpawnBasket(const EggDropBasketConfig& basketConfig);
    void SpawnEgg(glm::vec2 position, int playerIndex);

protected:
    void Prepare() override;
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void EndGame() override;

private:
    void SetupStandingHeightHelper();
    void SetupSquatDetection(int playerIndex);
    std::optional<Rect> StandingRectOf(int playerIndex) const;
    void HandleSquatPosition(const SquatDetectionResult& result);
    void SetupSpawnBasket();
    void SpawnBaskets();
    void HandleBasketHitWithEgg(const EggDropResult& result);
    void HandleObjectDestroyedByBoundary(const std::vector<CustomLabel::Key>& labels, glm::vec2 position);
    float secondsSinceStart() const;

    double gameStartTime_ = 0; // of the scene, which the set-up is a part of
    std::array<Ref<Helper::StandingHeightEstimatorImpl>, playerCount> standingHeightEstimators_;
    std::array<Ref<SquatBodyAreaTarget>, playerCount> squatDetectionTargets_;
};

} // namespace Bomblin::EggDrop
