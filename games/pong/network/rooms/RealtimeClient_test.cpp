/*
 * Plays the room client against a running room server, and at the end against one that gives wrong
 * answers. Enter adds a visitor, waits for its connection, asks for a room and waits until an
 * event has left its text in `news`; the tests then look at the client or at the messages it was
 * given. Events come only while WaitUntil runs, as it calls Service on the visitors in each step.
 * Post and the bare WebSocket go past the client, to send requests and frames of their own making.
 */
#include "games/pong/network/rooms/RealtimeClient.h"

#include "engine/core/Assets.h"
#include "engine/core/RealTimeLimits.h"
#include "engine/net/Http.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "games/pong/network/PhotonClientIdProvider.h"
#include "games/pong/network/rooms/RoomService.h"

#include <gmock/gmock.h>

namespace VidirIror {
namespace {

// The real room server, with clients that behave and with such as don't.
struct RoomServer : testing::Test {
    struct Visitor {
        explicit Visitor(const std::string& address) : client(address, "zumalo") {
            client.disconnected.Subscribe({}, [this](const std::string& cause) { news = "lost: " + cause; });
            client.joinedRoom.Subscribe(client, [this] { news = "joined"; });
            client.joinFailed.Subscribe(client, [this](int, const std::string& message) { news = message; });
            client.matchMessageReceived.Subscribe(
                client, [this](const RoomMessage& message) { messages.push_back(message); });
            client.Connect("eu");
        }

        template <class Message> std::vector<Message> Received() const {
            std::vector<Message> found;
            for (const RoomMessage& message : messages) {
                // Keeps the order of arrival, so at(0) is the first of its kind and back() the
                // latest.
                if (const Message* wanted = std::get_if<Message>(&message))
                    found.push_back(*wanted);
            }
            return found;
        }

        RealtimeClient client;
        std::string news;
        std::vector<RoomMessage> messages;
    };

    bool WaitUntil(const std::function<bool()>& condition) {
        return world.StepUntil([&] {
            for (Visitor& visitor : visitors)
                visitor.client.Service();
            return condition();
        });
    }

    // A visitor that loses its connection gets "lost: ..." as news, which ends both waits;
    // RequestRoom then returns false, and the caller sees the loss instead of a hang.
    Visitor& Enter(const RoomRequest& request) {
        Visitor& visitor = visitors.emplace_back(address);
        EXPECT_TRUE(WaitUntil([&] { return visitor.client.isConnected() || !visitor.news.empty(); }));
        visitor.client.RequestRoom(request);
        EXPECT_TRUE(WaitUntil([&] { return !visitor.news.empty(); }));
        return visitor;
    }

    HttpResponse Post(
        const std::string& body, std::vector<HttpHeader> headers = {{"X-Application-Id", "zumalo"}}) {
        const Task<HttpResponse> answer = SendHttp(
            {.method = "POST", .address = address + "/join", .headers = headers, .body = HttpContent(body)});
        EXPECT_TRUE(WaitUntil([&] { return !answer.IsRunning(); }));
        return answer.result();
    }

    TestWorld world;
    std::string address = RoomService::Current().EnsureAddress();
    // A deque, since adding at its end moves no element: Enter gives out references, and the
    // handlers hold the visitor's `this`.
    std::deque<Visitor> visitors;
    // The first who asks makes the room, later ones join it by name; with maxPlayers at 2, the
    // third is refused.
    const RoomRequest hiddenRoom {.lobby = "Pong", .name = "7QF", .mayCreate = true};
};

TEST_F(RoomServer, SeatsTwoByNameOrByRating) {
    EXPECT_EQ(Enter(hiddenRoom).news, "joined");
    // The filter passes any listed room, but the only one is hidden, and mayCreate is false by
    // default.
    EXPECT_THAT(Enter({.lobby = "Pong", .filter = "true"}).news, testing::HasSubstr("NoRoom"));
    EXPECT_EQ(Enter(hiddenRoom).client.RemotePlayers().size(), 1);
    EXPECT_THAT(Enter(hiddenRoom).news, testing::HasSubstr("RoomFull"));

    // Neither rating lies between 0 and 1, so the second visitor can't join the first one's room
    // and two rooms arise.
    for (const int rating : {900, 420})
        Enter({.lobby = "Pong",
            .filter = "C0 BETWEEN 0 AND 1",
            .mayCreate = true,
            .properties = {{"C0", rating}}});
    // The room of 900 is the older and passes the second clause, 420 passes both: getting 420
    // shows that the clause before the semicolon goes first.
    const Visitor& seeker = Enter({.lobby = "Pong", .filter = "C0 BETWEEN 350 AND 450;C0 BETWEEN 0 AND 999"});
    EXPECT_EQ(seeker.client.room().value().properties, (RoomProperties {{"C0", 420}}));
}

TEST_F(RoomServer, StartsWithOneConfigurationAndNoticesADivergence) {
    const std::array<Visitor*, 2> players = {&Enter(hiddenRoom), &Enter(hiddenRoom)};
    players[1]->client.connection()->StartMatch("second");
    players[0]->client.connection()->StartMatch("first");
    // Ticks count from 1, so 60 of them include the tick 60 that the checksums below speak of.
    ASSERT_TRUE(
        WaitUntil([&] { return players[1]->Received<ConfirmedTick>().size() >= 60; })); // without any input
    EXPECT_EQ(players[1]->Received<MatchStarted>().at(0).config, "first");
    players[0]->client.connection()->SendChecksum(60, 1);
    players[1]->client.connection()->SendChecksum(60, 2);
    EXPECT_TRUE(WaitUntil([&] { return !players[0]->Received<MatchDiverged>().empty(); }));
}

TEST_F(RoomServer, TellsTheMatchFirstThatAPlayerHasGone) {
    const std::array<Visitor*, 2> players = {&Enter(hiddenRoom), &Enter(hiddenRoom)};
    for (Visitor* player : players)
        player->client.connection()->StartMatch("");
    ASSERT_TRUE(WaitUntil([&] { return !players[0]->Received<ConfirmedTick>().empty(); }));
    // Empty until the event comes, so that "never raised" differs from "raised too early".
    std::optional<bool> wasToldBefore;
    players[0]->client.playerLeft.Subscribe({}, [&](const RoomPlayer&) {
        // Looks at the latest tick at the moment of the event; index 1 is the one who leaves.
        wasToldBefore = players[0]->Received<ConfirmedTick>().back().players.at(1).isAbsent;
    });
    players[1]->client.connection()->SendCommand("last words");
    players[1]->client.Disconnect();
    ASSERT_TRUE(WaitUntil([&] { return wasToldBefore.has_value(); }));
    EXPECT_TRUE(*wasToldBefore);
}

bool IsTurnedDown(const Task<HttpResponse>& request) { // for being one too many
    return request.status() == TaskStatus::Succeeded && request.result().status == 429;
}

TEST_F(RoomServer, RefusesBadRequestsAndFloods) {
    // Stops after "filter": so that each case adds its own value and the closing brace.
    const std::string good = R"({"lobby": "Pong", "maxPlayers": 2, "player": {}, "filter": )";
    // A sound body, but no room exists and it doesn't ask for one to be made.
    EXPECT_EQ(Post(good + R"("true"})").status, 409);
    EXPECT_EQ(Post(good + R"("true"})", {}).status, 403);
    EXPECT_EQ(
        Post(good + R"("true"})", {{"X-Application-Id", "zumalo"}, {"Origin", "https://example.com"}}).status,
        403);
    for (const std::string& body : {std::string("[[["), good + R"("1=1; DROP"})",
             good + R"("true", "properties": {"C0": ["float", 1e99]}})"})
        EXPECT_EQ(Post(body).status, 400) << body;

    std::vector<Task<HttpResponse>> flood;
    for (int request = 0; request < 200; ++request)
        flood.push_back(SendHttp({.method = "POST",
            .address = address + "/join",
            .headers = {{"X-Application-Id", "zumalo"}},
            .body = HttpContent("")}));
    ASSERT_TRUE(WaitUntil([&] { return std::ranges::none_of(flood, &AnyTask::IsRunning); }));
    EXPECT_TRUE(std::ranges::any_of(flood, &IsTurnedDown));
}

// Each home has 2^64 addresses of IPv6.
TEST(RoomServerBehindProxy, CountsTheRequestsOfAHomeTogether) {
    TestWorld world;
    // Started with BEHIND_PROXY=1, under which the header X-Forwarded-For names the sender; so one
    // machine can play many.
    const ServerProcess service({.command = {"BEHIND_PROXY=1", "END_WITH_INPUT=1", "NO_TIME_LIMITS=1",
                                     ProjectFile("server/rooms/run")}});
    const auto ask = [&](const std::string& sender) {
        return SendHttp({.method = "POST",
            .address = service.address() + "/join",
            .headers = {{"X-Application-Id", "zumalo"}, {"X-Forwarded-For", sender}},
            .body = HttpContent("")});
    };
    std::vector<Task<HttpResponse>> flood;
    // The addresses from 2001:db8:0:7::1 to 2001:db8:0:7::c8 share their first 64 bits.
    for (int device = 1; device <= 200; ++device)
        flood.push_back(ask(fmt::format("2001:db8:0:7::{:x}", device)));
    ASSERT_TRUE(world.StepUntil([&] { return std::ranges::none_of(flood, &AnyTask::IsRunning); }));
    EXPECT_TRUE(std::ranges::any_of(flood, &IsTurnedDown));

    // The fourth group differs, so this is another home: 400 for the empty body, not 429, shows
    // that the flood doesn't count against it.
    const Task<HttpResponse> neighbour = ask("2001:db8:0:8::1");
    ASSERT_TRUE(world.StepUntil([&] { return !neighbour.IsRunning(); }));
    EXPECT_EQ(neighbour.result().status, 400);
}

TEST_F(RoomServer, DropsOnlyTheSenderOfABadFrame) {
    const Visitor& honest = Enter(hiddenRoom);
    const std::string longTypeName = "\x0D\xD9\xC8" + std::string(200, 'x'); // the end of a plain Colyseus
    // 0x11 is the data byte 17, and the next is a type of RoomConnection::Outgoing: 99 is none, 7
    // a ping of only five bytes, 1 a player in broken JSON, 8 a voice packet of 3000 bytes.
    for (const std::string& frame : {longTypeName, std::string("\x11\x63"), std::string("\x11\x07short"),
             std::string("\x11\x01{"), "\x11\x08" + std::string(3000, 'x')}) {
        const Json seat =
            ParseJson(Post(R"({"lobby": "Pong", "maxPlayers": 2, "name": "7QF", "player": {}})").body);
        // Atomic, as onEnd runs on the socket's thread; declared before the socket, whose
        // destructor joins that thread.
        std::atomic<bool> isDropped = false;
        WebSocket hostile(address + ReadMember<std::string>(seat, "path"), {"X-Application-Id: zumalo"},
            {.onMessage = [](std::string_view) {}, .onEnd = [&](const std::string&) { isDropped = true; }});
        hostile.Send("\x0A");
        ASSERT_TRUE(WaitUntil([&] { return honest.client.RemotePlayers().size() == 1; }));
        hostile.Send(frame);
        // The seat must be free again, or the next round's join would find the room full.
        ASSERT_TRUE(WaitUntil([&] { return isDropped && honest.client.RemotePlayers().empty(); }));
    }
    EXPECT_EQ(honest.news, "joined");
}

TEST_F(RoomServer, KnowsThePlayerOfAMatchByAName) {
    using Type = PhotonClientIdProvider::Type;
    Visitor& visitor = Enter(hiddenRoom);
    visitor.client.ChangeLocalPlayer([](RoomPlayer& player) { player.nickname = "Ada"; });
    // MatchesRegex compares the whole text, so a bare "Ada" can't pass for a nickname with a guid.
    const std::pair<Type, std::string> forms[] = {
        {Type::NewGuid, "[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"}, {Type::PhotonNickname, "Ada"},
        {Type::PhotonUserId, "1"},
        {Type::PhotonNicknamePlusGuid, "Ada_[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"}, {Type(9), ""}};
    for (const auto& [type, form] : forms)
        EXPECT_THAT(
            PhotonClientIdProvider::CreateClientId(type, visitor.client), testing::MatchesRegex(form));
}

// Else this waits for an hour.
TEST_F(RoomServer, EndsWhenTheOnlySeatWasNeverTaken) {
    const std::string seat =
        R"({"lobby": "Pong", "maxPlayers": 2, "mayCreate": true, "name": "7QF", "player": {}})";
    EXPECT_EQ(Post(seat).status, 200);
    RoomService::Current().ownServer()->End();
}

TEST_F(RoomServer, OfAStrangerCostsNoMoreThanTheConnection) {
    // What a proper service would answer; each round replaces a single path of it.
    const std::map<std::string, std::string> sane = {{"/regions", R"({"region": "eu", "otherRegions": {}})"},
        {"/lobbies", "[]"}, {"/join", R"({"path": "/room/1"})"}};
    const std::pair<std::string, std::string> lies[] = {{"/regions", "[1]"},
        {"/regions", std::string(20'000, '[')}, {"/lobbies", R"([{"name": 1}])"},
        {"/join", R"({"server": "file://", "path": "/etc/passwd"})"}, {"/room/1", "no WebSocket"}};
    for (const auto& lie : lies) {
        const TestServer stranger([&](const TestServer::Request& request) {
            return TestServer::Answer(200, request.path == lie.first ? lie.second : sane.at(request.path));
        });
        address = stranger.address();
        EXPECT_FALSE(Enter(hiddenRoom).client.room()) << lie.first;
        // Before the stranger goes at the end of the round, and so that the next one services only
        // its own visitor.
        visitors.clear();
    }
}

} // namespace
} // namespace VidirIror
