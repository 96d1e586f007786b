/*
 * Declares the previewer's state: the widgets set by the scene, and the beatmap, audio and start
 * time that are loaded for the chosen path. The loaded fields belong together: Unload empties
 * them, except for the metadata, before another file is parsed, and StartGame reads them as one
 * set.
 */
#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/TextField.h"
#include "games/rhythm/beatmap/BeatmapParser.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/menu/WelcomePageController.h"

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace Rhythm {

// For the authors of beatmaps: opens one from the disk, lets them choose a start by ear, and plays it in
// the real game scene.
class PreviewerDriver : public Component {
public:
    using Path = std::filesystem::path;

    // Names under which the choices are kept in the settings; a renamed key loses sight of what
    // was stored under the old one.
    static constexpr const char* SelectedPathKey = "last-selected-path";
    static constexpr const char* SelectedSkipTime = "last-selected-skip-time";

    // Set by the scene
    Ref<WelcomePageController> welcomePageController;
    // Also tells whether the file dialog is open: BrowseBeatmap disables it meanwhile and returns
    // early if it finds it disabled.
    Ref<InputDispatcher> globalEventSystem;
    Ref<Label> infoTextArea;
    // Its text is the path in use; a change to it is what starts a load.
    Ref<TextField> selectedPath;
    Ref<Button> slashButton, catchButton;
    GameModeInfoPtr slashGameModeInfo, catchGameModeInfo;
    Ref<SceneObject> loadingAnimation; // shown while it runs
    Ref<Button> skipTimePlayButton;
    Ref<Slider> skipTimeSlider;
    Ref<TextField> skipTimeLabel;

    Task<void> BrowseBeatmap(Path existingPath);
    void BrowseBeatmap() { Forget(BrowseBeatmap(selectedPath->text())); }

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    void BeatmapFileSelected(const Path& path);
    void BeatmapFileDropped(const std::vector<Path>& paths);
    void HandlePathChanged(const std::string& path);
    void Unload();
    Task<void> ParseSelectedFile(Path path, CancellationToken);
    Task<bool> LoadAudio(Path beatmapPath, std::string audioFile, CancellationToken);
    void EnableSkipControls(bool areEnabled);

    void SkipTimeChanged(float value);
    void SkipTimePlayButtonClicked();
    void SkipTimeLabelChanged(const std::string& text);
    void StartGame(const GameModeInfoPtr& gameModeInfo);

    std::string loadedBeatmapFile_;
    BeatmapParser::BeatmapMetadata loadedMetadata_;
    // Null while nothing is loaded or when the beatmap's music was not found.
    std::shared_ptr<AudioClip> loadedAudioClip_;
    Ref<AudioSource> audioPlayer_;
    // Seconds into the clip, used for listening and handed to the game as the preview's start.
    float skipTime_ = 0;
    Lifetime loading_; // of the newest path
};

} // namespace Rhythm
