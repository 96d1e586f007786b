/*
 * Turns the verdicts of the stage into points, and ends the game either by a timer or once a
 * player has won enough rounds.
 */
#include "games/party/minigames/copycat/CopyCatGameRule.h"

#include "games/party/scores/PointsScore.h"

namespace Bomblin::CopyCat {

void CopyCatGameRule::Prepare() {
    PlayMusic(backgroundAudio);
    SetupScores<PointsScore>(true);
    stage->playerScoreUpdated.Subscribe(
        *this, [this](int playerIndex, int delta) { HandleScoreUpdated(playerIndex, delta); });
}

void CopyCatGameRule::StartGame() {
    if (!gameConfig->endGameByRounds)
        StartTimer(gameConfig->gameDuration);
}

void CopyCatGameRule::EndGame() {
    stage->EndGame();
    object().Destroy();
}

void CopyCatGameRule::HandleScoreUpdated(int playerIndex, int delta) {
    ChangeScore(playerIndex, delta, playerPopScorePositions[playerIndex]);
    PlayEffect(Sound("star-2"));
    // Doubling the score avoids a rounded half: with 5 rounds, 2 points make 4 and play goes on,
    // while 3 make 6 and end it.
    if (gameConfig->endGameByRounds && 2 * ScoreOf(playerIndex) >= gameConfig->bestOfNRounds)
        gameCore->EnterEnding();
}

} // namespace Bomblin::CopyCat
