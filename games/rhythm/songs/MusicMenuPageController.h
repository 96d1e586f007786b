/*
 * Offers the song page to its owner, who calls Present with a collection and a game mode, listens
 * to the three events, and calls Dismiss to leave. The page keeps just the mode and the transition
 * flag itself; the song is held by the list and the difficulty by the selector.
 */
#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/text/LocalizationFontSettings.h"
#include "foundation/ui/KeyboardController.h"
#include "games/rhythm/audio/BackgroundMusicController.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/songs/DifficultySelector.h"
#include "games/rhythm/songs/MusicListController.h"
#include "games/rhythm/songs/MusicMenuAnimationController.h"
#include "games/rhythm/ui/BusyFlag.h"
#include "games/rhythm/ui/PageController.h"

#include <memory>
#include <optional>
#include <string>

namespace Rhythm {

// The page on which a song is chosen. Texts and score follow the song that is nearest to the middle; the
// preview changes only when the carousel has come to rest.
class MusicMenuPageController : public PageController {
public:
    static constexpr const char* tutorialKey = "melodrix_tutorial";
    // Used when the game mode is Catch; any other mode gets the slash text.
    static constexpr const char* catchTutorialContextKey = "melodrix_tutorial_catch_context";
    static constexpr const char* slashTutorialContextKey = "melodrix_tutorial_slash_context";

    // Set by the scene
    Ref<MusicListController> musicListController;
    Ref<MusicMenuAnimationController> animationController;
    Ref<BackgroundMusicController> backgroundMusicController;
    Ref<DifficultySelector> difficultySelector;
    Ref<KeyboardController> keyboardController;
    Ref<Label> musicTitle, musicSubtitle, musicDescription;
    // Supply the fallback font for names that have no entry in the current locale.
    LocalizationFontSettings musicTitleFontSettings, musicSubtitleFontSettings;
    Ref<Button> paginationLeftArrow, paginationRightArrow, backButton;
    Ref<UIImage> pageTitleIcon;
    Ref<Label> pageTitle;
    // Hidden for tutorials, for songs without a record, and while there is no song or mode.
    Ref<SceneObject> scoreSection;
    Ref<Label> scoreText, gradeText;
    Ref<AudioSource> sfxAudioSource;
    std::shared_ptr<AudioClip> songScrollClip, enterGameClip;

    Event<> BackButtonClicked;
    Event<BeatmapDifficulty> DifficultySelectionChanged;
    Event<MusicInfoPtr, std::optional<std::string>> MusicStartButtonClicked; // with the beatmap's id

    // Each is dropped while one of them runs.
    Task<void> Present(MusicCollectionPtr collection, GameModeInfoPtr info, bool instantly);
    Task<void> Dismiss(bool instantly);
    // Does not look at transition_. It ends on the next frame and leaves the page active, so
    // leaving the page still takes a Dismiss.
    Task<void> PrepareForEnteringGame();

    // Does nothing for a song outside the current collection.
    void SelectMusicInfo(const MusicInfo& info, bool animate) {
        musicListController->SelectMusicInfo(info, animate);
    }
    void SetDifficulty(BeatmapDifficulty difficulty); // without an event
    void StartPlaying() { backgroundMusicController->StartRunning(); }
    // Fades the preview out over 0.3 seconds; the keyboard and the page itself stay as they are.
    Task<void> StopPlaying(bool instantly);
    // Null until the first Present has reached ResetState.
    const GameModeInfoPtr& GetCurrentGameModeInfo() const { return curGameModeInfo_; }

protected:
    void OnCreated() override;

private:
    void SubscribeToList();
    // Expects the list to hold the new collection already.
    void ResetState(GameModeInfoPtr info);
    void UpdatePageTitle(const GameModeInfo& info);
    void UpdateMusicInfo(const MusicInfo& info);
    void UpdateTitleSection(const MusicInfo& info, const std::string& locale);
    void UpdateSubtitleSection(const MusicInfo& info, const std::string& locale);
    // Has to run after any change of song, mode or difficulty, because a record belongs to all
    // three together.
    void UpdateScoreSection();
    // Sets the level and also shows or hides the selector, depending on whether the song is a
    // tutorial.
    void UpdateDifficultySelector();

    GameModeInfoPtr curGameModeInfo_;
    // Set for the whole run of Present or Dismiss, including their animations.
    BusyFlag transition_;
};

} // namespace Rhythm
