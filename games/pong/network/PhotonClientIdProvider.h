#pragma once

#include <string>

namespace VidirIror {

class RealtimeClient;

// Names a player's machine in a match, for logs.
namespace PhotonClientIdProvider {

enum class Type { NewGuid, PhotonNickname, PhotonUserId, PhotonNicknamePlusGuid };

std::string CreateClientId(Type type, const RealtimeClient& client);

} // namespace PhotonClientIdProvider

} // namespace VidirIror
