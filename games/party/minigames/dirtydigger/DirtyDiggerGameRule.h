#pragma once

#include "engine/scene/Ref.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/minigames/dirtydigger/DiggerAvatarBehaviour.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameConfig.h"
#include "pose/motion/DirectionalMotionDetector.h"

#include <array>
#include <memory>

namespace Bomblin::DirtyDigger {

// A digger jumps when its player does, or at the developers' keys J and K. A broken treasure counts for the
// player in whose cave it lay.
class DirtyDiggerGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const DirtyDiggerGameConfig> config = std::make_shared<DirtyDiggerGameConfig>();
    std::array<Ref<DiggerAvatarBehaviour>, playerCount> playerAvatars;
    std::array<Ref<DirectionalMotionDetector>, playerCount> jumpDetectors; // may be missing

protected:
    int numberOfPlayers() const override { return config->numberOfPlayers; }
    void StartGame() override;
    void OnFrame() override;
    void EndGame() override;

private:
    void Jump(int playerIndex) const;
};

} // namespace Bomblin::DirtyDigger
