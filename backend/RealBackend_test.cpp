/*
 * Runs one long scenario through ParseGraphQLManager against a backend server that the fixture
 * owns. Wait turns a task into its result by stepping the test world, and Answer does the same for
 * the first value of a stream and keeps its data alive. The steps share one backend and one
 * player, so their order matters: later counts, best scores and ids rest on the sessions l1 to l5
 * that are saved first, and logging out, which changes the player, comes last.
 */
#include "backend/OwnBackend.h"
#include "backend/ParseGraphQLManager.h"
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
#include "backend/generated/LogOut.h"
#include "backend/generated/SaveJumpRopeUserInfo.h"
#include "backend/generated/SaveSurvey.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/GlobalConfig.h"

#include <fstream>

// Every operation against the backend itself, in the order of a player's first days.
class RealBackend : public testing::Test {
protected:
    // Members are built before this body runs, so the server can already be asked for its address.
    // The endpoint is set before the test uses the manager, and the wait keeps the first operation
    // from reaching a server that is still starting.
    RealBackend() {
        GlobalConfig::instance().parseGraphQLEndpoint = server.address() + "/graphql";
        Wait(WaitForBackend(server.address()));
    }

    // The loop checks the task again whenever StepUntil returns, so the result is read only after
    // the task has stopped running.
    template <class T> T Wait(const Task<T>& task) {
        while (task.IsRunning()) // as long as the backend takes to start
            world.StepUntil([&] { return !task.IsRunning(); });
        return task.result();
    }

    // The reference outlives the local result because answers shares ownership of the data. It
    // stays good until the fixture is destroyed, also when the vector grows, since only the
    // pointers move.
    template <class Result> const Result& Answer(const Stream<OperationResult<Result>>& stream) {
        const OperationResult<Result> result = Wait(First(stream));
        result.ThrowIfErrors();
        answers.push_back(result.data);
        return *result.data;
    }

    TestWorld world;
    OwnBackend server;
    std::vector<std::shared_ptr<const void>> answers;
};

TEST_F(RealBackend, AnswersEveryOperation) {
    auto& backend = ParseGraphQLManager::instance();
    const DateTime start = DateTime::FromUnixSeconds(1'700'000'000).WithOffset(120);
    const DateTime end = start + std::chrono::seconds(90);
    // The window runs from 1,699,999,000 to 1,700,099,000, so it holds the start and the end of
    // the saved games.
    const std::int64_t since = start.unixSeconds() - 1000, until = since + 100'000;
    using BunnyHop::BunnyHopEndCause;

    // Games are saved.
    const auto& created = Answer(backend.CreateSession("l1", "reaction", start, end, true, 12.5f))
                              .createGameSession->gameSession;
    const std::string userId = backend.currentUser().value()->userId;
    EXPECT_EQ(created.localId, "l1");
    EXPECT_EQ(created.createdBy->objectId, userId);
    EXPECT_EQ(created.startAt, start);
    EXPECT_EQ(created.score, 12.5);
    Answer(backend.CreateSession("l2", "reaction", start, end, true, 99));
    Answer(backend.CreateBattleSession("l3", "reaction", start, end, false, 3, 4));
    Answer(backend.CreateZedudeJumpSession(
        "l4", "zedudeJump", start, end, false, 50, "Forest/1", BunnyHopEndCause::Finished, 30.5f, 2, 17));
    Answer(backend.CreateJumpRopeSession("l5", "skipnik", start, end, "fox", "cow", 120, 8.5f));

    // Scores and histories come back.
    const auto& best = Answer(backend.GetUserBestScoreAndSessionsCount("reaction"));
    EXPECT_EQ(best.best.nodes().at(0).score, 99);
    // l1, l2 and l3 are the reaction games; two of them count as visible.
    EXPECT_EQ(best.sessions.count, 3);
    EXPECT_EQ(best.visibleSessions.count, 2);
    const auto& history = Answer(backend.GetUserBestAndRecentSessions("reaction"));
    EXPECT_EQ(history.best.nodes().at(0).localId, "l2");
    EXPECT_EQ(history.recent.nodes().size(), 2u);
    EXPECT_EQ(Answer(backend.GetUserBestScoreAndSessionsCount(userId, "reaction")), history);
    // Three reaction games and the skipnik game l5 make 4; l4 is a zedudeJump game and stays out.
    EXPECT_EQ(Answer(backend.GetUserGameSessionsByGameIds(userId, {"reaction", "skipnik"}, 10))
                  .userGameSessions.nodes()
                  .size(),
        4u);
    EXPECT_EQ(
        Answer(backend.GetBestGameSessions("reaction", start, end, 1)).best.nodes().at(0).localId, "l2");
    const auto jump = Answer(backend.GetRecentJumpRopeSessions(start)).recent.nodes().at(0).jumpRopeInfo;
    EXPECT_EQ(jump->characterId1, "cow");
    EXPECT_EQ(jump->jumpCount, 120);
    const auto level =
        Wait(backend.GetUserBestLevelSessionResult("zedudeJump", "Forest/1", {BunnyHopEndCause::Finished}));
    EXPECT_EQ(level.data->best.nodes().at(0).fruits, 17);
    EXPECT_EQ(level.data->best.nodes().at(0).endCause, "Finished");

    // So does what else a player leaves.
    const auto& totals = Answer(backend.SaveJumpRopeUserInfo(100, 60.5f)).saveJumpRopeUserInfo;
    // The delta is how far the stored total exceeds the one sent: nothing on the first save of
    // 100, then 100 - 40 = 60 below.
    EXPECT_EQ(totals.totalJumpCountDelta, 0);
    const std::string function = server.address() + "/parse/functions/SaveJumpRopeUserInfo";
    const std::string withoutNumbers = WriteJson({{"userId", userId}});
    // The manager's method takes both numbers, so a request without them is sent by hand. It must
    // be refused, and the 60 below shows that the stored total of 100 survived it.
    EXPECT_EQ(Wait(SendHttp({.method = "POST",
                       .address = function,
                       .headers = backend.HeadersFor(function),
                       .body = HttpContent(withoutNumbers)}))
                  .status,
        400);
    EXPECT_EQ(Answer(backend.SaveJumpRopeUserInfo(40, 60.5f)).saveJumpRopeUserInfo.totalJumpCountDelta, 60);
    const auto& survey = Answer(backend.CreateSurvey("fun", {{"again", true}}, {})).createSurvey->survey;
    EXPECT_EQ(*survey.answers, Json({{"again", true}}));
    EXPECT_EQ(survey.gameId, std::nullopt);
    EXPECT_TRUE(Wait(backend.UpdateCurrentUser(
        [](ParseCurrentUser user) {
            user.eloRatingRecordForVidirIror = {1500.5f, 1600, 12};
            return user;
        },
        true)));

    // Videos go up and can be found.
    const std::string video(300'000, 'v');
    // The temporary stream is destroyed at the end of this statement, which flushes and closes the
    // file before the upload reads it.
    std::ofstream(world.dataFolder.path() / "video.mp4") << video;
    const auto file = Wait(backend.UploadFile(world.dataFolder.path() / "video.mp4", "Sessions_l1_720p.mp4"));
    const std::string url = *Wait(backend.GetSessionVideoUrl("l1")).downloadUrl;
    EXPECT_EQ(url, file.createFile.fileInfo.url);
    EXPECT_EQ(Wait(SendHttp({.address = url})).body, video);
    EXPECT_EQ(Wait(backend.GetUserRandomSessions(userId, GameId::Reaction, since, until, 5))
                  .result.at(0)
                  .downloadUrl,
        url);
    EXPECT_EQ(
        Answer(backend.DeleteGameSessionVideo(created.objectId)).updateGameSession->gameSession.hasVideo,
        false);
    EXPECT_EQ(Answer(backend.GetGameSessionByLocalId("l1")).gameSessions.nodes().at(0).hasVideo, false);

    // The staff see it all.
    EXPECT_EQ(Wait(backend.GetEngagedUsers(GameId::Reaction, since, until, 5))
                  ->getEngagedUsers->at(0)
                  .numberOfRecordings,
        3);
    EXPECT_EQ(Wait(backend.GetLeastEngagedUsers({}, since, until, 5))->getLeastEngagedUsers->at(0).gameId,
        std::nullopt);
    // l5 is the single skipnik game, so the random choice must give it; its 120 jumps come back as
    // the score.
    EXPECT_EQ(Wait(backend.GetRandomGameSessions(GameId::Skipnik, since, until, 5))
                  ->getRandomGameSessions->at(0)
                  .score,
        120);
    const auto stats =
        Wait(backend.GetUserRecordingStats({userId}, {GameId::Reaction}, since, until, true)).result;
    // This check stops the test when it fails, since stats[1] would lie past the end of a shorter
    // list.
    ASSERT_EQ(stats.size(), 2u);
    EXPECT_EQ(stats[1].gameId, "reaction");
    // All three reaction games start at the same moment, so they make one day.
    EXPECT_EQ(stats[1].numberOfRecordedDays, 1);
    EXPECT_EQ(Wait(backend.GetFailedToSetupRecordings({}, since, until, 5)).size(), 0u);
    EXPECT_EQ(Wait(backend.AdminGetSessionsBySessionIds({created.objectId})).at(0).node->localId, "l1");
    // An id without a session is left out rather than failing: three are asked for, two come back.
    EXPECT_EQ(Wait(backend.AdminGetSessionsByLocalIds({"l2", "l3", "none"})).size(), 2u);

    // Whoever logs out comes back as somebody new.
    EXPECT_EQ(Wait(backend.LogOut())->logOut->clientMutationId, "logOut");
    EXPECT_EQ(Answer(backend.GetUserBestScoreAndSessionsCount("reaction")).sessions.count, 0);
    EXPECT_NE(backend.currentUser().value()->userId, userId);
}
