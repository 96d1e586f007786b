#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/ReactiveProperty.h"
#include "engine/async/Task.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "foundation/content/AssetLoader.h"
#include "foundation/settings/JumpGameRecords.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"
#include "games/jump/platformer/CharacterController.h"
#include "pose/frames/CameraFrameProvider.h"

#include <memory>
#include <optional>
#include <string>

namespace BunnyHop {

class BunnyHopCharacterGameStateController;
class BunnyHopUIManager;
struct BunnyHopTheme;
class CameraFollower;
class GoalIndicator;
class JumpLevelGrid;
class PlatformScroller;

enum class GameState { NotStarted, Setup, Playing, End };

// Runs one level at a time: loads it, waits for the first jump, times the run until the goal, the stop button
// or the time limit, and writes the result into the core's session.
//
// Every start and every reset ends whatever was going on before, so the newest one wins.
class BunnyHopGameManager : public Component {
public:
    // Set by the scene
    Ref<BunnyHopUIManager> bunnyHopUIManager; // a demo has none
    Ref<ARGameCore> arGameCore;
    Ref<CameraFrameProvider> cameraFrame;
    Ref<Platformer::CharacterController> playerKitController;
    Ref<BunnyHopCharacterGameStateController> playerStateController;
    Ref<Scoreboard> timeScoreboard;
    Ref<Scoreboard> fruitScoreboard;
    Ref<SceneObject> platformContainer;
    Ref<PlatformScroller> platformScroller;
    Ref<CameraFollower> cameraFollower;
    LevelRef jumpLevelConfig;           // if the scene sets one, it begins at once
    Ref<SceneObject> gameOverContainer; // may be missing
    Ref<SceneObject> backgroundMusic;   // plays while it is active
    Ref<GoalIndicator> goalIndicator;
    float celebrationTime = 0;       // seconds from the goal until the run is recorded
    float gameOverTime = 0;          // and from the end of the time
    float playerInitialPosition = 0; // a height
    Ref<SceneObject> cameraSpaceUI;
    std::shared_ptr<const BunnyHopTheme> defaultTheme;
    BunnyHopControlType bunnyHopControlType = BunnyHopControlType::LeftHand;
    float levelGridScale = 1;
    Ref<EffectSequence> startLevelFeedbacks;
    Ref<EffectSequence> countDownFeedbacks; // ten seconds are left

    ReactiveProperty<GameState> gameState {GameState::NotStarted}; // the last run's until the first jump
    ReactiveProperty<float> timeScore {0}; // seconds that have passed, or that are left
    Ref<JumpLevelGrid> levelGrid;
    Event<> levelWasReset;

    // Both end with the run.
    Task<void> StartLevel(LevelRef config);
    Task<void> RestartGame();

    // Back to before the first jump, without waiting for one.
    Task<void> ResetGameToInitialState();
    void UserStopGameDuringSetup() { Forget(ResetGameToInitialState()); }

    // Of several ends, the one whose wait is over first is recorded.
    Task<void> PlayerReachedGoal() { return EndGame(BunnyHopEndCause::Finished, run_); }
    Task<void> PlayerRanOutOfTime() { return EndGame(BunnyHopEndCause::RanOutOfTime, run_); }
    Task<void> UserStopGame() { return EndGame(BunnyHopEndCause::ManualStop, run_); }

    void PauseGame();
    void HideNecessaryElementsForLevelSelectionView();
    void StopBackgroundMusic() { backgroundMusic->SetActive(false); }
    void ResumeBackgroundMusic() { backgroundMusic->SetActive(true); }

    // One number by which runs sort: by stars, then by time. Fruit mostly goes in the rounding.
    static float NormalizeScore(float numOfStars, float duration, float numOfFruits);
    static std::string FormatTime(float duration); // "01:23", rounded

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct RunEnd {
        BunnyHopEndCause cause;
        float completionTime;
    };

    Task<void> Run(CancellationToken run);
    Task<void> PrepareLevel(CancellationToken run);
    Task<void> LoadLevelMap(CancellationToken run);
    void ApplyMods();
    void ResetGameStates();
    Task<bool> GameSetupPhase(CancellationToken run);
    Task<BunnyHopEndCause> GamePlayPhase(CancellationToken run);
    Task<void> StopButtonTap(CancellationToken run);
    Task<void> TimeUp(CancellationToken run);
    Task<void> EndGame(BunnyHopEndCause endCause, CancellationToken run);
    void RecordRun(RunEnd end);
    void HandleSessionEnded();
    void HandleDeveloperKeys();
    void UpdateTimeScore();
    float ElapsedSeconds() const;

    AssetLoader assetLoader_;
    double startTime_ = 0;             // real seconds
    std::optional<RunEnd> pendingEnd_; // during its wait
    Lifetime run_;
};

} // namespace BunnyHop
