/*
 * Runs a round: StartGame sets up music, timer and scores, then connects the jump detectors to the
 * diggers and the caves' treasure to the scores. Detected jumps and developer keys both go through
 * Jump, so the same limits hold for them.
 */
#include "games/party/minigames/dirtydigger/DirtyDiggerGameRule.h"

#include "gameframework/kit/DeveloperKeys.h"
#include "games/party/scores/PointsScore.h"

namespace Bomblin::DirtyDigger {

void DirtyDiggerGameRule::StartGame() {
    PlayMusic(config->backgroundAudio);
    StartTimer(config->gameDuration);
    SetupScores<PointsScore>(true);
    for (const int playerIndex : bothPlayers) {
        if (jumpDetectors[playerIndex])
            jumpDetectors[playerIndex]->captureDetection.Subscribe(
                *this, [this, playerIndex](const DirectionalMotionDetection& motion) {
                    if (motion.hasEnoughMotion)
                        Jump(playerIndex);
                });
        playerAvatars[playerIndex]->caveMap->treasureBroken.Subscribe(
            *this, [this, playerIndex](int points, glm::vec2 position) {
                ChangeScore(playerIndex, points, position);
            });
    }
}

void DirtyDiggerGameRule::OnFrame() {
    if (DeveloperKeyWentDown(Key::J))
        Jump(0);
    else if (DeveloperKeyWentDown(Key::K))
        Jump(1);
}

void DirtyDiggerGameRule::Jump(int playerIndex) const {
    // The state of the game is asked first, so that a jump outside play does not use up the
    // cooldown. The animation follows only if the digger really jumped.
    if (gameCore->IsPlaying() && playerAvatars[playerIndex]->Jump())
        playerAvatars[playerIndex]->animator->SetTrigger("jump");
}

void DirtyDiggerGameRule::EndGame() {
    if (config->endGame)
        PlayEffect(config->endGame);
}

} // namespace Bomblin::DirtyDigger
