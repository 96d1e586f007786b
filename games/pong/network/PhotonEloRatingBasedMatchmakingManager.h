#pragma once

#include "games/pong/network/Matchmaking.h"

namespace VidirIror {

// Finds a stranger of like strength: it looks in ever wider windows around the player's rating, and only in
// the end opens a room of its own.
namespace PhotonEloRatingBasedMatchmakingManager {

Task<bool> JoinRandomOrCreateRoomAsync(Matchmaking matchmaking, float rating, CancellationToken cancellation);

} // namespace PhotonEloRatingBasedMatchmakingManager

} // namespace VidirIror
