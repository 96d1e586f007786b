/*
 * Asks the backend for the player's best score and session counts in one game and reduces the
 * answer to plain numbers.
 */
#include "gameframework/views/landing/GameStatistics.h"

#include "backend/DataOrNone.h"
#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"

Task<GameStatistics> FetchGameStatistics(GameId game) {
    const std::string gameId(GameIdMethods::StringValue(game));
    const auto data =
        co_await DataOrNone(ParseGraphQLManager::instance().GetUserBestScoreAndSessionsCount(gameId));
    // Gives the defaults: no best score and both counts 0.
    if (!data)
        co_return {};
    const auto best = data->best.nodes();
    // Without nodes there is no best score, which differs from a score of 0.
    co_return {.bestScore = best.empty() ? std::nullopt : best.front().score,
        .sessions = data->sessions.count,
        .sessionsWithVideo = data->visibleSessions.count};
}
