#pragma once

#include "games/rhythm/app/Singleton.h"
#include "games/rhythm/beatmap/MusicMenuConfig.h"

#include <optional>

namespace Rhythm {

// How the scene that opens was reached.
enum class SceneTransitionType { NoneToMain, DevToMain, GameToMain, MainToGame, GameRetry };

struct PreviewModeConfig {
    double startTime = 0; // in the music
};

struct PresetSceneTransitionDataForTesting {
    MusicMenuConfig musicMenuConfig;
};

// Carries what was chosen from one scene to the next.
class SceneTransitionDataPasser : public Singleton<SceneTransitionDataPasser> {
public:
    std::optional<PresetSceneTransitionDataForTesting>
        presetSceneTransitionDataForTesting; // set by the scene

    SceneTransitionType lastType = SceneTransitionType::NoneToMain;
    MusicMenuConfig musicMenuData;
    std::optional<PreviewModeConfig> previewModeConfig; // if the previewer has started the song

protected:
    void OnCreated() override {
        Singleton::OnCreated();
        if (!willKillItself && presetSceneTransitionDataForTesting)
            musicMenuData = presetSceneTransitionDataForTesting->musicMenuConfig;
    }
};

} // namespace Rhythm
