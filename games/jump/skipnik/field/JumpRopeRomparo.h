#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/EndGameButton.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <array>
#include <memory>
#include <vector>

namespace JumpRope {

class CountingBubble;
class JumpRopeCharacter;
class NextUnlockCharacter;
class ReadyMarker;
class SkippingRope;
class StatsManager;

// The play field. Each player jumps once to show that the camera sees them, the stage comes up, and from then
// on every jump is counted until somebody stops.
//
// For developers, D, S and A are 1, 20 and 100 jumps of the first player; J, K and L of the second.
class JumpRopeRomparo : public Component {
public:
    enum class State { Setup, StageAnimation, Running, Stopped };

    static constexpr float stageFinalY = 0.513f;
    static constexpr float twoPlayerX = 0.9f;

    // Set by the scene
    Ref<StatsManager> statsManager;
    ConfigRef config;
    std::array<std::shared_ptr<ActivityBase>, 2> referenceGames; // for two players, then for one
    float nextTargetThresholdRatio = 0; // of the way to the next animal, from where it is seen
    int celebrationPeriod = 50;
    Template<ParticleSystem> celebrationParticleSystem;
    std::array<Ref<SceneObject>, 2> jumpDetectors; // inactive at first
    std::array<Ref<SceneObject>, 2> mats;          // may be missing
    Template<SkippingRope> poleTemplate;           // may be empty
    std::shared_ptr<AudioClip> jumpSound;
    Ref<SceneObject> timerPanel; // may be missing
    Ref<Label> timerLabel;
    Ref<SceneObject> overlayCanvas;
    Ref<UIRectangle> instructionLabelTransform;
    Ref<UIRectangle> cameraWindow; // with the players' picture; inactive at first, and may be missing
    Ref<EndGameButton> endGameButton;
    Ref<SceneObject> stage;             // waits below the picture
    Ref<SceneObject> plane;             // its tilted ground
    Ref<SceneObject> dynamicObjectRoot; // of the animals and their bubbles
    Template<CountingBubble> countingBubbleTemplate;
    std::vector<Ref<SceneObject>> environmentParticles; // by EnvironmentEffect
    Template<NextUnlockCharacter> nextUnlockCharacterTemplate;

    Event<> setupCompleted;
    Event<> gameStarted;
    Event<std::vector<int>> stopButtonClicked; // with each player's jumps

    State state() const { return state_; }
    std::vector<int> characterJumpCounts() const;

    void Initialize(int firstCharacterIndex, int secondCharacterIndex); // before it starts; -1 for no second
    // From the players' detectors; they count for nothing while a new animal is celebrated.
    void JumpDetected0() { DetectorReported(0); }
    void JumpDetected1() { DetectorReported(1); }
    void JumpDetected(int index, int count);
    void StopButtonClicked();
    void UnderlyingButtonClicked();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct Player {
        Ref<JumpRopeCharacter> character;
        int jumpCount = 0;
        Ref<ReadyMarker> readyMarker = {};
        Ref<CountingBubble> bubble = {};
    };

    void DetectorReported(int playerIndex);
    void MakeRoomInTheMiddle() const;
    void ShowTimer(bool isShown) const;
    void AddPlayer(int characterIndex, float x);
    void StartJump(int playerIndex);
    Task<void> StartGamePlay(CancellationToken game);
    void RaiseStage();
    void BeginCounting();
    void AccumulateAndShowBubble(int index);
    void HandleKeys();
    void SaveTotals();
    void CreateNextUnlockCharacterIfNeeded();
    Task<void> CelebrateUnlock(int characterIndex, CancellationToken game);

    std::vector<int> characterIndices_;
    std::shared_ptr<ActivityBase> currentGame_;
    State state_ = State::Setup;
    std::vector<Player> players_;
    double startSetupTime_ = 0; // real seconds
    double lastKeyTime_ = -1;
    double totalTime_ = 0; // of this game
    double savedTime_ = 0; // the part of that which is in the all-time total
    int totalJumpCount_ = 0;
    bool showingUnlockCelebration_ = false;
    Lifetime game_; // until the stop
};

} // namespace JumpRope
