#pragma once

#include "engine/scene/Component.h"
#include "media/files/SessionFileManager.h"
#include "media/recording/SceneRecorder.h"

#include <memory>
#include <string>
#include <vector>

class Camera;

// Records the sessions of a game's scene. A session that is stopped may be followed by the next one at once,
// while its video is still being finished.
class SceneRecordingManager : public Component {
public:
    // Set by the scene
    bool enableScreenRecording = true;
    bool enableScreenRecordingInPlayMode = true; // also on a developer's desktop
    std::vector<Ref<Camera>> cameras;            // one of them with the listener, or there is no sound
    SceneRecorder::Quality recordingQuality = SceneRecorder::Quality::p720;
    bool allowUnlimitedVideoDuration = false; // else the video has the last minutes: two or three of them

    bool isRecordingEnabled() const;
    bool isRecording() const { return isRecording_; }

    void StartRecordingIfNeeded(); // unless one is running

    // Saves the video under the name of the session, whose local id it takes. A failure is logged and
    // reported, but doesn't reach the caller. The video is saved even if the scene is left meanwhile.
    Task<void> StopRecordingIfNeeded(
        std::string sessionLocalId, SessionFileManager::Location targetLocation, bool shouldUpload);

    void UnsetSceneRecorder(); // lets go of the one that has stopped

private:
    Task<void> StartRecording(CancellationToken start);

    bool isRecording_ = false;
    std::optional<Task<std::shared_ptr<SceneRecorder>>> creation_; // of the last recorder
    Lifetime start_; // ends if the session does so before the recorder is there
    std::shared_ptr<SceneRecorder> sceneRecorder_;
};
