/*
 * Offers the coordinator a page whose button presses come out as events and whose tasks move it
 * between three states. The page does not act on its own events, so a listener has to start the
 * move. While a move runs, state() still gives the state before it.
 */
#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Ref.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/ui/KeyboardController.h"
#include "games/rhythm/audio/BackgroundMusicController.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/menu/GameModeAnimationController.h"
#include "games/rhythm/ui/BusyFlag.h"
#include "games/rhythm/ui/PageController.h"

#include <memory>

namespace Rhythm {

// The page on which Slash or Catch is chosen.
class GameModePageController : public PageController {
public:
    // The last two are both entered from GameModeSelection and left back to it; no transition
    // leads directly from one to the other.
    enum class State { GameModeSelection, MusicMenuBackground, WelcomeStandby };

    // Set by the scene
    Ref<Button> backButton, slashButton, catchButton;
    // The info of the pressed button is what GameModeSelected carries, and the type inside it
    // decides which half fills the screen.
    GameModeInfoPtr slashGameInfo, catchGameInfo;
    Ref<GameModeAnimationController> animationController;
    Ref<BackgroundMusicController> backgroundMusicController;
    Ref<KeyboardController> keyboardController;
    Ref<AudioSource> sfxAudioSource;
    std::shared_ptr<AudioClip> gameSelectClip;

    Event<GameModeInfoPtr> GameModeSelected;
    Event<> BackButtonClicked;

    State state() const { return state_; } // after the last change that has ended

    void PlayBackgroundMusic() { backgroundMusicController->StartRunning(); }
    // Does not touch transition_, so the music can fade while a page move runs.
    Task<void> StopBackgroundMusic(bool instantly);

    // Each is dropped while one of them runs.
    Task<void> TransitFromModeSelectionToMusicMenuBackground(
        GameModeInfoPtr selectedModeInfo, bool instantly);
    Task<void> TransitFromMusicMenuBackgroundToModeSelection(bool instantly);
    Task<void> TransitFromModeSelectionToWelcomeStandby(bool instantly);
    Task<void> TransitFromWelcomeStandbyToModeSelection(bool instantly);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void SelectMode(const GameModeInfoPtr& info);
    void StartKeysAt(const Ref<Button>& button);

    State state_ = State::GameModeSelection;
    // Shared by the four transitions; OnFrame reads it too and puts off a resize while it is set.
    BusyFlag transition_;
    glm::ivec2 screenSize_ {0}; // for which the halves were placed
};

} // namespace Rhythm
