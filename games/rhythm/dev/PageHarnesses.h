#pragma once

#include "engine/async/Task.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/menu/GameModePageController.h"
#include "games/rhythm/menu/WelcomePageController.h"
#include "games/rhythm/play/SummaryPageController.h"
#include "games/rhythm/setup/SetupReadyEffectController.h"
#include "games/rhythm/songs/MusicMenuPageController.h"

#include <string>

namespace Rhythm {

// Each runs one part of the game in a scene of its own, for whoever works on its look. All fields are set by
// the scene.

// Loads a scene at once, without the cover and without the configured loader.
class SceneLoadingButton : public Component {
public:
    Ref<Button> button;
    std::string sceneName;

protected:
    void OnStart() override;
};

class WelcomePageTesting : public Component {
public:
    Ref<WelcomePageController> welcomePageController;
    Ref<SceneTransitionController> sceneTransitionController;

protected:
    void OnStart() override;
};

// Q goes back to the modes, W to the welcome standby, X from there to the modes.
class GameModePageTesting : public Component {
public:
    Ref<GameModePageController> gameModePageController;

protected:
    void OnCreated() override;
    void OnFrame() override;
};

class MusicMenuPageTesting : public Component {
public:
    Ref<MusicMenuPageController> musicMenuPageController;
    GameModeInfoPtr gameModeInfo;
    MusicCollectionPtr musicCollection;

protected:
    void OnStart() override { Forget(musicMenuPageController->Present(musicCollection, gameModeInfo, true)); }
};

class SummaryPageTesting : public Component {
public:
    Ref<SummaryPageController> summaryPageController;
    MusicInfoPtr musicInfo;
    GameModeInfoPtr gameModeInfo;

protected:
    void OnStart() override;
};

class SetupTesting : public Component {
public:
    Ref<SetupReadyEffectController> setupReadyEffectController;
    Ref<Button> button;

protected:
    void OnCreated() override;
};

class AddressableAssetTesting : public Component {
public:
    Ref<AudioSource> audioSource;
    Ref<Button> loadButton;
    std::string address = "Assets/MusicGame/Musics/Audio/Indie/asteroid-dream.mp3";

protected:
    void OnCreated() override;

private:
    Task<void> LoadAndPlay();
};

} // namespace Rhythm
