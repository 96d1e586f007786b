#include "gameframework/views/landing/GameStatistics.h"

#include "backend/DataOrNone.h"
#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"

Task<GameStatistics> FetchGameStatistics(GameId game) {
    const std::string gameId(GameIdMethods::StringValue(game));
    const auto data =
        co_await DataOrNone(ParseGraphQLManager::instance().GetUserBestScoreAndSessionsCount(gameId));
    if (!data)
        co_return {};
    const auto best = data->best.nodes();
    const std::optional<double> score = best.empty() ? std::nullopt : best.front().score;
    co_return {.bestScore = score > 0 ? score : std::nullopt, // a round that was stopped at once is no record
        .sessions = data->sessions.count,
        .sessionsWithVideo = data->visibleSessions.count};
}
