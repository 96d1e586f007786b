/*
 * Keeps the match: its way from Pending through Playing to Ended, the scores and game points, and
 * who serves next. A change of state runs the new state at once. Points can end the match
 * directly, while a player's leaving is noted in flags that UpdateState looks at.
 */
#include "games/pong/simulation/systems/VidirIrorGamePlaySystem.h"

namespace VidirIror::VidirIrorGamePlaySystem {

namespace {

void SetState(Tick& tick, VidirIrorGameState newState) {
    if (tick.game().state == newState)
        return;
    tick.game().state = newState;
    tick.game().currentStateBeginFrameNumber = tick.number();
    tick.Raise(EventVidirIrorGameStateChanged {newState});
    UpdateState(tick);
}

} // namespace

// Draws a number in PlayerVsPlayer alone; otherwise player 0 serves first.
void UpdateInitialServingPlayer(Tick& tick) {
    const bool isDrawn = tick.gameMode == VidirIrorGameMode::PlayerVsPlayer;
    tick.game().nextServingPlayer = isDrawn ? tick.state.random.Between(0, 1) : 0;
}

void UpdateFrontWall(Tick& tick) {
    Fixed3& position = tick.state.wall.position;
    if (tick.gameMode == VidirIrorGameMode::Practice)
        position = {0, 0, position.z};
    else
        MoveToInvalidPosition(position);
}

void UpdateState(Tick& tick) {
    VidirIrorGame& game = tick.game();
    const VidirIrorGameSpec::GamePlaySpec& tuning = tick.tuning().gamePlaySpec;
    if (game.currentStateBeginFrameNumber == 0)
        game.currentStateBeginFrameNumber = tick.number();

    switch (game.state) {
    case VidirIrorGameState::Pending:
        // With a gameStartDuration of 3 and a start in tick 1, play begins in tick 181.
        if (tick.number() - game.currentStateBeginFrameNumber >= tuning.gameStartDuration * ticksPerSecond)
            SetState(tick, VidirIrorGameState::Playing);
        break;
    case VidirIrorGameState::Playing:
        // A flag that was set during Pending waits until Playing begins, and then ends the match
        // in that same tick.
        if ((game.hasPlayerDisconnected && tuning.endGameOnPlayerDisconnected)
            || game.hasPlayerTriggeredEndGame)
            SetState(tick, VidirIrorGameState::Ended);
        break;
    case VidirIrorGameState::Ended:
        break;
    }
}

void AddScore(Tick& tick, int playerId, int delta) {
    int& score = tick.game().players[playerId].score;
    // Unsigned sums wrap round, where a signed overflow would be undefined.
    score = int(unsigned(score) + unsigned(delta)); // a debug command may hold any number
    tick.Raise(EventVidirIrorGamePlayerScoreChanged {playerId, delta});
}

void AddGamePoint(Tick& tick, int playerId) {
    VidirIrorGame& game = tick.game();
    const int gamePoints = ++game.players[playerId].gamePoints;
    // The serve changes sides after each point, whoever won it.
    if (tick.gameMode != VidirIrorGameMode::Practice)
        game.nextServingPlayer = 1 - game.nextServingPlayer;
    // Raised before the state changes, so the last point is told before the end of the match.
    tick.Raise(EventVidirIrorGamePlayerGamePointsChanged {playerId, 1});
    if (gamePoints >= tick.tuning().gamePlaySpec.numberOfGamePointsToEnd)
        SetState(tick, VidirIrorGameState::Ended);
}

} // namespace VidirIror::VidirIrorGamePlaySystem
