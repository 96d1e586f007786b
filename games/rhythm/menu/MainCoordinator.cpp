/*
 * Turns the events of the menu's pages into changes of page or scene, each a coroutine that awaits
 * the pages it touches. Bind connects an event to its change, and Hold keeps transition_ set until
 * that change has ended, so events bound this way are dropped meanwhile. The same flag covers the
 * opening, which chooses between the welcome page and the last song by the type that the scene
 * transition passer holds. What the menu needs again after a game is kept in that passer.
 */
#include "games/rhythm/menu/MainCoordinator.h"

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/async/TaskGroups.h"
#include "engine/async/TaskState.h"
#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/scene/Scenes.h"
#include "games/rhythm/analytics/AnalyticsManager.h"
#include "games/rhythm/app/AppOutsideTesting.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/app/SingletonManager.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/beatmap/MusicMenuConfig.h"
#include "games/rhythm/menu/WelcomePageController.h"

#include <fmt/format.h>
#include <optional>
#include <string>

namespace Rhythm {

static constexpr float openingDelay = 0.1f;
static constexpr float overlapDelay = 0.2f; // between the moves of two pages

// Dereferences the instance unchecked, so it may be called only while the singletons live, which
// LeaveGame ends.
static AnalyticsManager& Reports() { return *AnalyticsManager::Instance(); }
static SceneTransitionDataPasser& Passer() { return *SceneTransitionDataPasser::Instance(); }

// The argument types of the event must match the parameters of the change: GameModeSelected
// carries a GameModeInfoPtr, and OpenSongs takes one. An event raised during a change is not
// queued for later.
template <class... Arguments>
void MainCoordinator::Bind(Event<Arguments...>& event, Task<void> (MainCoordinator::*change)(Arguments...)) {
    event.Subscribe(*this, [this, change](const Arguments&... arguments) {
        if (!inTransition())
            Forget(Hold((this->*change)(arguments...)));
    });
}

// The flag is held by a local, so it is released when this coroutine ends, also when the change
// throws; a failed change does not lock the menu.
Task<void> MainCoordinator::Hold(Task<void> change) {
    const Lifetime running = transition_.Set();
    co_await change;
}

void MainCoordinator::OnCreated() {
    AppOutsideTesting::LogLoadingTimeIfAvailable(Now().realSeconds());

    WelcomePageController& welcome = *welcomePageController;
    // Reported here and not at the end of the change, as the page changes do, because LeaveGame
    // kills the singletons on its way.
    welcome.BackButtonClicked.Subscribe(*this, [] {
        if (AnalyticsManager::Instance()) // not any more while the home scene loads
            Reports().TrackLeaveGame();
    });
    Bind(welcome.BackButtonClicked, &MainCoordinator::LeaveGame);
    Bind(welcome.StartButtonClicked, &MainCoordinator::OpenModes);
    Bind(welcome.CreditsButtonClicked, &MainCoordinator::OpenCredits);
    welcome.StartButtonLongPressed.Subscribe(*this, [this] {
        if (zuConfig->enableDevMenu)
            OpenDevMenu();
    });
    Bind(creditsPageController->BackButtonClicked, &MainCoordinator::CloseCredits);
    Bind(gameModePageController->GameModeSelected, &MainCoordinator::OpenSongs);
    Bind(gameModePageController->BackButtonClicked, &MainCoordinator::CloseModes);
    Bind(musicMenuPageController->BackButtonClicked, &MainCoordinator::CloseSongs);
    Bind(musicMenuPageController->MusicStartButtonClicked, &MainCoordinator::StartSong);
    musicMenuPageController->DifficultySelectionChanged.Subscribe(*this, [](BeatmapDifficulty difficulty) {
        // Kept in the passer at once, so that PresentLastSong can restore the difficulty after a
        // game.
        Passer().musicMenuData.lastSelectedDifficulty = difficulty;
        Reports().TrackChangeDifficultySelection(difficulty);
    });

    welcome.SetBackButtonActive(zuConfig->isInsideZU);
}

// ---- Opening, behind the cover -------------------------------------------------------------------------

Task<void> MainCoordinator::StartRunning() {
    co_await Delay(openingDelay);
    // A page that fails to open is logged and the cover still goes, or the player would be left
    // looking at it.
    try {
        co_await Present();
    } catch (const std::exception&) {
        LogError(std::current_exception());
    }
    Forget(sceneTransitionController->HideCover(true));
}

Task<void> MainCoordinator::Present() {
    const SceneTransitionType type = Passer().lastType;
    // Only a return from a game opens the last song. Every other value leads to the welcome page,
    // an unexpected one with an error in the log.
    if (type == SceneTransitionType::GameToMain)
        return PresentLastSong();
    if (type == SceneTransitionType::NoneToMain)
        Reports().TrackLaunchGame();
    else if (type != SceneTransitionType::DevToMain)
        Log(LogLevel::Error, fmt::format("The menu was opened with lastType {}", NameOf(type)));
    return PresentWelcome();
}

// The music menu is still dismissing itself, unseen, when the cover has gone: nobody has to wait for that.
Task<void> MainCoordinator::PresentWelcome() {
    // The page starts out in GameModeSelection, so its halves have to be moved out of sight before
    // the welcome page is presented.
    co_await gameModePageController->TransitFromModeSelectionToWelcomeStandby(true);
    Forget(musicMenuPageController->Dismiss(true));
    musicMenuPageController->GoInactive();
    co_await welcomePageController->Present(true);
    gameModePageController->PlayBackgroundMusic();
}

Task<void> MainCoordinator::PresentLastSong() {
    // A copy, because DifficultySelectionChanged writes to the passer: if it is raised while the
    // song is being selected, the value that SetDifficulty needs below stays as it was.
    const MusicMenuConfig menu = Passer().musicMenuData;
    const GameModeInfoPtr mode = menu.lastGameplayConfig.gameModeInfo;
    co_await welcomePageController->Dismiss(true);
    co_await gameModePageController->TransitFromModeSelectionToMusicMenuBackground(mode, true);
    // Awaited only at the end, so the song and the difficulty are set without waiting for the page
    // to finish.
    const Task<void> presenting =
        musicMenuPageController->Present(menu.GetCollectionByGameModeType(mode->type), mode, true);
    // Its items are there at once, so the first preview that is heard is the right one.
    musicMenuPageController->SelectMusicInfo(*menu.lastGameplayConfig.musicInfo, false);
    musicMenuPageController->SetDifficulty(menu.lastSelectedDifficulty);
    co_await presenting;
}

// ---- From page to page ---------------------------------------------------------------------------------

Task<void> MainCoordinator::OpenModes() {
    // The welcome page stays until the halves have come in, and then goes without an animation.
    // CloseModes takes the reverse order, so the welcome page is already there when the halves
    // move off.
    co_await gameModePageController->TransitFromWelcomeStandbyToModeSelection(false);
    co_await welcomePageController->Dismiss(true);
    Reports().TrackClickWelcomePageStartButton();
}

Task<void> MainCoordinator::CloseModes() {
    co_await welcomePageController->Present(true);
    co_await gameModePageController->TransitFromModeSelectionToWelcomeStandby(false);
    Reports().TrackClickGameModeBackButton();
}

Task<void> MainCoordinator::OpenCredits() {
    // Both fades run side by side, and the change ends when the later one has ended.
    co_await All({welcomePageController->TransitFromWelcomeToCreditsBackground(false),
        creditsPageController->Present(false)});
    Reports().TrackClickWelcomePageCreditsButton();
}

Task<void> MainCoordinator::CloseCredits() {
    co_await All({welcomePageController->TransitFromCreditsBackgroundToWelcome(false),
        creditsPageController->Dismiss(false)});
    Reports().TrackClickCreditsPageBackButton();
}

Task<void> MainCoordinator::OpenSongs(GameModeInfoPtr mode) {
    const MusicCollectionPtr collection = Passer().musicMenuData.GetCollectionByGameModeType(mode->type);
    // The task is kept and awaited later, so the songs start to come in 0.2 seconds after the
    // halves, and the change still ends only when both are done.
    const Task<void> leaving = All({gameModePageController->StopBackgroundMusic(false),
        gameModePageController->TransitFromModeSelectionToMusicMenuBackground(mode, false)});
    co_await Delay(overlapDelay);
    co_await All({leaving, musicMenuPageController->Present(collection, mode, false)});
    Reports().TrackSelectGameMode(*mode);
}

Task<void> MainCoordinator::CloseSongs() {
    const Task<void> leaving = musicMenuPageController->Dismiss(false);
    co_await Delay(overlapDelay);
    co_await All({leaving, gameModePageController->TransitFromMusicMenuBackgroundToModeSelection(false)});
    // Started only when the music menu has been dismissed and the halves are back.
    gameModePageController->PlayBackgroundMusic();
    Reports().TrackClickMusicMenuBackButton();
}

// ---- To other scenes -----------------------------------------------------------------------------------

Task<void> MainCoordinator::StartSong(MusicInfoPtr music, std::optional<std::string> beatmapInfoId) {
    co_await musicMenuPageController->PrepareForEnteringGame();
    // Sent before the load, so a start that then fails is counted as well.
    Reports().TrackStartPlayingMusic(*music, beatmapInfoId);
    try {
        co_await EnterGame(music, beatmapInfoId);
    } catch (const std::exception&) {
        LogError(std::current_exception());
        musicMenuPageController->StartPlaying();
        // A catch block cannot contain co_await, so the cover is hidden by a task that nobody
        // waits for.
        Forget(sceneTransitionController->HideCover(true));
    }
}

Task<void> MainCoordinator::EnterGame(MusicInfoPtr music, std::optional<std::string> beatmapInfoId) {
    co_await sceneTransitionController->ShowCover(true);
    const GameModeInfoPtr mode = musicMenuPageController->GetCurrentGameModeInfo();
    // Has to be written before the load; PresentLastSong reads it to find the mode and the song
    // when the menu opens again.
    Passer().musicMenuData.lastGameplayConfig = {music, beatmapInfoId, mode};
    Passer().lastType = SceneTransitionType::MainToGame;
    Passer().previewModeConfig.reset();
    co_await zuConfig->sceneLoader->LoadSceneAsync(mode->gameSceneName);
}

void MainCoordinator::OpenDevMenu() {
    Reports().TrackLongPressWelcomePageStartButton();
    Forget(zuConfig->sceneLoader->LoadSceneAsync(SceneNames::devMenu));
}

Task<void> MainCoordinator::LeaveGame() {
    co_await sceneTransitionController->ShowCover(true);
    // Done behind the cover. No call of Reports may follow in this coroutine.
    SingletonManager::Instance()->KillAllSingletons();
    // A failed load arrives here as a status and not as an exception, so the menu can be loaded
    // afresh instead; the present one has lost its singletons.
    if (co_await Outcome(zuConfig->sceneLoader->LoadSceneAsync(zuConfig->homeUISceneName))
        == TaskStatus::Succeeded)
        co_return;
    Log(LogLevel::Error, "The home scene could not be loaded");
    co_await World::Current().scenes.Load(SceneNames::menu, LoadMode::Single); // which brings new singletons
}

} // namespace Rhythm
