#pragma once

#include "games/pong/simulation/VidirIrorRuntimeConfig.h"

#include <variant>

namespace VidirIror {

// A player's first command, which brings the paddles.
struct VidirIrorRuntimePlayer {
    AssetRef paddlePrototype = standardAsset;
};

// Player 1 is the one with index 0.
struct VidirIrorDebugCommand {
    bool addPlayer1GamePoint = false;
    bool addPlayer2GamePoint = false;
    std::int32_t addPlayer1Score = 0;
};

// The sender has ended the match.
struct VidirIrorTriggerEndGameCommand {};

using Command = std::variant<VidirIrorRuntimePlayer, VidirIrorDebugCommand, VidirIrorTriggerEndGameCommand>;

std::string WriteCommand(const Command& command);
std::optional<Command> ReadCommand(std::string_view bytes); // none for bytes that are no command

} // namespace VidirIror
