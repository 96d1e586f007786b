/*
 * Plays whole scenes from outside, with a person who taps, types and waits, and checks what is on
 * the screen, in the match state and in the session. Pong covers the demo, the finding of body and
 * hand, the mouse and a match against the computer. PongOnline adds an opponent, which is a second
 * connection and a second runner in the same scene, so a test decides at which step it is ready,
 * starts, falls silent or goes away. Most waits are for a state or a text, so the order of steps
 * in a test is the order in which the game must reach them.
 */
#include "games/pong/PongScene.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/SteadySeconds.h"
#include "engine/render/Screen.h"
#include "engine/ui/Label.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/TextField.h"
#include "foundation/session/Session.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/pong/SpacePong.h"
#include "games/pong/match/VidirIrorLifeManager.h"
#include "games/pong/network/rooms/RoomService.h"
#include "games/pong/setup/VidirIrorSetupBodyAndHandView.h"
#include "games/pong/setup/VidirIrorWaitingForOpponentView.h"
#include "games/pong/testing/TestPong.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

namespace VidirIror {
namespace {

using GameState = ARGameCore::GameState;
using Stage = VidirIrorSetupBodyAndHandView::Stage;

struct Pong : TestGameScene {
    Pong() : TestGameScene(AddSpacePong) {}

    // Passes the step from the keyboard, without a pose. A failed ASSERT leaves only the helper it
    // stands in, so the test that called it goes on from there.
    void SkipBodyAndHand() {
        ASSERT_TRUE(person.WaitUntil([] { return IsAtStep(SetupState::SetupBodyAndHandView); }));
        person.Wait(0.3f);
        person.input.Tap(Key::S);
    }

    void WaitForSummary() {
        ASSERT_TRUE(person.WaitUntil([] { return bool(TestPerson::FindButton("Replay")); }));
    }
};

TEST_F(Pong, IsPlayedByADrawnPlayer) {
    Load("VidirIrorPracticeDemo");
    ASSERT_TRUE(person.WaitAtMost(6, TestPerson::IsPlaying));
    // The demo player's swing takes 2.4 seconds, 1.2 out to the side and 1.2 back through the
    // ball, so there is time here for two.
    EXPECT_TRUE(person.WaitAtMost(5, [] { return MatchState().ball.state == VidirIrorBallState::Playing; }));
    EXPECT_EQ(ServeSign(), "");
    EXPECT_TRUE(person.WaitAtMost(14, [] { return MatchState().vidirIrorGame.players[0].score > 0; }));
}

TEST_F(Pong, FindsTheBodyAndThenTheRaisedHand) {
    LeaveOutDetection();
    Load("VidirIrorPractice");
    const Ref<VidirIrorSetupBodyAndHandView> view = Find<VidirIrorSetupBodyAndHandView>();
    // Raises the same picture the given number of times and returns the stage reached. The pose is
    // made afresh for each call, so a change does not carry over to the next, while the view's
    // progress does.
    const auto show = [&](int times, int chestX, const std::function<void(Pose&)>& change = {}) {
        PoseDetection detection;
        detection.frameSize = {1000, 500};
        const std::shared_ptr<Pose> pose = StandingPose({chestX, 200}, 4);
        if (change)
            change(*pose);
        PoseUtils::PopulatePose(*pose);
        detection.playerPoseByPlayerIndex = {PlayerPose {pose}};
        for (int time = 0; time < times; ++time)
            Find<ARGameCore>()->didCapturePose.Raise(detection);
        return view->stage();
    };
    EXPECT_EQ(show(4, 500), Stage::WaitForValidPose);
    // Nine pictures with the chest at 730 of 1000 do not complete the step, while a single further
    // one at 500 does.
    EXPECT_EQ(show(9, 730), Stage::WaitForValidPose);
    EXPECT_EQ(show(1, 500), Stage::WaitForValidHand);
    EXPECT_EQ(
        show(20, 500, [](Pose& pose) { pose.nodes[4] = {}; }), Stage::WaitForValidHand); // a hidden wrist
    // Height counts downwards from the top: the left wrist, at 170, is just two pixels higher than
    // the other at 172, and still it has to be the one chosen.
    const auto raiseLeftWrist = [](Pose& pose) {
        pose.nodes[7].y = 170;
        pose.nodes[4].y = 172; // the other hand is before the face
    };
    // Ten pictures are one too few; the eleventh makes it.
    EXPECT_EQ(show(10, 500, raiseLeftWrist), Stage::WaitForValidHand);
    EXPECT_EQ(show(1, 500, raiseLeftWrist), Stage::Ready);

    // The follower of the chosen hand was switched off until then, so it gets one more picture
    // before the input is asked.
    show(1, 500, raiseLeftWrist);
    const VidirIrorInput input = PongSetup()->quantumRunnerManager->pollInput(0, VidirIrorGameMode::Practice);
    EXPECT_EQ(input.Get(0).value().x, 0.03_fx);
    EXPECT_GT(input.Get(0)->y, 0.25_fx); // well beyond the wrist
    EXPECT_FALSE(input.Get(1));
    EXPECT_EQ(VirtualPlayers::Current().playingHand, virtualplayer::Side::Right); // the picture is mirrored
    show(1, 500, [](Pose& pose) { pose.nodes[7].y = 10; });
    const auto position = [] {
        return PongSetup()->quantumRunnerManager->pollInput(0, VidirIrorGameMode::Practice).Get(0);
    };
    EXPECT_EQ(position()->y, 0.5_fx); // the paddle stays in the court
    // No picture comes in this time, and a position this old no longer counts.
    person.Wait(0.6f);
    EXPECT_FALSE(position());
}

TEST_F(Pong, BeginsForAChildFarAway) {
    LeaveOutDetection();
    Load("VidirIrorPractice");
    PoseDetection detection;
    detection.frameSize = {1000, 500};
    const std::shared_ptr<Pose> pose = StandingPose({500, 290}, 2);
    detection.playerPoseByPlayerIndex = {PlayerPose {pose}};
    // Changes to the pose between two calls reach the view, since the detection shares the pose
    // instead of holding a copy.
    const auto show = [&](int times) {
        PoseUtils::PopulatePose(*pose);
        for (int time = 0; time < times; ++time)
            Find<ARGameCore>()->didCapturePose.Raise(detection);
        return Find<VidirIrorSetupBodyAndHandView>()->stage();
    };
    const int noseHeight = pose->Nose().y;
    // Makes sure that this person is really low in the picture, with the nose below the chest of
    // the person in the test of the raised hand, so a fixed height would not do as a measure.
    ASSERT_GT(noseHeight, 200);
    pose->nodes[7].y = noseHeight + 10; // the left wrist
    // Thirty pictures would be plenty for body and hand together, if a wrist 10 pixels below the
    // nose were enough.
    EXPECT_EQ(show(30), Stage::WaitForValidHand);
    pose->nodes[7].y = noseHeight - 10;
    EXPECT_EQ(show(11), Stage::Ready);
}

TEST_F(Pong, IsPlayedWithTheMouse) {
    world.services.Get<Cameras>().Replace(
        {std::make_shared<VirtualCamera>(glm::ivec2(512, 288), PlayerGuide::Pointer)});
    Load("VidirIrorPractice");
    ASSERT_TRUE(person.WaitAtMost(
        4, [] { return Find<VidirIrorSetupBodyAndHandView>()->stage() == Stage::WaitForValidHand; }));
    person.input.MovePointer(glm::vec2(0.4f, 0.7f) * glm::vec2(Screen::Current().size()));
    ASSERT_TRUE(person.WaitAtMost(5, TestPerson::IsPlaying));
    person.Wait(2); // in other games, the hand has sunk by now
    EXPECT_GT(MatchState().paddleSlots[0].position.y, 1);
}

TEST_F(Pong, AgainstTheComputerGoesFromTheTileToTheSummaryWithoutRooms) {
    LeaveOutDetection();
    Load(welcomeSceneName);
    person.Tap("Computer");
    person.Tap("Let's play");
    SkipBodyAndHand();
    ASSERT_TRUE(person.WaitAtMost(8, [] { return Caption() == "Your serve"; }));
    ASSERT_TRUE(person.WaitAtMost(3, [] { return ServeSign() == "Swipe to serve"; }));
    // This test's 15 frames a second are those of a slow machine.
    const Ref<VidirIrorGamePlayManager> match = Find<VidirIrorGamePlayManager>();
    // Twelve seconds at that rate are 180 frames, in which the effects have to go.
    EXPECT_TRUE(person.WaitAtMost(12, [&] { return !match->hasScreenEffects; }));
    // Key 2 gives a point to the computer and 1 to the player. The computer's comes first, because
    // the player's fifth point ends the match: 0 to 1, then 1 to 1 and on up to 5 to 1.
    for (const Key point : {Key::Digit2, Key::Digit1, Key::Digit1, Key::Digit1, Key::Digit1, Key::Digit1}) {
        person.input.Tap(point);
        person.Wait(0.1f);
    }
    EXPECT_TRUE(person.WaitAtMost(2, [] { return Caption() == "You win!"; }));
    const auto dots = PongSetup()->gameRoot->FindAllInChildren<VidirIrorLifeDot>();
    // Five less one for the player and five less five for the computer.
    EXPECT_EQ(std::ranges::count_if(dots, &VidirIrorLifeDot::isActive), 4);
    WaitForSummary();
    const std::shared_ptr<Session> session = Find<ARGameCore>()->session;
    EXPECT_EQ(
        std::tuple(session->leftPlayerScore, session->rightPlayerScore, session->overrideLeftPlayerName),
        std::tuple(5, 1, "You"));

    person.Tap("Replay");
    SkipBodyAndHand();
    ASSERT_TRUE(person.WaitAtMost(3, TestPerson::IsPlaying));
    EXPECT_TRUE(Find<ARGameCore>()->isRestart);
    // A pause alone brings this second match to its summary, without a key for any point.
    world.application.SetPaused(true);
    world.application.SetPaused(false);
    WaitForSummary();
    person.Tap("close");
    EXPECT_TRUE(person.WaitUntil(
        [&] { return ActiveScene().name == welcomeSceneName && backend.sessions().size() == 2; }));
    EXPECT_FALSE(RoomService::Current().ownServer());
}

// With the real room server. The opponent has the same managers, but no screens and no camera.
struct PongOnline : Pong {
    PongOnline() {
        LeaveOutDetection();
        Load("VidirIrorPlayerVsPlayer");
        // Out of reach, so the computer does not step in unless a test shortens the time.
        PongSetup()->waitingForOpponentView->delayForChangeFromOnlineQuickMatchToPlayerVsComputer = 1e9f;
    }

    void Open() {
        ASSERT_TRUE(person.WaitUntil([] { return !IsAtStep(SetupState::Pending); }));
        if (IsAtStep(SetupState::SetupScreenNameView)) {
            person.input.Tap(Key::Return); // there is no name yet
            person.input.Type("Ada");
            EXPECT_EQ(Find<TextField>()->text(), "Ada");
            person.Tap("Surprise me");
            person.Tap("Save");
        }
    }

    // The opponent takes over the player's configuration, and with it the invitation code, which
    // must therefore exist already when a friend is to join.
    void BringOpponent(PhotonConnectionConfig::Mode mode, int version = 1, const std::string& name = "Bob") {
        SceneObject& object = ActiveScene().Add("Opponent");
        PhotonConnectionConfig config = PongSetup()->connectionManager->connectionConfig.value();
        config.mode = mode;
        config.invitationCodeForJoin = config.invitationCodeForInvite;
        opponent = object.Add<PhotonConnectionManager>();
        opponent->connectionConfig.Set(config);
        opponentsRun = object.Add<QuantumRunnerManager>();
        opponentsRun->connectionManager = opponent;
        // Empty input: the opponent never moves a paddle and never serves.
        opponentsRun->pollInput = [](int, VidirIrorGameMode) { return VidirIrorInput(); };
        // Name and version are captured as copies, because the connection may come up after this
        // method has returned. The version goes out as a property of the client, where the other
        // side can compare it with its own.
        opponent->state().Subscribe(*opponent, [=, this](PhotonConnectionState state) {
            if (state == PhotonConnectionState::Connected) {
                opponent->client()->SetCustomProperties({{"A", std::uint8_t(1)}, {"V", version}});
                opponent->client()->ChangeLocalPlayer([&](RoomPlayer& player) { player.nickname = name; });
            }
        });
        Forget(opponent->EnsureWaitForPlayers(*opponent));
    }

    void StartOpponent(
        const VidirIrorRuntimeConfig& config = {.gameMode = VidirIrorGameMode::PlayerVsPlayer}) {
        WaitFor(opponent, PhotonConnectionState::WaitingForAnnounceReady);
        Forget(opponent->AnnounceReady(*opponent));
        WaitFor(opponent, PhotonConnectionState::Started);
        opponentsRun->StartGame(opponent->connectionConfig.value(), config);
    }

    void WaitFor(const Ref<PhotonConnectionManager>& connection, PhotonConnectionState state) {
        ASSERT_TRUE(person.WaitUntil([&] { return connection->state().value() == state; }));
    }

    void WaitFor(SetupState step) {
        ASSERT_TRUE(person.WaitUntil([&] { return IsAtStep(step); })) << NameOf(step);
    }

    void WaitForText(const std::string& text) {
        ASSERT_TRUE(person.WaitUntil([&] { return IsOnScreen(text); })) << text;
    }

    // A dialog takes no answer while it fades in.
    void Answer(const std::string& button) {
        WaitForText(button);
        person.Wait(0.3f);
        person.Tap(button);
    }

    // As far as that step, with a friend who joins.
    void InviteUntil(SetupState step) {
        WaitFor(PongSetup()->connectionManager, PhotonConnectionState::WaitingForPlayers);
        BringOpponent(PhotonConnectionConfig::Mode::PlayWithFriendsJoin);
        WaitFor(SetupState::OpponentJoinedView);
        WaitFor(opponent, PhotonConnectionState::WaitingForAnnounceReady);
        // Later steps need the player to be through with body and hand. Only for Completed does
        // the opponent announce itself and start; for WaitingForOpponentView it stays silent, so
        // the wait goes on.
        if (step != SetupState::SetupBodyAndHandView)
            SkipBodyAndHand();
        if (step == SetupState::Completed)
            StartOpponent();
        WaitFor(step);
    }

    void WaitForMatch() {
        ASSERT_TRUE(person.WaitUntil(
            [] { return TestPerson::IsPlaying() && PongSetup()->quantumRunnerManager->run(); }));
    }

    Ref<PhotonConnectionManager> opponent;
    Ref<QuantumRunnerManager> opponentsRun;
};

TEST_F(PongOnline, TheComputerStepsInWhenNobodyComesAndAReplayLooksAgain) {
    Open();
    // Long enough for the checks below: nobody has come after 12 seconds, and the computer is in
    // play within the next 11, past the 15.
    PongSetup()->waitingForOpponentView->delayForChangeFromOnlineQuickMatchToPlayerVsComputer = 15;
    person.Tap("Quick match");
    SkipBodyAndHand();
    EXPECT_FALSE(person.WaitAtMost(12, [] { return IsAtStep(SetupState::OpponentJoinedView); }));
    EXPECT_EQ(Caption(), "Waiting for the other player…");
    ASSERT_TRUE(person.WaitAtMost(11, TestPerson::IsPlaying));
    person.Wait(0.2f);
    EXPECT_TRUE(MatchState().vidirIrorGame.players[1].isBot);
    PlayToTheEnd();
    EXPECT_TRUE(Find<ARGameCore>()->session->isOpponentReplacedByComputer);
    EXPECT_THAT(Find<ARGameCore>()->session->overrideRightPlayerName,
        testing::AllOf(testing::Ne("Opponent"), testing::Ne("")));
    EXPECT_FALSE(TestPerson::FindButton("microphone"));

    person.Tap("Replay");
    person.Wait(0.3f);
    Open();
    WaitFor(SetupState::SetupBodyAndHandView);
    // The replay looks for people again instead of keeping to the computer.
    EXPECT_EQ(PongSetup()->connectionManager->connectionConfig.value().mode,
        PhotonConnectionConfig::Mode::EloRatingBasedQuickMatch);
}

TEST_F(PongOnline, SaysSoWhenTheFriendOrTheServerGoesAtAnyStep) {
    Open();
    person.Tap("Invite a friend");
    for (const SetupState step : {SetupState::SetupBodyAndHandView, SetupState::WaitingForOpponentView}) {
        // Two steps by two causes make four rounds, each with a fresh opponent. After a killed
        // server, the next round also shows that inviting works again.
        for (const bool isServer : {false, true}) {
            InviteUntil(step);
            if (isServer)
                RoomService::Current().ownServer()->Kill();
            // Goes in both cases. After the server's end the message still has to be about the
            // connection, not about the opponent.
            opponent->object().DestroyNow();
            WaitForText(isServer ? "No connection" : "Your opponent has left");
            Answer("OK");
            WaitFor(SetupState::PlayWithFriendsInviteView);
        }
    }
}

struct PongOnlineEnd : PongOnline, testing::WithParamInterface<std::string> {};

TEST_P(PongOnlineEnd, HasAReason) {
    Open();
    person.Tap("Invite a friend");
    InviteUntil(SetupState::Completed);
    WaitForMatch();
    ASSERT_TRUE(person.WaitUntil([] { return !ServeSign().empty(); })); // and nobody ever serves
    // Either seat can be the player's, so the sign and the command below are worked out from it:
    // seat 1 sends false and true, and gets the point.
    const int own = PongSetup()->quantumRunnerManager->run()->localPlayer();
    EXPECT_EQ(ServeSign(),
        MatchState().vidirIrorGame.nextServingPlayer == own ? "Swipe to serve" : "Your opponent serves");
    PongSetup()->quantumRunnerManager->SendCommand(VidirIrorDebugCommand {own == 0, own == 1});
    ASSERT_TRUE(person.WaitUntil([&] { return MatchState().vidirIrorGame.players[own].gamePoints == 1; }));

    // The last case, named stop, ends the match by a command from the opponent's run, which has to
    // exist first.
    if (GetParam() == "server")
        RoomService::Current().ownServer()->Kill();
    else if (GetParam() == "opponent")
        opponent->object().DestroyNow();
    else if (person.WaitUntil([&] { return opponentsRun->run(); }))
        opponentsRun->SendCommand(VidirIrorTriggerEndGameCommand());
    WaitForText(GetParam() == "server" ? "The connection was lost." : "Your opponent has left.");
    WaitForSummary();
    EXPECT_TRUE(IsOnScreen("Bob"));
    const float rating = PongSetup()->connectionManager->userEloRatingManager.GetPlayerRating();
    // The player leads by 1 to 0. With the opponent gone that counts as a win, at 420, whereas a
    // lost server leaves the rating at 400.
    EXPECT_EQ(rating, GetParam() == "server" ? 400 : 420); // as the score says
    EXPECT_TRUE(person.WaitUntil([&] { return backend.sessions().size() == 1; }));
}

INSTANTIATE_TEST_SUITE_P(WhatGoes, PongOnlineEnd, testing::Values("server", "opponent", "stop"));

TEST_F(PongOnline, WaitsInVainForNobody) {
    Open();
    PongSetup()->connectionManager->secondsToAnswer = 2;
    BringOpponent(PhotonConnectionConfig::Mode::EloRatingBasedQuickMatch);
    // The opponent has to be waiting first, for the player to find.
    WaitFor(opponent, PhotonConnectionState::WaitingForPlayers);
    person.Tap("Quick match");
    SkipBodyAndHand(); // the other never says to be ready
    WaitForText("Your opponent has left");
    Answer("OK");
    WaitFor(SetupState::PlayOnlineLandingView);
    opponent->object().DestroyNow();

    person.Tap("Invite a friend");
    InviteUntil(SetupState::WaitingForOpponentView);
    Forget(opponent->AnnounceReady(*opponent)); // and never starts
    // With its full stop this is the message of a match, with the summary to follow. Without it,
    // as above, it is the dialog of the set-up, which OK closes.
    WaitForText("Your opponent has left.");
    WaitForSummary();
    EXPECT_TRUE(IsOnScreen("Bob"));
}

TEST_F(PongOnline, SaysSoWhileTheMatchStandsStill) {
    Open();
    person.Tap("Invite a friend");
    InviteUntil(SetupState::Completed);
    WaitForMatch();
    const std::shared_ptr<RealtimeClient> client = PongSetup()->connectionManager->client();
    EXPECT_TRUE(person.WaitUntil([&] {
        const double now = SteadySeconds();
        // Raised anew at each check, so that these samples keep the upper hand over the server's
        // own.
        for (int sample = 0; sample < 8; ++sample) // by the clock, the server's ticks are two seconds late
            client->matchMessageReceived.Raise(ClockSample {now, now, MatchState().tickNumber + 120.0});
        return Caption() == "Connecting…";
    }));
    // The test raises no more samples, so the server's own can set the clock right again.
    EXPECT_TRUE(person.WaitUntil([] { return Caption() != "Connecting…"; }));
}

TEST_F(PongOnline, RefusesAMatchThatAStrangerHasMadeUp) {
    Open();
    BringOpponent(
        PhotonConnectionConfig::Mode::EloRatingBasedQuickMatch, 1, "<color=#ff0000>" + std::string(40, 'x'));
    WaitFor(opponent, PhotonConnectionState::WaitingForPlayers); // first, so its configuration holds
    person.Tap("Quick match");
    SkipBodyAndHand();
    // The name has 55 characters and is cut to 30: the 15 of the tag, shown as plain text, and 15
    // of the 40 x.
    WaitForText("<color=#ff0000>" + std::string(15, 'x'));
    // The opponent starts it as a match against the computer, though two people have met online.
    StartOpponent({.gameMode = VidirIrorGameMode::PlayerVsComputer});
    WaitForText("The connection was lost.");
    WaitForSummary();
    EXPECT_THAT(world.TakeErrors(), testing::Contains(testing::HasSubstr("not one that can be played")));
}

TEST_F(PongOnline, AsksToUpdateForANewerFriend) {
    Open();
    person.Tap("Invite a friend");
    WaitFor(PongSetup()->connectionManager, PhotonConnectionState::WaitingForPlayers);
    BringOpponent(PhotonConnectionConfig::Mode::PlayWithFriendsJoin, 2);
    Answer("Not now");
    WaitFor(SetupState::PlayOnlineLandingView);
}

TEST_F(PongOnline, TurnsAWrongCodeRed) {
    Open();
    person.Tap("Join a friend");
    WaitFor(SetupState::PlayWithFriendsJoinView);
    person.Wait(0.3f);
    person.input.Type("0000"); // of a region that there is not
    person.input.Tap(Key::Return);
    WaitForText("That code is not right.");
    person.WaitForFrame();
    for (int i = 0; i < 4; ++i) // typing goes on
        person.input.Tap(Key::Backspace);
    EXPECT_EQ(Find<TextField>()->text(), "");

    const std::string code = PhotonConnectionInvitationCode::Generate("za", 0)->invitationCode;
    // Return is tried before each character, so with every length from none to one short of the
    // whole.
    for (const char character : code) { // one that is not whole goes nowhere, and stays
        Find<TextField>()->Focus();
        person.input.Tap(Key::Return);
        person.WaitForFrame();
        EXPECT_FALSE(IsOnScreen("That code is not right."));
        person.Tap(std::string(1, character));
    }
    Find<TextField>()->Focus();
    person.input.Tap(Key::Return);
    WaitForText("That code is not right.");
    person.WaitForFrame(); // when typing begins again
    // Goes on behind the code, in capitals, and takes the message away.
    person.input.Type("7q");
    EXPECT_EQ(Find<TextField>()->text(), code + "7Q");
    EXPECT_FALSE(IsOnScreen("That code is not right."));
    person.input.Tap(Key::Escape); // ends the typing
    person.input.Tap(Key::Escape);
    WaitFor(SetupState::PlayOnlineLandingView);
}

TEST_F(PongOnline, ComesBackFromAServiceThatIsNotThere) {
    RoomService::Current().otherAddress = "http://127.0.0.1:1";
    Open();
    for (const char* choice : {"Quick match", "Invite a friend"}) {
        person.Tap(choice);
        WaitForText("No connection");
        person.Wait(0.3f);
        // Something stays selected on the dialog and, after Escape, on the page below it, so the
        // keyboard has a place to go on from.
        EXPECT_TRUE(SelectedObject());
        person.input.Tap(Key::Escape);
        WaitFor(SetupState::PlayOnlineLandingView);
        person.Wait(0.3f);
        EXPECT_TRUE(SelectedObject());
    }
    person.Tap("back");
    EXPECT_TRUE(person.WaitUntil([] { return ActiveScene().name == welcomeSceneName; }));
}

} // namespace
} // namespace VidirIror
