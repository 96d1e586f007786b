/*
 * Answers the client's HTTP requests from a list of sessions in memory, so that tests can run the
 * real network code. The constructor points the global configuration at a local TestServer, whose
 * requests all go to Answer. That deals with delays, failures, pictures and uploads itself, and
 * hands the rest to AnswerTo, which picks a reply by the start of the GraphQL operation. One mutex
 * guards the sessions between the server and the test.
 */
#pragma once

#include "engine/core/DateTime.h"
#include "engine/render/Image.h"
#include "engine/storage/Json.h"
#include "engine/testing/TestServer.h"
#include "foundation/configuration/GlobalConfig.h"

#include <algorithm>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

// A backend for tests that knows one player's sessions. It has no videos.
class TestBackend {
public:
    struct GameSession {
        std::string localId;
        std::string gameId = "reaction";
        std::optional<double> score = 0;
        std::int64_t startAt = 0; // Unix seconds
        // Empty differs from false: such a session still appears among the recent ones, but isn't
        // counted as visible.
        std::optional<bool> hasVideo = true;
        std::optional<double> leftScore = {};
        std::optional<double> rightScore = {};
    };

    // Has to run before the client reads its endpoints, as the address is only known once the
    // server exists.
    explicit TestBackend(std::vector<GameSession> knownSessions = {}) : sessions_(std::move(knownSessions)) {
        GlobalConfig::instance().parseGraphQLEndpoint = server_.address() + "/graphql";
        GlobalConfig::instance().parseEndpoint = server_.address();
    }

    void Add(const GameSession& session) {
        std::lock_guard lock(mutex_);
        sessions_.push_back(session);
    }

    // Returns a copy, so a test can go through it while requests still add sessions.
    std::vector<GameSession> sessions() {
        std::lock_guard lock(mutex_);
        return sessions_;
    }

    std::atomic<double> totalJumpCount = 0; // of skips; like the real one, it keeps the greater

    // These two are atomic because Answer reads them before it takes the mutex. If both are set,
    // the failure comes a second late.
    std::atomic<bool> isBroken = false;
    std::atomic<bool> isSlow = false;

private:
    using Sessions = std::vector<GameSession>;

    TestServer::Reply Answer(const TestServer::Request& request) {
        // Sleeps without the lock, so that a slow reply doesn't hold up a test that calls Add or
        // sessions().
        if (isSlow)
            std::this_thread::sleep_for(std::chrono::seconds(1));
        if (isBroken)
            return TestServer::Answer(500, "");
        if (request.path.ends_with(".jpg"))
            return TestServer::Answer(200, thumbnail_);
        if (request.method != "POST")
            return TestServer::Answer(404, "");
        // Has to be caught before the parsing below, since a multipart body begins with its
        // boundary and isn't JSON. The reply is the same for any file, and nothing is stored.
        if (request.body.starts_with("--")) // a form, which has a file
            return TestServer::Answer(
                200, R"({"data":{"createFile":{"fileInfo":{"name":"file","url":"http://files/file"}}}})");
        std::lock_guard lock(mutex_);
        const Json body = ParseJson(request.body);
        const std::string query = body["query"].get<std::string>();
        // Keeps only the kind and name of the operation: "mutation CreateGameSession($input: X) {"
        // becomes "mutation CreateGameSession". The name is cut at whichever bracket comes first.
        const Json data =
            AnswerTo(query.substr(0, query.find_first_of("({")), body.value("variables", Json()));
        return TestServer::Answer(200, WriteJson({{"data", data}}));
    }

    // The caller must hold the mutex, as this reads and changes the sessions. A new operation
    // needs its own branch here; otherwise it gets the reply at the end.
    Json AnswerTo(const std::string& operation, const Json& variables) {
        if (operation.starts_with("mutation LogInAnonymously"))
            return ParseJson(R"({"logInWith":{"__typename":"LogInWithPayload","viewer":{"__typename":"Viewer",
                "user":{"__typename":"User","id":"u","objectId":"ada","username":"ada",
                "createdAt":"2024-05-01T10:00:00.000Z"},"sessionToken":"token"}}})");
        const auto text = [&](const char* name) {
            return ReadOptionalMember<std::string>(variables, name).value_or("");
        };
        // An operation without a gameId looks for an empty one here, which does no harm as its
        // branch doesn't use the result.
        const Sessions ofGame =
            Matching([id = text("gameId")](const GameSession& s) { return s.gameId == id; });
        if (operation.starts_with("query GetUserBestScoreAndSessionsCount")) {
            const auto withVideo = std::count_if(
                ofGame.begin(), ofGame.end(), [](const GameSession& s) { return s.hasVideo == true; });
            return {{"best", Connection(Best(ofGame))}, {"sessions", Count(std::ssize(ofGame))},
                {"visibleSessions", Count(withVideo)}};
        }
        if (operation.starts_with("query GetUserBestAndRecentSessions")) {
            // A copy, because the best session is still chosen from all of them, even from those
            // without a video. The recent ones stay in the order in which they were added and
            // aren't sorted by time.
            Sessions recent = ofGame;
            std::erase_if(recent, [](const GameSession& s) { return s.hasVideo == false; });
            return {{"best", Connection(Best(ofGame))}, {"recent", Connection(recent)}};
        }
        if (operation.starts_with("query GetGameSessionByLocalId"))
            return {{"gameSessions", Connection(Matching([id = text("localId")](const GameSession& s) {
                         return s.localId == id;
                     }))}};
        // Sessions aren't compared with those already known: sending the same localId twice stores
        // two, and a query by localId then finds both.
        if (operation.starts_with("mutation CreateGameSession")) {
            const Json& input = variables["input"];
            sessions_.push_back({.localId = ReadMember<std::string>(input, "localId"),
                .gameId = ReadMember<std::string>(input, "gameId"),
                .score = ReadOptionalMember<double>(input, "score"),
                .startAt = DateTime::Parse(ReadMember<std::string>(input, "startAt"))->unixSeconds(),
                .hasVideo = ReadOptionalMember<bool>(input, "hasVideo"),
                .leftScore = ReadOptionalMember<double>(input, "battleLeftScore"),
                .rightScore = ReadOptionalMember<double>(input, "battleRightScore")});
            return {{"createGameSession", nullptr}};
        }
        if (operation.starts_with("mutation SaveJumpRopeUserInfo")) {
            const double sent = ReadMember<double>(variables, "totalJumpCount");
            totalJumpCount = std::max<double>(totalJumpCount, sent);
            // The delta tells the client how far it is behind. If 120 are stored and 100 are sent,
            // the total stays 120 and the delta is 20; if 150 are sent, the total becomes 150 and
            // the delta 0.
            return {{"saveJumpRopeUserInfo",
                {{"__typename", "SaveJumpRopeUserInfoResult"}, {"totalJumpTimeDelta", 0},
                    {"totalJumpCountDelta", totalJumpCount - sent}}}};
        }
        // The objectId can be compared with the localId because Node sends the one as the other.
        // The session itself stays in the list, and the reply is the general one below.
        if (operation.starts_with("mutation DeleteGameSessionVideo"))
            for (GameSession& session : sessions_)
                if (session.localId == text("objectId"))
                    session.hasVideo = false;
        return {{"updateGameSession", nullptr}};
    }

    template <class Condition> Sessions Matching(Condition condition) const {
        Sessions found;
        std::copy_if(sessions_.begin(), sessions_.end(), std::back_inserter(found), condition);
        return found;
    }

    // Gives one session at most, and none for an empty list. An empty optional counts as less than
    // any number, so sessions without a score come last, and the stable sort lets the earlier of
    // two equal scores win.
    static Sessions Best(Sessions sessions) {
        std::stable_sort(sessions.begin(), sessions.end(),
            [](const GameSession& a, const GameSession& b) { return a.score > b.score; });
        sessions.resize(std::min<std::size_t>(sessions.size(), 1));
        return sessions;
    }

    static Json Count(std::int64_t count) {
        return {{"__typename", "GameSessionConnection"}, {"count", count}};
    }

    static Json Connection(const Sessions& sessions) {
        Json edges = Json::array();
        for (const GameSession& session : sessions)
            edges.push_back({{"__typename", "GameSessionEdge"}, {"node", Node(session)}});
        return {{"__typename", "GameSessionConnection"}, {"edges", edges}};
    }

    // Sends an empty value as JSON null, so the member is still there.
    template <class T> static Json Optional(const std::optional<T>& value) {
        return value ? Json(*value) : Json();
    }

    // The object's id is the local one, so that tests can tell what was meant.
    static Json Node(const GameSession& session) {
        return {{"__typename", "GameSession"}, {"id", session.localId}, {"objectId", session.localId},
            {"localId", session.localId}, {"gameId", session.gameId}, {"score", Optional(session.score)},
            {"startAt", DateTime::FromUnixSeconds(session.startAt).Text()}, {"endAt", nullptr},
            {"createdBy", nullptr}, {"battleLeftScore", Optional(session.leftScore)},
            {"battleRightScore", Optional(session.rightScore)}, {"hasVideo", Optional(session.hasVideo)},
            {"levelPath", nullptr}, {"duration", nullptr}, {"endCause", nullptr}, {"fruits", nullptr},
            {"stars", nullptr}};
    }

    // Encodes a real JPEG, so that the client's decoder has something valid to read.
    static std::string MakeThumbnail() {
        const std::vector<std::uint8_t> bytes = Image(glm::ivec2(16, 9)).EncodeJpeg();
        return {bytes.begin(), bytes.end()};
    }

    const std::string thumbnail_ = MakeThumbnail(); // of every session
    std::mutex mutex_;
    Sessions sessions_;
    // Must stay the last member. It is then built after the sessions, mutex and thumbnail that
    // Answer uses, and destroyed before them.
    TestServer server_ {[this](const TestServer::Request& request) { return Answer(request); }};
};
