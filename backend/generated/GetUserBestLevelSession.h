#pragma once

#include "backend/generated/GameSessionConnection.h"
#include "backend/generated/GameSessionTileInfo.h"
#include "backend/graphql/Document.h"

#include <optional>
#include <string>
#include <vector>

struct GetUserBestLevelSession_Best_Edges_Node_GameSession : IGameSessionTileInfo {
    bool operator==(const GetUserBestLevelSession_Best_Edges_Node_GameSession&) const = default;
};

struct GetUserBestLevelSessionResult {
    GameSessionConnection<GetUserBestLevelSession_Best_Edges_Node_GameSession> best;

    bool operator==(const GetUserBestLevelSessionResult&) const = default;
};

// A user's best session in one level of a game, among those that ended for one of the causes.
struct GetUserBestLevelSessionQuery {
    using Result = GetUserBestLevelSessionResult;
    static const Document document;

    std::string userId;
    std::string gameId;
    std::string levelPath;
    std::optional<std::vector<std::string>> endCauses;
};
