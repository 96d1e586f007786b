/*
 * Runs the backend facade against a local HTTP server and checks the requests it sends, the user
 * it keeps, the errors it gives and the lines it logs. The fixture recognises anonymous logins and
 * answers them with numbered users; other requests get the reply that a test has put into
 * `answer`. A test sets that reply, starts an operation and steps the world until the task has
 * ended. It then looks at the requests taken from the server, and taking them also empties the
 * list, which is why some tests do so just before the part they count.
 */
#include "backend/ParseGraphQLManager.h"

#include "backend/generated/AdminGetGameSessionByLocalIds.h"
#include "backend/generated/LogOut.h"
#include "backend/generated/UpdateUser.h"
#include "engine/storage/ProtectedStore.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/GlobalConfig.h"

#include <fstream>
#include <gmock/gmock.h>

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

using Reply = TestServer::Reply;

// The user of every login has a token and an id with its number.
static std::string LoginAnswer(int number) {
    // Number 1 gives "user1" with the token "secret1". The word "secret" in each token is what the
    // tests search the log lines for.
    return R"({"data":{"logInWith":{"__typename":"LogInWithPayload","viewer":{"__typename":"Viewer","user":)"
           R"({"__typename":"User","id":"u","objectId":"user)"
        + std::to_string(number)
        + R"(","username":"ada","createdAt":"2024-05-01T10:00:00.000Z"},"sessionToken":"secret)"
        + std::to_string(number) + R"("}}}})";
}

// What the server answers next. It may still read that for a request which nobody awaits any more.
class NextReply {
public:
    // Tests assign here while the server's handler may be reading on another thread, hence the
    // lock in both directions.
    void operator=(Reply reply) {
        std::lock_guard lock(mutex_);
        reply_ = std::move(reply);
    }

    // Gives a copy made under the lock, so a handler keeps one whole reply even if the test sets
    // the next one meanwhile.
    operator Reply() const {
        std::lock_guard lock(mutex_);
        return reply_;
    }

private:
    mutable std::mutex mutex_;
    // A valid answer without errors, so a test that sets nothing sees its saves succeed.
    Reply reply_ = TestServer::Answer(200, R"({"data":{"createGameSession":null}})");
};

class Facade : public testing::Test {
protected:
    // The body runs once the members exist, so the server has its address by now. The endpoint
    // must be set before a test first asks for the facade, which takes it from the configuration.
    Facade() { GlobalConfig::instance().parseGraphQLEndpoint = server.address() + "/graphql"; }

    // A login is known by the text of its body. It does not count in `answers`, and a failed one
    // does not count in `logins` either.
    Reply Answer(const TestServer::Request& request) {
        if (request.body.find("mutation LogInAnonymously") != request.body.npos)
            return loginFails ? TestServer::Answer(500, "") : TestServer::Answer(200, LoginAnswer(++logins));
        // Copied before it is counted: a test that waits for `answers` may then change `answer`
        // without altering this reply.
        const Reply reply = answer;
        ++answers;
        return reply;
    }

    // Returns nothing because ASSERT_TRUE needs a void function; Wait and ErrorOf build on it.
    template <class T> void End(const Task<T>& task) {
        ASSERT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
    }

    // A failed task throws its error from result(), so a bare Wait in a test also checks that the
    // operation did not fail.
    template <class T> T Wait(const Task<T>& task) {
        End(task);
        return task.result();
    }

    // The opposite of Wait: expects a failure and gives its text, or "none" if the task ended
    // well.
    template <class T> std::string ErrorOf(const Task<T>& task) {
        End(task);
        try {
            task.result();
            return "none";
        } catch (const std::exception& error) {
            return error.what();
        }
    }

    // Needs a user, so on a new installation it brings about a login first. First subscribes to
    // the stream and thereby sends the request.
    auto SaveSession() {
        return First(ParseGraphQLManager::instance().CreateSession(
            "l1", "reaction", DateTime::FromUnixSeconds(0), DateTime::FromUnixSeconds(60), true, 0.1f));
    }

    TestWorld world;
    // Successful logins only, and so also the number in the id of the latest user.
    std::atomic<int> logins = 0;
    std::atomic<int> answers = 0; // to all but logins
    std::atomic<bool> loginFails = false;
    NextReply answer;
    // Declared last and therefore destroyed first, while the members that its handler uses still
    // exist.
    TestServer server {[this](const TestServer::Request& request) { return Answer(request); }};
};

TEST_F(Facade, MakesOneAccountForAllWhoNeedOne) {
    // Three callers start before any answer has come, so they have to share one login.
    const auto first = SaveSession();
    const auto second = SaveSession();
    const auto user = ParseGraphQLManager::instance().GetCurrentLoginAnonymously();
    EXPECT_EQ(Wait(user)->userId, "user1");
    Wait(first).ThrowIfErrors();
    Wait(second).ThrowIfErrors();

    const std::vector<TestServer::Request> requests = server.TakeRequests();
    // One login and two saves. The login comes first because the saves wait for its token, which
    // is why request 0 must have none and request 1 must have "secret1".
    ASSERT_EQ(requests.size(), 3u);
    EXPECT_THAT(requests[0].headers,
        AllOf(HasSubstr("X-Parse-Application-Id: rurodi"), Not(HasSubstr("X-Parse-Session-Token"))));
    EXPECT_THAT(requests[1].headers, HasSubstr("X-Parse-Session-Token: secret1"));
    const Json sent = ParseJson(requests[1].body)["variables"]["input"];
    // The score is the float 0.1 widened to double, which gives 0.10000000149011612. Second 60
    // becomes one minute past midnight.
    const Json expected = ParseJson(
        R"({"localId":"l1","gameId":"reaction","startAt":"1970-01-01T00:00:00.000Z",)"
        R"("endAt":"1970-01-01T00:01:00.000Z","score":0.10000000149011612,"createdBy":{"link":"user1"},)"
        R"("hasVideo":true})");
    // Looks only at the expected fields. One that was not sent is compared as null and fails;
    // additional ones are allowed.
    for (const auto& [name, value] : expected.items())
        EXPECT_EQ(sent.value(name, Json()), value) << name;
    for (const std::string& line : world.TakeLines())
        EXPECT_THAT(line, Not(HasSubstr("secret")));
}

TEST_F(Facade, SendsAStreamForEverySubscription) {
    // Building the stream sends nothing; each of the two subscriptions below sends a request of
    // its own.
    const auto stream = ParseGraphQLManager::instance().GetGameSessionByLocalId("l1");
    EXPECT_EQ(server.TakeRequests().size(), 0u);
    answer = TestServer::Answer(200, R"({"errors":[{"message":"no"}]})");
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(Wait(First(stream)).errors.at(0).message, "no");
    EXPECT_EQ(server.TakeRequests().size(), 2u);
    // This query does not need the id of a user, so it must not create an account.
    EXPECT_EQ(logins, 0);
}

TEST_F(Facade, TriesAgainAfterAFailedLogin) {
    // Taking the requests empties the list, so each call sees the login of its own round at the
    // front.
    const auto usedId = [&] {
        return WriteJson(ParseJson(server.TakeRequests().front().body)["variables"]["authData"]);
    };
    loginFails = true;
    // Without a user the task itself fails, instead of ending with errors in its result.
    EXPECT_EQ(ErrorOf(SaveSession()), "Current user not exist");
    const std::string first = usedId();
    loginFails = false;
    Wait(SaveSession()).ThrowIfErrors();
    // The second attempt is a new login with fresh authentication data, not the failed one awaited
    // again.
    EXPECT_NE(usedId(), first);
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}

// The names of its fields are the stored format.
TEST_F(Facade, ReadsAndWritesTheStoredUserWordForWord) {
    // Compared as text, so the order of the fields and the form of the numbers count as well as
    // the names.
    const std::string stored =
        R"({"sessionToken":"secret","userId":"ada","username":"a",)"
        R"("eloRatingRecordForVidirIror":{"rating":1500.5,"maximumRating":1600.5,"numberOfPlayedGames":7},)"
        R"("screenNameForVidirIror":"Ada","audioChatForVidirIror":true,"contactEmail":"ada@example.com"})";
    Protected().Set("ParseCurrentUser", stored);
    ParseGraphQLManager::Initialize(); // which stores it again
    EXPECT_EQ(Protected().Find("ParseCurrentUser"), stored);
}

TEST_F(Facade, KeepsTheUserUntilLogOut) {
    Wait(SaveSession());
    // Another endpoint does not matter to the stored user, but another name in the configuration
    // does: under "another" nobody is logged in, and with the former name user1 is back.
    ParseGraphQLManager::Reinitalize(server.address() + "/other");
    EXPECT_EQ(ParseGraphQLManager::instance().currentUser().value()->userId, "user1");
    GlobalConfig::instance().name = "another";
    ParseGraphQLManager::Reinitalize();
    EXPECT_FALSE(ParseGraphQLManager::instance().currentUser().value());
    GlobalConfig::instance().name = "";
    ParseGraphQLManager::Reinitalize();
    EXPECT_EQ(ParseGraphQLManager::instance().currentUser().value()->userId, "user1");
    server.TakeRequests();

    answer = TestServer::Answer(200, R"({"errors":[{"message":"no"}]})");
    // A logout that the backend refuses leaves the user in place; only the accepted one below
    // clears both memory and store.
    EXPECT_EQ(ErrorOf(ParseGraphQLManager::instance().LogOut()), "no");
    EXPECT_TRUE(ParseGraphQLManager::instance().currentUser().value());
    answer = TestServer::Answer(
        200, R"({"data":{"logOut":{"__typename":"LogOutPayload","clientMutationId":"logOut"}}})");
    EXPECT_EQ(Wait(ParseGraphQLManager::instance().LogOut())->logOut->clientMutationId, "logOut");
    EXPECT_FALSE(ParseGraphQLManager::instance().currentUser().value());
    EXPECT_EQ(Protected().Find("ParseCurrentUser"), std::nullopt);
    // With nobody logged in there is nothing to send, so only the refused and the accepted logout
    // are counted below.
    EXPECT_EQ(Wait(ParseGraphQLManager::instance().LogOut()), nullptr);

    const std::vector<TestServer::Request> requests = server.TakeRequests();
    ASSERT_EQ(requests.size(), 2u);
    // An operation without parameters leaves "variables" out altogether.
    EXPECT_EQ(ParseJson(requests[1].body).count("variables"), 0u);
}

TEST_F(Facade, ReadsStoredUsers) {
    // Unknown fields are ignored and blank text means no user, without an error. Null, JSON that
    // is cut off and an id of the wrong type are one error each.
    const std::tuple<std::string, std::string, std::size_t> cases[] = {
        // text, user id, errors
        {R"({"sessionToken":"secret","userId":"ada","age":7,"audioChatForVidirIror":false})", "ada", 0},
        {"  ", "", 0},
        {"null", "", 1},
        {R"({"sessionToken":"secret","userId":)", "", 1},
        {R"({"sessionToken":"secret","userId":7})", "", 1},
    };
    for (const auto& [text, userId, errorCount] : cases) {
        Protected().Set("ParseCurrentUser", text);
        // A new facade reads the store afresh.
        ParseGraphQLManager::Reinitalize();
        const auto& user = ParseGraphQLManager::instance().currentUser().value();
        EXPECT_EQ(user ? user->userId : "", userId) << text;
        // Text that yields no user is also removed from the store, blank text included.
        EXPECT_EQ(Protected().Find("ParseCurrentUser").has_value(), user != nullptr) << text;
        std::vector<std::string> lines = world.TakeErrors();
        EXPECT_EQ(lines.size(), errorCount) << text;
        // Errors and other lines are searched together, since the message about unreadable text
        // must not quote the token in it.
        for (const std::string& line : world.TakeLines())
            lines.push_back(line);
        for (const std::string& line : lines)
            EXPECT_THAT(line, Not(HasSubstr("secret")));
    }
}

TEST_F(Facade, LeavesAUserAloneThatTheStoreCannotRead) {
    Protected().Set("ParseCurrentUser", "{}");
    // Spoils the stored data but leaves the file named "key" as it is, so that reading the entry
    // fails.
    for (const auto& file : std::filesystem::recursive_directory_iterator(world.dataFolder.path()))
        if (file.is_regular_file() && file.path().filename() != "key")
            std::ofstream(file.path(), std::ios::app) << "damage";
    // Unlike text that can be read but not understood, an entry that the store cannot read is not
    // removed.
    EXPECT_FALSE(ParseGraphQLManager::instance().currentUser().value());
    EXPECT_ANY_THROW(Protected().Find("ParseCurrentUser")); // still there
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    Wait(SaveSession());
    // The next login can still be stored, and the one error it logs tells that the damaged data
    // was set aside.
    EXPECT_THAT(*Protected().Find("ParseCurrentUser"), HasSubstr("user1"));
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre(HasSubstr("set aside")));
}

TEST_F(Facade, IsNotDisturbedByAnswersToItsPredecessor) {
    // This login belongs to the first facade, which is replaced before the answer is in.
    const auto login = ParseGraphQLManager::instance().GetCurrentLoginAnonymously();
    ParseGraphQLManager::Reinitalize();
    // Either login may reach the server first and become user1, so the ids are compared with each
    // other and not with a fixed one.
    EXPECT_EQ(Wait(ParseGraphQLManager::instance().GetCurrentLoginAnonymously())->userId,
        ParseGraphQLManager::instance().currentUser().value()->userId);
    // The store holds the user of the new facade now, and must still do so once the old login has
    // ended.
    const std::optional<std::string> stored = Protected().Find("ParseCurrentUser");
    Wait(login);
    EXPECT_EQ(Protected().Find("ParseCurrentUser"), stored);
    EXPECT_EQ(logins, 2);
}

TEST_F(Facade, UpdatesTheUserHereAndThere) {
    auto& backend = ParseGraphQLManager::instance();
    const auto rename = [](ParseCurrentUser user) {
        user.screenNameForVidirIror = "Ada";
        // A blank address counts as unknown, so it is absent from the request checked at the end.
        user.contactEmail = " ";
        return std::optional(user);
    };
    EXPECT_FALSE(Wait(backend.UpdateCurrentUser(rename, false))); // nobody is there
    Wait(backend.GetCurrentLoginAnonymously());
    // A delegate that returns nothing means no change: the answer is false.
    EXPECT_FALSE(Wait(backend.UpdateCurrentUser([](auto) { return std::nullopt; }, false)));
    server.TakeRequests();

    answer = TestServer::Answer(200, R"({"errors":[{"message":"no"}]})");
    // With the backend first, a refusal leaves the local user as it was. The other order, two
    // lines on, has already changed it by then.
    EXPECT_EQ(ErrorOf(backend.UpdateCurrentUser(rename, true)), "no");
    EXPECT_EQ(backend.currentUser().value()->screenNameForVidirIror, std::nullopt);
    EXPECT_EQ(ErrorOf(backend.UpdateCurrentUser(rename, false)), "no");
    EXPECT_EQ(backend.currentUser().value()->screenNameForVidirIror, "Ada"); // stays

    // Null for the updated user is still success, as there are data and no errors.
    answer = TestServer::Answer(200, R"({"data":{"updateUser":null}})");
    EXPECT_TRUE(Wait(backend.UpdateCurrentUser(rename, true)));
    EXPECT_EQ(WriteJson(ParseJson(server.TakeRequests().back().body)["variables"]),
        R"({"id":"user1","input":{"username":"ada","screenNameForVidirIror":"Ada"}})");
}

TEST_F(Facade, SendsOnlyWhatIsKnownOfTheUser) {
    const auto sent = [](const ParseCurrentUser& user) {
        return WriteJson(ToJson(user.ToUpdateUserFieldsInput()));
    };
    // The name is sent as null when unknown, while other unknown fields are left out. Token and id
    // are not among the fields.
    EXPECT_EQ(sent({.sessionToken = "secret", .userId = "ada"}), R"({"username":null})");
    // A blank screen name is left out like an unknown one, but false is a known value and is sent.
    EXPECT_EQ(sent({.username = "a",
                  .eloRatingRecordForVidirIror = EloRatingRecord {1500, 1600, 7},
                  .screenNameForVidirIror = "  ",
                  .audioChatForVidirIror = false}),
        R"({"username":"a","eloRatingRecordForVidirIror":{"rating":1500.0,"maximumRating":1600.0,)"
        R"("numberOfPlayedGames":7},"audioChatForVidirIror":false})");
}

TEST_F(Facade, SaysWhatIsWrongWithAnAnswerAndGoesOn) {
    const std::string good = R"({"data":{"createGameSession":null}})";
    // Covers a connection that breaks off, silence, text that is not JSON, refusals by status and
    // JSON of the wrong shape. A redirect is reported and not followed; a refusal with a JSON body
    // gives the message in it.
    const std::pair<Reply, std::string> cases[] = {
        {{TestServer::Answer(200, good).bytes.substr(0, 90)}, "partial"},
        {{"", true}, "Timeout"},
        {TestServer::Answer(200, good.substr(0, 20)), "The text is not valid JSON"},
        {TestServer::Answer(200, "<html>Welcome</html>"), "The text is not valid JSON"},
        {TestServer::Answer(502, "<html>Bad gateway</html>"), "502"},
        {TestServer::Answer(302, "", "Location: http://127.0.0.1:1/\r\n"), "302"},
        {TestServer::Answer(400, R"({"code":209,"error":"Invalid session token"})"), "Invalid session token"},
        {TestServer::Answer(400, R"({"errors":[{"message":"Unknown type"}]})"), "Unknown type"},
        {TestServer::Answer(200, R"({"data":{"createGameSession":"yes"}})"), "Expected an object"},
        {TestServer::Answer(200, "{}"), "Value cannot be null."},
        {TestServer::Answer(200, "[]"), "The answer is no object"},
        {TestServer::Answer(200, "null"), "The answer is no object"},
    };
    for (const auto& [reply, message] : cases) {
        answer = reply;
        GlobalConfig::instance().secondsToAnswer = 0.2;
        // Only the reply that stays open has to run into the time limit, here 0.2 seconds.
        SetRealTimeLimits(reply.staysOpen);
        const auto session = SaveSession();
        End(session);
        // Some errors fail the task and others stand in its result; either will do here.
        const std::string error = session.status() == TaskStatus::Failed
            ? ErrorOf(session)
            : ClientException(session.result().errors).what();
        EXPECT_THAT(error, HasSubstr(message)) << reply.bytes;

        // A good answer after each bad one shows that the failure left nothing behind that blocks
        // the next save.
        answer = TestServer::Answer(200, good);
        SetRealTimeLimits(false);
        Wait(SaveSession()).ThrowIfErrors();
    }
    // The first save makes user1. When its token is refused, user2 is made and the save repeated;
    // that is refused as well, and the error goes to the caller.
    EXPECT_EQ(logins, 2); // one more for the token that was refused, and no more when the new one is, too
    for (const std::string& line : world.TakeLines())
        EXPECT_THAT(line, Not(HasSubstr("secret")));
}

TEST_F(Facade, SaysWhatAnAnswerWithoutDataLacks) {
    auto& backend = ParseGraphQLManager::instance();
    Wait(backend.GetCurrentLoginAnonymously());
    answer = TestServer::Answer(200, R"({"data":null})");
    // Null data without errors is a failure for operations that must return something, and the
    // text names what was missing. The user is kept, as the logout is not confirmed.
    EXPECT_EQ(ErrorOf(backend.LogOut()), "Value cannot be null. (output)");
    EXPECT_TRUE(backend.currentUser().value());
    EXPECT_EQ(ErrorOf(backend.GetEngagedUsers({}, 1, 2, 3)), "Value cannot be null. (result)");
    // For this list, missing data simply means no sessions.
    EXPECT_EQ(Wait(backend.AdminGetSessionsByLocalIds({"l1"})).size(), 0u);
}

TEST_F(Facade, GivesTheStatusOfARefusedRequest) {
    answer = TestServer::Answer(503, "busy");
    const auto result = Wait(SaveSession());
    try {
        // Leaves by an exception in any case: the expected type is checked below, and another one
        // fails the test.
        std::rethrow_exception(result.errors.at(0).exception);
    } catch (const HttpStatusError& error) {
        EXPECT_EQ(error.status, 503);
        EXPECT_EQ(error.body, "busy");
    }
}

class Uploads : public Facade {
protected:
    // The base class has made the data folder and `path` is set before this body writes the file.
    Uploads() { std::ofstream(path) << "picture"; }

    const std::filesystem::path path = world.dataFolder.path() / "one.jpg";
    const Reply stored = TestServer::Answer(
        200, R"({"data":{"createFile":{"fileInfo":{"name":"one.jpg","url":"http://files/one.jpg"}}}})");
};

TEST_F(Uploads, SendAFormAfterTheLogin) {
    answer = stored;
    auto& backend = ParseGraphQLManager::instance();
    EXPECT_EQ(Wait(backend.UploadFile(path)).createFile.fileInfo.url, "http://files/one.jpg");
    // The login is the request before this one; the upload comes last.
    const TestServer::Request request = server.TakeRequests().back();
    EXPECT_THAT(request.headers,
        AllOf(HasSubstr("X-Parse-Session-Token: secret1"), HasSubstr("multipart/form-data")));
    // The file stands as null in the variables, and the map says that form part 0 belongs there.
    EXPECT_THAT(request.body,
        AllOf(HasSubstr(R"("variables":{"file":null})"), HasSubstr(R"({ "0": ["variables.file"] })"),
            HasSubstr("name=\"0\"; filename=\"one.jpg\"\r\n\r\npicture\r\n")));

    // A quote or line break would end the file name or its header line early, so they are sent as
    // %22, %0D and %0A.
    Wait(backend.UploadFile(path, "two\"\r\n.jpg"));
    EXPECT_THAT(server.TakeRequests().back().body, HasSubstr("filename=\"two%22%0D%0A.jpg\"\r\n"));
}

TEST_F(Uploads, FailUnlessTheFileIsThere) {
    auto& backend = ParseGraphQLManager::instance();
    EXPECT_THAT(ErrorOf(backend.UploadFile(path.string() + "x")), HasSubstr("one.jpgx"));
    // A missing file is noticed before anything is sent, even the login.
    EXPECT_EQ(server.TakeRequests().size(), 0u);

    // An upload returns its answer directly, so errors inside a successful reply are thrown too.
    const std::pair<Reply, std::string> cases[] = {
        {TestServer::Answer(200, R"({"data":null})"), "Expected an object"},
        {TestServer::Answer(200, R"({"data":{"createFile":null}})"), "Expected an object"},
        {TestServer::Answer(200, R"({"data":{"createFile":{"fileInfo":null}}})"), "Expected an object"},
        {TestServer::Answer(200, R"({"errors":[{"message":"full"},{"message":"sorry"}]})"), "full"},
        {TestServer::Answer(400, R"({"code":209,"error":"Invalid session token"})"), "Invalid session token"},
        {TestServer::Answer(413, "<html>"), "413"},
    };
    for (const auto& [reply, message] : cases) {
        answer = reply;
        EXPECT_THAT(ErrorOf(backend.UploadFile(path)), HasSubstr(message)) << reply.bytes;
    }
    // Each GraphQL error is logged separately; the other failures above add no error lines.
    EXPECT_EQ(
        world.TakeErrors(), (std::vector<std::string> {"Got GraphQLError: full", "Got GraphQLError: sorry"}));
}

TEST_F(Uploads, EndWithTheConnectionOrTheirToken) {
    auto& backend = ParseGraphQLManager::instance();
    Wait(backend.GetCurrentLoginAnonymously());
    std::ofstream(path) << std::string(20'000'000, 'x');
    // The file is twenty times as large as this limit, so the connection ends in the middle of the
    // upload.
    server.bodyLimit = 1'000'000;
    const auto interrupted = backend.UploadFile(path);
    End(interrupted);
    EXPECT_EQ(interrupted.status(), TaskStatus::Failed);
    EXPECT_THROW(interrupted.result(), ClientException);
    server.bodyLimit = std::numeric_limits<std::size_t>::max();

    Lifetime lifetime;
    // No bytes and an open connection: the upload would go on waiting, so its end must come from
    // the token.
    answer = {"", true};
    const auto upload = backend.UploadFile(path, {}, lifetime);
    // The interrupted upload did not get as far as an answer and logins are not counted, so the
    // first answer is this one.
    ASSERT_TRUE(world.StepUntil([&] { return answers == 1; })); // the server has it all, and keeps silent
    lifetime.End();
    End(upload);
    // Ending the token's lifetime counts as cancellation, not as failure.
    EXPECT_EQ(upload.status(), TaskStatus::Cancelled);

    answer = stored;
    // Neither the broken nor the cancelled upload prevents the next.
    Wait(backend.UploadFile(path));
}

TEST_F(Facade, ReadsWhatFunctionsOfTheBackendAnswer) {
    auto& backend = ParseGraphQLManager::instance();
    const auto answerIs = [&](const std::string& json) {
        answer = TestServer::Answer(200, R"({"data":{"callCloudCode":)" + json + "}}");
    };
    // Adds the inner "result" that a function's value is wrapped in; answerIs alone can also
    // produce answers without it.
    const auto resultIs = [&](const std::string& json) { answerIs(R"({"result":)" + json + "}"); };
    // The value may be an object or a text that contains the JSON of one; both are read alike.
    for (const char* result : {R"({"downloadUrl":"http://v"})", R"("{\"downloadUrl\":\"http://v\"}")"}) {
        resultIs(result);
        EXPECT_EQ(Wait(backend.GetSessionVideoUrl("l1")).downloadUrl, "http://v");
    }
    // A missing field keeps the default of the struct, whereas an explicit null clears it.
    resultIs("{}");
    EXPECT_EQ(Wait(backend.GetSessionVideoUrl("l1")).downloadUrl, "");
    resultIs(R"({"downloadUrl":null})");
    EXPECT_EQ(Wait(backend.GetSessionVideoUrl("l1")).downloadUrl, std::nullopt);
    // Where one object is expected these answers are errors; where a list is expected they mean an
    // empty one. The text "[]" is parsed first and then fails as an array.
    for (const char* nothing : {"{}", R"({"result":null})", R"({"result":"[]"})", R"({"result":5})"}) {
        answerIs(nothing);
        EXPECT_THAT(ErrorOf(backend.GetSessionVideoUrl("l1")), HasSubstr("Expected an object")) << nothing;
        EXPECT_EQ(Wait(backend.GetUserRandomSessions("u", {}, 1, 2, 3)).result.size(), 0u) << nothing;
    }
    // Without even the outer object, the list fails as well.
    answerIs("null");
    EXPECT_THAT(ErrorOf(backend.GetUserRandomSessions("u", {}, 1, 2, 3)), HasSubstr("Expected an object"));
    // Rows may mix objects and JSON texts, and a row may lack fields.
    resultIs(R"([{"userId":"u","localId":"l"},"{\"sessionId\":\"s\"}"])");
    server.TakeRequests();
    const auto sessions = Wait(backend.GetUserRandomSessions("u", GameId::Reaction, 1, 2, 3)).result;
    EXPECT_EQ(sessions.at(0).sessionId, "");
    EXPECT_EQ(sessions.at(1).sessionId, "s");
    const Json request = ParseJson(server.TakeRequests().back().body);
    EXPECT_EQ(request["operationName"], "getUserRandomSessions");
    // Without a game, as in the calls above, the parameter is optional; given one, its text form
    // is sent.
    EXPECT_EQ(WriteJson(request["variables"]),
        R"({"inputParams":{"userId":"u","since":1,"until":2,"limit":3,"gameId":"reaction"}})");
}

TEST_F(Facade, RefusesTimesThatTheBackendCannotTake) {
    auto& backend = ParseGraphQLManager::instance();
    // 1 << 31 is 2147483648, one more than a signed 32-bit integer holds, and GraphQL's Int has 32
    // bits. The error names the parameter.
    EXPECT_EQ(ErrorOf(backend.GetRandomGameSessions(GameId::Reaction, 0, 1ll << 31, 1)), "until");
    EXPECT_EQ(ErrorOf(backend.GetUserRandomSessions("u", {}, -(1ll << 40), 0, 1)), "since");
    // The times are checked before anything is sent, so not even a login takes place.
    EXPECT_EQ(server.TakeRequests().size(), 0u);
}
