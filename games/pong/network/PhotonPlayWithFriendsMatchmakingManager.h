#pragma once

#include "games/pong/network/Matchmaking.h"

namespace VidirIror {

// Friends meet in the hidden room that their code names. Whoever comes first makes it.
namespace PhotonPlayWithFriendsMatchmakingManager {

// Makes a code unless the configuration has one, and leaves it there.
Task<bool> InviteAsync(Matchmaking matchmaking, CancellationToken cancellation);
Task<bool> JoinAsync(Matchmaking matchmaking, CancellationToken cancellation);

RoomRequest GenerateEnterRoomParams(const PhotonConnectionConfig& config, const std::string& roomName);

} // namespace PhotonPlayWithFriendsMatchmakingManager

} // namespace VidirIror
