/*
 * Makes an id for a client from a fresh GUID, from what the room knows of the local player, or
 * from both.
 */
#include "games/pong/network/PhotonClientIdProvider.h"

#include "engine/core/Guid.h"
#include "games/pong/network/rooms/RealtimeClient.h"

namespace VidirIror {

std::string PhotonClientIdProvider::CreateClientId(Type type, const RealtimeClient& client) {
    const RoomPlayer& player = client.localPlayer();
    switch (type) {
    case Type::NewGuid:
        return MakeGuid();
    case Type::PhotonNickname:
        return player.nickname;
    case Type::PhotonUserId:
        return std::to_string(player.number);
    case Type::PhotonNicknamePlusGuid:
        return player.nickname + "_" + MakeGuid();
    }
    // Reached only by a value that is none of the enumerators, since each case returns.
    return "";
}

} // namespace VidirIror
