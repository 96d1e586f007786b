#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "pose/FitnessMoveType.h"
#include "pose/PlayerTrackingConfig.h"

class BallDetectionConfig;
struct BallFlowDetection;
class CameraFrameProvider;
class ConfigurableBool;
class CvDetector;
class Dribble;
class DribbleDetectionConfig;
struct FitnessMoveDetection;
struct FrameInformation;
class PoseDetection;
class PoseDetectionConfig;
class VideoFrameProvider;

// Gives a game everything that is detected in the pictures of the camera. All events come on the main
// thread.
class CvDetectionManager : public Component {
public:
    enum class FrameProviderType { Camera, VideoClip, VideoUrl };

    Event<FrameInformation> captureCameraFrame; // with every picture
    Event<PoseDetection> capturePoseDetection;  // whenever the pose network has done a frame
    Event<FitnessMoveDetection> captureFitnessMoveDetection;
    Event<BallFlowDetection> captureBallFlowDetection; // after every frame, while the ball is looked for
    Event<Dribble> captureDribbleDetection;

    // These may change at any time.
    bool detectPose = true;
    bool detectFitnessMove = false;
    bool detectBall = false;
    bool detectDribble = false;
    bool detectLeftHandPose = false;
    bool detectRightHandPose = false;
    int numOfPlayers = 1;
    std::vector<glm::vec2> playerPositions; // where players are expected, as shares of the frame
    std::optional<PlayerTrackingConfig> trackingConfig;
    FitnessMoveType fitnessMoveType = FitnessMoveType::WalkWithArmSwing;

    // The debug frame takes the place of the camera's picture.
    std::shared_ptr<ConfigurableBool> showDebugFrame;
    bool renderBasicDebugInfo = false;
    bool renderPoseDebugInfo = true;
    bool renderHandIndicator = false;
    bool renderShoeIndicator = false;
    bool renderHeadIndicator = false;
    bool renderBodyIndicator = false;
    bool renderRawBox = false;
    bool renderExtBox = false;
    bool renderEstBox = false;
    bool renderFitnessDebugInfo = false;
    bool renderBallDebugInfo = false;
    bool renderDribbleDebugInfo = false;
    bool renderHandPoseDebugInfo = false;
    std::vector<Ref<CvDetector>> subDetectors;

    // These count when the manager starts.
    bool performanceLogs = false;
    Ref<CameraFrameProvider> cameraFrameProvider;
    Ref<VideoFrameProvider> videoFrameProvider;
    Ref<VideoFrameProvider> videoUrlFrameProvider;
    std::shared_ptr<PoseDetectionConfig> poseDetectionConfig;
    std::shared_ptr<BallDetectionConfig> ballDetectionConfig;
    std::shared_ptr<DribbleDetectionConfig> dribbleDetectionConfig;
    int poseScaleLevelOverride = 0; // 0: that of the configuration

    void SetProviderType(FrameProviderType type); // only before the manager starts

private:
    FrameProviderType frameProviderType_ = FrameProviderType::Camera;
    bool isStarted_ = false;
};
