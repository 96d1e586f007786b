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

#include <csignal>
#include <fstream>

namespace fs = std::filesystem;

class OwnBackendTest : public testing::Test {
protected:
    ~OwnBackendTest() override { server->End(); }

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

    std::string Upload(const std::string& name, std::size_t size = 1000) {
        std::ofstream(world.dataFolder / "video.mp4") << std::string(size, 'v');
        return Wait(Client().UploadFile(world.dataFolder / "video.mp4", name)).createFile.fileInfo.url;
    }

    HttpResponse Get(const std::string& address) {
        return Wait(SendHttp({.address = address, .headers = Client().HeadersFor(address)}));
    }

    int CountSetAside() const {
        const auto isSetAside = [](const fs::path& path) {
            return path.string().find("damaged") != std::string::npos;
        };
        return int(std::count_if(fs::directory_iterator(folder), {}, isSetAside));
    }

    int ServerProcess() const { return std::stoi(ReadFile(folder / "server.pid")); }

    TestWorld world;
    const fs::path folder = world.dataFolder / "backend";
    const DateTime start = DateTime::FromUnixSeconds(1'700'000'000);
    std::optional<OwnBackend> server;
};

TEST_F(OwnBackendTest, LosesNothingWhenItEndsOrItsFolderIsSpoiled) {
    Start();
    Save("asked before it was ready");
    kill(ServerProcess(), SIGKILL);
    Save("asked while it starts again");
    EndServer();

    const fs::path database = folder / "database";
    if (!fs::exists(database)) { // it lies elsewhere for a root who cannot take another name
        Start();
        EXPECT_EQ(SavedSessions(), 2);
        return;
    }
    std::ofstream(database / "postmaster.pid");
    std::ofstream(folder / "password");
    fs::permissions(database, fs::perms(0755));
    for (const char* name : {"pg_notify", "pg_tblspc", "pg_twophase", "pg_logical/mappings", "pg_hba.conf"})
        fs::remove_all(database / name);
    fs::create_directories(folder / "database.old/base/1");
    Start();
    EXPECT_EQ(SavedSessions(), 2);
    EXPECT_FALSE(fs::exists(folder / "database.old"));
    EXPECT_EQ(CountSetAside(), 0);
    EndServer();

    // All that PostgreSQL knows of itself and of its tables.
    fs::resize_file(database / "global/pg_control", 0);
    fs::remove_all(database / "pg_wal");
    for (const auto& file : fs::recursive_directory_iterator(database / "base"))
        if (file.path().filename() == "1259") // pg_class
            fs::resize_file(file, 0);
    Start();
    EXPECT_EQ(SavedSessions(), 2);
    EXPECT_EQ(CountSetAside(), 1);
    EXPECT_GT(fs::file_size(database / "base/1/1259"), 0); // PostgreSQL's own, which it visits by itself
    EndServer();

    // The first page of the sessions, which are few.
    for (const auto& file : fs::recursive_directory_iterator(database / "base"))
        if (file.is_regular_file()
            && ReadFile(file).substr(0, 8192).find("it was ready") != std::string::npos)
            std::fstream(file.path()) << std::string(100, 'x');
    Start();
    Save("after the damage");
    EXPECT_EQ(SavedSessions(), 1);
    EXPECT_EQ(CountSetAside(), 2);
    EndServer();

    // What is beyond repair is set aside. The new database refuses the token, and the player logs in anew.
    fs::remove_all(database / "base");
    Start();
    Save("in the new one");
    EXPECT_EQ(SavedSessions(), 1);
    EXPECT_EQ(CountSetAside(), 3);
}

TEST_F(OwnBackendTest, OutlivesBadUploadsAndEndedLogins) {
    setenv("MAX_UPLOAD_SIZE", "1mb", true);
    Start();
    unsetenv("MAX_UPLOAD_SIZE");
    Save("first");
    const int process = ServerProcess();
    EXPECT_THROW(Upload("large.mp4", 2 << 20), ClientException);
    world.TakeErrors();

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
    const int connection = socket(AF_INET, SOCK_STREAM, 0);
    const int port = std::stoi(server->address().substr(server->address().rfind(':') + 1));
    const sockaddr_in address {AF_INET, htons(std::uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
    ASSERT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    send(connection, beginning.data(), beginning.size(), 0);
    Upload("beside.mp4"); // by now the server is reading the other one
    close(connection);
    EXPECT_EQ(Get(Upload("after.mp4")).status, 200);
    EXPECT_EQ(ServerProcess(), process);

    // The same account, though its token has ended.
    const std::string logOut = server->address() + "/parse/logout", userId = UserId();
    Wait(SendHttp({.method = "POST", .address = logOut, .headers = Client().HeadersFor(logOut)}))
        .ThrowUnlessSucceeded();
    Save("second");
    EXPECT_EQ(UserId(), userId);
    EXPECT_EQ(SavedSessions(), 2);
}

TEST_F(OwnBackendTest, ShowsPlayersTheirOwnAndTheStaffEverything) {
    const std::int64_t since = start.unixSeconds() - 1, until = since + 2;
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
    EXPECT_EQ(Wait(SendHttp({.address = video})).status, 403);
    EXPECT_EQ(
        Wait(SendHttp({.address = *Wait(Client().GetSessionVideoUrl("hers")).downloadUrl})).status, 200);

    BecomeUser("bob");
    Save("his");
    const std::string bob = UserId();
    EXPECT_THROW(Save("hers"), ClientException);
    EXPECT_TRUE(Answer(Client().GetGameSessionByLocalId("hers")).gameSessions.nodes().empty());
    EXPECT_EQ(Get(video).status, 403);
    EXPECT_ANY_THROW(Wait(Client().GetSessionVideoUrl("hers")));
    EXPECT_ANY_THROW(Upload("Sessions_hers_720p.mp4"));
    EXPECT_ANY_THROW(Upload("without-session.mp4"));
    EXPECT_ANY_THROW(Wait(Client().GetEngagedUsers({}, since, until, 5)));
    EXPECT_ANY_THROW(Wait(Client().GetUserRecordingStats({ada}, {}, since, until, true)));
    EXPECT_EQ(Wait(Client().GetUserRecordingStats({bob}, {}, since, until, true)).result.size(), 2u);
    for (const char* list : {"/parse/users", "/parse/classes/GameSession", "/parse/classes/JumpRopeGameInfo"})
        EXPECT_THAT(Get(server->address() + list).body,
            testing::Not(testing::AnyOf(testing::HasSubstr(ada), testing::HasSubstr("fox"))));
    for (const HttpHeader& foreign : {HttpHeader {"Origin", "http://example.com"}, {"Host", "example.com"}})
        EXPECT_EQ(
            Wait(SendHttp({.address = server->address() + "/parse/health", .headers = {foreign}})).status,
            403);

    BecomeUser("ada");
    Answer(Client().DeleteGameSessionVideo(session));
    EXPECT_EQ(Get(video).status, 404);
    const std::string account = server->address() + "/parse/users/" + ada;
    Wait(SendHttp({.method = "DELETE", .address = account, .headers = Client().HeadersFor(account)}))
        .ThrowUnlessSucceeded();

    Start(bob);
    BecomeUser("bob");
    EXPECT_EQ(Wait(Client().GetEngagedUsers({}, since, until, 5))->getEngagedUsers->size(), 1u);
    EXPECT_EQ(Answer(Client().GetBestGameSessions("reaction", start, start, 5)).best.nodes().size(), 2u);
    world.TakeErrors(); // of what was refused
}
