/*
 * Turns what a set of cameras sees into one MP4 file, with sound from their listener or a
 * microphone if there is any. Creation settles the sound source first, since the video format
 * depends on it, and hands the format to a single rolling recorder. Starting makes a clock and
 * connects the inputs, which all write to that recorder and share that clock. Stopping lets go of
 * the inputs before the recorder finishes, then moves the result to its final name. File work is
 * done on a worker, the rest on the main thread.
 */
#include "media/recording/SceneRecorder.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/Microphone.h"
#include "engine/core/DataFolder.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/text/TimeText.h"
#include "engine/video/CameraRecorder.h"
#include "engine/video/SoundRecorder.h"
#include "foundation/platform/PermissionsManager.h"
#include "media/files/WholeFiles.h"
#include "media/recording/RollingMP4Recorder.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

using AudioInputType = SceneRecorder::AudioInputType;

struct QualityParameters {
    const char* description;
    glm::ivec2 dimensions; // the height is that of the video
    float frameRate;
    float bitRateFactor; // bits for each pixel
    int audioBitRatePerChannel;
};

// The table entries are static, so the returned references stay valid. A number cast to the enum
// that matches no case ends in the exception.
static const QualityParameters& ParametersOf(SceneRecorder::Quality quality) {
    static constexpr QualityParameters p720 {"720p", {1080, 720}, 30, 0.08f, 48'000};
    static constexpr QualityParameters p360 {"360p", {540, 360}, 15, 0.05f, 32'000};
    switch (quality) {
    case SceneRecorder::Quality::p720:
        return p720;
    case SceneRecorder::Quality::p360:
        return p360;
    }
    throw std::invalid_argument(fmt::format("There is no quality {}", int(quality)));
}

std::string Description(SceneRecorder::Quality quality) { return ParametersOf(quality).description; }

glm::ivec2 Dimensions(SceneRecorder::Quality quality) { return ParametersOf(quality).dimensions; }

// --- Creation

static bool HasListener(const std::vector<Ref<Camera>>& cameras) {
    // Looks at the cameras' own objects. An empty reference is skipped, and an empty list has no
    // listener.
    return std::any_of(cameras.begin(), cameras.end(),
        [](const Ref<Camera>& camera) { return camera && camera->object().Find<AudioListener>(); });
}

// Null means that there is no microphone to record from; the caller then goes on without sound
// instead of failing.
static Task<std::shared_ptr<Microphone>> FindMicrophone() {
    if (co_await PermissionsManager::instance().RequestMicrophonePermissionIfNeeded())
        co_return co_await Microphone::Find();
    Log(LogLevel::Error, "User did not grant microphone permissions");
    co_return nullptr;
}

// The width follows from the aspect ratio and the height alone: p360 in 16:9 gives 640x360, not
// the 540 of the table. At 15 frames a second and 0.05 bits a pixel, that makes 640 * 360 * 15 *
// 0.05 = 172,800 bits a second.
static VideoFormat FormatOf(SceneRecorder::Quality quality, AspectRatioUtils::AspectRatio aspectRatio,
    AudioInputType audioInputType) {
    const QualityParameters& parameters = ParametersOf(quality);
    VideoFormat format {
        .size = AspectRatioUtils::ComputeWidthAndHeight(parameters.dimensions.y, aspectRatio, 2),
        .frameRate = parameters.frameRate};
    format.videoBitRate =
        int(parameters.bitRateFactor * float(format.size.x * format.size.y * int(format.frameRate)));
    if (audioInputType == AudioInputType::Disabled)
        format.sampleRate = format.channelCount = 0;
    else if (audioInputType == AudioInputType::Microphone)
        format.channelCount = Microphone::channelCount;
    // Must come after the channel count is settled: without sound it becomes 0, with two channels
    // at p720 it is 96,000.
    format.audioBitRate = parameters.audioBitRatePerChannel * format.channelCount;
    // Only if time is counted by frames is the recorder told to wait when it is busy; otherwise
    // the default of the format stays.
    if (Now().source() == ClockSource::Frames)
        format.whenBusy = WhenBusy::Wait;
    return format;
}

// These words end up in the line logged at creation, where the tests look for them.
static const char* AudioName(AudioInputType type) {
    switch (type) {
    case AudioInputType::CameraAudioListener:
        return "camera audio listener";
    case AudioInputType::Microphone:
        return "microphone";
    default:
        return "no audio";
    }
}

// The arguments are taken by value because the coroutine goes on after its caller's own variables
// may be gone.
Task<std::shared_ptr<SceneRecorder>> SceneRecorder::CreateAsync(Quality quality,
    std::vector<Ref<Camera>> cameras, AspectRatioUtils::AspectRatio aspectRatio,
    AudioInputType audioInputType, std::int64_t recorderExpiryTime, std::int64_t recorderSpawnInterval) {
    Stopwatch stopwatch;
    stopwatch.Start();
    if (audioInputType == AudioInputType::CameraAudioListener && !HasListener(cameras))
        audioInputType = AudioInputType::Disabled;
    std::shared_ptr<Microphone> microphone;
    // The microphone, and with it the permission, is asked for only if it was chosen. If none is
    // found, the type falls back to Disabled before the format is computed, so that the format has
    // no sound either.
    if (audioInputType == AudioInputType::Microphone && !(microphone = co_await FindMicrophone()))
        audioInputType = AudioInputType::Disabled;
    // Deleting files may take long, so it leaves the main thread for that and comes back before
    // anything else is set up.
    co_await OnWorker();
    RollingMP4Recorder::RemoveAbandonedVideos();
    co_await OnMainThread();

    const VideoFormat format = FormatOf(quality, aspectRatio, audioInputType);
    auto recorder = std::make_shared<RollingMP4Recorder>(format, recorderExpiryTime, recorderSpawnInterval);
    recorder->soundChangesVideos = false;
    Log(LogLevel::Line,
        fmt::format(
            "SceneRecorder: Created {} recorder with {} at {}x{} (video={}kbps, audio={}kbps) in {}ms",
            Description(quality), AudioName(audioInputType), format.size.x, format.size.y,
            format.videoBitRate / 1000, format.audioBitRate / 1000, stopwatch.milliseconds()));
    // The constructor is private, which rules out std::make_shared here.
    co_return std::shared_ptr<SceneRecorder>(new SceneRecorder(
        quality, std::move(cameras), std::move(recorder), audioInputType, std::move(microphone)));
}

SceneRecorder::SceneRecorder(Quality quality, std::vector<Ref<Camera>> cameras,
    std::shared_ptr<RollingMP4Recorder> recorder, AudioInputType audioInputType,
    std::shared_ptr<Microphone> microphone)
    : quality_(quality),
      cameras_(std::move(cameras)),
      audioInputType_(audioInputType),
      recorder_(std::move(recorder)),
      microphone_(std::move(microphone)) {}

// Defined here because the header only declares the input classes, and std::unique_ptr needs the
// complete types to delete them.
SceneRecorder::~SceneRecorder() = default;

// --- Recording

void SceneRecorder::StartRecording() {
    static constexpr int skippedFrames = 2;
    // Comes first, as each input below is given this clock.
    clock_.emplace();
    cameraInput_ = std::make_unique<CameraRecorder>(recorder_, *clock_, cameras_, skippedFrames);
    if (audioInputType_ == AudioInputType::CameraAudioListener)
        audioInput_ = std::make_unique<SoundRecorder>(recorder_, *clock_);
    // The callback holds its own recorder and a copy of the clock, and nothing of this object, so
    // that it doesn't depend on clock_, which is emptied at the stop. The clock turns the real
    // time of the samples into that of the recording.
    if (microphone_)
        microphone_->Start([recorder = recorder_, clock = *clock_](std::span<const float> samples,
                               double realSeconds) { recorder->AddSamples(samples, clock.At(realSeconds)); });
    Log(LogLevel::Line, "SceneRecorder: Started recording");
}

// Local time with leading zeros, so 14:05:07 becomes 140507 and names sort by time.
static std::filesystem::path NewPath(SceneRecorder::Quality quality) {
    const DateTime::Fields now = DateTime::LocalNow().fields();
    return CacheFolder()
        / fmt::format("recording_{:04}{:02}{:02}_{:02}{:02}{:02}_{}.mp4", now.year, now.month, now.day,
            now.hour, now.minute, now.second, Description(quality));
}

// Takes all it needs by value and no SceneRecorder, which may therefore be destroyed while the
// video is being finished. An exception from writing or moving reaches whoever awaits the task,
// and the last log line is then left out.
static Task<std::filesystem::path> Save(
    std::shared_ptr<RollingMP4Recorder> recorder, std::filesystem::path destination, std::string duration) {
    Stopwatch stopwatch;
    stopwatch.Start();
    const std::filesystem::path video = co_await recorder->FinishWriting();
    co_await OnWorker();
    MoveFileToNewName(video, destination);
    co_await OnMainThread();
    Log(LogLevel::Line,
        fmt::format("SceneRecorder: Stopped recording in {}ms. Recorded duration: {}. Saved to: {}",
            stopwatch.milliseconds(), duration, destination.string()));
    co_return destination;
}

Task<std::filesystem::path> SceneRecorder::StopRecordingAsync(
    std::optional<std::filesystem::path> preferredFilePath) {
    // Read before the clock is reset. If recording was never started, the text is empty.
    const std::string duration = clock_
        ? DurationText(std::chrono::floor<DateTime::Ticks>(std::chrono::nanoseconds(clock_->nanoseconds())))
        : "";
    clock_.reset();
    // This function is no coroutine, so the inputs are released during the call itself, before
    // Save asks the recorder to finish. As the microphone goes too, this object can't record with
    // it again.
    audioInput_.reset();
    microphone_.reset();
    cameraInput_.reset();
    return Save(recorder_, preferredFilePath.value_or(NewPath(quality_)), duration);
}
