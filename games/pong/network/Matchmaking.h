#pragma once

#include "foundation/common/AsyncMessageBroker.h"
#include "games/pong/network/PhotonConnectionStatistics.h"

namespace VidirIror {

// What finding a room takes. Whoever hands it out ends the search before any of it goes.
struct Matchmaking {
    std::function<bool(const RoomRequest&)> requestRoom; // if it gives true, the outcome follows:
    AsyncMessageBroker<bool>& joinRoomResult;
    ReactiveProperty<PhotonConnectionConfig>& connectionConfig;
    PhotonConnectionStatistics& statistics;
};

} // namespace VidirIror
