/*
 * Runs a round: Prepare subscribes to slaps and head hits, StartGame starts the timer and the
 * barrels, and two handlers turn the reports into score changes. Hand colliders stay switched off
 * until pose detection finds the player's arms. EndGame stops the barrels before it destroys the
 * object.
 */
#include "games/party/minigames/slapfish/SlapFishGameRule.h"

#include "engine/core/Rounding.h"
#include "games/party/scores/PointsScore.h"

namespace Bomblin::SlapFish {

void SlapFishGameRule::Prepare() {
    PlayMusic(backgroundAudio, Looped::No, 0.65f);
    SetupScores<PointsScore>(true);
    for (const int playerIndex : bothPlayers) {
        playerHeadNests[playerIndex]->headHitByFish.Subscribe(
            *this, [this](int index, glm::vec2 point) { HandleHeadHit(index, point); });
        playerHandColliders[playerIndex]->object().SetActive(false);
        playerHandColliders[playerIndex]->fishSlapAwarded.Subscribe(
            *this, [this](int index, glm::vec2 point) { HandleSlap(index, point); });
    }
}

void SlapFishGameRule::StartGame() {
    StartTimer(gameConfig->gameDuration);
    for (const Ref<FishSpawnManager>& barrel : spawnManagers)
        barrel->StartSpawn();
}

// The detection that switches a player's colliders on does not update them yet; that begins with
// the next one. Nothing here switches them off again when the arms are lost.
void SlapFishGameRule::HandlePoseDetected(const PoseDetection& detection) {
    for (const int playerIndex : bothPlayers) {
        PlayerHandColliders& hands = *playerHandColliders[playerIndex];
        if (hands.object().IsActive())
            hands.UpdateColliderStates();
        else if (AreArmsDetected(detection, playerIndex))
            hands.object().SetActive(true);
    }
}

void SlapFishGameRule::HandleSlap(int playerIndex, glm::vec2 point) {
    // The stun that counts is the slapping player's own: 10 * 0.5 gives 5 points instead of 10.
    const float factor = playerHeadNests[playerIndex]->isStunned() ? gameConfig->stunnedMultiplier : 1;
    ChangeScore(playerIndex, RoundHalfToEven(gameConfig->pointsForFishSlap * factor), point);
}

void SlapFishGameRule::HandleHeadHit(int playerIndex, glm::vec2 point) {
    ChangeScore(playerIndex, gameConfig->pointsForHitByFish, point);
    TakeSalientThumbnail(Capture::Processed);
}

void SlapFishGameRule::EndGame() {
    for (const Ref<FishSpawnManager>& barrel : spawnManagers)
        barrel->EndGame();
    object().Destroy();
}

} // namespace Bomblin::SlapFish
