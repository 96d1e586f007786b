/*
 * Brings friends together in a room whose name comes from an invitation code. InviteAsync takes or
 * generates the code, JoinAsync checks the one it was given against the region, and both then go
 * through EnterRoom, which sends the request and waits for its answer in joinRoomResult.
 */
#include "games/pong/network/PhotonPlayWithFriendsMatchmakingManager.h"

#include "foundation/Logger.h"

#include <fmt/format.h>

namespace VidirIror::PhotonPlayWithFriendsMatchmakingManager {

using Code = PhotonConnectionInvitationCode;

static constexpr int mostInvitations = 10;
static const std::string logPrefix = "PhotonPlayWithFriendsMatchmakingManager: ";
static const std::string joinFailure = "Join or create room failed";

static Task<bool> EnterRoom(Matchmaking matchmaking, Code code, std::string refusal, CancellationToken) {
    const RoomRequest request = GenerateEnterRoomParams(matchmaking.connectionConfig.value(), code.roomName);
    ++matchmaking.statistics.joinOrCreateRoomCallCount;
    if (!matchmaking.requestRoom(request)) {
        Logger::Log(fmt::format("{}{} (invitationCode={})", logPrefix, refusal, code.ToString()));
        co_return false;
    }
    const auto [hasJoined] = co_await matchmaking.joinRoomResult.Next();
    if (hasJoined)
        Logger::Log(fmt::format("{}Join or create room success (invitationCode={}, lobby={})", logPrefix,
            code.ToString(), request.lobby));
    else
        Logger::Log(fmt::format("{}{} (invitationCode={})", logPrefix, joinFailure, code.ToString()));
    co_return hasJoined;
}

Task<bool> InviteAsync(Matchmaking matchmaking, CancellationToken cancellation) {
    // Without a configured code, each try generates another one. A configured code is used again
    // unchanged.
    for (int attempt = 0; attempt < mostInvitations; ++attempt) {
        std::optional<Code> code = matchmaking.connectionConfig.value().invitationCodeForInvite;
        if (!code)
            code = Code::Generate(
                matchmaking.statistics.photonCloudRegion, matchmaking.statistics.lobbyRoomCount());
        // No code means no room to ask for, so this ends the invitation without using up the other
        // tries.
        if (!code) {
            Logger::LogError(logPrefix + "Unable to generate invitation code");
            co_return false;
        }
        if (co_await EnterRoom(matchmaking, *code, "OpJoinOrCreateRoom failed", cancellation)) {
            // The configuration is read again after the wait, so that changes made meanwhile are
            // kept. The code is stored only once the room was entered, and a failed try leaves no
            // trace.
            PhotonConnectionConfig config = matchmaking.connectionConfig.value();
            config.invitationCodeForInvite = code;
            matchmaking.connectionConfig.Set(config);
            co_return true;
        }
    }
    co_return false;
}

Task<bool> JoinAsync(Matchmaking matchmaking, CancellationToken cancellation) {
    const std::optional<Code> code = matchmaking.connectionConfig.value().invitationCodeForJoin;
    if (!code) {
        Logger::LogError(logPrefix + "Invitation code invalid");
        co_return false;
    }
    // Both friends must be in the region that the code names. As the request may create a room,
    // going on elsewhere would open an empty one of the same name, where nobody comes.
    if (const std::string& region = matchmaking.statistics.photonCloudRegion; region != code->cloudRegion) {
        Logger::LogError(fmt::format(
            "{}Cloud region not matched (expected={}, actual={}", logPrefix, code->cloudRegion, region));
        co_return false;
    }
    co_return co_await EnterRoom(matchmaking, *code, joinFailure, cancellation);
}

// No filter is set, because RealtimeClient::RequestRoom sends the name in its place when there is
// one.
RoomRequest GenerateEnterRoomParams(const PhotonConnectionConfig& config, const std::string& roomName) {
    return {.lobby = config.lobbyName(),
        .maxPlayers = config.expectedNumberOfPlayers,
        .name = roomName,
        .mayCreate = true};
}

} // namespace VidirIror::PhotonPlayWithFriendsMatchmakingManager
