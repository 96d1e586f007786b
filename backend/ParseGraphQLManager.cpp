/*
 * Sends the game's operations to the backend for the current user, and logs in anonymously where a
 * user is needed and there is none. Typed operations go through AfterLogin, Watch or Fetch to
 * Send, which may repeat them once after a refused token or, with our own backend, a broken
 * connection; uploads and cloud functions do the same in SendMutationAsync. They share
 * currentUser_, login_ and refusedToken_, so that one login serves everybody who waits.
 * Reinitalize puts a new object in use, and from then on the older ones no longer store their
 * user.
 */
#include "backend/ParseGraphQLManager.h"

#include "backend/GraphQLCreateFileRequest.h"
#include "backend/generated/AdminGetGameSessionByLocalIds.h"
#include "backend/generated/AdminGetGameSessionBySessionIds.h"
#include "backend/generated/CreateGameSession.h"
#include "backend/generated/DeleteGameSessionVideo.h"
#include "backend/generated/GetBestGameSessions.h"
#include "backend/generated/GetEngagedUsers.h"
#include "backend/generated/GetFailedToSetupRecordings.h"
#include "backend/generated/GetGameSessionByLocalId.h"
#include "backend/generated/GetLeastEngagedUsers.h"
#include "backend/generated/GetRandomGameSessions.h"
#include "backend/generated/GetRecentJumpRopeSessions.h"
#include "backend/generated/GetUserBestAndRecentSessions.h"
#include "backend/generated/GetUserBestLevelSession.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"
#include "backend/generated/GetUserGameSessionsByGameIds.h"
#include "backend/generated/GetUserRecordingStats.h"
#include "backend/generated/LogInAnonymously.h"
#include "backend/generated/LogOut.h"
#include "backend/generated/SaveJumpRopeUserInfo.h"
#include "backend/generated/SaveSurvey.h"
#include "backend/generated/UpdateUser.h"
#include "backend/graphql/Errors.h"
#include "backend/graphql/TransportResponse.h"
#include "engine/core/Guid.h"
#include "engine/core/World.h"
#include "engine/net/HttpAddress.h"
#include "engine/storage/InputFile.h"
#include "engine/storage/JsonRecord.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/configuration/GlobalConfig.h"

using BunnyHop::BunnyHopEndCause;

// Those of a World. The newest is in use; the others finish what they have begun.
struct Facades {
    // Nothing here removes one, since running tasks still hold its `this`. The pointers keep the
    // objects in place when the vector grows.
    std::vector<std::unique_ptr<ParseGraphQLManager>> all;
};

static auto& AllFacades() { return World::Current().services.Get<Facades>().all; }

// Raised by every operation that needs a user when the login has failed.
class CurrentUserNotExistException : public std::runtime_error {
public:
    CurrentUserNotExistException() : runtime_error("Current user not exist") {}
};

// --- Which backend

ParseGraphQLManager& ParseGraphQLManager::instance() {
    // Without this, back() could meet an empty list.
    Initialize();
    return *AllFacades().back();
}

// The endpoint counts only if there is no facade yet. Otherwise it is ignored, and Reinitalize is
// needed to change it.
void ParseGraphQLManager::Initialize(std::optional<std::string> optionalEndpoint) {
    if (AllFacades().empty())
        Reinitalize(std::move(optionalEndpoint));
}

void ParseGraphQLManager::Reinitalize(std::optional<std::string> optionalEndpoint) {
    // The configured endpoint is read now and copied, so a later change of the settings has no
    // effect on this facade.
    std::string endpoint =
        optionalEndpoint ? *std::move(optionalEndpoint) : GlobalConfig::instance().parseGraphQLEndpoint;
    if (!AllFacades().empty())
        AllFacades().back()->timeInUse_.End(); // late answers must not change what others share
    AllFacades().push_back(std::make_unique<ParseGraphQLManager>(std::move(endpoint)));
    // The subscription of the one before has ended by now, so only the new one writes the shared
    // user id and the storage.
    AllFacades().back()->KeepCurrentUser();
    Logger::Log("Initialized ParseGraphQLManager");
}

// False from the next Reinitalize on. LogInAnonymously asks this after its wait, before it touches
// what others share.
bool ParseGraphQLManager::IsInUse() const {
    const CancellationToken& timeInUse = timeInUse_;
    return !timeInUse.HasEnded();
}

// Compares the endpoint with the known settings, not the current ones, because an older facade may
// still use an endpoint that is no longer configured. One that is in neither of them doesn't count
// as our own.
static bool IsOwn(const std::string& endpoint) {
    for (const GlobalConfig* known : {&GlobalConfig::production(), &GlobalConfig::staging()})
        if (known->parseGraphQLEndpoint == endpoint)
            return known->isOwn;
    return false;
}

// The function given to gqlClient_ holds `this`, so the object must not move.
ParseGraphQLManager::ParseGraphQLManager(std::string endpoint)
    : endpoint_(std::move(endpoint)),
      gqlClient_([this](std::string body) {
          // Prepared when there is a body to send, not once for the client, so that it carries the
          // token valid at that moment.
          HttpRequest request = PrepareRequest();
          request.headers.push_back({"Content-Type", "application/json"});
          request.body = HttpContent(std::move(body));
          return request;
      }),
      storage_(GlobalConfig::instance().name) {}

HttpRequest ParseGraphQLManager::PrepareRequest() const {
    const GlobalConfig& settings = GlobalConfig::instance();
    HttpRequest request {.address = endpoint_, .timeLimit = settings.secondsToAnswer};
    // Our own backend takes requests before it is ready, and may need long to start. Zero lifts
    // both limits, so such a request waits for it.
    if (IsOwn(endpoint_)) {
        request.timeLimit = 0;
        request.standstillLimit = 0;
    }
    request.headers = HeadersFor(endpoint_);
    return request;
}

std::vector<HttpHeader> ParseGraphQLManager::HeadersFor(const std::string& address) const {
    // Whoever has the token is this user, so it goes to no other origin. The path may differ:
    // /parse/logout beside /graphql gets the headers too.
    if (OriginOf(address) != OriginOf(endpoint_))
        return {};
    std::vector<HttpHeader> headers {{"X-Parse-Application-Id", GlobalConfig::instance().parseApplicationId}};
    // There is no empty header: a login is sent without this one.
    if (const std::string token = SessionToken(); !token.empty())
        headers.push_back({"X-Parse-Session-Token", token});
    return headers;
}

// A refused token counts as none, though its user stays in currentUser_ with the id and all other
// fields until the new login replaces the token.
std::string ParseGraphQLManager::SessionToken() const {
    const User& user = currentUser_.value();
    return user && user->sessionToken != refusedToken_ ? user->sessionToken : "";
}

// --- The user

void ParseGraphQLManager::KeepCurrentUser() {
    currentUser_.Set(storage_.Load());
    // Ends with timeInUse_. A replaced facade that finishes a login would otherwise write its user
    // over that of its successor.
    currentUser_.Subscribe(timeInUse_, [this](const User& user) {
        // An empty id stands for nobody.
        CurrentUserId() = user ? user->userId : "";
        storage_.Save(user);
    });
}

// For operations that have no meaning without data: `name` is what the error says is missing.
template <class Data>
static std::shared_ptr<const Data> Needed(std::shared_ptr<const Data> data, const char* name) {
    // Null is what Fetch returns for an answer with neither data nor errors. Errors have been
    // thrown there already.
    if (!data)
        throw MissingValueError(name);
    return data;
}

// Everybody who asks while a login runs gets the same task, so that two operations at the start
// don't make two accounts. A finished task is not used again: a new one returns at once if the
// user is still valid, and tries again if the last one failed.
Task<ParseGraphQLManager::User> ParseGraphQLManager::GetCurrentLoginAnonymously() {
    if (!login_ || !login_->IsRunning())
        login_ = LogInAnonymously();
    return *login_;
}

Task<ParseGraphQLManager::User> ParseGraphQLManager::LogInAnonymously() {
    // A user with a refused token has to log in again, although currentUser_ is set.
    if (currentUser_.value() && currentUser_.value()->sessionToken != refusedToken_) {
        Logger::Log("Already logged in.");
        co_return currentUser_.value();
    }
    Logger::Log("Logging in anonymously ...");
    // The stored id leads back to the same account, a new one to a new account.
    const std::string anonymousId = storage_.FindAnonymousId().value_or(MakeGuid());
    // Goes out without a token. PrepareToRepeat therefore never asks for a login on its behalf,
    // which would be this very task waiting for itself.
    const auto result =
        co_await Fetch(LogInAnonymouslyMutation {.authData = {{"anonymous", {{"id", anonymousId}}}}});
    if (!result || !result->logInWith)
        throw MissingValueError("viewer");
    // Stored only after the backend has accepted it, and not by a facade that was replaced during
    // the wait.
    if (IsInUse())
        storage_.SaveAnonymousId(anonymousId);
    const auto& viewer = result->logInWith->viewer;
    // Begins with the present user, so that a renewed login keeps the rating, the screen name and
    // the other fields. Only token, id and username come from the answer.
    ParseCurrentUser user = currentUser_.value() ? *currentUser_.value() : ParseCurrentUser();
    // Has to be found out before the id is overwritten. At a first login the old id is empty, so
    // the account counts as new; after a refused token the id is usually the same, and it doesn't.
    const bool isNewAccount = user.userId != viewer.user.objectId;
    user.sessionToken = viewer.sessionToken;
    user.userId = viewer.user.objectId;
    user.username = viewer.user.username;
    // Through the subscription of KeepCurrentUser this also stores the user, as long as this
    // facade is in use.
    currentUser_.Set(std::make_shared<ParseCurrentUser>(user));
    if (IsInUse() && isNewAccount)
        AnalyticsManager::shared().CreateAccount(viewer.user.objectId);
    co_return currentUser_.value();
}

Task<std::shared_ptr<const LogOutResult>> ParseGraphQLManager::LogOut() {
    if (!currentUser_.value()) {
        Logger::Log("Not logged in.");
        co_return nullptr;
    }
    Logger::Log("Logging out ...");
    // Sent while the token is still there. If it fails, this throws, and the user remains logged
    // in here.
    const auto result = Needed(co_await Fetch(LogOutMutation()), "output");
    // Without the stored id the next login makes a new one, and with it another account.
    storage_.ForgetAnonymousId();
    currentUser_.Set(nullptr);
    co_return result;
}

// Sends the user it is given, not the current one, because UpdateCurrentUser may save a change
// before it takes it over.
Task<std::shared_ptr<const UpdateUserResult>> ParseGraphQLManager::SaveToRemote(ParseCurrentUser user) {
    const auto data =
        co_await Fetch(UpdateUserMutation {.id = user.userId, .input = user.ToUpdateUserFieldsInput()});
    co_return Needed(data, "data");
}

Task<std::shared_ptr<const UpdateUserResult>> ParseGraphQLManager::SaveCurrentUserDataToRemote() {
    if (!currentUser_.value())
        co_return nullptr;
    const ParseCurrentUser user = *currentUser_.value(); // may be another one, or none, when the answer comes
    const auto result = co_await SaveToRemote(user);
    Logger::Log("Saved current user " + user.userId + " to remote");
    co_return result;
}

Task<bool> ParseGraphQLManager::UpdateCurrentUser(
    UpdateDelegate updateDelegate, bool shouldSaveToRemoteFirst) {
    if (!currentUser_.value())
        co_return false;
    // The delegate gets the present user and returns the changed one, or nothing if there is
    // nothing to change. In that case nothing is sent and the result is false.
    const std::optional<ParseCurrentUser> changed = updateDelegate(*currentUser_.value());
    if (!changed)
        co_return false;
    // Here the change is valid at once. It stays even if sending it fails, though the caller then
    // gets the exception.
    if (!shouldSaveToRemoteFirst) {
        currentUser_.Set(std::make_shared<ParseCurrentUser>(*changed));
        co_await SaveCurrentUserDataToRemote();
        co_return true;
    }
    // In this order a failure throws before anything has changed on this side.
    co_await SaveToRemote(*changed);
    Logger::Log("Saved user " + changed->userId + " to remote");
    // Someone else may have logged in during the wait, or nobody may be left. The change has
    // reached the backend by then, but it must not replace another account here.
    if (!currentUser_.value() || currentUser_.value()->userId != changed->userId) {
        Log(LogLevel::Error, "Current user changed while saving to remote");
        co_return false;
    }
    currentUser_.Set(std::make_shared<ParseCurrentUser>(*changed));
    co_return true;
}

Task<void> ParseGraphQLManager::Impersonate(std::string userId) {
    const User user = co_await GetCurrentLoginAnonymously();
    // The token stays the same, so the backend still sees the real sender. Only the user id that
    // later operations carry is another one.
    user->userId = CurrentUserId() = userId; // in place: nobody is told, and nothing stored
}

// --- How operations are sent

static bool RefusesToken(const ClientError& error) {
    constexpr int invalidSessionToken = 209;
    const Json answer = AnswerOf(error);
    // An error without a code, such as a broken connection, says nothing about the token.
    const Json* code = FindMember(answer, "code");
    return code && *code == invalidSessionToken;
}

// An exception_ptr shows its content only when it is thrown again. Any other exception, or none,
// means that the connection did not break off.
static bool IsBrokenOff(const ClientError& error) {
    try {
        if (error.exception)
            std::rethrow_exception(error.exception);
    } catch (const HttpFailure& failure) {
        return failure.reason == HttpFailureReason::BrokenOff;
    } catch (const std::exception&) {
    }
    return false;
}

// A refused token is replaced by a new login. Our own backend starts again when it has ended.
Task<bool> ParseGraphQLManager::PrepareToRepeat(ClientError error, std::string usedToken) {
    // Without a token a new login could not help, and the login itself comes here without one.
    // Then only a broken connection to our own backend is worth a second attempt.
    if (usedToken.empty() || !RefusesToken(error))
        co_return IsOwn(endpoint_) && IsBrokenOff(error);
    // Two requests may be refused with the same token. The first marks it and starts the login.
    // For the second, SessionToken is already empty or new, so it marks nothing and joins that
    // login, or finds it done.
    if (usedToken == SessionToken()) // else another request has found it out before
        refusedToken_ = usedToken;
    // Outcome gives the status of a failed login instead of throwing, so the caller can report the
    // error that began it all.
    const TaskStatus login = co_await Outcome(GetCurrentLoginAnonymously());
    co_return login == TaskStatus::Succeeded;
}

// Sends an operation, and once more if PrepareToRepeat says so; the second answer counts, whatever
// it is. The operation is made anew for each attempt, since a login in between may have changed
// the user id in it.
template <class Operation>
Task<OperationResult<typename Operation::Result>> ParseGraphQLManager::Send(
    std::function<Operation()> makeOperation) {
    // Kept from before the wait: when the answer comes, the current token may already be another
    // one, and only the one that was sent can have been refused.
    const std::string token = SessionToken();
    const auto result = co_await gqlClient_.ExecuteAsync(makeOperation());
    if (result.errors.empty() || !co_await PrepareToRepeat(result.errors.front(), token))
        co_return result;
    co_return co_await gqlClient_.ExecuteAsync(makeOperation());
}

// For operations that need no user id. There is no login first: they go out with the token there
// is, or without one.
template <class Operation>
ParseGraphQLManager::Results<typename Operation::Result> ParseGraphQLManager::Watch(Operation operation) {
    const std::function<Operation()> makeOperation = [operation] { return operation; };
    return Results<typename Operation::Result>::FromTask(
        [this, makeOperation] { return Send(makeOperation); });
}

// Gives the data alone and throws the errors. Callers have to deal with null, either as an error,
// with Needed, or as an empty list.
template <class Operation>
Task<std::shared_ptr<const typename Operation::Result>> ParseGraphQLManager::Fetch(Operation operation) {
    try {
        const auto result = co_await Send<Operation>([operation] { return operation; });
        result.ThrowIfErrors();
        co_return result.data;
    } catch (const MissingValueError&) {
        co_return nullptr; // the answer had neither data nor errors
    }
}

template <class Operation>
Task<OperationResult<typename Operation::Result>> ParseGraphQLManager::SendAfterLogin(
    Task<User> login, std::function<Operation(const std::string&)> makeOperation) {
    // Whatever ended the login, a failure or a cancellation, the caller gets the same exception.
    const TaskStatus status = co_await Outcome(login);
    if (status != TaskStatus::Succeeded)
        throw CurrentUserNotExistException();
    // A new login may bring a new id.
    co_return co_await Send<Operation>([this, makeOperation, loggedIn = login.result()] {
        // Null if the user has logged out since; then the id from the awaited login is used.
        const User& present = currentUser_.value();
        return makeOperation(present ? present->userId : loggedIn->userId);
    });
}

// The login begins with this call, as the capture is evaluated here, and not when the stream asks
// for its task. `makeOperation` gets the user id only after that login, and again if the operation
// is repeated.
template <class Operation>
ParseGraphQLManager::Results<typename Operation::Result> ParseGraphQLManager::AfterLogin(
    std::function<Operation(const std::string&)> makeOperation) {
    return Results<typename Operation::Result>::FromTask(
        [this, login = GetCurrentLoginAnonymously(), makeOperation] {
            return SendAfterLogin<Operation>(login, makeOperation);
        });
}

// --- What was played

static CreateGameSessionFieldsInput MakeSession(const std::string& userId, const std::string& localId,
    const std::string& gameId, const DateTime& startAt, const DateTime& endAt) {
    CreateGameSessionFieldsInput session;
    // Links to a user that exists, unlike createAndLink in CreateJumpRopeSession, which makes a
    // new record.
    session.createdBy = UserPointerInput {.link = userId};
    session.gameId = gameId;
    session.localId = localId;
    session.startAt = startAt;
    session.endAt = endAt;
    return session;
}

auto ParseGraphQLManager::CreateSession(std::string localId, std::string gameId, DateTime startAt,
    DateTime endAt, bool hasVideo, float score) -> Results<CreateGameSessionResult> {
    // Captures by value, since the operation is made after the login, when the arguments of this
    // call are gone.
    return AfterLogin<CreateGameSessionMutation>([=](const std::string& userId) {
        CreateGameSessionFieldsInput session = MakeSession(userId, localId, gameId, startAt, endAt);
        session.hasVideo = hasVideo;
        session.score = score;
        return CreateGameSessionMutation {session};
    });
}

auto ParseGraphQLManager::CreateBattleSession(std::string localId, std::string gameId, DateTime startAt,
    DateTime endAt, bool hasVideo, float leftPlayerScore, float rightPlayerScore)
    -> Results<CreateGameSessionResult> {
    return AfterLogin<CreateGameSessionMutation>([=](const std::string& userId) {
        CreateGameSessionFieldsInput session = MakeSession(userId, localId, gameId, startAt, endAt);
        session.hasVideo = hasVideo;
        // A battle has a score for each side, and the common score stays unset.
        session.battleLeftScore = leftPlayerScore;
        session.battleRightScore = rightPlayerScore;
        return CreateGameSessionMutation {session};
    });
}

auto ParseGraphQLManager::CreateZedudeJumpSession(std::string localId, std::string gameId, DateTime startAt,
    DateTime endAt, bool hasVideo, float score, std::string levelPath, BunnyHopEndCause bunnyHopEndCause,
    float duration, float stars, std::int32_t fruits) -> Results<CreateGameSessionResult> {
    return AfterLogin<CreateGameSessionMutation>([=](const std::string& userId) {
        CreateGameSessionFieldsInput session = MakeSession(userId, localId, gameId, startAt, endAt);
        session.hasVideo = hasVideo;
        session.score = score;
        session.levelPath = levelPath;
        session.fruits = fruits;
        session.stars = stars;
        session.duration = duration;
        // Sent as text. GetUserBestLevelSessionResult looks for causes with the text from the same
        // function, so the two must stay alike.
        session.endCause = std::string(StringValue(bunnyHopEndCause));
        return CreateGameSessionMutation {session};
    });
}

auto ParseGraphQLManager::CreateJumpRopeSession(std::string localId, std::string gameId, DateTime startAt,
    DateTime endAt, std::string characterId0, std::optional<std::string> characterId1, std::int32_t jumpCount,
    float calories) -> Results<CreateGameSessionResult> {
    return AfterLogin<CreateGameSessionMutation>([=](const std::string& userId) {
        CreateGameSessionFieldsInput session = MakeSession(userId, localId, gameId, startAt, endAt);
        // The jumps are the score as well: 12 jumps give a score of 12 here and a jumpCount of 12
        // in the linked record. hasVideo stays unset.
        session.score = jumpCount;
        session.jumpRopeInfo = JumpRopeGameInfoPointerInput {
            .createAndLink = CreateJumpRopeGameInfoFieldsInput {.jumpCount = jumpCount,
                .calorie = calories,
                .characterId0 = characterId0,
                .characterId1 = characterId1}};
        return CreateGameSessionMutation {session};
    });
}

auto ParseGraphQLManager::SaveJumpRopeUserInfo(std::int32_t totalJumpCount, float totalJumpTime)
    -> Results<SaveJumpRopeUserInfoResult> {
    return AfterLogin<SaveJumpRopeUserInfoMutation>([=](const std::string& userId) {
        // A double holds every 32-bit count exactly.
        return SaveJumpRopeUserInfoMutation {userId, double(totalJumpCount), totalJumpTime};
    });
}

auto ParseGraphQLManager::CreateSurvey(std::string surveyId, Json answers, std::optional<std::string> gameId)
    -> Results<SaveSurveyResult> {
    return AfterLogin<SaveSurveyMutation>([=](const std::string& userId) {
        return SaveSurveyMutation {surveyId, userId, answers, gameId};
    });
}

auto ParseGraphQLManager::DeleteGameSessionVideo(std::string sessionObjectId)
    -> Results<DeleteGameSessionVideoResult> {
    return Watch(DeleteGameSessionVideoMutation {sessionObjectId});
}

// --- Scores and histories

auto ParseGraphQLManager::GetUserBestScoreAndSessionsCount(std::string gameId)
    -> Results<GetUserBestScoreAndSessionsCountResult> {
    return AfterLogin<GetUserBestScoreAndSessionsCountQuery>([=](const std::string& userId) {
        return GetUserBestScoreAndSessionsCountQuery {userId, gameId};
    });
}

// Differs from the overload above in more than the user: it runs the query of
// GetUserBestAndRecentSessions, for any user id and without a login first.
auto ParseGraphQLManager::GetUserBestScoreAndSessionsCount(std::string userId, std::string gameId)
    -> Results<GetUserBestAndRecentSessionsResult> {
    return Watch(GetUserBestAndRecentSessionsQuery {userId, gameId});
}

auto ParseGraphQLManager::GetUserBestAndRecentSessions(std::string gameId)
    -> Results<GetUserBestAndRecentSessionsResult> {
    return AfterLogin<GetUserBestAndRecentSessionsQuery>([=](const std::string& userId) {
        return GetUserBestAndRecentSessionsQuery {userId, gameId};
    });
}

auto ParseGraphQLManager::GetBestGameSessions(std::string gameId, DateTime since, DateTime until,
    std::int32_t limit) -> Results<GetBestGameSessionsResult> {
    // The query has no place for the user's id. AfterLogin is used all the same, so that there is
    // a login before it is sent.
    return AfterLogin<GetBestGameSessionsQuery>([=](const std::string&) {
        return GetBestGameSessionsQuery {gameId, since, until, limit};
    });
}

auto ParseGraphQLManager::GetUserGameSessionsByGameIds(std::string userId, std::vector<std::string> gameIds,
    std::int32_t limit) -> Results<GetUserGameSessionsByGameIdsResult> {
    // The user asked about is the argument, not the one logged in, whose id is ignored.
    return AfterLogin<GetUserGameSessionsByGameIdsQuery>([=](const std::string&) {
        return GetUserGameSessionsByGameIdsQuery {userId, {gameIds.begin(), gameIds.end()}, limit};
    });
}

auto ParseGraphQLManager::GetGameSessionByLocalId(std::string localId)
    -> Results<GetGameSessionByLocalIdResult> {
    return Watch(GetGameSessionByLocalIdQuery {localId});
}

auto ParseGraphQLManager::GetRecentJumpRopeSessions(DateTime since)
    -> Results<GetRecentJumpRopeSessionsResult> {
    return AfterLogin<GetRecentJumpRopeSessionsQuery>([=](const std::string& userId) {
        return GetRecentJumpRopeSessionsQuery {userId, since};
    });
}

Task<OperationResult<struct GetUserBestLevelSessionResult>>
ParseGraphQLManager::GetUserBestLevelSessionResult(
    std::string gameId, std::string levelPath, std::vector<BunnyHopEndCause> endCauses) {
    try {
        const User user = co_await GetCurrentLoginAnonymously();
        std::vector<std::string> causes;
        for (const BunnyHopEndCause cause : endCauses)
            causes.emplace_back(StringValue(cause));
        co_return co_await First(
            Watch(GetUserBestLevelSessionQuery {user->userId, gameId, levelPath, causes}));
    } catch (const Cancelled&) {
        // Without this clause the next one would take a cancellation for an error, log it and
        // report a missing user.
        throw;
    } catch (const std::exception& error) {
        // The real reason, be it the login or the query, is found only in the log. The caller gets
        // the exception below for all of them.
        Logger::LogError(error.what());
    }
    throw CurrentUserNotExistException();
}

// --- For the staff

// The backend takes such numbers in 32 bits. Another one would ask for a wrong time.
static std::int32_t InRange(std::int64_t value, const char* argument) {
    // 2147483647 passes and 2147483648 throws; the cast alone would make it -2147483648. As
    // seconds since 1970 the limit is reached in January 2038.
    if (!std::in_range<std::int32_t>(value))
        throw std::out_of_range(argument);
    return std::int32_t(value);
}

static std::optional<std::string> TextOf(std::optional<GameId> gameId) {
    return gameId ? std::optional<std::string>(GameIdMethods::StringValue(*gameId)) : std::nullopt;
}

Task<std::shared_ptr<const GetEngagedUsersResult>> ParseGraphQLManager::GetEngagedUsers(
    std::optional<GameId> gameId, std::int64_t since, std::int64_t until, std::int32_t limit) {
    // InRange throws while the query is being made, so nothing is sent for a time that doesn't
    // fit.
    const auto data = co_await Fetch(
        GetEngagedUsersQuery {TextOf(gameId), InRange(since, "since"), InRange(until, "until"), limit});
    co_return Needed(data, "result");
}

Task<std::shared_ptr<const GetLeastEngagedUsersResult>> ParseGraphQLManager::GetLeastEngagedUsers(
    std::optional<GameId> gameId, std::int64_t since, std::int64_t until, std::int32_t limit) {
    const auto data = co_await Fetch(
        GetLeastEngagedUsersQuery {TextOf(gameId), InRange(since, "since"), InRange(until, "until"), limit});
    co_return Needed(data, "result");
}

Task<std::shared_ptr<const GetRandomGameSessionsResult>> ParseGraphQLManager::GetRandomGameSessions(
    GameId gameId, std::int64_t since, std::int64_t until, std::int32_t limit) {
    const auto data =
        co_await Fetch(GetRandomGameSessionsQuery {std::string(GameIdMethods::StringValue(gameId)),
            InRange(since, "since"), InRange(until, "until"), limit});
    co_return Needed(data, "result");
}

Task<ParseGraphQLManager::GetUserRecordingStatsResponse> ParseGraphQLManager::GetUserRecordingStats(
    std::vector<std::string> userIds, std::vector<GameId> gameIds, std::int64_t since, std::int64_t until,
    bool includeGlobalGameStats) {
    std::vector<std::string> games;
    for (const GameId gameId : gameIds)
        games.emplace_back(GameIdMethods::StringValue(gameId));
    const auto data = co_await Fetch(GetUserRecordingStatsQuery {
        userIds, games, InRange(since, "since"), InRange(until, "until"), includeGlobalGameStats});
    GetUserRecordingStatsResponse response;
    // Missing data throws, but data without a list gives an empty response. The reference stays
    // valid because `data` holds the rows until the end.
    if (const auto& rows = Needed(data, "result")->getUserRecordingStats)
        for (const auto& row : *rows)
            response.result.push_back({row.userId, row.gameId, DateTime::FromUnixSeconds(row.userCreatedAt),
                row.numberOfRecordings, row.numberOfRecordedDays});
    co_return response;
}

auto ParseGraphQLManager::AdminGetSessionsBySessionIds(std::vector<std::string> sessionIds)
    -> Task<SessionEdgesBySessionIds> {
    const auto data = co_await Fetch(AdminGetGameSessionBySessionIdsQuery {sessionIds});
    // No data and no edges both give an empty list. Unlike GetEngagedUsers, this does not tell a
    // missing answer from one that found nothing.
    co_return data ? data->gameSessions.edges.value_or(SessionEdgesBySessionIds())
                   : SessionEdgesBySessionIds();
}

auto ParseGraphQLManager::AdminGetSessionsByLocalIds(std::vector<std::string> localIds)
    -> Task<SessionEdgesByLocalIds> {
    const auto data = co_await Fetch(AdminGetGameSessionByLocalIdsQuery {localIds});
    co_return data ? data->gameSessions.edges.value_or(SessionEdgesByLocalIds()) : SessionEdgesByLocalIds();
}

auto ParseGraphQLManager::GetFailedToSetupRecordings(std::optional<GameId> gameId, std::int64_t since,
    std::int64_t until, std::int32_t limit) -> Task<FailedToSetupRecordings> {
    const auto data = co_await Fetch(GetFailedToSetupRecordingsQuery {
        TextOf(gameId), InRange(since, "since"), InRange(until, "until"), limit});
    // Empty for a missing answer too, as with the sessions above.
    co_return data ? data->getFailedToSetupRecordings.value_or(FailedToSetupRecordings())
                   : FailedToSetupRecordings();
}

// --- Files and functions of the backend

static void ThrowGraphQLErrorsIfNeeded(const Json* errors) {
    // Null if the answer has no such member. That and an empty list both count as success.
    const std::vector<ClientError> list = errors ? ParseClientErrors(*errors) : std::vector<ClientError>();
    for (const ClientError& error : list)
        Logger::LogError("Got GraphQLError: " + error.message);
    // The log has all errors, the exception only the first: of three, two are found in the log
    // alone.
    if (!list.empty())
        throw ClientException({list.front()});
}

// Does for hand-made requests what Send does for typed ones: at most two attempts, with a login
// between them if the token was refused. makeRequest must build the whole request at each call, or
// the second attempt would carry the old token.
Task<Json> ParseGraphQLManager::SendMutationAsync(
    std::function<HttpRequest()> makeRequest, CancellationToken token) {
    const std::string sessionToken = SessionToken();
    TransportResponse response = TransportResponse::Read(co_await SendGraphQL(makeRequest(), token));
    if (response.failure && co_await PrepareToRepeat(response.ErrorFor(response.failure), sessionToken))
        response = TransportResponse::Read(co_await SendGraphQL(makeRequest(), token));
    // Either there was no reason to repeat, or the second attempt has failed too.
    if (response.failure)
        throw ClientException({response.ErrorFor(response.failure)});
    // An answer can arrive without a failure and still list errors of the operation.
    ThrowGraphQLErrorsIfNeeded(FindMember(response.body, "errors"));
    co_return GetMember(response.body, "data");
}

Task<GraphQLCodeGen::CreateFileGQL::Response> ParseGraphQLManager::UploadFile(
    std::filesystem::path path, std::optional<std::string> remoteFilename, CancellationToken token) {
    Logger::Log("Uploading file: " + path.string());
    // Without a remote name the file keeps its own, without the folders: clips/a.mp4 becomes
    // a.mp4.
    const GraphQLCreateFileRequest upload {
        InputFile::Open(path), remoteFilename.value_or(path.filename().string())};
    // What follows reads and changes the user and the login, which other operations share.
    co_await OnMainThread();
    // SendMutationAsync replaces a refused token, but does not log in when there is no user at
    // all.
    if (!currentUser_.value())
        co_await GetCurrentLoginAnonymously();

    const auto makeRequest = [this, upload] {
        // Address and headers come from PrepareRequest; the upload adds the method and the form.
        HttpRequest request = upload.ToHttpRequestMessage(PrepareRequest());
        request.timeLimit = 0; // as long as it moves on
        return request;
    };
    const Json data = co_await SendMutationAsync(makeRequest, token);

    const Json& info = GetMember(GetMember(data, "createFile"), "fileInfo");
    const GraphQLCodeGen::CreateFileGQL::Response response {
        {{ReadMember<std::string>(info, "name"), ReadMember<std::string>(info, "url")}}};
    Logger::Log("Uploaded file: " + response.createFile.fileInfo.url);
    co_return response;
}

// Functions answer with JSON, or with its text.
static Json Unpack(const Json& result) {
    // The text {"a": 1} becomes an object with the member a, while an object is returned as it is.
    return result.is_string() ? ParseJson(ReadJson<std::string>(result)) : result;
}

struct CloudCodeAnswer {
    Json result; // null if it is missing
};

// Returns the bare result, which the caller unpacks. There is no login first, unlike in
// UploadFile, so without a user the call goes out without a token.
Task<Json> ParseGraphQLManager::CallCloudCode(Document document, Json parameters) {
    const auto makeRequest = [this, document, parameters] {
        HttpRequest request = PrepareRequest();
        request.headers.push_back({"Content-Type", "application/json"});
        // The key must be the name of the variable in the documents, $inputParams.
        request.body = HttpContent(document.MakeRequest({{"inputParams", parameters}}));
        return request;
    };
    const Json data = co_await SendMutationAsync(makeRequest, {});
    co_return FromJson<CloudCodeAnswer>(GetMember(data, "callCloudCode")).result;
}

auto ParseGraphQLManager::GetSessionVideoUrl(std::string localId) -> Task<GetSessionVideoUrlResponse> {
    const Json result =
        co_await CallCloudCode(GraphQLCodeGen::GetSessionVideoUrlGQL::document, {{"localId", localId}});
    co_return FromJson<GetSessionVideoUrlResponse>(Unpack(result));
}

auto ParseGraphQLManager::GetUserRandomSessions(std::string userId, std::optional<GameId> gameId,
    std::int64_t since, std::int64_t until, std::int32_t limit) -> Task<GetUserRandomSessionsResponse> {
    Json parameters {{"userId", userId}, {"since", InRange(since, "since")},
        {"until", InRange(until, "until")}, {"limit", limit}};
    // Without a game the parameter is left out, not sent as null.
    if (gameId)
        parameters["gameId"] = GameIdMethods::StringValue(*gameId);
    const Json result =
        co_await CallCloudCode(GraphQLCodeGen::GetUserRandomSessionsGQL::document, parameters);
    GetUserRandomSessionsResponse response;
    // Here each row may be text of its own, so they are unpacked one by one. A result that is no
    // array, null included, gives an empty response.
    if (result.is_array())
        for (const Json& row : result)
            response.result.push_back(FromJson<GetUserRandomSessionsDataRow>(Unpack(row)));
    co_return response;
}
