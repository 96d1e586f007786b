/*
 * Sets up the points, starts a spawner for each player and carries poses to the spawners and score
 * changes back from them. The spawners exist only from StartGame on, so poses that come before
 * reach none.
 */
#include "games/party/minigames/shakeitoff/ShakeItOffGameRule.h"

#include "games/party/scores/PointsScore.h"

namespace Bomblin::ShakeItOff {

constexpr int mostPointsWithoutPicture = 2;

void ShakeItOffGameRule::StartGame() {
    SetupScores<PointsScore>(true);
    StartTimer(config->gameDuration);
    for (const int playerIndex : bothPlayers) {
        StickyAttackerSpawnManager& spawner = object().Add("Spawner").Add<StickyAttackerSpawnManager>();
        // Config and subscription come before StartSpawning, so that the spawner starts with its
        // settings and no score change is lost.
        spawner.config = config;
        spawner.scoreChanged.Subscribe(
            *this, [this](const ScoreChangedEvent& change) { HandleScoreChanged(change); });
        spawner.StartSpawning(playerIndex, *players[playerIndex], attackerTemplates[playerIndex]);
        spawnManagers_.push_back(spawner);
    }
}

void ShakeItOffGameRule::HandlePoseDetected(const PoseDetection& detection) {
    for (const Ref<StickyAttackerSpawnManager>& spawner : spawnManagers_)
        spawner->HandlePoseDetected(detection);
}

void ShakeItOffGameRule::HandleScoreChanged(const ScoreChangedEvent& change) {
    ChangeScore(change.playerIndex, change.scoreDelta, change.position);
    // A change of 3 or more takes a picture; 2 points or a loss take none.
    if (change.scoreDelta > mostPointsWithoutPicture)
        TakeSalientThumbnail(Capture::Processed);
}

void ShakeItOffGameRule::EndGame() {
    for (const Ref<StickyAttackerSpawnManager>& spawner : spawnManagers_)
        spawner->StopSpawn();
    object().Destroy();
}

} // namespace Bomblin::ShakeItOff
