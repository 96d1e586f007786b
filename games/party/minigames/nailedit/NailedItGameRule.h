#pragma once

#include "engine/async/Lifetime.h"
#include "engine/scene/SceneObject.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/nailedit/NailedItGameConfig.h"
#include "games/party/minigames/nailedit/NailsContainer.h"
#include "games/party/minigames/nailedit/PlayerHammers.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>

namespace Bomblin::NailedIt {

// A hit drives a nail in, and its twin in the other row out by as much. A nail that is all in is a point;
// when the time is up, so is one that is nearer to that than its twin.
class NailedItGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const NailedItGameConfig> config = std::make_shared<NailedItGameConfig>();
    std::array<Ref<PlayerHammers>, playerCount> playerHammers;
    std::array<Ref<NailsContainer>, playerCount> playerNails;
    Ref<SceneObject> workbench; // with the nails, and the plank; may be missing
    Ref<SceneObject> woodPlank;

protected:
    void Prepare() override { PlayMusic(config->backgroundAudio); }
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void HandleTimeUp() override;
    void EndGame() override { hitting_.End(); }

private:
    void Activate(int playerIndex);
    void PlaceWorkbench() const;
    void HandleNailHit(int playerIndex, int nailIndex, float swingHeight);
    void CreditHits(int playerIndex, int nailIndex, int hits);
    void WinNail(int playerIndex, glm::vec2 position);

    std::array<bool, playerCount> activatedColliderForPlayer_ {};
    int nailsSet_ = 0;
    Lifetime hitting_; // as long as hits count
};

} // namespace Bomblin::NailedIt
