#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "pose/CoreDetectorRuntimeSettings.h"

namespace cv {
class Mat;
}
class AudioClip;
class BallDetectionConfig;
struct BallFlowDetection;
class CameraFrameProvider;
class CoreDetector;
class Dribble;
class DribbleDetectionConfig;
struct FitnessMoveDetection;
struct FrameInformation;
class FrameProvider;
class HandPoseDetection;
class PoseDetection;
class PoseDetectionConfig;
class SpriteRenderer;
class Texture;
class UIImage;
class VideoFrameProvider;

// Gives a game everything that is detected in the pictures of the camera. The settings that it inherits
// may change at any time. All events come on the main thread.
class CvDetectionManager : public Component, public CoreDetectorRuntimeSettings {
public:
    enum class FrameProviderType { Camera, VideoClip, VideoUrl };
    enum class OutputImageFitMode { None, AspectFitToParent, AspectFillToParent };

    CvDetectionManager();
    ~CvDetectionManager() override;

    Event<FrameInformation> captureCameraFrame; // with every picture
    Event<PoseDetection> capturePoseDetection;  // whenever the pose network has done a frame
    Event<FitnessMoveDetection> captureFitnessMoveDetection;
    Event<BallFlowDetection> captureBallFlowDetection; // after every frame, once the ball was looked for
    Event<Dribble> captureDribbleDetection;

    // Where the camera's picture is shown, if anywhere. Games may do that themselves.
    Ref<UIImage> outputImage;
    OutputImageFitMode outputImageFitMode = OutputImageFitMode::None;
    Ref<SpriteRenderer> renderer;

    // Where what the hand network sees is shown, if anywhere.
    Ref<UIImage> leftHandDebugImage;
    Ref<UIImage> rightHandDebugImage;

    // These count when the manager starts.
    bool performanceLogs = false;
    Ref<CameraFrameProvider> cameraFrameProvider;
    Ref<VideoFrameProvider> videoFrameProvider;
    Ref<VideoFrameProvider> videoUrlFrameProvider;
    std::shared_ptr<PoseDetectionConfig> poseDetectionConfig;
    std::shared_ptr<BallDetectionConfig> ballDetectionConfig;
    std::shared_ptr<DribbleDetectionConfig> dribbleDetectionConfig;
    int poseScaleLevelOverride = 0; // 0: that of the configuration

    bool debugSoundForFitnessEvent = false;
    std::shared_ptr<AudioClip> fitnessEventDebugClip;

    void SetProviderType(FrameProviderType type); // only before the manager starts

protected:
    void OnStart() override;

private:
    void InitializeDetector();
    void InitializeFrameProvider();
    Ref<FrameProvider> ChosenFrameProvider() const;

    void HandleFitnessMoveDetection(const FitnessMoveDetection& detection);
    void HandleHandPoseDetection(const HandPoseDetection& detection);
    void InviteDrawnPlayers() const;
    void CaptureProcessFrame(const cv::Mat& processFrame);
    void CapturePreviewTexture(const std::shared_ptr<Texture>& previewTexture, bool shouldMirror);
    void DisplayDebugFrame(const cv::Mat& frame);
    void DisplayTexture(const std::shared_ptr<Texture>& texture, bool shouldMirror);

    FrameProviderType frameProviderType_ = FrameProviderType::Camera;
    bool isStarted_ = false;
    std::unique_ptr<CoreDetector> coreDetector_;
    std::shared_ptr<Texture> outTexture_; // the debug frame
    std::array<std::shared_ptr<Texture>, 2> debugTextureByHandIndex_;
};
