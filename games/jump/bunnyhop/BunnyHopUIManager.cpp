/*
 * Leads the player through the screens around a run: map, game controls, summary, video and back.
 * Events drive it: the map's view model starts levels, the core's Ended state opens a summary or
 * the reward screens, and the summary's buttons start a level again or return to the map. The
 * map's view is created once and stays at the bottom of the stack, hidden during a run; its view
 * model holds the selected level that the later steps rely on. Most view changes are tasks started
 * with Forget, so they overlap.
 */
#include "games/jump/bunnyhop/BunnyHopUIManager.h"

#include "engine/async/ReactiveProperty.h"
#include "engine/async/Task.h"
#include "engine/async/TaskQueue.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/input/Keys.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/interaction/FocusScope.h"
#include "foundation/Logger.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/GameControlView.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"
#include "games/jump/bunnyhop/levels/JumpLevelRecords.h"
#include "games/jump/bunnyhop/selection/JumpLevelSelectionView.h"
#include "games/jump/bunnyhop/selection/JumpLevelSelectionViewModel.h"
#include "games/jump/bunnyhop/session/BunnyHopAnalyticsManager.h"
#include "games/jump/bunnyhop/summary/BunnyHopNewLevelDialog.h"
#include "games/jump/bunnyhop/summary/JumpLevelSummaryView.h"
#include "media/files/SessionFileManager.h"
#include "media/recording/SceneRecorder.h"
#include "media/recording/SceneRecordingManager.h"
#include "progression/BaseActivityPointsCalculator.h"
#include "progression/PostGameSummary.h"
#include "progression/RewardManager.h"
#include "progression/postgame/PostGameUIViewManager.h"

#include <string>

namespace BunnyHop {

namespace Stored = PlayerPrefsStore::BunnyHop;

// The map is opened first, so the dialog for new levels lies above it. Whether to show that dialog
// is asked before the visit is stored.
void BunnyHopUIManager::OnStart() {
    SetupBindings();
    Forget(OpenJumpLevelSelectionView());
    if (Stored::shouldShowNewLevelDialog())
        Forget(OpenNewLevelDialog());
    Stored::VisitGameScene();
    PlayMusic("home");
}

void BunnyHopUIManager::SetupBindings() {
    // The end of a run is noticed only here, through the core's state, whether the goal was
    // reached, the time ran out or the player stopped.
    arGameCore->state.Subscribe(*this, [this](ARGameCore::GameState state) {
        Log(LogLevel::Line, "State updated to " + std::string(NameOf(state)));
        if (state == ARGameCore::GameState::Ended)
            Forget(HandleEndOfRun());
    });
}

void BunnyHopUIManager::PlayMusic(const char* name) {
    // Without a music source the screens work on in silence.
    if (!music)
        return;
    music->SetClip(Sound(name));
    music->Play();
}

// ---- The map -----------------------------------------------------------------------------------------

Task<void> BunnyHopUIManager::OpenJumpLevelSelectionView() {
    levelSelectionView_ = levelSelectionViewTemplate.Instantiate(object());
    // Kept as a member because runs and summaries read the selected level and the next one from it
    // long after this method.
    jumpLevelSelectionViewModel = levelSelectionView_->viewModel;
    JumpLevelSelectionViewModel& model = *jumpLevelSelectionViewModel;
    model.backToHomeScene.Subscribe(*this, [this] { NavigateBackToHomeUIScene(); });
    model.onStartLevel.Subscribe(*this, [this](const LevelRef& level) { StartLevel(level); });
    // The control type chosen on the map goes straight into the game manager.
    model.bunnyHopControlType.Subscribe(
        *this, [this](BunnyHopControlType type) { bunnyHopGameManager->bunnyHopControlType = type; });
    co_await OpenView(levelSelectionView_);
}

Task<void> BunnyHopUIManager::OpenNewLevelDialog() {
    const Ref<BunnyHopNewLevelDialog> dialog = newLevelDialogTemplate.Instantiate(object());
    // Tied to the dialog, so the subscription ends with it. The dialog counts as visited only when
    // this button is tapped.
    dialog->onTapGetStartedButton.Subscribe(*dialog, [this, dialog] {
        Forget(CloseView(dialog));
        Stored::VisitUpdateDialog();
    });
    co_await OpenView(dialog);
}

void BunnyHopUIManager::ShowLevelSelectionView() {
    // StartLevel has switched the map off, so it must be active again before the views above it
    // close and reveal it.
    levelSelectionView_->object().SetActive(true);
    Forget(CloseViewsAbove(levelSelectionView_, Animated::Yes));
    Forget(OpenView(levelSelectionView_));
    Forget(ResetBehindTheMap());
    PlayMusic("home");
}

// A reset shows the level when it has been loaded, which may be later.
Task<void> BunnyHopUIManager::ResetBehindTheMap() {
    // The reset is started but not awaited yet, so the level's elements can be hidden at once.
    // They are hidden again after it, because the loaded level would otherwise appear behind the
    // map.
    const Task<void> reset = bunnyHopGameManager->ResetGameToInitialState();
    bunnyHopGameManager->HideNecessaryElementsForLevelSelectionView();
    co_await reset;
    bunnyHopGameManager->HideNecessaryElementsForLevelSelectionView();
}

// ---- A run -------------------------------------------------------------------------------------------

void BunnyHopUIManager::StartLevel(const LevelRef& level) {
    // Starts the level while the views above the map are still closing. The map is switched off,
    // not closed, so that ShowLevelSelectionView can bring back the same view and view model.
    Forget(bunnyHopGameManager->StartLevel(level));
    Forget(CloseViewsAbove(levelSelectionView_, Animated::Yes));
    levelSelectionView_->object().SetActive(false);
    Forget(OpenGameControlView());
    PlayMusic("play-garden");
}

// During setup there is no run to sum up, so the player returns to the map. Later the manager
// stops the run, and the summary follows through the Ended state.
void BunnyHopUIManager::GameStopped(bool stopDuringSetup) {
    if (stopDuringSetup)
        ShowLevelSelectionView(); // which resets the level
    else
        Forget(bunnyHopGameManager->UserStopGame());
}

Task<void> BunnyHopUIManager::HandleEndOfRun() {
    arGameCore->recordingManager->UnsetSceneRecorder();
    JumpLevelSelectionViewModel& selection = *jumpLevelSelectionViewModel;
    // Read before the finished session is published to the selection, so the run is compared with
    // the record as it stood before and not with itself.
    const std::optional<JumpLevelRecord> earlierBest = selection.RecordOf(selection.selectedLevel.value());
    selection.onFinishLevel.Publish(arGameCore->session);
    // The view below is the map, which must stay hidden while the summary comes up.
    if (const Ref<GameControlView> controls = FindTopViewOfType<GameControlView>())
        Forget(CloseView(controls, Animated::Yes, ActivateViewBelow::No));

    PlayMusic("summary");
    // With mods enabled the reward flow replaces the level summary, and the earlier record is not
    // used.
    if (Utils::isModEnabled())
        co_await StartPostGameSummaryFlow();
    else
        co_await OpenZedudeJumpLevelSummaryView(earlierBest);
}

// ---- After it ----------------------------------------------------------------------------------------

static Task<void> ShowPath(Ref<JumpLevelSummaryViewModel> model,
    ReactiveProperty<std::string> JumpLevelSummaryViewModel::*field,
    Task<std::optional<std::filesystem::path>> search) {
    const std::optional<std::filesystem::path> path = co_await search;
    // The search may end after the summary has closed, so the model is checked again after the
    // wait. If no file was found, the field keeps its value.
    if (model && path)
        ((*model).*field).Set(path->string());
}

Task<void> BunnyHopUIManager::OpenZedudeJumpLevelSummaryView(std::optional<JumpLevelRecord> earlierBest) {
    constexpr auto quality = SceneRecorder::Quality::p720;
    // A share of the session is held here, so it stays valid even if the core moves on to another.
    const std::shared_ptr<Session> session = arGameCore->session;
    JumpLevelSummaryView& view = levelSummaryViewTemplate.Instantiate(object());
    JumpLevelSummaryViewModel& model = *view.viewModel;
    SessionFileManager& files = SessionFileManager::instance();
    // Both searches run on their own, so the summary opens without waiting for files; ShowPath
    // fills in each path when it is found.
    Forget(ShowPath(model, &JumpLevelSummaryViewModel::sessionVideoPath,
        files.GetSessionVideo(session->localId, quality)));
    Forget(ShowPath(model, &JumpLevelSummaryViewModel::sessionThumbnailPath,
        files.GetSessionVideoThumbnail(session->localId, quality)));

    model.game.Set(arGameCore->activity);
    model.session.Set(session);
    model.currentLevel.Set(jumpLevelSelectionViewModel->selectedLevel.value());
    model.nextLevel.Set(jumpLevelSelectionViewModel->nextLevel());
    // A value from the comparison means that this run improved on the earlier record in some way;
    // an empty one means no high score.
    model.isHighScore.Set(
        JumpLevelSelectionViewModel::CompareRecords(earlierBest, FromLocalSession(*session)).has_value());
    // The model must hold its level and session by now, as BindSummary copies both into the button
    // handlers.
    BindSummary(model);
    if (model.isHighScore.value())
        onHighScore.Publish(session);
    co_await OpenView(view);
}

// The handlers keep the level and session of this summary, so tracking and replay refer to the run
// shown, whatever is selected later.
void BunnyHopUIManager::BindSummary(JumpLevelSummaryViewModel& summary) {
    const LevelRef level = summary.currentLevel.value();
    const std::shared_ptr<Session> session = summary.session.value();
    summary.onTapCloseButton.Subscribe(*this, [=, this] {
        BunnyHopAnalyticsManager::TrackExitBunnyHopLevel(level->id, session.get());
        ShowLevelSelectionView();
    });
    // Taps are dropped while a video view is still being opened, so a double tap opens one.
    summary.onTapThumbnail.Subscribe(
        *this, WhileBusy::Drop, [=, this] { return OpenSessionVideoView(arGameCore->activity, session); });
    summary.onTapReplayButton.Subscribe(*this, [=, this] {
        BunnyHopAnalyticsManager::TrackReplayBunnyHopLevel(level->id, session.get());
        StartLevel(level);
    });
    summary.onTapNextLevelButton.Subscribe(*this, [this] { StartNextLevel(); });
}

// Both levels are read before the selection changes, because nextLevel depends on it: with 1
// selected it gives 2, and once 2 is set it would give 3.
void BunnyHopUIManager::StartNextLevel() {
    const LevelRef current = jumpLevelSelectionViewModel->selectedLevel.value();
    const LevelRef next = jumpLevelSelectionViewModel->nextLevel();
    if (!next) {
        Logger::LogError("Unexpectedly found null for next level of " + current->id);
        return;
    }
    Logger::Log("Next level: " + next->id);
    // The selection must move along with the run, or the result would be compared with the record
    // of the level before.
    jumpLevelSelectionViewModel->selectedLevel.Set(next);
    BunnyHopAnalyticsManager::TrackStartNextBunnyHopLevel(current->id, next->id, arGameCore->session.get());
    StartLevel(next);
}

void BunnyHopUIManager::OnTapGameSummaryViewReplayButton() {
    // Closes whatever view is on top, so the summary must be the topmost one.
    Forget(CloseView(topView()));
    Forget(bunnyHopGameManager->RestartGame());
}

// Copies the session's figures into a result, hands it to the reward flow and waits until that
// gives back its screens. It needs a reward manager and a points calculator on the core.
Task<void> BunnyHopUIManager::StartPostGameSummaryFlow() {
    const Session& session = *arGameCore->session;
    const auto result = std::make_shared<BunnyHopGameResult>();
    result->score = int(session.score);
    result->duration = session.duration;
    result->stars = session.stars;
    result->fruits = session.fruits;
    const PostGameSummary summary {.gameId = arGameCore->activity->id,
        .activityPointsToGain = arGameCore->activityPointsCalculator->GetActivityPointsToGain(),
        .gameResult = result};
    const Ref<PostGameUIViewManager> screens =
        co_await RewardManager::Instance()->StartPostGameSummaryFlow(summary);
    // The map is restored first, then the scene is left, and the reward screens are destroyed
    // last, so they cover the change until then.
    ShowLevelSelectionView(); // for the next visit
    NavigateBackToHomeUIScene();
    co_await screens->ResetAndDestroy();
}

// The player of videos has no use for the back key of its own. The view closes a frame later, or the key
// would act on the one below, too.
class VideoBackKey : public Component {
protected:
    void OnFrame() override {
        // Acts only when Escape went down in this frame and the video has the keys, so a view
        // above the video keeps its own use of the key.
        if (const Ref<SessionVideoView> video = object().Find<SessionVideoView>();
            WentDown(Key::Escape) && HasKeys(*video))
            CallAfter(0, [video] { video->OnClosePressed(); });
    }
};

// The music stops here and is resumed by the handlers that close or delete the video. A new way
// out of the video must resume it, too.
Task<void> BunnyHopUIManager::OpenSessionVideoView(
    std::shared_ptr<ActivityBase> activity, std::shared_ptr<Session> session) {
    bunnyHopGameManager->StopBackgroundMusic();
    Task<void> opening = GameUIManager::OpenSessionVideoView(std::move(activity), std::move(session));
    // Relies on the base method having put the video on top of the stack by the time it hands back
    // its task, which is still running here.
    topView()->object().Add<VideoBackKey>();
    return opening;
}

void BunnyHopUIManager::OnTapSessionVideoCloseButton(Ref<SessionVideoView> view) {
    // The base class closes the view first; only then does the game's music return.
    GameUIManager::OnTapSessionVideoCloseButton(view);
    bunnyHopGameManager->ResumeBackgroundMusic();
}

// Deleting the video also closes the summary that offered it, and the music stopped for the video
// is taken up again.
void BunnyHopUIManager::OnTapConfirmDeleteVideo() {
    OnTapGameSummaryViewCloseButton();
    bunnyHopGameManager->ResumeBackgroundMusic();
}

} // namespace BunnyHop
