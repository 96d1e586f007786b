#include "gameframework/ingame/GameStage.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/ui/Elements.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/analytics/PerfStats.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/BasicSessionController.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/VideoFrameProvider.h"

namespace {

constexpr glm::vec3 middleOfPicture(0, 1, 0); // the floor is at 0
constexpr glm::vec2 pictureSize(32.0f / 9, 2);
constexpr int behindEverything = -10;

void AddCamera(SceneObject& game, ARGameCore& core) {
    SceneObject& object = game.Add("Camera");
    object.transform().SetLocalPosition(middleOfPicture - glm::vec3(0, 0, 10));
    object.Add<AudioListener>();
    core.camera = object.Add<Camera>([](Camera& camera) { camera.background = Look::ink; });
}

// A canvas that stands in the world, one unit large where the world is.
void AddVideoInput(SceneObject& game, ARGameCore& core) {
    SceneObject& object = game.Add("VideoInput");
    object.transform().SetLocalPosition(middleOfPicture);
    core.videoInputCanvas = object.Add<Canvas>([](Canvas& canvas) {
        canvas.space = CanvasSpace::World;
        canvas.order = behindEverything;
    });
    UIRectangle::On(object).SetSize(pictureSize);
    core.videoFrameTransform = AddGroup(object, {.place = Center({}, pictureSize), .name = "VideoFrame"});
    core.videoBackground = AddPicture(*core.videoFrameTransform,
        {.fit = ImageFit::Stretch, .color = transparent, .name = "VideoBackground"});
}

void PlayVideoInsteadOfCamera(CvDetectionManager& detection, const std::string& url) {
    detection.cameraFrameProvider->SetEnabled(false);
    VideoPlayer& player = detection.object().Add<VideoPlayer>();
    player.source = url;
    player.SetLooping(true);
    player.SetMuted(true);
    detection.videoUrlFrameProvider = detection.object().Add<VideoFrameProvider>();
    detection.videoUrlFrameProvider->videoPlayer = player;
}

void AddDetection(SceneObject& game, ARGameCore& core, int numberOfPlayers) {
    SceneObject& object = game.Add("Detection");
    CameraFrameProvider& provider = object.Add<CameraFrameProvider>();
    core.detectionManager = object.Add<CvDetectionManager>([&](CvDetectionManager& manager) {
        manager.cameraFrameProvider = provider;
        manager.numOfPlayers = numberOfPlayers;
    });
    core.onSetDebugVideoPath.Subscribe(
        core, [&core](const std::string& url) { PlayVideoInsteadOfCamera(*core.detectionManager, url); });
}

void AddMetrics(SceneObject& game, ARGameCore& core) {
    SceneObject& object = game.Add("Metrics");
    PerfStats& stats = object.Add<PerfStats>();
    core.metricsTracker = object.Add<MetricsTracker>([&](MetricsTracker& tracker) {
        tracker.renderingFPS = stats;
        tracker.detectionManager = core.detectionManager;
    });
}

void AddAudio(SceneObject& game, ARGameCore& core) {
    SceneObject& object = game.Add("Audio");
    core.audioSourceManager = object.Add<AudioSourceManager>([&](AudioSourceManager& manager) {
        manager.backgroundAudio = object.Add("BackgroundAudio").Add<AudioSource>();
        manager.soundEffect = object.Add("SoundEffect").Add<AudioSource>();
    });
}

void AddRecording(SceneObject& game, ARGameCore& core) {
    SceneObject& object = game.Add("Recording");
    core.thumbnailCapturer = object.Add<ThumbnailCapturer>();
    core.recordingManager = object.Add<SceneRecordingManager>(
        [&](SceneRecordingManager& manager) { manager.cameras = {core.camera}; });
}

} // namespace

ARGameCore& AddGameStage(SceneObject& game, const GameStageOptions& options) {
    ARGameCore* core = nullptr;
    game.Add("ARGameCore", [&](SceneObject& object) {
        core = &object.Add<ARGameCore>();
        core->activity = options.activity;
        AddCamera(object, *core);
        AddVideoInput(object, *core);
        AddDetection(object, *core, options.numberOfPlayers);
        AddMetrics(object, *core);
        AddAudio(object, *core);
        AddRecording(object, *core);
        core->sessionController = object.Add<BasicSessionController>();
    });
    return *core;
}
