#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <string>
#include <vector>

class ActivityBase;
class AudioSourceManager;
class BaseActivityPointsCalculator;
class Camera;
class Canvas;
class CvDetectionManager;
struct FrameInformation;
class MetricsTracker;
class PoseDetection;
class SceneRecordingManager;
class Session;
class SessionController;
class ThumbnailCapturer;
class UIImage;
class UIRectangle;

// Owns the life of a game session. It shows the camera's picture, makes the session with the first one, and
// takes the game through its states: whoever sets the players up, plays or sums up follows `state`. Rules
// listen to `didCapturePose` while they play, and end a game by setting `state` to Ending. In the end the
// session is saved, with its video and a picture.
class ARGameCore : public Component {
public:
    enum class GameState { Initializing, Setup, Playing, Ending, Ended };

    ReactiveProperty<GameState> state {GameState::Initializing};
    Event<PoseDetection> didCapturePose;

    // Of the present game: none before its first picture.
    std::shared_ptr<Session> session;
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
    void OnInitialSetupDone(); // play begins in the next frame
    void StopGame(bool isTriggeredByStopButton);
    bool isEndedByStopButton() const { return isEndedByStopButton_; }

    Task<void> FetchHighScore();

    // The next core takes its pictures from there instead of the camera.
    static void SetDebugVideoPath(const std::string& url);
    Event<std::string> onSetDebugVideoPath;

    // Set by the scene
    std::shared_ptr<ActivityBase> activity;
    Ref<Camera> camera;
    Ref<Canvas> videoInputCanvas;
    Ref<UIRectangle> videoFrameTransform; // where the camera's picture is seen
    Ref<UIImage> videoBackground;         // shows it; may be missing
    Ref<CvDetectionManager> detectionManager;
    Ref<SessionController> sessionController;
    Ref<MetricsTracker> metricsTracker;
    Ref<ThumbnailCapturer> thumbnailCapturer;
    Ref<SceneRecordingManager> recordingManager; // may be missing
    Ref<AudioSourceManager> audioSourceManager;
    Ref<BaseActivityPointsCalculator> activityPointsCalculator; // may be missing
    std::vector<Ref<SceneObject>> enableDuringPlay;             // and only then
    std::vector<Ref<SceneObject>> disableDuringPlay;
    bool enforceCameraToHdAspectRatio = true;
    bool forcePortraitMode = false;
    bool enableTracking = true;

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    enum class PostProcessVideoState { Init, Waiting, AfterWait };

    void UseDebugVideo();
    void SetupForLandscapeOrPortrait(bool shouldEnforceCameraToHdAspectRatio);
    void ShowPlayTimeObjects(bool isPlaying);

    void HandleCameraFrame(const FrameInformation& frame);
    void HandlePause();
    void HandleState(GameState newState);
    void StartGame();
    void EndGame();
    static void StopTimer();
    Task<void> PostProcessVideoAndEndGame(CancellationToken play);
    Task<void> SaveVideoAndThumbnail();
    void FinishGame();

    Task<void> SetupThumbnailCapture(CancellationToken play);
    Task<void> TrackFirstStatistics(CancellationToken play);
    Task<void> TrackStatisticsWhilePlaying(CancellationToken play);
    void TrackStatistics(const std::string& timestamp);

    PostProcessVideoState postProcessVideoState_ = PostProcessVideoState::Init;
    bool wasEnded_ = false;
    bool isEndedByStopButton_ = false;
    double gameStartTime_ = 0; // in real seconds
    Lifetime play_;            // from one Reset to the next
    Lifetime detection_;       // as long as pictures and poses are taken
};
