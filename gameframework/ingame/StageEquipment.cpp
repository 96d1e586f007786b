/*
 * Builds what a camera game works with as objects below one parent: camera, video picture,
 * detection, metrics, audio and recording. The helpers share one StageEquipment, in which each
 * stores references to what it has added, and the caller gets the filled struct. Their order in
 * AddStageEquipment matters, because later ones read what earlier ones have stored: metrics need
 * the detection manager, and recording needs the camera.
 */
#include "gameframework/ingame/StageEquipment.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/ui/Elements.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/analytics/PerfStats.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/standing/PlayerSize.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"

namespace {

constexpr glm::vec3 middleOfPicture(0, 1, 0); // the floor is at 0
// 16:9 at a height of 2, so 32 / 9 = 3.56 wide. With its middle at a height of 1 the picture
// reaches from the floor at 0 up to 2.
constexpr glm::vec2 pictureSize(32.0f / 9, 2);
constexpr int behindEverything = -10;

void AddCamera(SceneObject& parent, StageEquipment& stage) {
    SceneObject& object = parent.Add("Camera");
    // At (0, 1, -10), level with the middle of the picture and ten units away from it.
    object.transform().SetLocalPosition(middleOfPicture - glm::vec3(0, 0, 10));
    object.Add<AudioListener>();
    stage.camera = object.Add<Camera>([](Camera& camera) { camera.background = Look::ink; });
}

// A canvas that stands in the world, one unit large where the world is.
void AddVideoInput(SceneObject& parent, StageEquipment& stage) {
    SceneObject& object = parent.Add("VideoInput");
    object.transform().SetLocalPosition(middleOfPicture);
    stage.videoInputCanvas = object.Add<Canvas>([](Canvas& canvas) {
        canvas.space = CanvasSpace::World;
        canvas.order = behindEverything;
    });
    UIRectangle::On(object).SetSize(pictureSize);
    // Starts as large as the canvas, but is a group of its own, so that it can take the shape of
    // the camera's picture while the canvas keeps its size.
    stage.videoFrameTransform = AddGroup(object, {.place = Center({}, pictureSize), .name = "VideoFrame"});
    // Stretching does not distort the picture as long as the frame around it has the picture's
    // shape. Transparent until ShowCameraFrame turns it white along with the first picture.
    stage.videoBackground = AddPicture(*stage.videoFrameTransform,
        {.fit = ImageFit::Stretch, .color = transparent, .name = "VideoBackground"});
}

void AddDetection(SceneObject& parent, StageEquipment& stage, int numberOfPlayers) {
    SceneObject& object = parent.Add("Detection");
    CameraFrameProvider& provider = object.Add<CameraFrameProvider>();
    stage.detectionManager = object.Add<CvDetectionManager>([&](CvDetectionManager& manager) {
        manager.cameraFrameProvider = provider;
        manager.numOfPlayers = numberOfPlayers;
    });
    // Takes its detection manager from the stage, so it has to come after the lines above.
    stage.playerSize = parent.Add("PlayerSize").Add<PlayerSize>([&](PlayerSize& size) {
        size.detectionManager = stage.detectionManager;
    });
}

void AddMetrics(SceneObject& parent, StageEquipment& stage) {
    SceneObject& object = parent.Add("Metrics");
    PerfStats& stats = object.Add<PerfStats>();
    stage.metricsTracker = object.Add<MetricsTracker>([&](MetricsTracker& tracker) {
        tracker.renderingFPS = stats;
        tracker.detectionManager = stage.detectionManager;
    });
}

void AddAudio(SceneObject& parent, StageEquipment& stage) {
    SceneObject& object = parent.Add("Audio");
    stage.audioSourceManager = object.Add<AudioSourceManager>([&](AudioSourceManager& manager) {
        manager.backgroundAudio = object.Add("BackgroundAudio").Add<AudioSource>();
        manager.soundEffect = object.Add("SoundEffect").Add<AudioSource>();
    });
}

void AddRecording(SceneObject& parent, StageEquipment& stage) {
    SceneObject& object = parent.Add("Recording");
    stage.thumbnailCapturer = object.Add<ThumbnailCapturer>();
    // Copies the reference to the camera as it is now, so AddCamera has to run before.
    stage.recordingManager = object.Add<SceneRecordingManager>(
        [&](SceneRecordingManager& manager) { manager.cameras = {stage.camera}; });
}

} // namespace

float StageEquipment::SizeOf(int playerIndex) const {
    // Gives 1 both when there is no PlayerSize and when it has no value for this player, so
    // callers can scale by the result without a check.
    return playerSize ? playerSize->Of(playerIndex).value_or(1) : 1;
}

StageEquipment AddStageEquipment(SceneObject& parent, int numberOfPlayers) {
    StageEquipment stage;
    AddCamera(parent, stage);
    AddVideoInput(parent, stage);
    AddDetection(parent, stage, numberOfPlayers);
    AddMetrics(parent, stage);
    AddAudio(parent, stage);
    AddRecording(parent, stage);
    return stage;
}
