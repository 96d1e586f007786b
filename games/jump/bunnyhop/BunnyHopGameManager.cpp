/*
 * Carries a run from start to finish as a chain of awaited steps: Run opens a session, loads the
 * level, waits for the first jump and then for the goal, the stop button or the time limit, and
 * EndGame records the result. Beside it, OnFrame moves the clock and reads the developer keys.
 * Both sides share gameState, startTime_ and pendingEnd_. A new start puts a fresh Lifetime into
 * run_, which ends the waits of the run before. RecordRun does the same, so a run is written once.
 */
#include "games/jump/bunnyhop/BunnyHopGameManager.h"

#include "engine/async/TaskGroups.h"
#include "engine/async/Waits.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Rounding.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/scene/Template.h"
#include "engine/text/TimeText.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/session/SessionController.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "games/jump/bunnyhop/BunnyHopMods.h"
#include "games/jump/bunnyhop/BunnyHopUIManager.h"
#include "games/jump/bunnyhop/CameraFollower.h"
#include "games/jump/bunnyhop/GoalIndicator.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/character/Pickups.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/bunnyhop/platforms/PlatformScroller.h"
#include "games/jump/bunnyhop/session/BunnyHopAnalyticsManager.h"
#include "media/capture/ThumbnailCapturer.h"

#include <array>

namespace BunnyHop {

constexpr int hurrySeconds = 10;
constexpr double developerTimeStep = 10;

void BunnyHopGameManager::OnStart() {
    arGameCore->sessionController->sessionEnded.Subscribe(
        *this, [this](const auto&) { HandleSessionEnded(); });
    timeScore.Subscribe(
        *this, [this](float seconds) { timeScoreboard->UpdateScore(FormatTime(seconds), false); });
    if (jumpLevelConfig)
        Forget(RestartGame());
    else
        HideNecessaryElementsForLevelSelectionView();
}

void BunnyHopGameManager::OnFrame() {
    if (DeveloperKeys::Current().areOn && platformContainer->IsActive())
        HandleDeveloperKeys();
    // gameState is still Playing during the celebration and the game over display. pendingEnd_ is
    // what freezes the clock then.
    if (gameState.value() == GameState::Playing && !pendingEnd_)
        UpdateTimeScore();
}

// Minus and Equals move the start, not the clock: with a limit of 60 s and 20 s gone, Minus turns
// the 40 s left into 30. M with Shift is tested before plain M, which would otherwise catch it. W
// and L go through EndGame, which ignores them unless a run is being played.
void BunnyHopGameManager::HandleDeveloperKeys() {
    if (WentDown(Key::R) && gameState.value() == GameState::Playing)
        Forget(RestartGame());
    else if (WentDown(Key::Minus))
        startTime_ -= developerTimeStep;
    else if (WentDown(Key::Equals))
        startTime_ += developerTimeStep;
    else if (WentDown(Key::M) && (IsHeld(Key::LeftShift) || IsHeld(Key::RightShift)))
        Mixer().SetVolume(1 - Mixer().volume());
    else if (WentDown(Key::M))
        backgroundMusic->SetActive(!backgroundMusic->IsActive());
    else if (WentDown(Key::W))
        Forget(PlayerReachedGoal());
    else if (WentDown(Key::L))
        Forget(PlayerRanOutOfTime());
    else if (WentDown(Key::C))
        arGameCore->thumbnailCapturer->doRawThumbnailCapture.Publish();
}

// ---- A run -------------------------------------------------------------------------------------------

Task<void> BunnyHopGameManager::StartLevel(LevelRef config) {
    jumpLevelConfig = std::move(config);
    return RestartGame();
}

Task<void> BunnyHopGameManager::RestartGame() {
    run_ = Lifetime();
    // Leaving Playing before the core is reset means that a session end raised on the way is not
    // recorded as a result: HandleSessionEnded returns in any other state.
    if (gameState.value() == GameState::Playing)
        gameState.Set(GameState::NotStarted);
    return Run(run_);
}

Task<void> BunnyHopGameManager::Run(CancellationToken run) {
    arGameCore->Reset();
    arGameCore->session = arGameCore->sessionController->CreateSession(*arGameCore->activity);
    cameraFrame->object().SetActive(true);
    co_await PrepareLevel(run);
    startLevelFeedbacks->Play();

    if (!co_await GameSetupPhase(run))
        co_return;
    const BunnyHopEndCause endCause = co_await GamePlayPhase(run);
    co_await EndGame(endCause, run);
}

Task<bool> BunnyHopGameManager::GameSetupPhase(CancellationToken run) {
    BunnyHopAnalyticsManager::Instance()->SetupStart();
    // First gives the index of the wait that is over first, so 0 is the jump and 1 the stop
    // button.
    const bool hasJumped = co_await First(playerStateController->onJump.Next(), StopButtonTap(run)) == 0;
    BunnyHopAnalyticsManager::Instance()->SetupEnd(hasJumped);
    if (!hasJumped) {
        // Without a UI manager StopButtonTap never completes, so there is one whenever this line
        // is reached.
        bunnyHopUIManager->GameStopped(true);
        co_return false;
    }

    arGameCore->OnInitialSetupDone();
    // ResetGameStates has set the start already, but the time spent waiting for the first jump
    // must not count.
    startTime_ = Now().realSeconds();
    gameState.Set(GameState::Playing);
    platformScroller->autoScroll = true;
    cameraFollower->enabled = true;
    co_return true;
}

Task<BunnyHopEndCause> BunnyHopGameManager::GamePlayPhase(CancellationToken run) {
    using enum BunnyHopEndCause;
    const std::size_t first =
        co_await First(playerStateController->onReachGoal.Next(), StopButtonTap(run), TimeUp(run));
    // The causes stand in the order of the waits above: 0 is the goal, 1 the stop button, 2 the
    // time limit. Change both together.
    co_return std::array {Finished, ManualStop, RanOutOfTime}[first];
}

Task<void> BunnyHopGameManager::StopButtonTap(CancellationToken) {
    if (bunnyHopUIManager)
        co_await bunnyHopUIManager->onStopButtonTap.Next();
    else
        co_await Until([] { return false; });
}

Task<void> BunnyHopGameManager::TimeUp(CancellationToken) {
    // UpdateTimeScore holds the time left at 0 or above, so 0 is the value to wait for.
    // ResetGameStates has refilled it by now, and a 0 from the last run cannot end this one.
    co_await Until(
        [this] { return jumpLevelConfig->timerType == JumpTimerType::CountDown && timeScore.value() <= 0; });
}

// Subtracts in double and narrows only the small difference, because a float would lose fractions
// of a second on a large clock value.
float BunnyHopGameManager::ElapsedSeconds() const { return float(Now().realSeconds() - startTime_); }

void BunnyHopGameManager::UpdateTimeScore() {
    if (jumpLevelConfig->timerType == JumpTimerType::CountUp) {
        timeScore.Set(ElapsedSeconds());
        return;
    }
    timeScore.Set(std::max(0.0f, jumpLevelConfig->timeLimit - ElapsedSeconds()));
    // The cast drops the fraction, so this holds from just under 11 s left down to 10. IsPlaying
    // keeps the effect from starting again in each of those frames.
    if (int(timeScore.value()) == hurrySeconds && !countDownFeedbacks->IsPlaying())
        countDownFeedbacks->Play();
}

// ---- The level ---------------------------------------------------------------------------------------

Task<void> BunnyHopGameManager::ResetGameToInitialState() {
    run_ = Lifetime();
    // Clears a finished run's End as well, which RestartGame leaves standing. No session is
    // created here.
    gameState.Set(GameState::NotStarted);
    return PrepareLevel(run_);
}

Task<void> BunnyHopGameManager::PrepareLevel(CancellationToken run) {
    pendingEnd_.reset();
    // Loading comes first because ApplyMods and ResetGameStates both work on the new levelGrid.
    // levelWasReset comes last, so its listeners find everything in place.
    co_await LoadLevelMap(run);

    cameraSpaceUI->SetActive(true);
    platformContainer->SetActive(true);
    playerStateController->object().SetActive(true);
    playerKitController->DetachFromMovingPlatform();
    ApplyMods();
    ResetGameStates();
    levelWasReset.Raise();
}

Task<void> BunnyHopGameManager::LoadLevelMap(CancellationToken) {
    playerStateController->ReturnToOriginalParent(); // a platform may have taken it along
    if (levelGrid) {
        // Takes the old level out of play at once, whenever the destruction itself takes effect.
        levelGrid->object().SetActive(false);
        levelGrid->object().Destroy();
    }

    assetLoader_.LoadReference(jumpLevelConfig->levelGrid);
    const AssetLoader::Entry entry = assetLoader_.FindReference(jumpLevelConfig->levelGrid);
    if (entry && entry->handle)
        co_await Outcome(*entry->handle);
    const auto grid = entry ? entry->GetResult<Template<JumpLevelGrid>>() : Template<JumpLevelGrid>();
    // A missing entry also ends up here as an empty template, so the error can name the level.
    if (!grid)
        throw std::runtime_error("Unable to load Bunny Hop level: " + jumpLevelConfig->id);
    levelGrid = grid.Instantiate(*platformContainer);
}

void BunnyHopGameManager::ApplyMods() {
    const BunnyHopLook look = LookOfActiveMods(defaultTheme);
    // Each load makes a new grid, so the theme has to be applied again even if the mods are
    // unchanged.
    levelGrid->UpdateWithTheme(*look.theme);
    playerStateController->characterType.Set(look.character);
}

void BunnyHopGameManager::ResetGameStates() {
    playerStateController->ResetStates();
    fruitScoreboard->UpdateScore("×0", false);
    countDownFeedbacks->Stop();
    startTime_ = Now().realSeconds();
    // With the start set to now, this shows the full limit, or 0 when counting up. It stays so
    // until the first jump, since OnFrame moves the clock only while Playing.
    UpdateTimeScore();
    if (gameOverContainer)
        gameOverContainer->SetActive(false);

    platformScroller->autoScroll = jumpLevelConfig->autoScroll;
    platformScroller->autoScrollPosition = jumpLevelConfig->autoScrollPosition;
    platformScroller->autoScrollVelocity = jumpLevelConfig->autoScrollVelocity;
    platformScroller->ResetPosition();
    cameraFollower->ResetPosition();
    cameraFollower->enabled = false;

    // The player is placed first: progress counts from there, not from where the last run ended.
    SceneObject& player = playerStateController->object();
    player.transform().SetPosition({0, playerInitialPosition, player.transform().localPosition().z});
    if (levelGrid->jumpGoal)
        goalIndicator->goal = levelGrid->jumpGoal->object();
    goalIndicator->player = player;
    goalIndicator->Reset();

    // Takes back what PauseGame did at the end of the last run.
    playerStateController->SetDisablePoseController(false);
    playerStateController->controlType.Set(bunnyHopControlType);
}

void BunnyHopGameManager::HideNecessaryElementsForLevelSelectionView() {
    cameraFrame->object().SetActive(false);
    platformContainer->SetActive(false);
    playerStateController->object().SetActive(false);
    cameraSpaceUI->SetActive(false);
}

// ---- The end -----------------------------------------------------------------------------------------

void BunnyHopGameManager::PauseGame() {
    playerStateController->SetDisablePoseController(true);
    platformScroller->autoScroll = false;
    countDownFeedbacks->Stop();
}

Task<void> BunnyHopGameManager::EndGame(BunnyHopEndCause endCause, CancellationToken) {
    if (gameState.value() != GameState::Playing)
        co_return;
    // The time is taken before the waits below, so the celebration does not lengthen the run.
    const RunEnd end {endCause, ElapsedSeconds()};
    // A later end can still pass the check above, as the state remains Playing. A stop during the
    // celebration has no delay of its own and so overtakes the goal.
    pendingEnd_ = end;
    arGameCore->thumbnailCapturer->doRawThumbnailCapture.Publish();
    PauseGame();

    if (endCause == BunnyHopEndCause::Finished) {
        co_await Delay(celebrationTime);
    } else if (endCause == BunnyHopEndCause::RanOutOfTime) {
        if (gameOverContainer)
            gameOverContainer->SetActive(true);
        co_await Delay(gameOverTime);
    }
    // The core begins to play a frame after the first jump, and cannot be stopped before that.
    while (arGameCore->state.value() != ARGameCore::GameState::Playing)
        co_await NextFrame();

    // Must come before StopGame, so that the session is complete when it ends. It also ends the
    // lifetime this task runs under, so nothing may be awaited from here on.
    RecordRun(end);
    arGameCore->StopGame(false);
}

// The core ends a session by itself when the application is paused. It is saved right after this.
void BunnyHopGameManager::HandleSessionEnded() {
    // When EndGame stops the core, the state is End already and the result is not written a second
    // time.
    if (gameState.value() != GameState::Playing)
        return;
    PauseGame();
    // A pause during the celebration still counts as Finished, with the time of the goal. Only a
    // run without a pending end becomes a manual stop.
    RecordRun(pendingEnd_.value_or(RunEnd {BunnyHopEndCause::ManualStop, ElapsedSeconds()}));
}

void BunnyHopGameManager::RecordRun(RunEnd end) {
    run_ = Lifetime(); // every other end and wait is over
    if (gameOverContainer)
        gameOverContainer->SetActive(false);
    gameState.Set(GameState::End);

    Session& session = *arGameCore->session;
    session.levelPath = jumpLevelConfig->id;
    session.endTime = DateTime::LocalNow();
    session.duration = end.completionTime;
    session.endCause = end.cause;
    session.fruits = playerStateController->point();
    // The stars depend on the fruits and the score on the stars, so these three keep their order.
    session.stars = jumpLevelConfig->CalculateStars(end.cause, end.completionTime, session.fruits);
    session.score = NormalizeScore(session.stars, end.completionTime, float(session.fruits));
    BunnyHopAnalyticsManager::Instance()->GameEnd(goalIndicator->progress);
}

float BunnyHopGameManager::NormalizeScore(float numOfStars, float duration, float numOfFruits) {
    constexpr float starWeight = 100'000'000, secondWeight = 10'000, longestDuration = 9999;
    // 2 stars in 90 s give 200,000,000 + 9909 * 10,000 = 299,090,000. The time part is at most
    // 99,990,000, just below one star, and turns negative beyond 9999 s. Floats of this size are
    // 32 apart, which is where small fruit counts vanish.
    return numOfStars * starWeight + (longestDuration - float(RoundHalfToEven(duration))) * secondWeight
        + numOfFruits;
}

std::string BunnyHopGameManager::FormatTime(float duration) {
    // Whole hours are dropped: 3661 s reads as 01:01.
    return MinutesText(std::chrono::seconds(RoundHalfToEven(duration)) % std::chrono::hours(1));
}

} // namespace BunnyHop
