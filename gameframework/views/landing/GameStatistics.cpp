#include "gameframework/views/landing/GameStatistics.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"
#include "engine/async/Stream.h"

Task<GameStatistics> FetchGameStatistics(GameId game) {
    const std::string gameId(GameIdMethods::StringValue(game));
    const auto answer =
        co_await First(ParseGraphQLManager::instance().GetUserBestScoreAndSessionsCount(gameId));
    if (!answer.data) {
        RunGuarded([&] { answer.ThrowIfErrors(); }); // which is logged
        co_return {};
    }
    const auto best = answer.data->best.nodes();
    co_return {.bestScore = best.empty() ? std::nullopt : best.front().score,
        .sessions = answer.data->sessions.count,
        .sessionsWithVideo = answer.data->visibleSessions.count};
}
