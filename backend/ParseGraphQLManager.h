#pragma once

#include "backend/CurrentUserStorage.h"
#include "backend/GraphQLCodeGen.h"
#include "backend/ParseCurrentUser.h"
#include "backend/graphql/GQLClient.h"
#include "engine/async/ReactiveProperty.h"
#include "engine/async/Stream.h"
#include "engine/core/DateTime.h"
#include "engine/storage/Json.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/settings/JumpGameRecords.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// The results of the operations; each has a header in backend/generated.
struct AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_GameSession;
struct AdminGetGameSessionBySessionIds_GameSessions_Edges_Node_GameSession;
struct CreateGameSessionResult;
struct DeleteGameSessionVideoResult;
struct GetBestGameSessionsResult;
struct GetEngagedUsersResult;
struct GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData;
struct GetGameSessionByLocalIdResult;
struct GetLeastEngagedUsersResult;
struct GetRandomGameSessionsResult;
struct GetRecentJumpRopeSessionsResult;
struct GetUserBestAndRecentSessionsResult;
struct GetUserBestLevelSessionResult;
struct GetUserBestScoreAndSessionsCountResult;
struct GetUserGameSessionsByGameIdsResult;
struct LogOutResult;
struct SaveJumpRopeUserInfoResult;
struct SaveSurveyResult;
struct UpdateUserResult;

template <class Node> struct GameSessionEdge;

// All that the application asks of its backend, and the user it is there. A new installation gets an
// anonymous account with the first operation that needs one; those that come meanwhile wait for it.
//
// Most operations are streams that send their request once for every subscription. To save without
// waiting, subscribe; to wait for the answer:
//
//     const auto result = co_await First(backend.GetUserBestScoreAndSessionsCount(gameId));
//     result.ThrowIfErrors();
//     ShowScore(result.data->best.nodes());
//
// Games are named by GameIdMethods::StringValue where a text stands for them. For the main thread, except
// UploadFile.
class ParseGraphQLManager {
public:
    template <class Result> using Results = Stream<OperationResult<Result>>;

    static ParseGraphQLManager& instance();

    // Without an endpoint that of the configuration. Does nothing the second time.
    static void Initialize(std::optional<std::string> optionalEndpoint = {});

    // Goes over to another backend. The user stays the same.
    static void Reinitalize(std::optional<std::string> optionalEndpoint = {});

    explicit ParseGraphQLManager(std::string endpoint);

    // --- The user

    const ReactiveProperty<std::shared_ptr<ParseCurrentUser>>& currentUser() const { return currentUser_; }

    // Makes an account unless somebody is logged in. All who ask meanwhile wait for the same one.
    Task<std::shared_ptr<ParseCurrentUser>> GetCurrentLoginAnonymously();

    Task<std::shared_ptr<ParseCurrentUser>> LogInAnonymously(); // the same without waiting for others

    // None if nobody was logged in.
    Task<std::shared_ptr<const LogOutResult>> LogOut();

    using UpdateDelegate = std::function<std::optional<ParseCurrentUser>(ParseCurrentUser)>;

    // Gives the user that `updateDelegate` makes of the present one to the backend, and keeps it here: before
    // that, or only if the backend took it. False if nothing was changed.
    Task<bool> UpdateCurrentUser(UpdateDelegate updateDelegate, bool shouldSaveToRemoteFirst);

    Task<std::shared_ptr<const UpdateUserResult>> SaveCurrentUserDataToRemote();

    // Acts for another user from now on, as far as the rights of this one reach.
    Task<void> Impersonate(std::string userId);

    // --- What was played

    Results<CreateGameSessionResult> CreateSession(std::string localId, std::string gameId, DateTime startAt,
        DateTime endAt, bool hasVideo, float score);
    Results<CreateGameSessionResult> CreateBattleSession(std::string localId, std::string gameId,
        DateTime startAt, DateTime endAt, bool hasVideo, float leftPlayerScore, float rightPlayerScore);
    Results<CreateGameSessionResult> CreateZedudeJumpSession(std::string localId, std::string gameId,
        DateTime startAt, DateTime endAt, bool hasVideo, float score, std::string levelPath,
        BunnyHop::BunnyHopEndCause endCause, float duration, float stars, std::int32_t fruits);
    Results<CreateGameSessionResult> CreateJumpRopeSession(std::string localId, std::string gameId,
        DateTime startAt, DateTime endAt, std::string characterId0, std::optional<std::string> characterId1,
        std::int32_t jumpCount, float calories);
    Results<SaveJumpRopeUserInfoResult> SaveJumpRopeUserInfo(
        std::int32_t totalJumpCount, float totalJumpTime);
    Results<SaveSurveyResult> CreateSurvey(
        std::string surveyId, Json answers, std::optional<std::string> gameId);
    Results<DeleteGameSessionVideoResult> DeleteGameSessionVideo(std::string sessionObjectId);

    // --- Scores and histories

    Results<GetUserBestScoreAndSessionsCountResult> GetUserBestScoreAndSessionsCount(std::string gameId);
    Results<GetUserBestAndRecentSessionsResult> GetUserBestScoreAndSessionsCount(
        std::string userId, std::string gameId);
    Results<GetUserBestAndRecentSessionsResult> GetUserBestAndRecentSessions(std::string gameId);
    Results<GetBestGameSessionsResult> GetBestGameSessions(
        std::string gameId, DateTime since, DateTime until, std::int32_t limit);
    Results<GetUserGameSessionsByGameIdsResult> GetUserGameSessionsByGameIds(
        std::string userId, std::vector<std::string> gameIds, std::int32_t limit);
    Results<GetGameSessionByLocalIdResult> GetGameSessionByLocalId(std::string localId);
    Results<GetRecentJumpRopeSessionsResult> GetRecentJumpRopeSessions(DateTime since);

    // Fails only for want of a user: what else went wrong is in the result.
    Task<OperationResult<struct GetUserBestLevelSessionResult>> GetUserBestLevelSessionResult(
        std::string gameId, std::string levelPath, std::vector<BunnyHop::BunnyHopEndCause> endCauses);

    // --- For the staff. Times are Unix seconds.

    struct UserRecordingStats {
        std::string userId;
        std::optional<std::string> gameId;
        DateTime userCreatedAt;
        std::int32_t numberOfRecordings = 0;
        std::int32_t numberOfRecordedDays = 0;
    };

    struct GetUserRecordingStatsResponse {
        std::vector<UserRecordingStats> result;
    };

    Task<std::shared_ptr<const GetEngagedUsersResult>> GetEngagedUsers(
        std::optional<GameId> gameId, std::int64_t since, std::int64_t until, std::int32_t limit);
    Task<std::shared_ptr<const GetLeastEngagedUsersResult>> GetLeastEngagedUsers(
        std::optional<GameId> gameId, std::int64_t since, std::int64_t until, std::int32_t limit);
    Task<std::shared_ptr<const GetRandomGameSessionsResult>> GetRandomGameSessions(
        GameId gameId, std::int64_t since, std::int64_t until, std::int32_t limit);
    Task<GetUserRecordingStatsResponse> GetUserRecordingStats(std::vector<std::string> userIds,
        std::vector<GameId> gameIds, std::int64_t since, std::int64_t until, bool includeGlobalGameStats);

    using SessionEdgesBySessionIds =
        std::vector<GameSessionEdge<AdminGetGameSessionBySessionIds_GameSessions_Edges_Node_GameSession>>;
    using SessionEdgesByLocalIds =
        std::vector<GameSessionEdge<AdminGetGameSessionByLocalIds_GameSessions_Edges_Node_GameSession>>;
    using FailedToSetupRecordings =
        std::vector<GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData>;

    Task<SessionEdgesBySessionIds> AdminGetSessionsBySessionIds(std::vector<std::string> sessionIds);
    Task<SessionEdgesByLocalIds> AdminGetSessionsByLocalIds(std::vector<std::string> localIds);
    Task<FailedToSetupRecordings> GetFailedToSetupRecordings(
        std::optional<GameId> gameId, std::int64_t since, std::int64_t until, std::int32_t limit);

    // --- Files

    // For a download from this address: who asks, if it is the backend's.
    std::vector<HttpHeader> HeadersFor(const std::string& address) const;

    // Under the file's own name if no other is given. Logs in if nobody is. May be called from any thread.
    Task<GraphQLCodeGen::CreateFileGQL::Response> UploadFile(std::filesystem::path path,
        std::optional<std::string> remoteFilename = {}, CancellationToken token = {});

    struct GetSessionVideoUrlResponse {
        std::optional<std::string> downloadUrl = "";
    };

    struct GetUserRandomSessionsDataRow {
        std::string userId;
        std::string sessionId;
        std::string localId;
        std::string downloadUrl;
    };

    struct GetUserRandomSessionsResponse {
        std::vector<GetUserRandomSessionsDataRow> result;
    };

    Task<GetSessionVideoUrlResponse> GetSessionVideoUrl(std::string localId);
    Task<GetUserRandomSessionsResponse> GetUserRandomSessions(std::string userId,
        std::optional<GameId> gameId, std::int64_t since, std::int64_t until, std::int32_t limit);

    operator const CancellationToken&() const { return lifetime_; }

private:
    using User = std::shared_ptr<ParseCurrentUser>;

    void KeepCurrentUser();
    bool IsInUse() const;

    // The stream of an operation that needs the id of the logged-in user.
    template <class Operation>
    Results<typename Operation::Result> AfterLogin(
        std::function<Operation(const std::string&)> makeOperation);
    template <class Operation>
    Task<OperationResult<typename Operation::Result>> SendAfterLogin(
        Task<User> login, std::function<Operation(const std::string&)> makeOperation);

    // Sends the operation, and once more if that promises an answer.
    template <class Operation>
    Task<OperationResult<typename Operation::Result>> Send(std::function<Operation()> makeOperation);
    template <class Operation> Results<typename Operation::Result> Watch(Operation operation);
    Task<bool> PrepareToRepeat(ClientError error, std::string usedToken);
    std::string SessionToken() const; // empty without one that the backend takes

    // Only the data. Throws if there are errors.
    template <class Operation>
    Task<std::shared_ptr<const typename Operation::Result>> Fetch(Operation operation);

    Task<std::shared_ptr<const UpdateUserResult>> SaveToRemote(ParseCurrentUser user);

    HttpRequest PrepareRequest() const;
    Task<Json> SendMutationAsync(std::function<HttpRequest()> makeRequest, CancellationToken token);
    Task<Json> CallCloudCode(Document document, Json parameters);

    const std::string endpoint_;
    GQLClient gqlClient_;
    ReactiveProperty<User> currentUser_;
    std::optional<Task<User>> login_;
    std::optional<std::string> refusedToken_;
    CurrentUserStorage storage_;
    Lifetime timeInUse_; // ends when another facade takes over
    Lifetime lifetime_;
};
