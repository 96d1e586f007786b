#pragma once

#include "engine/async/ReactiveProperty.h"
#include "gameframework/ingame/CameraGameCore.h"

#include <string>
#include <vector>

class BaseActivityPointsCalculator;

// Owns the life of a game session. It shows the camera's picture, makes the session with the first one, and
// takes the game through its states: whoever sets the players up, plays or sums up follows `state`. Rules
// listen to `didCapturePose` while they play, and end a game by setting `state` to Ending. In the end the
// session is saved, with its video and a picture.
class ARGameCore : public CameraGameCore {
public:
    ReactiveProperty<GameState> state {GameState::Initializing};
    bool isRestart = false; // it is played again; whoever opens the game sets this

    // The player's best score in this game, 0 until it is known.
    float highScore = 0;
    ReactiveProperty<float> didFetchHighScore;

    Event<> gameDidStartHandler;
    Event<> gameEndingHandler;
    Event<> gameDidEndHandler;

    // Begins a game, in a scene that may have had another one.
    void Reset();
    void StartGameSetup() {}
    GameState gameState() const override { return state.value(); }
    void OnInitialSetupDone() override;
    void StopGame(bool isTriggeredByStopButton) override;
    bool isEndedByStopButton() const { return isEndedByStopButton_; }

    Task<void> FetchHighScore();

    // The next core takes its pictures from there instead of the camera.
    static void SetDebugVideoPath(const std::string& url);
    Event<std::string> onSetDebugVideoPath;

    // Set by the scene
    Ref<BaseActivityPointsCalculator> activityPointsCalculator; // may be missing
    std::vector<Ref<SceneObject>> enableDuringPlay;             // and only then
    std::vector<Ref<SceneObject>> disableDuringPlay;
    bool enforceCameraToHdAspectRatio = true;
    bool forcePortraitMode = false;
    bool enableTracking = true;

protected:
    void OnCreated() override;
    void OnStart() override;
    void HandleCameraFrame(const FrameInformation& frame) override;
    void RequestThumbnail(const std::string& path) override;
    void Conclude() override { state.Set(GameState::Ended); }

private:
    void UseDebugVideo();
    void SetupForLandscapeOrPortrait(bool shouldEnforceCameraToHdAspectRatio);
    void ShowPlayTimeObjects(bool isPlaying);

    void HandleState(GameState newState);
    void StartGame();
    void EndGame();
    void FinishGame();

    Task<void> SetupThumbnailCapture(CancellationToken play);
    Task<void> TrackFirstStatistics(CancellationToken play);
    Task<void> TrackStatisticsWhilePlaying(CancellationToken play);
    void TrackStatistics(const std::string& timestamp);

    bool wasEnded_ = false;
    bool isEndedByStopButton_ = false;
    double gameStartTime_ = 0; // in real seconds
};
