/*
 * Keeps what one game of ice breaking needs: a config, a template for the blocks, and the picks
 * and nose of both players. The scene fills in the public fields, while the private ones belong to
 * the rule's own run. Blocks come from a task that takes a cancellation token, and a hit arrives
 * with the block, the player and the damage it concerns.
 */
#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/icebreaker/IceBlock.h"
#include "games/party/minigames/icebreaker/IceBreakerGameConfig.h"
#include "games/party/minigames/icebreaker/PlayerIcePick.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>
#include <vector>

namespace Bomblin::IceBreaker {

// The score is the damage done. Whoever has smashed all their ice ends the game before its time.
class IceBreakerGameRule : public MinigameRule {
public:
    // Set by the scene
    std::shared_ptr<const IceBreakerGameConfig> config = std::make_shared<IceBreakerGameConfig>();
    Template<IceBlock> blockTemplate;
    // Indexed by player, like the noses. One entry can hold several picks.
    std::array<PlayerHandColliders, playerCount> playerIcePicks;
    std::array<Ref<StandingNose>, playerCount> noses;

protected:
    void Prepare() override;
    void StartGame() override;
    void HandlePoseDetected(const PoseDetection& detection) override;
    void EndGame() override;

private:
    Task<void> DropBlocks(CancellationToken dropping);
    void DropBlock(int index);
    void HandleTargetHit(int damage, int playerIndex, IceBlock& block, int hitPoints);
    void CheckWinner();

    std::vector<Ref<IceBlock>> blocks_;
    // The empty braces start the flags at false; without them their first values would be
    // indeterminate.
    std::array<bool, playerCount> activatedColliderForPlayer_ {};
    Lifetime dropping_;
};

} // namespace Bomblin::IceBreaker
