#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/video/RecordingClock.h"
#include "media/recording/AspectRatioUtils.h"

#include <cstdint>
#include <filesystem>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Camera;
class CameraRecorder;
class Microphone;
class RollingMP4Recorder;
class SoundRecorder;

// Videos what cameras see, with sound, into an MP4 file. One object makes one video: it is created, started
// and stopped. Of a long recording, only the last minutes are kept.
class SceneRecorder {
public:
    enum class Quality { p720, p360 };
    enum class AudioInputType { Disabled, Microphone, CameraAudioListener };

    static constexpr std::int64_t forever = std::numeric_limits<std::int64_t>::max();

    // Times are in nanoseconds. Every `recorderSpawnInterval`, another video begins; when it is stopped, the
    // oldest that is no older than `recorderExpiryTime` is the result. Sound needs a listener on one of the
    // cameras' objects; without it, or a microphone, the video is silent.
    static Task<std::shared_ptr<SceneRecorder>> CreateAsync(Quality quality, std::vector<Ref<Camera>> cameras,
        AspectRatioUtils::AspectRatio aspectRatio, AudioInputType audioInputType,
        std::int64_t recorderExpiryTime, std::int64_t recorderSpawnInterval);

    ~SceneRecorder(); // without a stop, nothing is left of the video

    void StartRecording();

    // The complete video. Without a path it gets a name of its own in the cache folder. Fails if something
    // went wrong on the way, or if there is such a file already. It goes on even if nobody waits for it.
    Task<std::filesystem::path> StopRecordingAsync(
        std::optional<std::filesystem::path> preferredFilePath = {});

private:
    SceneRecorder(Quality quality, std::vector<Ref<Camera>> cameras,
        std::shared_ptr<RollingMP4Recorder> recorder, AudioInputType audioInputType,
        std::shared_ptr<Microphone> microphone);

    const Quality quality_;
    const std::vector<Ref<Camera>> cameras_;
    const AudioInputType audioInputType_;
    const std::shared_ptr<RollingMP4Recorder> recorder_;
    std::optional<RecordingClock> clock_; // since the start
    std::unique_ptr<CameraRecorder> cameraInput_;
    std::unique_ptr<SoundRecorder> audioInput_;
    std::shared_ptr<Microphone> microphone_;
};

std::string Description(SceneRecorder::Quality quality); // "720p", as in the names of files

// Of the room that a picture of the video takes where it is shown in a layout. The video itself is wider.
glm::ivec2 Dimensions(SceneRecorder::Quality quality);
