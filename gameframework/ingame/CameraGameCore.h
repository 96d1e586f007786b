#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/StageEquipment.h"
#include "media/recording/SceneRecorder.h"

#include <memory>
#include <string>

class ActivityBase;
struct FrameInformation;
class PoseDetection;
class Session;
class SessionController;

// What the cores of all camera games do alike: they show the camera's picture, pass on the poses, and in the
// end save the session's video and picture before the program may close.
class CameraGameCore : public Component, public StageEquipment {
public:
    enum class GameState { Initializing, Setup, Playing, Ending, Ended };

    // Set by the scene, beside the equipment
    std::shared_ptr<ActivityBase> activity;
    Ref<SessionController> sessionController;

    Event<PoseDetection> didCapturePose;
    std::shared_ptr<Session> session; // of the present game, once it is there

    virtual GameState gameState() const = 0;
    virtual void OnInitialSetupDone() = 0; // play begins in the next frame
    virtual void StopGame(bool isTriggeredByStopButton) = 0;

    SceneRecorder::Quality recordingQuality() const; // by which the files of the session are named

protected:
    void OnCreated() override;
    void OnStart() override;

    void SetAspect(float aspect); // of the place for the camera's picture
    void StartDetection();        // takes pictures and poses, once each, however often it is called
    void StopDetection();
    virtual void HandleCameraFrame(const FrameInformation& frame); // shows it

    // For another game in the same scene. What the last one still does ends.
    void ForgetLastGame();
    const CancellationToken& play() const { return play_; } // from one of these calls to the next

    static void StopTimer();
    void SaveAndConclude() { Forget(PostProcessVideoAndEndGame(play_)); }
    virtual void RequestThumbnail(const std::string& path) = 0; // from the thumbnailCapturer
    virtual void HandleSaved() {}
    virtual void Conclude() = 0; // a frame later

private:
    enum class PostProcessVideoState { Init, Waiting, AfterWait };

    void HandlePause();
    Task<void> PostProcessVideoAndEndGame(CancellationToken play);
    Task<void> SaveVideoAndThumbnail();

    PostProcessVideoState postProcessVideoState_ = PostProcessVideoState::Init;
    Lifetime play_;
    Lifetime detection_;
};
