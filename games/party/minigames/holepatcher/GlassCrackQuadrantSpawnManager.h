#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/holepatcher/GlassCrackTarget.h"
#include "games/party/minigames/holepatcher/HolePatcherGameConfig.h"

#include <memory>
#include <optional>
#include <vector>

namespace Bomblin::DerivoduVevuv {

// Spreads the cracks of one player over the quadrants of that half: 0 is the upper right one, and the others
// follow counter-clockwise. A patched crack is replaced at once.
class GlassCrackQuadrantSpawnManager : public Component {
public:
    static constexpr int quadrantCount = 4;

    // Set by the scene
    std::shared_ptr<const HolePatcherGameConfig> config = std::make_shared<HolePatcherGameConfig>();
    Template<GlassCrackTarget> crackTemplate;
    Ref<Collider> colliderBounds; // within which they stay for an adult; may be missing
    Ref<StandingNose> nose;       // of the player, who can then reach all of them; may be missing
    int playerIndex = 0;

    void StartSpawn(); // the first in the next frame
    void EndGame();    // all go, and no more come

    const std::vector<Ref<GlassCrackTarget>>& liveTargets() const { return liveTargets_; }
    float Scale() const; // of the cracks and of the hands that cover them
    float currentTotalFlowRate() const;
    float GetNextSpawnTime(double playStartTime) const; // seconds from now
    static float GetTargetDuration() { return 3; }
    static void DismissTarget(const GlassCrackTarget& target) { target.RemoveTarget(); } // uncounted

protected:
    void OnFrame() override;

private:
    void SpawnNextTarget();
    void HandleTargetCompleted(const Ref<GlassCrackTarget>& target, const GlassCrackTargetConfig& patched);
    int ChooseNextSpawnQuadrant() const;
    int ChooseSpawnQuadrantByWeights() const;
    glm::vec4 ComputeInverseTotalSpawnWeights() const;
    glm::vec2 RandomPointIn(int quadrant) const; // for an adult
    glm::vec2 WithinReach(glm::vec2 adultsPoint) const;

    glm::ivec4 totalSpawnedTargetsPerQuadrant_ {0};
    glm::ivec4 currentTargetsPerQuadrant_ {0};
    std::optional<int> lastDismissedTargetFromQuadrant_;
    std::vector<Ref<GlassCrackTarget>> liveTargets_;
    double gameStartTime_ = 0; // in game seconds
    std::optional<double> nextSpawnDeadline_;
};

} // namespace Bomblin::DerivoduVevuv
