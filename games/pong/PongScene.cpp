/*
 * Builds the object tree of one game under a single "Game" object and gives each manager
 * references to the others it works with. The builder does all this in its constructor, in a fixed
 * order, because later steps read what earlier ones have left in the set-up manager, court_,
 * input_ and play_. It is gone as soon as the tree stands, so callbacks that stay behind hold
 * components or Refs, not the builder. The demo builds the same scene, adds a player that moves by
 * itself and, online, chooses the mode in place of a person.
 */
#include "games/pong/PongScene.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/render/Camera.h"
#include "engine/ui/Elements.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/performance/AdaptiveQualitySettings.h"
#include "foundation/performance/FPSCounter.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/BasicSessionController.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/CompetitiveSessionController.h"
#include "gameframework/ingame/GameScreens.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "games/pong/PongDemoPlayer.h"
#include "games/pong/PongUIManager.h"
#include "games/pong/SpacePong.h"
#include "games/pong/VidirIrorManager.h"
#include "games/pong/court/BallRenderer.h"
#include "games/pong/court/PaddleViews.h"
#include "games/pong/court/VidirIrorBallAnimation.h"
#include "games/pong/court/VidirIrorWallAnimation.h"
#include "games/pong/input/VidirIrorQuantumInput.h"
#include "games/pong/match/VidirIrorGameEndManager.h"
#include "games/pong/match/VidirIrorGamePlayManager.h"
#include "games/pong/match/VidirIrorGameSetupManager.h"
#include "games/pong/match/VidirIrorOpponentConfigHUDManager.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/network/RandomNameGenerator.h"
#include "games/pong/network/voice/RoomVoiceClient.h"
#include "games/pong/run/VidirIrorGameDebugCommandManager.h"
#include "games/pong/setup/VidirIrorOpponentJoinedView.h"
#include "games/pong/setup/VidirIrorPlayOnlineLandingView.h"
#include "games/pong/setup/VidirIrorPlayWithFriendsInviteView.h"
#include "games/pong/setup/VidirIrorPlayWithFriendsJoinView.h"
#include "games/pong/setup/VidirIrorSetupBodyAndHandView.h"
#include "games/pong/setup/VidirIrorSetupManager.h"
#include "games/pong/setup/VidirIrorSetupScreenNameView.h"
#include "games/pong/setup/VidirIrorWaitingForOpponentView.h"
#include "games/pong/summary/PongSummarySections.h"

namespace VidirIror {

namespace {

// Raise this with any change to them: a friend whose number is higher brings up the question
// whether to update.
constexpr int gameVersion = 1; // of the simulation's rules and numbers
constexpr int aboveTheGameScreens = 20;

// With few players about, anybody is better than nobody.
PhotonConnectionConfig InitialConnectionConfig() {
    return {.gameName = "VidirIror",
        .gameVersion = gameVersion,
        .eloRatingBasedMatchmakingConfigs = {
            {.roomCountLimit = 20, .differences = {0.2f, 0}, .delayBetweenExpansions = 0.5f},
            {.roomCountLimit = 0, .differences = {0.05f, 0.1f, 0.2f, 0.35f}, .delayBetweenExpansions = 1}}};
}

// The set-up manager holds what the others share. They are added in the order of a frame: what has come from
// the room, then the simulation.
class SceneBuilder {
public:
    SceneBuilder(SceneObject& game, GameId gameId)
        : game_(game),
          core_(AddGameStage(game, {.activity = PongActivity(gameId)})),
          setup_(game.Add("Setup").Add<VidirIrorSetupManager>()) {
        setup_.arGameCore = core_;
        setup_.gameTile = SpacePongTile();
        // Goes first: the steps after it copy the bridge, the connection and the runner out of
        // setup_, and a Ref copied too early would stay empty.
        AddNetwork();
        AddScreens();
        // Fills court_, from which the input takes its camera and near plane, and the match its
        // displays and depth frame.
        AddCourts();
        AddInput();
        AddMatch();
        AddSetupViews();
        AddCoordinator();
    }

    VidirIrorSetupManager& setup() const { return setup_; }

private:
    void AddNetwork() {
        SceneObject& object = game_.Add("Network");
        PhotonConnectionManager& connection = object.Add<PhotonConnectionManager>();
        connection.connectionConfig.Set(InitialConnectionConfig());
        setup_.connectionManager = connection;

        VidirIrorGameStateBridge& bridge = game_.Add<VidirIrorGameStateBridge>();
        setup_.bridge = bridge;
        // Looks the client up at each call instead of keeping one, so voice gets whichever client
        // the connection has at that moment. What is captured is the component itself, which has
        // to outlive the callback.
        const RoomVoiceClient::FindClient findClient = [&connection] { return connection.client(); };
        bridge.agoraManager = object.Add<AgoraManager>();
        bridge.agoraManager->makeClient = [findClient] {
            return std::make_unique<RoomVoiceClient>(findClient);
        };
        bridge.playersConfigManager = object.Add<VidirIrorPlayersConfigManager>();
        bridge.playersConfigManager->bridge = bridge;
        bridge.playersConfigManager->connectionManager = connection;

        setup_.quantumRunnerManager = object.Add<QuantumRunnerManager>();
        setup_.quantumRunnerManager->connectionManager = connection;
        setup_.quantumRuntimeConfig = QuantumRuntimeConfigUtils::CloneWithRandomSeed({});
        object.Add<VidirIrorGameDebugCommandManager>().quantumRunnerManager = setup_.quantumRunnerManager;
    }

    // The core's own set-up has nothing to do but to wait for ours.
    void AddScreens() {
        PongUIManager& screens = AddGameScreens<PongUIManager>(game_, core_, SetupInstructionType::HalfBody);
        screens.gameSummaryViewPrefab = GameSummaryView::StandardTemplate(AddPongSummarySections);
        screens.gameSetupView->countdownDuration = 0;
        screens.gameSetupView->countdownAudio = nullptr;
        // Runs from right to left, so the core loses its recording manager too, not just the view.
        screens.gameSetupView->recordingManager = core_.recordingManager = {};
        // With both stages skipped and no delay, the three parts of our own set-up are what
        // remains, in this order. Each is called on the component, since the builder is gone by
        // then.
        screens.setupConfig = {.transitionToCountdownStageDelayMs = 0,
            .skipCalibratingStage = true,
            .skipStablizingStage = true,
            .customSetupSteps = {[&setup = setup_] { return setup.ARGameCoreSetupPart1Async(); },
                [&setup = setup_] { return setup.ARGameCoreSetupPart2Async(); },
                [&setup = setup_] { return setup.ARGameCoreSetupPart3Async(); }}};
        setup_.arGameCoreGameUIManager = screens;
        setup_.overlayTextManager = VidirIrorOverlayTextManager::AddTo(game_);
    }

    // Two separate courts: one lies dimmed behind the set-up, the other holds the match. Both
    // roots are switched off before anything is added to them, and nothing in the builder turns
    // them on again.
    void AddCourts() {
        setup_.backdrop = game_.Add("Backdrop");
        setup_.backdrop->SetActive(false);
        AddCourt(*setup_.backdrop, {});
        AddPanel(AddScreen(*setup_.backdrop, {.name = "Veil"}),
            {.color = Look::ink.WithAlpha(Look::setupDim), .cornerRadius = 0});

        setup_.gameRoot = game_.Add("GameRoot");
        setup_.gameRoot->SetActive(false);
        // Only this court is kept for the input and the match; the backdrop's is not stored.
        court_ = AddCourt(*setup_.gameRoot, {});
        // Under GameRoot, so it goes on and off with the match.
        court_.camera->object().Add<AudioListener>();
        setup_.wallAnimation = game_.Add<VidirIrorWallAnimation>();
        setup_.wallAnimation->court = court_;
        setup_.wallAnimation->audioSourceManager = core_.audioSourceManager;
        setup_.backgroundMusicClips = {Sound("play-chase"), Sound("night-bikes")};
    }

    void AddInput() {
        using enum VidirIrorPoseNodeFollower::PoseNodeType;
        input_ = game_.Add("Input").Add<VidirIrorQuantumInput>();
        input_->camera = court_.camera;
        input_->paddlePlaneRect = court_.nearPlane;
        // A wrist 10 pixels from the top of a picture 500 high then gives a y of 0.5 and no more,
        // as the tests check.
        input_->keepsPaddlesInCourt = true;
        for (const auto type : {RightElbowHandExtended, LeftElbowHandExtended}) {
            VidirIrorPoseNodeFollower& follower =
                input_->object().Add("Follower").Add<VidirIrorPoseNodeFollower>();
            follower.object().SetActive(false); // until its hand is chosen
            follower.arGameCore = core_;
            follower.type = type;
            input_->poseNodeFollowers.push_back(follower);
        }
        // Takes a copy of the Ref, because the runner asks for input long after the builder is
        // gone.
        setup_.quantumRunnerManager->pollInput = [input = input_](int player, VidirIrorGameMode mode) {
            return input->PollInput(player, mode);
        };
    }

    // What is seen of the match goes under GameRoot and appears with it. The managers go under
    // Match, which the builder leaves active, so they do not depend on the court being shown.
    void AddMatch() {
        SceneObject& root = *setup_.gameRoot;
        root.Add("Paddles").Add<PaddleViews>().quantumRunnerManager = setup_.quantumRunnerManager;
        VidirIrorBallAnimation& ball = root.Add("Ball").Add<VidirIrorBallAnimation>();
        ball.quantumRunnerManager = setup_.quantumRunnerManager;
        ball.audioSourceManager = core_.audioSourceManager;
        ball.ball = ball.object().Add<BallRenderer>();
        ball.ballPositionIndicator = AddDepthFrame(root, court_);

        SceneObject& match = game_.Add("Match");
        VidirIrorGameEndManager& end = match.Add<VidirIrorGameEndManager>();
        end.arGameCore = core_;
        end.bridge = setup_.bridge;
        end.connectionManager = setup_.connectionManager;
        end.quantumRunnerManager = setup_.quantumRunnerManager;
        end.overlayTextManager = setup_.overlayTextManager;

        // Comes after the end manager, which it refers to, and before the session controller,
        // which takes over its scores.
        play_ = match.Add<VidirIrorGamePlayManager>();
        play_->quantumRunnerManager = setup_.quantumRunnerManager;
        play_->connectionManager = setup_.connectionManager;
        play_->gameEndManager = end;
        play_->overlayTextManager = setup_.overlayTextManager;
        play_->audioSourceManager = core_.audioSourceManager;
        play_->scoreController1 = match.Add("Score1").Add<ScoreController>();
        play_->scoreController2 = match.Add("Score2").Add<ScoreController>();
        core_.enableDuringPlay = {play_->scoreController1->object(), play_->scoreController2->object()};
        play_->displays = AddMatchDisplays(court_, core_);

        VidirIrorGameSetupManager& fitting = match.Add<VidirIrorGameSetupManager>();
        fitting.quantumRunnerManager = setup_.quantumRunnerManager;
        fitting.playersConfigManager = setup_.bridge->playersConfigManager;
        fitting.competitiveSessionController = ChooseSessionController();
        fitting.court = court_;
        fitting.displays = play_->displays;
    }

    // None in practice, which has one score only.
    Ref<CompetitiveSessionController> ChooseSessionController() {
        if (core_.activity->id == GameId::VidirIrorPractice) {
            // The stage has to have put a basic controller on the core's object already, as the
            // result of the search is used at once.
            core_.object().Find<BasicSessionController>()->scoreController = play_->scoreController1;
            return {};
        }
        CompetitiveSessionController& competition = game_.Add("Session").Add<CompetitiveSessionController>();
        competition.leftScoreController = play_->scoreController1;
        competition.rightScoreController = play_->scoreController2;
        core_.sessionController = competition;
        return competition;
    }

    // The type of the member decides which view is made, so another view takes one Ref in the
    // manager and one line in AddSetupViews.
    template <class Step> void AddView(Ref<Step>& view, const char* name) {
        view = VidirIrorSetupView::AddTo<Step>(setup_, name);
    }

    void AddSetupViews() {
        setup_.baseSortingOrder = aboveTheGameScreens;
        AddView(setup_.playOnlineLandingView, "PlayOnlineLandingView");
        AddView(setup_.setupScreenNameView, "SetupScreenNameView");
        AddView(setup_.playWithFriendsInviteView, "PlayWithFriendsInviteView");
        AddView(setup_.playWithFriendsJoinView, "PlayWithFriendsJoinView");
        AddView(setup_.setupBodyAndHandView, "SetupBodyAndHandView");
        AddView(setup_.waitingForOpponentView, "WaitingForOpponentView");
        AddView(setup_.opponentJoinedView, "OpponentJoinedView");
        // The very followers that the input reads, so the hand found in this view is the one that
        // plays.
        setup_.setupBodyAndHandView->poseNodeFollowers = input_->poseNodeFollowers;
        setup_.setupBodyAndHandView->fitsThePlayer = true;
        setup_.opponentJoinedView->opponentConfigHUDManager =
            VidirIrorOpponentConfigHUDManager::AddTo(setup_.overlayTextManager->object());
    }

    void AddCoordinator() {
        SceneObject& object = game_.Add("Coordinator");
        object.Add<FPSCounter>();
        AdaptiveQualitySettings& quality = object.Add<AdaptiveQualitySettings>();
        VidirIrorManager& coordinator = object.Add<VidirIrorManager>();
        coordinator.setupManager = setup_;
        coordinator.gamePlayManager = play_;
        quality.gameId = core_.activity->id;
        // Two levels, the richer one first. The callbacks refer to the coordinator, which sits on
        // the same object as the quality settings and so goes away together with them.
        quality.configs = {{.shadows = ShadowQuality::All,
                               .customFunction = [&coordinator] { coordinator.EnablePostProcessing(); }},
            {.shadows = ShadowQuality::Disable,
                .customFunction = [&coordinator] { coordinator.DisablePostProcessing(); }}};
    }

    SceneObject& game_;
    ARGameCore& core_;
    VidirIrorSetupManager& setup_;
    Court court_;
    Ref<VidirIrorQuantumInput> input_;
    Ref<VidirIrorGamePlayManager> play_;
};

} // namespace

VidirIrorSetupManager& BuildPongScene(SceneObject& scene, GameId gameId) {
    Ref<VidirIrorSetupManager> setup;
    // The builder is a temporary and ends with this statement, but what setup() refers to belongs
    // to the scene. Add has to call back before it returns, since the next line already uses the
    // Ref.
    scene.Add("Game", [&](SceneObject& game) { setup = SceneBuilder(game, gameId).setup(); });
    NameControls(setup->setupBodyAndHandView->object(), {Control::HoldHand, Control::Walk});
    return *setup;
}

void BuildPongDemo(SceneObject& scene, GameId gameId) {
    VidirIrorSetupManager& setup = BuildPongScene(scene, gameId);
    // On the scene object itself, because the player searches the children of its own object for
    // the ball and the set-up view.
    scene.Add<PongDemoPlayer>();
    if (gameId == GameId::VidirIrorPlayerVsPlayer) {
        // Before the mode, so the name is there when the set-up acts on the choice.
        setup.guestName = RandomNameGenerator::Generate();
        setup.UpdateMode(VidirIrorSetupConfig::Mode::OnlineQuickMatch);
    }
}

} // namespace VidirIror
