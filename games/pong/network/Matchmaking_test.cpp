/*
 * Checks rating arithmetic, invitation codes, screen names and the search for a room. The searches
 * run without a room service: RoomSearch records each request, and the test publishes the outcomes
 * and moves time on by hand.
 */
#include "games/pong/network/Matchmaking.h"

#include "engine/testing/TestWorld.h"
#include "foundation/testing/TestReports.h"
#include "games/pong/network/EloRatingSystem.h"
#include "games/pong/network/PhotonEloRatingBasedMatchmakingManager.h"
#include "games/pong/network/PhotonPlayWithFriendsMatchmakingManager.h"
#include "games/pong/network/UserEloRatingManager.h"
#include "games/pong/network/VidirIrorPlayersConfigManager.h"

#include <gmock/gmock.h>

namespace VidirIror {
namespace {

using Code = PhotonConnectionInvitationCode;
using ConnectionMode = PhotonConnectionConfig::Mode;

TEST(EloRating, MovesLessWithExperience) {
    using enum EloRatingSystem::GameResult;
    // Each row holds the record before, the opponent's rating, the result and the record after.
    // Equal ratings move by half of K: 20, then 10 from the 31st game, then 5 once the maximum is
    // 2400. In the last two rows the expected score comes to 0 and 1, so the whole 40 is won or
    // lost.
    const std::tuple<EloRatingRecord, float, EloRatingSystem::GameResult, EloRatingRecord> cases[] = {
        {EloRatingSystem::CreateNewRecord(), 400, Won, {420, 420, 1}},
        {{400, 400, 29}, 400, Lost, {380, 400, 30}},
        {{400, 2399, 30}, 400, Won, {410, 2399, 31}},
        {{400, 2400, 30}, 400, Won, {405, 2400, 31}},
        {{400, 400, 0}, 1e37f, Won, {440, 440, 1}},
        {{400, 400, 0}, -1e37f, Lost, {360, 400, 1}},
    };
    for (auto [record, opponent, result, expected] : cases) {
        EloRatingSystem::UpdateRecordWithGameResult(record, opponent, result);
        EXPECT_EQ(record, expected);
    }
}

TEST(EloRating, IgnoresAnOpponentsThatIsNoNumber) {
    TestWorld world;
    UserEloRatingManager ratings;
    ratings.SetOpponentRating(NAN);
    ratings.SetOpponentRating(INFINITY);
    ratings.SetPlayerGameResult(EloRatingSystem::GameResult::Won);
    // Just one error is expected, raised for the result that finds no rating to work with.
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Missing opponent rating")));
}

TEST(InvitationCode, GrowsWithTheLobbyAndIsReadBack) {
    const TestWorld world;
    // The counts lie on both sides of each step: 819 / 0.025 = 32760 fits in 15 bits, 820 / 0.025
    // = 32800 does not; 26214 and 26215 do the same at 20 bits. INT_MAX would need more than six
    // characters and is held at six.
    for (const auto& [rooms, length] :
        {std::pair(0, 4u), {818, 4}, {819, 5}, {26213, 5}, {26214, 6}, {INT_MAX, 6}}) {
        for (const char* region : {"eu", "asia", "za"}) {
            const Code code = Code::Generate(region, rooms).value();
            EXPECT_EQ(code.invitationCode.size(), length);
            // The region takes five bits, one character's worth, so the room name is one character
            // shorter.
            EXPECT_EQ(code.roomName.size(), length - 1);
            EXPECT_EQ(Code::Decode(code.invitationCode), code);
        }
    }
    EXPECT_FALSE(Code::Generate("moon", 0));
}

TEST(InvitationCode, ForgivesWhatCanBeMisread) {
    // The digits 0, 6, 12 and 1 make 6529, which unshuffles to 66313. Its low five bits are 9, for
    // eu, and the rest, 2072, is written 20R.
    EXPECT_EQ(Code::Decode("o6cl").value().ToString(), "06C1 (eu|20R)");
    // In turn: empty, too short, too long, a letter outside the alphabet, and a region number, 0,
    // that no region has.
    for (const char* text : {"", "4B1", "004B100", "04U1", "0000"})
        EXPECT_FALSE(Code::Decode(text)) << text;
    for (const auto& [typed, shown] :
        {std::pair(" ab ", "AB"), {"abcdefg", "ABCDEF"}, {"a-b", "A"}, {"üU", ""}})
        EXPECT_EQ(Code::FormatPartialInvitationCode(typed), shown);
}

TEST(ScreenName, HasThreeToThirtyCharacters) {
    using Players = VidirIrorPlayersConfigManager;
    const std::string longest(30, 'x');
    // Characters count, not bytes: the two Chinese ones take six bytes in UTF-8 and are still too
    // few. A leading space counts towards the three, but spaces alone are refused, the wide one
    // included.
    for (const auto& [name, isValid] : {std::pair<std::string, bool>("ab", false), {" ab", true},
             {longest, true}, {longest + "x", false}, {" \u3000 ", false}, {"小明", false}})
        EXPECT_EQ(Players::IsScreenNameValid(name), isValid) << name;
    EXPECT_EQ(Players::ValidatePartialScreenName(longest + "yz"), longest);
    // The emoji is dropped whole, although 29 characters come before it; it is one code point but
    // two units in UTF-16.
    EXPECT_EQ(Players::ValidatePartialScreenName(longest.substr(1) + "🏓"), longest.substr(1));
    EXPECT_EQ(Players::ValidatePartialScreenName("  "), "");
}

// The order of the members matters: matchmaking refers to results, config and statistics, so they
// are made before it. The search comes last and is therefore destroyed first, ahead of all that it
// uses.
struct RoomSearch : testing::Test {
    TestWorld world;
    ReactiveProperty<PhotonConnectionConfig> config {{.mode = ConnectionMode::EloRatingBasedQuickMatch,
        .gameName = "Pong",
        .gameVersion = 2,
        .eloRatingBasedMatchmakingConfigs = {{5, {0.3f, 0.7f, 0}}, {10, {0.1f}}}}};
    PhotonConnectionStatistics statistics {config};
    AsyncMessageBroker<bool> results;
    std::vector<RoomRequest> requests;
    bool isAccepting = true;
    // Nothing is published here, so an accepted request stays open until the test gives its
    // outcome.
    Matchmaking matchmaking {[this](const RoomRequest& request) {
                                 requests.push_back(request);
                                 return isAccepting;
                             },
        results, config, statistics};
    Lifetime search;

    Task<bool> FindStranger() {
        return PhotonEloRatingBasedMatchmakingManager::JoinRandomOrCreateRoomAsync(
            matchmaking, 400.5f, search);
    }
};

TEST_F(RoomSearch, WidensItsWindowsAndOpensARoomOnlyInTheEnd) {
    const Task<bool> found = FindStranger();
    // After each failure the search waits the default delay of 1 second: nothing new has gone out
    // at 0.9, and the next request has by 1.1.
    for (const std::size_t sent : {1, 2}) {
        results.Publish(false);
        world.Step(0.9f);
        EXPECT_EQ(requests.size(), sent);
        world.Step(0.2f);
    }
    results.Publish(true);
    EXPECT_TRUE(found.result());
    ASSERT_EQ(requests.size(), 3);
    // The first difference, 0.3, is reached in thirds: 0.1, 0.2 and 0.3 give gaps of about 70, 147
    // and 241 around 400.5.
    EXPECT_EQ(requests[0].filter, "C0 BETWEEN 330 AND 471;C0 BETWEEN 253 AND 548;C0 BETWEEN 160 AND 641");
    // The difference of 0.7 is capped at 0.4999, a gap of about 1600, so the last window runs from
    // about -1200 to 2000.
    EXPECT_THAT(requests[1].filter, testing::ContainsRegex("BETWEEN -1[0-9]{3} AND [0-9]{4}$"));
    // The difference of 0 takes anybody, so no condition is left.
    EXPECT_EQ(requests[2].filter, "true");
    EXPECT_EQ(requests[2].lobby, "Pong_ELO_V2_PROD");
    EXPECT_EQ(requests[2].properties, (RoomProperties {{"C0", 400}}));
    EXPECT_TRUE(!requests[0].mayCreate && !requests[1].mayCreate && requests[2].mayCreate);
}

TEST_F(RoomSearch, GivesUpAfterTenRefusals) {
    statistics.lobbyStatistic = {.name = "", .roomCount = 50}; // more than any entry is meant for
    isAccepting = false;
    const Task<bool> found = FindStranger();
    // Twelve steps of more than a second leave time for further tries, so a count of 10 shows that
    // the search stopped by itself.
    for (int second = 0; second < 12; ++second)
        world.Step(1.1f);
    EXPECT_FALSE(found.result());
    EXPECT_EQ(statistics.joinOrCreateRoomCallCount, 10);
    EXPECT_TRUE(requests[0].mayCreate);
    EXPECT_EQ(world.TakeErrors().size(), 11);
}

TEST_F(RoomSearch, InvitesWithAnotherCodeIfARoomIsTaken) {
    config.Set({.mode = ConnectionMode::PlayWithFriendsInvite, .gameName = "Pong"});
    // The config names no region, so the one expected below comes from here, by way of the
    // invitation code.
    statistics.photonCloudRegion = "us";
    const Task<bool> found = PhotonPlayWithFriendsMatchmakingManager::InviteAsync(matchmaking, search);
    // No time passes between the two outcomes: the second request must go out at once, without a
    // delay.
    results.Publish(false);
    results.Publish(true);
    EXPECT_TRUE(found.result());
    EXPECT_NE(requests.at(0).name, requests.at(1).name);
    EXPECT_EQ(config.value().resolvedRoomName(), requests[1].name);
    EXPECT_EQ(config.value().resolvedCloudRegion(), "us");
}

TEST_F(RoomSearch, IsReportedOnceWithItsFirstOutcome) {
    using enum PhotonConnectionState;
    // Two seconds follow each state, so getting from Connecting to Connected takes about 2. The
    // shutdown in the middle, without an error, must not settle the outcome.
    for (const PhotonConnectionState state : {Connecting, Connected, Shutdown, Pending, Started}) {
        statistics.UpdateState(state, PhotonShutdownReason::NoError);
        world.Step(2);
    }
    statistics.UpdateState(Shutdown, PhotonShutdownReason::OpponentLeftRoom);
    // The outcome is settled by now, so this must neither replace it nor send a second report.
    statistics.SetFinalState(PhotonConnectionStatistics::FinalState::GameEnded);
    const std::vector<Json> reports = Reported("photon_connection");
    ASSERT_EQ(reports.size(), 1);
    EXPECT_EQ(reports[0]["final_state"], "OpponentDisconnected");
    EXPECT_THAT(WriteJson(reports[0]["time_to_get_connected"]), testing::ContainsRegex("^\"?2"));
}

} // namespace
} // namespace VidirIror
