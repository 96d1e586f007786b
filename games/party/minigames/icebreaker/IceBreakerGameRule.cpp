/*
 * Runs the round from falling ice to the last score. Prepare starts dropping blocks, which can be
 * hit only once all have been dropped. Hits come back through each block's observer, raise the
 * owner's score by the damage, and may end the game. The picks of a player wake when the arms are
 * first detected.
 */
#include "games/party/minigames/icebreaker/IceBreakerGameRule.h"

#include "engine/async/Waits.h"
#include "engine/core/Random.h"
#include "games/party/art/Effects.h"
#include "games/party/scores/PointsScore.h"

#include <algorithm>

namespace Bomblin::IceBreaker {

constexpr float secondsBetweenBlocks = 0.2f;

void IceBreakerGameRule::Prepare() {
    PlayMusic(config->backgroundAudio);
    // Runs on beside the game under the token of dropping_, which EndGame ends.
    Forget(DropBlocks(dropping_));
}

Task<void> IceBreakerGameRule::DropBlocks(CancellationToken) {
    for (int index = 0; index < 2 * config->iceBlockCount; ++index) {
        DropBlock(index);
        co_await Delay(secondsBetweenBlocks);
    }
    // With 6 blocks each, this comes after 12 * 0.2 = 2.4 seconds. Until then all blocks are
    // disabled, so none can have been smashed and every reference here still holds.
    for (const Ref<IceBlock>& block : blocks_)
        block->SetState(IceBlock::State::Normal);
}

void IceBreakerGameRule::DropBlock(int index) {
    const glm::vec2 frame = videoFrameSize();
    // Even and odd blocks go to different sides, between an eighth and three eighths of the
    // frame's width from the middle. They start an eighth of the width above the frame, out of
    // sight.
    const float x = SideOf(index % 2) * Rng().Between(frame.x / 8, 3 * frame.x / 8);
    IceBlock& block = blockTemplate.InstantiateAt({x, frame.y + frame.x / 8, 0});
    block.config = config;
    block.playerIndex = index % config->numberOfPlayers;
    block.nose = noses[block.playerIndex];
    block.SetImages(config->iceSprites);
    block.SetHitPoints(config->iceHitPoints);
    block.targetHitObserver.Subscribe(
        *this, [this](int damage, int playerIndex, const Ref<IceBlock>& target, int hitPoints) {
            HandleTargetHit(damage, playerIndex, *target, hitPoints);
        });
    blocks_.push_back(block);
}

void IceBreakerGameRule::StartGame() {
    SetupScores<PointsScore>(false);
    StartTimer(defaultGameDuration());
}

void IceBreakerGameRule::HandlePoseDetected(const PoseDetection& detection) {
    for (const int playerIndex : bothPlayers) {
        // Each player's picks are activated once; losing sight of the arms later does not reset
        // this.
        if (activatedColliderForPlayer_[playerIndex] || !AreArmsDetected(detection, playerIndex))
            continue;
        activatedColliderForPlayer_[playerIndex] = true;
        for (const Ref<PlayerIcePick>& pick : playerIcePicks[playerIndex].colliders)
            pick->ActivateHands(playerIndex);
    }
}

void IceBreakerGameRule::HandleTargetHit(int damage, int playerIndex, IceBlock& block, int hitPoints) {
    ChangeScore(playerIndex, damage);
    if (hitPoints > 0) {
        PlayEffect(config->scoreSfx);
    } else {
        block.RemoveTarget();
        Spray(block.transform().position(), config->explosion);
        PlayEffect(config->destroySfx);
    }
    CheckWinner();
}

void IceBreakerGameRule::CheckWinner() {
    // Damage never exceeds what a block has left, so 6 blocks of 5 points yield exactly 30, and
    // only a player who has smashed all of them gets there. Thumbnails are taken from 15 on.
    const int winningScore = config->iceBlockCount * config->iceHitPoints;
    const int bestScore = std::max(ScoreOf(0), ScoreOf(1));
    if (bestScore >= winningScore)
        gameCore->EnterEnding();
    else if (bestScore >= winningScore / 2)
        TakeSalientThumbnail(Capture::Raw);
}

void IceBreakerGameRule::EndGame() {
    // Must come before the loop, or a drop still under way could set the blocks back to Normal
    // afterwards.
    dropping_.End();
    for (const Ref<IceBlock>& block : blocks_)
        if (block)
            block->SetState(IceBlock::State::Disabled);
}

} // namespace Bomblin::IceBreaker
