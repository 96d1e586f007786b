#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/ReactiveProperty.h"
#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/StageEquipment.h"
#include "games/party/core/BestOfNMetagameConfig.h"
#include "games/party/core/Players.h"
#include "media/recording/SceneRecorder.h"

#include <array>
#include <memory>

class ActivityBase;
struct FrameInformation;
class PoseDetection;
class Session;
class SessionController;

namespace Bomblin {

// Owns the life of one minigame. It shows the camera's picture, passes the poses on to the rule, and takes
// the game through its states, each of which comes once. In the end the session is saved with its video, and
// its picture joins the collage of the match. Another game takes another scene.
class PartyGameCore : public Component, public StageEquipment {
public:
    enum class GameState { Initializing, Setup, Playing, Ending, Ended };
    enum class PostProcessVideoState { Init, Waiting, AfterWait };

    // Set by the scene
    std::shared_ptr<ActivityBase> activity;
    BestOfNMetagameConfig bestOfNMetagameConfig;
    Ref<SessionController> sessionController;
    bool useActivityDefaultThumbnailTiming = true;

    const ReactiveProperty<GameState>& state() const { return state_; }
    bool IsPlaying() const { return state_.value() == GameState::Playing; }

    Event<PoseDetection> didCapturePose;
    std::shared_ptr<Session> session; // none before play begins
    bool isEndedByStopButton = false;

    std::array<int, playerCount> scores() const; // 0 for one that is not kept

    void OnInitialSetupDone(); // play begins in the next frame
    void StopGame(bool isTriggeredByStopButton);

    // For the rule, when the game is decided. Does nothing unless it is being played, so that two last hits
    // in one step end it once.
    void EnterEnding();

    SceneRecorder::Quality recordingQuality() const; // by which the files of the session are named

    // How good the pictures of a game tend to be: the best ones get into the collage.
    static int GetSaliencyScoreForGame(GameId gameId);

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    void HandleCameraFrame(const FrameInformation& frame);
    void HandlePause();
    void HandleState(GameState newState);
    void StartGame();
    void EndGame();
    Task<void> PostProcessVideoAndEndGame();
    Task<void> SaveVideoAndThumbnail();
    void FinishGame();

    ReactiveProperty<GameState> state_ {GameState::Initializing};
    PostProcessVideoState postProcessVideoState_ = PostProcessVideoState::Init;
    Lifetime detection_; // as long as pictures and poses are taken
    Lifetime tracking_;  // as long as poses are counted
};

} // namespace Bomblin
