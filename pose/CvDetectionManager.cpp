/*
 * Connects a source of pictures with CoreDetector and passes the results to a game. OnStart makes
 * the detector and subscribes to the chosen provider. From then on process frames run through
 * CaptureProcessFrame, while preview textures go straight to DisplayTexture unless the debug frame
 * is shown in their place. The manager is itself the settings object given to the detector, so a
 * field changed by a game counts from the next frame on. Pose, dribble and fitness results are
 * raised again as events of the manager; hand results only feed the two debug images.
 */
#include "pose/CvDetectionManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CoreDetector.h"
#include "pose/ball/BallDetectionEngine.h"
#include "pose/ball/Dribble.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/FrameInformation.h"
#include "pose/frames/SceneObjectUtils.h"
#include "pose/frames/VideoFrameProvider.h"
#include "pose/hand/HandPoseDetection.h"

// Defined here, where CoreDetector is a complete type, as the unique_ptr in the header needs it.
CvDetectionManager::CvDetectionManager() = default;
CvDetectionManager::~CvDetectionManager() = default;

void CvDetectionManager::SetProviderType(FrameProviderType type) {
    // The provider is chosen and subscribed to once, in OnStart, so a later type would have no
    // effect.
    if (isStarted_)
        return Log(LogLevel::Error,
            "Setting frame provider should not be called after CVDetection Manager is started");
    frameProviderType_ = type;
}

void CvDetectionManager::OnStart() {
    if (outputImage)
        outputImage->picture = {};
    // The detector comes first, since CaptureProcessFrame uses it without a check.
    InitializeDetector();
    InitializeFrameProvider();
    isStarted_ = true;
}

void CvDetectionManager::InitializeDetector() {
    coreDetector_ = std::make_unique<CoreDetector>(CoreDetector::Settings {
        .enablePerformanceLogs = performanceLogs,
        .ballDetectionConfig = ballDetectionConfig,
        .dribbleDetectionConfig = dribbleDetectionConfig,
        .poseDetectionConfig = poseDetectionConfig,
        .poseScaleLevelOverride = poseScaleLevelOverride,
    });
    coreDetector_->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { capturePoseDetection.Raise(detection); });
    coreDetector_->captureDribbleDetection.Subscribe(
        *this, [this](const Dribble& dribble) { captureDribbleDetection.Raise(dribble); });
    coreDetector_->captureFitnessMoveDetection.Subscribe(
        *this, [this](const FitnessMoveDetection& detection) { HandleFitnessMoveDetection(detection); });
    coreDetector_->captureHandPoseDetection.Subscribe(
        *this, [this](const HandPoseDetection& detection) { HandleHandPoseDetection(detection); });
}

void CvDetectionManager::InitializeFrameProvider() {
    Log(LogLevel::Line, "Initializing frame provider");
    const Ref<FrameProvider> provider = ChosenFrameProvider();
    // Without a provider the manager stays idle: no frames arrive, and so no detections.
    if (!provider)
        return;
    provider->captureProcessFrame.Subscribe(
        *this, [this](const cv::Mat& processFrame) { CaptureProcessFrame(processFrame); });
    provider->capturePreviewTexture.Subscribe(
        *this, [this](const std::shared_ptr<Texture>& previewTexture, bool shouldMirror) {
            CapturePreviewTexture(previewTexture, shouldMirror);
        });
}

Ref<FrameProvider> CvDetectionManager::ChosenFrameProvider() const {
    if (frameProviderType_ == FrameProviderType::Camera)
        return cameraFrameProvider;
    const Ref<VideoFrameProvider>& provider =
        frameProviderType_ == FrameProviderType::VideoClip ? videoFrameProvider : videoUrlFrameProvider;
    // A provider without a video counts as none. The empty Ref has the provider's own type so that
    // both branches agree; the result is converted on return.
    return provider && provider->HasVideo() ? provider : Ref<VideoFrameProvider>();
}

void CvDetectionManager::HandleFitnessMoveDetection(const FitnessMoveDetection& detection) {
    if (debugSoundForFitnessEvent && fitnessEventDebugClip)
        PlaySound(fitnessEventDebugClip);
    captureFitnessMoveDetection.Raise(detection);
}

// As many stand before the virtual camera as the game looks for.
void CvDetectionManager::InviteDrawnPlayers() const {
    // Repeated for each frame, as the number and places of players may change. The cast gives null
    // both for a missing camera and for one that is not virtual, and then nothing happens.
    if (cameraFrameProvider && dynamic_cast<const VirtualCamera*>(cameraFrameProvider->camera().get()))
        VirtualPlayers::Current().Expect(numOfPlayers, playerPositions);
}

void CvDetectionManager::CaptureProcessFrame(const cv::Mat& processFrame) {
    InviteDrawnPlayers();
    const cv::Mat& debugFrame = coreDetector_->Process(processFrame, Now().realSeconds(), *this);
    if (ShouldRenderDebugFrame())
        DisplayDebugFrame(debugFrame);
    // Ball results are fetched, not subscribed to. The engine remains after detectBall is turned
    // off, so its result is still raised then.
    if (const BallDetectionEngine* ballEngine = coreDetector_->ballEngine())
        captureBallFlowDetection.Raise(ballEngine->Result());
}

void CvDetectionManager::CapturePreviewTexture(
    const std::shared_ptr<Texture>& previewTexture, bool shouldMirror) {
    // A picture is shown and reported once, either as the preview here or as the debug frame.
    if (!ShouldRenderDebugFrame())
        DisplayTexture(previewTexture, shouldMirror);
}

static void Upload(const cv::Mat& frame, std::shared_ptr<Texture>& texture) {
    texture = OpenCVUtils::CreateTextureIfNeeded(texture, frame);
    // The byte count, such as 256 * 144 * 4 = 147456 for four channels, takes the rows to lie
    // without gaps, as they do in a matrix that OpenCV allocates itself.
    texture->Upload(texture->size(), {frame.data, frame.total() * frame.elemSize()});
}

void CvDetectionManager::DisplayDebugFrame(const cv::Mat& frame) {
    Upload(frame, outTexture_);
    // Not mirrored, as the text drawn into the frame would read backwards.
    DisplayTexture(outTexture_, false);
}

void CvDetectionManager::HandleHandPoseDetection(const HandPoseDetection& detection) {
    const Ref<UIImage>& image = detection.handIndex == 0 ? leftHandDebugImage : rightHandDebugImage;
    if (!image || detection.debugImage.empty())
        return;
    // Each hand keeps its own texture, so neither overwrites the other's picture. An index other
    // than 0 or 1 throws here.
    std::shared_ptr<Texture>& texture = debugTextureByHandIndex_.at(detection.handIndex);
    Upload(detection.debugImage, texture);
    image->picture = PictureRef(texture);
}

// The image keeps the picture's shape: all of it in the parent, or the parent full of it.
static void ResizeImageToFitParent(
    UIImage& image, glm::vec2 contentSize, CvDetectionManager::OutputImageFitMode fitMode) {
    const SceneObject* parent = image.object().parent();
    const Ref<UIRectangle> parentRectangle = parent ? parent->Find<UIRectangle>() : Ref<UIRectangle>();
    if (fitMode == CvDetectionManager::OutputImageFitMode::None || !parentRectangle)
        return;
    // A 1280x720 picture in a parent of 1000x1000 gives scales of 0.78 and 1.39. The smaller shows
    // all of it at 1000x562.5, the larger fills the parent with 1777.8x1000.
    const glm::vec2 scales = parentRectangle->size() / contentSize;
    const bool isWhole = fitMode == CvDetectionManager::OutputImageFitMode::AspectFitToParent;
    const float scale = isWhole ? std::min(scales.x, scales.y) : std::max(scales.x, scales.y);
    image.rectangle().SetSize(contentSize * scale);
}

static void Mirror(Transform& transform, bool shouldMirror) {
    // Starts from the scale that the last picture left, and runs for unmirrored pictures too, so
    // that a change of shouldMirror is followed both ways.
    transform.SetLocalScale(SceneObjectUtils::LocalScaleForMirror(transform.localScale(), shouldMirror));
}

void CvDetectionManager::DisplayTexture(const std::shared_ptr<Texture>& texture, bool shouldMirror) {
    // Both targets may be missing; the event below is raised all the same.
    if (outputImage) {
        outputImage->picture = PictureRef(texture);
        ResizeImageToFitParent(*outputImage, texture->size(), outputImageFitMode);
        Mirror(outputImage->transform(), shouldMirror);
    }
    if (renderer) {
        renderer->picture = PictureRef(texture);
        Mirror(renderer->transform(), shouldMirror);
    }
    captureCameraFrame.Raise({texture, shouldMirror});
}
