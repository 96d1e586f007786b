/*
 * Starts single pages or effects of the game by themselves, with data set in the scene or written
 * here. Some harnesses act as soon as they are created or started, others wait for a button or a
 * key. Much of the work runs in tasks started with Forget, so the handlers return without waiting
 * for the result.
 */
#include "games/rhythm/dev/PageHarnesses.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/World.h"
#include "engine/input/Keys.h"
#include "engine/scene/Scenes.h"
#include "games/rhythm/app/AddressableAssetManager.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/menu/GameModePageController.h"
#include "games/rhythm/records/GameStats.h"

#include <memory>

namespace Rhythm {

void SceneLoadingButton::OnStart() {
    button->label->SetText(sceneName);
    // The label takes the name now, but the handler reads sceneName at the click, so a later
    // change affects the load and not the text.
    button->clicked.Subscribe(
        *this, [this] { Forget(World::Current().scenes.Load(sceneName, LoadMode::Single)); });
}

void WelcomePageTesting::OnStart() {
    Forget(welcomePageController->Present(true));
    Forget(sceneTransitionController->HideCover(true));
}

void GameModePageTesting::OnCreated() {
    GameModePageController& page = *gameModePageController;
    page.PlayBackgroundMusic();
    // The subscription belongs to the page, not to this harness, and the handler captures the page
    // alone.
    page.GameModeSelected.Subscribe(page, [&page](const GameModeInfoPtr& mode) {
        Forget(page.StopBackgroundMusic(false));
        Forget(page.TransitFromModeSelectionToMusicMenuBackground(mode, false));
    });
}

void GameModePageTesting::OnFrame() {
    GameModePageController& page = *gameModePageController;
    if (WentDown(Key::Q)) {
        page.PlayBackgroundMusic();
        Forget(page.TransitFromMusicMenuBackgroundToModeSelection(false));
    }
    if (WentDown(Key::W))
        Forget(page.TransitFromModeSelectionToWelcomeStandby(false));
    if (WentDown(Key::X))
        Forget(page.TransitFromWelcomeStandbyToModeSelection(false));
}

void SummaryPageTesting::OnStart() {
    // The figures are fixed samples. at(0) throws for a song without beatmaps, so musicInfo needs
    // at least one.
    summaryPageController->Present({.musicInfo = musicInfo,
        .beatmapInfoId = musicInfo->beatmapInfos.at(0).id,
        .gameModeInfo = gameModeInfo,
        .stats = {.maxCombo = 123,
            .score = 12345,
            .accuracy = 1,
            .grade = GameStatsGrade::S,
            .hit = 122,
            .miss = 1}});
}

void SetupTesting::OnCreated() {
    button->clicked.Subscribe(*this, [this] { Forget(setupReadyEffectController->Play()); });
}

void AddressableAssetTesting::OnCreated() {
    loadButton->clicked.Subscribe(*this, [this] { Forget(LoadAndPlay()); });
}

Task<void> AddressableAssetTesting::LoadAndPlay() {
    const std::shared_ptr<AudioClip> clip =
        co_await AddressableAssetManager::Instance()->LoadAsset<AudioClip>(address);
    audioSource->SetClip(clip);
    audioSource->Play();
}

} // namespace Rhythm
