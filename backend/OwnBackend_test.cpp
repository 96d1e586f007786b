/*
 * Runs a real backend in a temporary folder and checks what it keeps, what it survives and whom it
 * answers. Start launches the server and points the shared client at it, so it has to come before
 * the helpers that save, upload or count. These go through the client and wait in the test's
 * World, while Connect opens a bare socket for requests that the client would not send. The folder
 * outlasts each server, so a test can end one, spoil its files and look at what the next one
 * finds.
 */
#include "backend/OwnBackend.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/CreateGameSession.h"
#include "backend/generated/DeleteGameSessionVideo.h"
#include "backend/generated/GetBestGameSessions.h"
#include "backend/generated/GetEngagedUsers.h"
#include "backend/generated/GetGameSessionByLocalId.h"
#include "backend/generated/GetRecentJumpRopeSessions.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"
#include "engine/storage/Files.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/GlobalConfig.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/fsuid.h>

#include <csignal>
#include <fstream>
#include <functional>

namespace fs = std::filesystem;

class OwnBackendTest : public testing::Test {
protected:
    ~OwnBackendTest() override { server->End(); }

    // Two servers must not share the folder, so a running one ends first. The client is made anew
    // because it copies its endpoint when it is constructed.
    void Start(const std::string& staff = "*") {
        if (server)
            server->End();
        server.emplace(folder, staff);
        GlobalConfig::instance().parseGraphQLEndpoint = server->address() + "/graphql";
        GlobalConfig::instance().isOwn = true;
        ParseGraphQLManager::Reinitalize();
    }

    void EndServer() {
        server->End();
        server.reset();
    }

    static ParseGraphQLManager& Client() { return ParseGraphQLManager::instance(); }
    static std::string UserId() { return Client().currentUser().value()->userId; }

    // The client opens its storage under this name. A new name finds no user there, so the next
    // operation logs in to a new account; a name used before finds its account again.
    static void BecomeUser(const std::string& name) { // as if on another device
        GlobalConfig::instance().name = name;
        ParseGraphQLManager::Reinitalize();
    }

    template <class T> T Wait(const Task<T>& task) {
        while (task.IsRunning()) // as long as the backend takes to start
            world.StepUntil([&] { return !task.IsRunning(); });
        return task.result();
    }

    template <class Result> Result Answer(const Stream<OperationResult<Result>>& stream) {
        const OperationResult<Result> result = Wait(First(stream));
        // Makes an exception of a refusal, which the tests expect with EXPECT_THROW.
        result.ThrowIfErrors();
        return *result.data;
    }

    std::string Save(const std::string& localId) { // returns the id that the backend gives it
        return Answer(Client().CreateSession(localId, "reaction", start, start, true, 1))
            .createGameSession->gameSession.objectId;
    }

    int SavedSessions() {
        return Answer(Client().GetUserBestScoreAndSessionsCount("reaction")).sessions.count;
    }

    // The name is the one at the backend. The local file is the same at each call and is
    // overwritten.
    std::string Upload(const std::string& name, std::size_t size = 1000) {
        std::ofstream(world.dataFolder / "video.mp4") << std::string(size, 'v');
        return Wait(Client().UploadFile(world.dataFolder / "video.mp4", name)).createFile.fileInfo.url;
    }

    HttpResponse Get(const std::string& address) {
        return Wait(SendHttp({.address = address, .headers = Client().HeadersFor(address)}));
    }

    // The caller closes the connection. The port is what follows the last colon of the address:
    // 8080 if it ends in ":8080".
    int Connect() const {
        const int connection = socket(AF_INET, SOCK_STREAM, 0);
        const int port = std::stoi(server->address().substr(server->address().rfind(':') + 1));
        const sockaddr_in address {AF_INET, htons(std::uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
        EXPECT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        return connection;
    }

    int CountSetAside() const {
        const auto isSetAside = [](const fs::path& path) {
            return path.string().find("set-aside") != std::string::npos;
        };
        return int(std::count_if(fs::directory_iterator(folder), {}, isSetAside));
    }

    // In all tables and indexes that have this text there.
    static void ClearFirstPagesWith(const fs::path& tables, const std::string& text) {
        // An fstream opened this way does not truncate, so zeros replace the first 8192 bytes and
        // the rest of the file stays.
        constexpr std::size_t pageSize = 8192;
        for (const auto& file : fs::recursive_directory_iterator(tables))
            if (file.is_regular_file() && ReadFile(file).substr(0, pageSize).find(text) != std::string::npos)
                std::fstream(file.path()) << std::string(pageSize, '\0');
    }

    int ServerProcess() const { return std::stoi(ReadFile(folder / "server.pid")); }

    // The order matters: folder is made from world, and server, as the last member, is destroyed
    // before both.
    TestWorld world;
    const fs::path folder = world.dataFolder / "backend";
    const DateTime start = DateTime::FromUnixSeconds(1'700'000'000);
    std::optional<OwnBackend> server;
};

// Two sessions are saved at the beginning, and after each kind of damage the next server must
// still count two.
TEST_F(OwnBackendTest, LosesNothingWhenItEndsOrItsFolderIsSpoiled) {
    Start();
    Save("asked before it was ready");
    // SIGKILL leaves the server no time to put anything in order.
    kill(ServerProcess(), SIGKILL);
    Save("asked while it starts again");
    EndServer();

    const fs::path database = folder / "database";
    if (!fs::exists(database)) { // it lies elsewhere for a root who cannot take another name
        Start();
        EXPECT_EQ(SavedSessions(), 2);
        return;
    }
    // PostgreSQL takes this file for the lock of a running server. The number in it is that of the
    // test, a process that does exist, so the lock looks valid.
    std::ofstream(database / "postmaster.pid") << getpid();
    // PostgreSQL refuses to start on a data directory that everybody can read.
    fs::permissions(database, fs::perms(0755)); // as of a copy
    // The name resembles the database's, but the content is the player's. It must still be there
    // at the end of the test.
    const fs::path notes = world.dataFolder.Write("backend/database.old-notes/notes", "the player's");
    Start();
    EXPECT_EQ(SavedSessions(), 2);
    // A left lock and wrong permissions are no reason to give up the database itself.
    EXPECT_EQ(CountSetAside(), 0);
    EndServer();

    const std::function<void()> faults[] = {
        [&] { ClearFirstPagesWith(database / "base", UserId()); },
        [&] { fs::remove_all(database / "base"); },
    };
    for (const auto& spoil : faults) {
        spoil();
        // Each fault must add one to those set aside before, so the count is compared with the one
        // from just before the start.
        const int before = CountSetAside();
        Start();
        EXPECT_EQ(SavedSessions(), 2);
        EXPECT_EQ(CountSetAside(), before + 1);
        EndServer();
    }

    // The last backup is damaged as well, so the one before it is used.
    fs::remove_all(database);
    fs::resize_file(folder / "backup", fs::file_size(folder / "backup") / 2);
    Start();
    EXPECT_EQ(SavedSessions(), 2);
    EXPECT_EQ(ReadFile(notes), "the player's");
}

TEST_F(OwnBackendTest, OutlivesBadUploadsAndEndedLogins) {
    // The server gets its environment when it is started, so the limit is needed only around
    // Start.
    setenv("MAX_UPLOAD_SIZE", "1mb", true);
    Start();
    unsetenv("MAX_UPLOAD_SIZE");
    Save("first");
    // Compared further down: the same number shows that the server went on and was not merely
    // started again.
    const int process = ServerProcess();
    // 2 << 20 is 2,097,152 bytes, about twice the limit.
    EXPECT_THROW(Upload("large.mp4", 2 << 20), ClientException);
    world.TakeErrors();

    // The header announces 99999 bytes, but little more than the 2000 of the file follow. The
    // server is therefore still waiting for the rest when the connection closes.
    const std::string beginning =
        "POST /graphql HTTP/1.1\r\nHost: localhost\r\nX-Parse-Application-Id: rurodi\r\n"
        "X-Parse-Session-Token: "
        + Client().currentUser().value()->sessionToken
        + "\r\n"
          "Apollo-Require-Preflight: true\r\nContent-Length: 99999\r\nContent-Type: multipart/form-data; "
          "boundary=b\r\n\r\n"
          "--b\r\nContent-Disposition: form-data; name=\"operations\"\r\n\r\n"
          R"({"query":"mutation($f:Upload!){createFile(input:{upload:$f}){fileInfo{url}}}","variables":{"f":null}})"
          "\r\n--b\r\nContent-Disposition: form-data; name=\"map\"\r\n\r\n{\"0\":[\"variables.f\"]}\r\n"
          "--b\r\nContent-Disposition: form-data; name=\"0\"; filename=\"cut.mp4\"\r\n\r\n"
        + std::string(2000, 'v');
    const int connection = Connect();
    send(connection, beginning.data(), beginning.size(), 0);
    Upload("beside.mp4"); // by now the server is reading the other one
    close(connection);
    EXPECT_EQ(Get(Upload("after.mp4")).status, 200);
    EXPECT_EQ(ServerProcess(), process);

    // The same account, though its token has ended.
    const std::string logOut = server->address() + "/parse/logout", userId = UserId();
    // Sent past the client, which therefore keeps the ended token and uses it for the next
    // operation.
    Wait(SendHttp({.method = "POST", .address = logOut, .headers = Client().HeadersFor(logOut)}))
        .ThrowUnlessSucceeded();
    // The token is refused, the client logs in again with its stored anonymous id and repeats the
    // operation. That id leads to the same account, so UserId stays.
    Save("second");
    EXPECT_EQ(UserId(), userId);
    EXPECT_EQ(SavedSessions(), 2);
}

TEST_F(OwnBackendTest, AnswersNoOtherUserOfTheMachine) {
    if (geteuid() != 0)
        GTEST_SKIP() << "Only root can act for another user.";
    Start();
    Save("mine");
    constexpr uid_t nobody = 65534;
    setfsuid(nobody); // whose sockets this thread opens from now on
    const int connection = Connect();
    setfsuid(geteuid());
    const std::string request = "GET /parse/classes/GameSession HTTP/1.1\r\nHost: localhost\r\n"
                                "X-Parse-Application-Id: rurodi\r\n\r\n";
    send(connection, request.data(), request.size(), 0);
    // Room for exactly "HTTP/1.1 403", which has 12 characters. MSG_WAITALL keeps recv from
    // returning with only a part of them.
    std::string answer(12, '\0');
    recv(connection, answer.data(), answer.size(), MSG_WAITALL);
    close(connection);
    EXPECT_EQ(answer, "HTTP/1.1 403");
}

TEST_F(OwnBackendTest, ShowsPlayersTheirOwnAndTheStaffEverything) {
    // One second before the start of the sessions and one after it.
    const std::int64_t since = start.unixSeconds() - 1, until = since + 2;
    // With an empty list nobody is staff, so both players see only what is their own.
    Start("");
    BecomeUser("ada");
    const std::string session = Save("hers"), ada = UserId();
    const std::string video = Upload("Sessions_hers_720p.mp4");
    Upload("without-session.mp4");
    Answer(Client().CreateJumpRopeSession("rope", "skipnik", start, start, "fox", {}, 12, 1));
    EXPECT_EQ(
        Answer(Client().GetRecentJumpRopeSessions(start)).recent.nodes().at(0).jumpRopeInfo->jumpCount, 12);
    EXPECT_EQ(SavedSessions(), 1);
    EXPECT_EQ(Get(video).status, 200);
    // The plain address needs the headers of its owner, while the download address asked for below
    // works without any.
    EXPECT_EQ(Wait(SendHttp({.address = video})).status, 403);
    EXPECT_EQ(
        Wait(SendHttp({.address = *Wait(Client().GetSessionVideoUrl("hers")).downloadUrl})).status, 200);

    BecomeUser("bob");
    Save("his");
    const std::string bob = UserId();
    // The local id is taken by a session of the other player.
    EXPECT_THROW(Save("hers"), ClientException);
    EXPECT_TRUE(Answer(Client().GetGameSessionByLocalId("hers")).gameSessions.nodes().empty());
    EXPECT_EQ(Get(video).status, 403);
    EXPECT_ANY_THROW(Wait(Client().GetSessionVideoUrl("hers")));
    EXPECT_ANY_THROW(Upload("Sessions_hers_720p.mp4"));
    EXPECT_ANY_THROW(Upload("without-session.mp4"));
    EXPECT_ANY_THROW(Wait(Client().GetEngagedUsers({}, since, until, 5)));
    EXPECT_ANY_THROW(Wait(Client().GetUserRecordingStats({ada}, {}, since, until, true)));
    EXPECT_EQ(Wait(Client().GetUserRecordingStats({bob}, {}, since, until, true)).result.size(), 2u);
    // The raw lists may be answered, but must contain neither her id nor "fox", the character of
    // her jump rope session.
    for (const char* list : {"/parse/users", "/parse/classes/GameSession", "/parse/classes/JumpRopeGameInfo"})
        EXPECT_THAT(Get(server->address() + list).body,
            testing::Not(testing::AnyOf(testing::HasSubstr(ada), testing::HasSubstr("fox"))));
    for (const HttpHeader& foreign : {HttpHeader {"Origin", "http://example.com"}, {"Host", "example.com"}})
        EXPECT_EQ(
            Wait(SendHttp({.address = server->address() + "/parse/health", .headers = {foreign}})).status,
            403);

    // Her stored login is used again, so this is the same account as before.
    BecomeUser("ada");
    Answer(Client().DeleteGameSessionVideo(session));
    EXPECT_EQ(Get(video).status, 404);
    const std::string account = server->address() + "/parse/users/" + ada;
    Wait(SendHttp({.method = "DELETE", .address = account, .headers = Client().HeadersFor(account)}))
        .ThrowUnlessSucceeded();

    // Same data, but now bob is staff and may ask what was refused to him above.
    Start(bob);
    BecomeUser("bob");
    EXPECT_EQ(Wait(Client().GetEngagedUsers({}, since, until, 5))->getEngagedUsers->size(), 1u);
    // Both "hers" and "his" are found: her session outlives her account.
    EXPECT_EQ(Answer(Client().GetBestGameSessions("reaction", start, start, 5)).best.nodes().size(), 2u);
    world.TakeErrors(); // of what was refused
}
