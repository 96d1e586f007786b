/*
 * Plays short games through both party trackers and checks the events that come out. The fixture
 * adds the party's services to the scene before a test fetches a tracker with Instance(). Each
 * test begins a game, feeds it detections or round winners, ends it, and then compares the
 * reported properties, all of them texts.
 */
#include "engine/async/Stream.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Json.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/testing/TestReports.h"
#include "games/party/analytics/MetagameType.h"
#include "games/party/analytics/PartyMetagameAnalyticsTracker.h"
#include "games/party/analytics/PartyMinigameAnalyticsTracker.h"
#include "games/party/core/PartyServices.h"
#include "games/party/testing/MinigameTest.h"
#include "games/party/testing/TestPoseFeed.h"
#include "pose/body/Pose.h"
#include "pose/body/PoseDetection.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

namespace Bomblin {

class PartyAnalytics : public MinigameTest {
protected:
    PartyAnalytics() { AddPartyServices(ActiveScene()); }
};

TEST_F(PartyAnalytics, CountHowThePlayersWereSeen) {
    PartyMinigameAnalyticsTracker& tracker = *PartyMinigameAnalyticsTracker::Instance();
    // No minigame has begun, so this takes the early return of TrackEndMinigame, which logs one
    // error and sends nothing.
    tracker.TrackEndMinigame(false, 0, 0);
    EXPECT_EQ(world.TakeErrors().size(), 1u);

    tracker.TrackBeginMinigame(GameId::NailedIt);
    // One undetected hip is enough to spoil the hips of a frame: of the two frames with both
    // players one keeps them, hence the overallHipDetectedRate of 0.5.
    PoseDetection hipless = DetectionOf(bodies);
    hipless.GetPlayerPose(1)->pose->nodes[Pose::kLeftHipNodeIndex].isDetected = false;
    for (const PoseDetection& detection :
        {DetectionOf(bodies), hipless, DetectionOf({bodies[0], {}}), DetectionOf({std::nullopt, bodies[1]})})
        tracker.HandlePoseDetected(detection);
    // Time has to pass before the end, since framePerSecond is taken over it: 3 detected frames in
    // 2 seconds give 1.5.
    world.Step(2);
    tracker.TrackEndMinigame(true, 3, -4);

    const Json report = Reported("party_end_minigame").at(0);
    const std::map<std::string, std::string> expected {{"totalFrames", "4"},
        {"detectedFramesWithAtLeastOnePlayer", "3"}, {"twoPoseDetectedRate", "0.5"},
        {"overallHeadDetectedRate", "1"}, {"overallHipDetectedRate", "0.5"}, {"overallGreater2PoseRate", "0"},
        {"framePerSecond", "1.5"}, {"isEndedByStopButton", "True"}, {"player2Score", "-4"}};
    // Only the listed keys are compared, so a further property in the report doesn't fail the
    // test.
    for (const auto& [key, value] : expected)
        EXPECT_EQ(report.at(key), value) << key;
}

TEST_F(PartyAnalytics, FollowAMatchUntilItIsLeft) {
    using Values = PartyMetagameAnalyticsTracker::FirstToFiveTrackingValues;
    PartyMetagameAnalyticsTracker& tracker = *PartyMetagameAnalyticsTracker::Instance();
    tracker.TrackStartMetagame(MetagameType::FirstToFive);
    // Winner 0 adds a round for player 1 alone, and 2 is a tie that adds one for both: 2 and 1
    // rounds won, out of 2 played.
    for (const int winner : {0, 2})
        tracker.GetActiveTracker<Values>()->SetRoundCompleted(winner);
    tracker.TrackQuitMetagame(GameId::CopyCat);

    const std::string copyCat(GameIdMethods::StringValue(GameId::CopyCat));
    EXPECT_EQ(Reported("party_start_metagame").at(0)["metagame_type"], "First_To_Five");
    const Json report = Reported("party_end_metagame").at(0);
    // The type reads "FirstToFive" here but "First_To_Five" in the start event, because the two
    // events get their text from different functions.
    const std::map<std::string, std::string> expected {{"metagameType", "FirstToFive"},
        {"setupStarted", "False"}, {"player1RoundsWon", "2"}, {"player2RoundsWon", "1"},
        {"totalRoundsPlayed", "2"}, {"gameEndedOn", copyCat}, {"gameEndedReason", "user_quit_" + copyCat}};
    for (const auto& [key, value] : expected)
        EXPECT_EQ(report.at(key), value) << key;
    EXPECT_FALSE(tracker.GetActiveTracker<Values>());
}

} // namespace Bomblin
