/*
 * Runs one round: the timer and both spawners are started, poses are handed on to the spawners,
 * and their score changes come back as changes of the lives. A player without lives ends the round
 * before the timer does. The scores must exist before StartGame, which shows them at once.
 */
#include "games/party/minigames/rocketwrangler/RocketWranglerGameRule.h"

namespace Bomblin::RocketWrangler {

void RocketWranglerGameRule::StartGame() {
    StartTimer(gameConfig->gameDuration);
    for (const int playerIndex : bothPlayers) {
        ShowLives(playerIndex);
        RocketAttackerSpawnManager& spawner = *spawnManagers[playerIndex];
        // Subscribed before the spawning starts, so that no change is missed.
        spawner.scoreChanged.Subscribe(
            *this, [this](const ScoreChangedEvent& change) { HandleScoreChanged(change); });
        spawner.StartSpawn(playerIndex, *poseFollowers[playerIndex], {rocketTemplate});
    }
    PlayMusic(backgroundAudio, Looped::No, 0.65f);
}

void RocketWranglerGameRule::HandlePoseDetected(const PoseDetection& detection) {
    for (const Ref<RocketAttackerSpawnManager>& spawner : spawnManagers)
        spawner->HandlePoseDetected(detection);
}

void RocketWranglerGameRule::HandleScoreChanged(const ScoreChangedEvent& change) {
    ChangeScore(change.playerIndex, change.scoreDelta, change.position);
    ShowLives(change.playerIndex);
    if (ScoreOf(change.playerIndex) < 1)
        gameCore->EnterEnding();
}

void RocketWranglerGameRule::ShowLives(int playerIndex) const {
    // The cast holds because Prepare sets the scores up as LivesScore.
    healthBars[playerIndex]->UpdateProgress(static_cast<const LivesScore&>(*playerScores[playerIndex]));
}

void RocketWranglerGameRule::EndGame() {
    if (endGameAudio)
        PlayEffect(endGameAudio);
    // The sources of score changes stop first, then the object that listens to them is destroyed.
    for (const Ref<RocketAttackerSpawnManager>& spawner : spawnManagers) {
        spawner->StopSpawn();
        spawner->EndGame();
    }
    object().Destroy();
}

} // namespace Bomblin::RocketWrangler
