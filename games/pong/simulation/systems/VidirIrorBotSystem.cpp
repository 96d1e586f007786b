/*
 * Settles for each player, by the first paddle, whether the computer plays, and then writes the
 * input of the paddles marked as bots. The mark stays on the paddle between ticks and is copied to
 * the player, where the ball's serve reads it.
 */
#include "games/pong/simulation/systems/VidirIrorBotSystem.h"

#include "games/pong/simulation/systems/VidirIrorBotPlayAction.h"

namespace VidirIror::VidirIrorBotSystem {

namespace {

void UpdateIsBot(Tick& tick, VidirIrorPaddle& paddle) {
    if (tick.gameMode == VidirIrorGameMode::Practice)
        return;
    bool isBot = tick.gameMode == VidirIrorGameMode::PlayerVsComputer && paddle.player > 0;
    // The flag lets the match end on its own terms; whether a bot takes over is a separate
    // setting.
    if (tick.gameMode == VidirIrorGameMode::PlayerVsPlayer && tick.players[paddle.player].isAbsent) {
        tick.game().hasPlayerDisconnected = true;
        isBot = tick.tuning().gamePlaySpec.fallbackToBotOnPlayerDisconnected;
    }
    if (isBot == paddle.isBot)
        return;
    paddle.isBot = isBot;
    tick.Log("VidirIrorBotSystem: Player " + std::to_string(paddle.player)
        + " isBot=" + (isBot ? "true" : "false") + " frame=" + std::to_string(tick.number()));
}

} // namespace

void Update(Tick& tick) {
    for (VidirIrorPaddle& paddle : tick.state.paddles()) {
        if (paddle.index == 0) {
            // In other kinds of tick the mark stays as it is, but bots still play.
            if (tick.kind == TickKind::Confirmed)
                UpdateIsBot(tick, paddle);
            tick.game().players[paddle.player].isBot = paddle.isBot;
        }
        if (paddle.isBot)
            VidirIrorBotPlayAction(tick, paddle).Update();
    }
}

} // namespace VidirIror::VidirIrorBotSystem
