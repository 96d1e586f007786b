/*
 * Checks the local id and the exact JSON that a session reports for the platformer and for pong,
 * including the order of its members.
 */
#include "foundation/session/Session.h"

#include "engine/testing/TestWorld.h"

TEST(Session, ReportsWhatItsGameCounts) {
    TestWorld world;
    Session session(GameId::ZedudeJump, DateTime::UtcNow(), true);
    EXPECT_EQ(session.localId.size(), 16u);
    EXPECT_NE(session.localId, Session(GameId::ZedudeJump, DateTime::UtcNow(), true).localId);

    session.localId = "local_1";
    session.levelPath = "1/2";
    session.duration = 2.5f;
    session.fruits = 3;
    session.endCause = BunnyHop::BunnyHopEndCause::RanOutOfTime;
    // The session says 3 fruits and the count says 4: the 4 must win but keep its place, while the
    // new "jumps" goes to the end.
    BunnyHop::GameplayAnalyticsProperties() = {{"fruits", 4}, {"jumps", 7}};
    EXPECT_EQ(WriteJson(session.analyticsProperties()),
        R"({"local_id":"local_1","level_path":"1/2","bunny_hop_duration":2.5,"stars":0.0,"fruits":4,)"
        R"("end_cause":"RanOutOfTime","jumps":7})");

    // The platformer's fields are still set, yet none of them may appear.
    session.gameId = GameId::VidirIrorPlayerVsPlayer;
    session.vidirIrorGameMode = VidirIrorGameMode::OnlineQuickMatch;
    EXPECT_EQ(WriteJson(session.analyticsProperties()),
        R"({"local_id":"local_1","is_opponent_replaced_by_computer":false,)"
        R"("vidir_iror_game_mode":"OnlineQuickMatch"})");
}
