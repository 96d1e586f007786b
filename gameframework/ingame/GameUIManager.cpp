/*
 * Opens the screens that belong to the states of a game and turns what the players tap there into
 * events for the owner of the scene. OnStart hands the core's state to OpenScreensBy, and the
 * overridden Open methods supply the views. Summary and video each get a model, whose events lead
 * back into the OnTap methods; these publish a restart or relaunch, close a view or go home. The
 * lifetime summary_ connects the summary's buttons with its automatic dismissal, so that a tap
 * cancels the wait.
 */
#include "gameframework/ingame/GameUIManager.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/Canvas.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/session/Session.h"
#include "foundation/text/TableNameMethods.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/setup/GameSetupViewContainer.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/ingame/summary/JambooPartyGameSummaryView.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/history/SessionVideoViewModel.h"
#include "media/files/SessionFileManager.h"
#include "progression/BaseActivityPointsCalculator.h"
#include "progression/RewardManager.h"

#include <algorithm>

void GameUIManager::OnStart() {
    OpenScreensBy(arGameCore->state);
    // A scene may come without this view, for instance when it uses the container instead.
    if (gameSetupView)
        gameSetupView->onCloseBeforeSetup.Subscribe(*this, [this] { NavigateBackToHomeUIScene(); });
}

CameraGameCore& GameUIManager::core() const { return *arGameCore; }

// ---- Before the game and in it -------------------------------------------------------------------------

Task<void> GameUIManager::OpenGameSetupView() {
    // Only a view or container that is there but inactive counts as switched off. If both are
    // missing this is false, and the setup still begins below.
    const bool isSwitchedOff = (gameSetupView && !gameSetupView->object().IsActive())
        || (gameSetupViewContainer && !gameSetupViewContainer->isActive());
    if (isSwitchedOff) {
        // Nobody will finish a setup that is not shown, so the core has to be told here or the
        // game would stay in its setup.
        arGameCore->OnInitialSetupDone();
        co_return;
    }
    if (gameSetupViewContainer)
        gameSetupViewContainer->SetCanvasSortingOrder(
            gameSetupViewContainer->canvasSortingOrder() + liftedOrder);

    // One model serves whichever view is there. BeginSetup is also called when there is none, so
    // that such a game gets its setup too.
    const std::shared_ptr<GameSetupViewModel> model = BeginSetup();
    if (arGameCore->session)
        model->localId = arGameCore->session->localId;
    if (gameSetupView) {
        gameSetupView->SetupBindings(model);
        co_await OpenView(gameSetupView);
    }
    if (gameSetupViewContainer) {
        gameSetupViewContainer->gameSetupView->SetupBindings(model);
        co_await gameSetupViewContainer->OpenView();
    }
}

void GameUIManager::FinishSetup() {
    // The container closes in the background, while the base class finishes the setup without
    // waiting for it.
    if (gameSetupViewContainer)
        Forget(gameSetupViewContainer->CloseView());
    CameraGameUIManager::FinishSetup();
}

Task<void> GameUIManager::OpenGameControlView() { return OpenStopButton(gameControlViewPrefab); }

// ---- After the game ----------------------------------------------------------------------------------

static bool HasRewards(GameId game) {
    // A game that is not listed here gets an ordinary summary, even if it has a points calculator.
    static constexpr GameId games[] {GameId::CrossTraining, GameId::OrderedReaction, GameId::Reaction,
        GameId::WhackAMole, GameId::HighKicks, GameId::TwoPlayerReaction, GameId::TwoPlayerOrderedReaction,
        GameId::ConeKnockout, GameId::HoleInAWall, GameId::LaserDodge, GameId::WhackAMole2P};
    return std::ranges::find(games, game) != std::end(games);
}

Task<void> GameUIManager::OpenGameSummaryView() {
    // The reward flow needs all three: the mod, a calculator and a listed game. Otherwise the
    // custom summary goes before the usual one if the scene has set it.
    if (Utils::isModEnabled() && arGameCore->activityPointsCalculator && HasRewards(arGameCore->activity->id))
        co_await StartPostGameSummaryFlow();
    else if (customJambooPartySummaryPrefab)
        co_await PerformOpenGameSummaryView(customJambooPartySummaryPrefab.Instantiate(object()));
    else
        co_await PerformOpenGameSummaryView(gameSummaryViewPrefab.Instantiate(object()));
}

Task<void> GameUIManager::PerformOpenGameSummaryView(Ref<View> summary) {
    // Each summary starts with a lifetime of its own, since a tap on an earlier one has ended that
    // one's.
    summary_ = Lifetime();
    const auto model = std::make_shared<GameSummaryViewModel>(
        arGameCore->activity, arGameCore->session, "", "", arGameCore->highScore);
    // Both searches run in the background and fill the model when they are done, so the summary
    // opens without waiting for files.
    Forget(FindSessionVideo(model));
    Forget(FindSessionThumbnail(model));
    // Only the usual summary needs the manager and is lifted above other canvases; the party's
    // summary just takes the model. A new kind of summary needs its own branch, or it opens
    // without a model.
    if (auto* view = dynamic_cast<GameSummaryView*>(&*summary)) {
        view->gameUIManager = *this;
        view->canvas().order += liftedOrder;
        view->SetModel(model);
    } else if (auto* partyView = dynamic_cast<JambooPartyGameSummaryView*>(&*summary)) {
        partyView->SetModel(model);
    }

    // The lifetime ends before the choice is passed on, so that the automatic dismissal cannot add
    // a second one.
    model->onTapCloseButton.Subscribe(*this, [this] {
        summary_.End();
        OnTapGameSummaryViewCloseButton();
    });
    model->onTapReplayButton.Subscribe(*this, [this] {
        summary_.End();
        OnTapGameSummaryViewReplayButton();
    });
    // Taps that arrive while the video view is still opening are dropped, so a quick double tap
    // does not open it twice.
    model->onTapThumbnail.Subscribe(*this, WhileBusy::Drop,
        [this] { return OpenSessionVideoView(arGameCore->activity, arGameCore->session); });
    // A tie is no new best: with a high score of 10, a game of 10 stays silent and one of 11 is
    // announced.
    if (model->isHighScore.value())
        onHighScore.Publish(arGameCore->session);
    co_await OpenView(summary);
    // The time starts to run only when the summary is fully open, so a slow opening does not
    // shorten it.
    if (autoDismissSummary)
        Forget(DismissSummaryLater(summary_));
}

// The token ties this task to the summary. It is not read here, but once a tap has ended summary_
// the wait is cancelled and the line after it does not run.
Task<void> GameUIManager::DismissSummaryLater(CancellationToken) {
    co_await Delay(float(summaryScreenDuration));
    OnTapGameSummaryViewCloseButton();
}

Task<void> GameUIManager::FindSessionVideo(std::shared_ptr<GameSummaryViewModel> model) {
    // The task holds the model by its own shared pointer, so the result has a place to go even if
    // the summary is closed during the search.
    const auto path = co_await SessionFileManager::instance().GetSessionVideo(
        model->session.value()->localId, SceneRecorder::Quality::p720);
    model->sessionVideoPath.Set(path ? path->string() : "");
}

Task<void> GameUIManager::FindSessionThumbnail(std::shared_ptr<GameSummaryViewModel> model) {
    const auto path = co_await SessionFileManager::instance().GetSessionVideoThumbnail(
        model->session.value()->localId, SceneRecorder::Quality::p720);
    model->sessionThumbnailPath.Set(path ? path->string() : "");
}

void GameUIManager::OnTapGameSummaryViewCloseButton() {
    // Reached by a tap as well as by the automatic dismissal, so both respect relaunchAfterClose.
    if (relaunchAfterClose)
        onRelaunchGame.Publish(arGameCore->activity);
    else
        NavigateBackToHomeUIScene();
}

void GameUIManager::OnTapGameSummaryViewReplayButton() { onRestartGame.Publish(arGameCore->activity); }

Task<void> GameUIManager::StartPostGameSummaryFlow() {
    // The cast cuts off any fraction, so a score of 12.9 would count as 12 for the rewards.
    const PostGameSummary summary {.gameId = arGameCore->activity->id,
        .activityPointsToGain = arGameCore->activityPointsCalculator->GetActivityPointsToGain(),
        .gameResult = std::make_shared<ScoreGameResult>(int(arGameCore->session->score))};
    const Ref<PostGameUIViewManager> screens =
        co_await RewardManager::Instance()->StartPostGameSummaryFlow(summary);
    // Leaving comes first and the reward screens are destroyed after it, so they are still there
    // when the way home begins.
    NavigateBackToHomeUIScene();
    co_await screens->ResetAndDestroy();
}

// ---- The video of the game ---------------------------------------------------------------------------

Task<void> GameUIManager::OpenSessionVideoView(
    std::shared_ptr<ActivityBase> activity, std::shared_ptr<Session> session) {
    const Ref<SessionVideoView> view = sessionVideoViewPrefab.Instantiate(object());
    // Strictly greater, as for the announcement of a high score. The view and the analytics get
    // the same value.
    const bool isPersonalBest = session->score > arGameCore->highScore;
    const auto model = std::make_shared<SessionVideoViewModel>(session->localId, activity, isPersonalBest);
    view->SetModel(model);
    // The callback holds the view it was made for, so that this one is closed whatever else lies
    // on the stack.
    model->onTapClose.Subscribe(*this, [this, view] { OnTapSessionVideoCloseButton(view); });
    model->onConfirmDeleteVideo.Subscribe(*this, [this] { OnTapConfirmDeleteVideo(); });
    co_await OpenView(view);
    // Counted only after the view has opened.
    Analytics::VisitGameVideo(*activity, isPersonalBest, Analytics::VisitGameVideoFrom::GameSummary);
}

void GameUIManager::OnTapSessionVideoCloseButton(Ref<SessionVideoView> view) { Forget(CloseView(view)); }

void GameUIManager::OnTapConfirmDeleteVideo() { NavigateBackToHomeUIScene(); }
