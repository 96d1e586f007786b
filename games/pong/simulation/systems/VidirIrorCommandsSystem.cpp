/*
 * Reads the command of each player in order of their number and hands it to the Execute overload
 * for its kind. The two entry points pick different kinds from the same commands, so each command
 * is acted on in at most one of them. A command that gives no value does nothing.
 */
#include "games/pong/simulation/systems/VidirIrorCommandsSystem.h"

#include "games/pong/simulation/Commands.h"
#include "games/pong/simulation/systems/VidirIrorGamePlaySystem.h"
#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"

namespace VidirIror::VidirIrorCommandsSystem {

namespace {

// A request for another prototype is ignored and creates no paddles.
void Execute(Tick& tick, const VidirIrorRuntimePlayer& runData, int playerId) {
    if (runData.paddlePrototype == standardAsset)
        VidirIrorPaddleSystem::CreatePaddles(tick, playerId);
}

// The sender does not matter here, but the parameter has to be there for the call in
// ExecuteCommandsOf.
void Execute(Tick& tick, const VidirIrorDebugCommand& command, int) {
    if (!tick.rules.allowsDebugCommands)
        return;
    if (command.addPlayer1GamePoint)
        VidirIrorGamePlaySystem::AddGamePoint(tick, 0);
    if (command.addPlayer2GamePoint)
        VidirIrorGamePlaySystem::AddGamePoint(tick, 1);
    if (command.addPlayer1Score != 0)
        VidirIrorGamePlaySystem::AddScore(tick, 0, command.addPlayer1Score);
}

void Execute(Tick& tick, const VidirIrorTriggerEndGameCommand&, int playerId) {
    if (tick.gameMode != VidirIrorGameMode::PlayerVsPlayer)
        return;
    // Ends nothing by itself: the match ends when VidirIrorGamePlaySystem::UpdateState next sees
    // the flag in Playing.
    tick.game().hasPlayerTriggeredEndGame = true;
    tick.Log("VidirIrorTriggerPlayerDisconnectedCommand: Player " + std::to_string(playerId)
        + " triggered end game by stop button disconnected");
}

template <class... Kinds> void ExecuteCommandsOf(Tick& tick) {
    for (int playerId = 0; playerId < std::ssize(tick.players); ++playerId) {
        const std::optional<Command> command = ReadCommand(tick.players[playerId].command);
        // The visit is compiled for all kinds that a Command can hold, so a new kind needs an
        // Execute overload even where this test leaves it out.
        if (command && (std::holds_alternative<Kinds>(*command) || ...))
            std::visit([&](const auto& known) { Execute(tick, known, playerId); }, *command);
    }
}

} // namespace

void TakeRunData(Tick& tick) { ExecuteCommandsOf<VidirIrorRuntimePlayer>(tick); }

void Update(Tick& tick) { ExecuteCommandsOf<VidirIrorDebugCommand, VidirIrorTriggerEndGameCommand>(tick); }

} // namespace VidirIror::VidirIrorCommandsSystem
