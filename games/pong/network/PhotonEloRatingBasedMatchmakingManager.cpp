/*
 * Searches for a rated opponent by asking for random rooms, one rating window after another.
 * ChooseSteps picks a list of differences by the lobby's room count, JoinRandomOrCreateRoomAsync
 * walks through that list, and Run turns the current difference into a filter and sends one
 * request. A request that was taken is answered through joinRoomResult, so the search waits for
 * the next value there before it widens. A room that is created carries the player's rounded
 * rating, which is what the filters of others compare.
 */
#include "games/pong/network/PhotonEloRatingBasedMatchmakingManager.h"

#include "engine/core/Rounding.h"
#include "foundation/Logger.h"
#include "games/pong/network/EloRatingSystem.h"

#include <fmt/format.h>

namespace VidirIror::PhotonEloRatingBasedMatchmakingManager {

using Steps = PhotonConnectionConfig::PhotonEloRatingBasedMatchmakingConfig;

static constexpr int retryLimit = 10;
static constexpr const char* logPrefix = "PhotonEloRatingBasedMatchmakingManager: ";

// The first entry that is meant for a lobby of this size, or else the last.
static Steps ChooseSteps(const PhotonConnectionConfig& config, int roomCount) {
    Steps steps;
    for (const Steps& entry : config.eloRatingBasedMatchmakingConfigs) {
        steps = entry;
        // A limit of 0 fits a lobby of any size, so entries after it are never reached. With
        // limits 10, 100 and 0, a lobby of 40 rooms passes the first entry and stops at the
        // second.
        if (entry.roomCountLimit == 0 || entry.roomCountLimit >= roomCount)
            break;
    }
    Logger::Log(fmt::format("{}Using matchmakingConfig roomCount={} roomCountLimit={} differences={}",
        logPrefix, roomCount, steps.roomCountLimit, fmt::join(steps.differences, ",")));
    return steps;
}

static std::string Window(float rating, float difference) {
    // The difference is one of winning probability and becomes a distance in rating points here. A
    // rating of 1200 with a gap of 70.4 gives BETWEEN 1130 AND 1270.
    const float gap = EloRatingSystem::ComputeRatingDifferenceForWinningProbabilityDifference(difference);
    return fmt::format("BETWEEN {} AND {}", RoundHalfToEven(rating - gap), RoundHalfToEven(rating + gap));
}

// The service tries the three windows in their order.
static std::string Filter(float rating, float difference) {
    // A difference of 0 means that the rating doesn't narrow the search.
    if (difference == 0)
        return "true";
    // The thirds are of the probability, not of the gap: 0.3 gives the windows for 0.1, 0.2 and
    // 0.3.
    return fmt::format("{0} {1};{0} {2};{0} {3}", PhotonCustomPropertyKey::eloRating,
        Window(rating, difference / 3), Window(rating, 2 * difference / 3), Window(rating, difference));
}

// Tells whether the request was taken, not whether a room was found.
static bool Run(const Matchmaking& matchmaking, float rating, float difference, bool shouldCreateRoom) {
    const PhotonConnectionConfig& config = matchmaking.connectionConfig.value();
    const std::string operation = shouldCreateRoom ? "OpJoinRandomOrCreateRoom" : "OpJoinRandomRoom";
    ++matchmaking.statistics.joinOrCreateRoomCallCount;
    const RoomRequest request {.lobby = config.lobbyName(),
        .maxPlayers = config.expectedNumberOfPlayers,
        .filter = Filter(rating, difference),
        .mayCreate = shouldCreateRoom,
        .properties = {{PhotonCustomPropertyKey::eloRating, RoundHalfToEven(rating)}}};
    if (!matchmaking.requestRoom(request)) {
        Logger::LogError(logPrefix + operation + " failed");
        return false;
    }
    Logger::Log(fmt::format("{}{} success, filter={}, lobby={}", logPrefix, operation,
        difference == 0 ? request.filter : Window(rating, difference), request.lobby));
    return true;
}

Task<bool> JoinRandomOrCreateRoomAsync(Matchmaking matchmaking, float rating, CancellationToken) {
    const Steps steps =
        ChooseSteps(matchmaking.connectionConfig.value(), matchmaking.statistics.lobbyRoomCount());
    int refusals = 0;
    for (std::size_t step = 0; step < steps.differences.size();) {
        // Refusals add up over the whole search. A refused request is repeated at the same step,
        // so without this limit the loop might never end.
        if (refusals >= retryLimit) {
            Logger::LogError(fmt::format("{}Reached the retry limit of {}", logPrefix, retryLimit));
            co_return false;
        }
        // Only the last step may create a room: of three differences, the first two can merely
        // join.
        if (Run(matchmaking, rating, steps.differences[step], step + 1 == steps.differences.size())) {
            const auto [hasJoined] = co_await matchmaking.joinRoomResult.Next();
            if (hasJoined)
                co_return true;
            ++step;
        } else {
            ++refusals;
        }
        co_await Delay(steps.delayBetweenExpansions);
    }
    co_return false;
}

} // namespace VidirIror::PhotonEloRatingBasedMatchmakingManager
