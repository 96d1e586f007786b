#pragma once

#include "engine/async/Task.h"
#include "engine/camera/Cameras.h"
#include "engine/render/Screen.h"
#include "pose/common/BenchmarkTimer.h"
#include "pose/frames/FrameProvider.h"

#include <opencv2/core/mat.hpp>

class ConfigurableBool;

// The pictures of a camera that faces the players, or of any other if there is none. If it fails before its
// first picture, the next one is tried. Players see themselves as in a mirror, and so do the detectors: what
// they find is where the players see it.
class CameraFrameProvider : public FrameProvider {
public:
    enum class CameraSelectionStrategy { UseDefault, UseWidest };

    int processFrameShorterEdgeLength = 144; // pixels
    int processFrameShorterEdgeLengthForHighRes = 360;
    std::shared_ptr<const ConfigurableBool> useHighResProcessFrame;
    ScreenOrientation fallbackOrientation = ScreenOrientation::LandscapeLeft; // where the screen knows none
    CameraSelectionStrategy cameraSelectionStrategy = CameraSelectionStrategy::UseDefault;

    // For a drawn player that stands in: whether all cameras are tried meanwhile, also those that are plugged
    // in later. The first that gives a picture takes over.
    bool triesOthers = false;

    // In use, or none. Its state tells why there are no pictures.
    const std::shared_ptr<CameraDevice>& camera() const { return camera_; }

    cv::Size ComputeProcessFrameSize(cv::Size rawFrameSize) const;
    static void SelectBestFieldOfViewDevice(CameraQuery& query);

protected:
    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Task<void> AskForPermission();
    void Begin();
    void StartCamera();
    void Use(std::shared_ptr<CameraDevice> camera);
    void TryNextCamera();
    void TryOthers();
    void LetOthersGo();
    bool HaveCamerasChanged();
    void Replace(std::shared_ptr<CameraDevice> next);
    void ReleaseCamera();
    void RestartCamera();
    void DetectCameraRotationChange();
    ScreenOrientation CurrentTargetScreenOrientation() const;
    void Announce(const CameraPicture& picture);

    std::optional<CameraQuery> query_;
    std::size_t untriedCount_ = 0; // of the query's, with the present one until it has failed
    std::shared_ptr<CameraDevice> busyCamera_;
    std::optional<std::vector<std::shared_ptr<CameraDevice>>> others_; // that are being tried
    double nextLook_ = 0;                                              // in real seconds

    std::shared_ptr<CameraDevice> camera_;
    Lifetime cameraSubscriptions_;
    std::shared_ptr<const CameraPicture> newestPicture_;
    bool hasGivenPictures_ = false;
    bool isStarted_ = false;
    ScreenOrientation latestValidScreenOrientation_ = ScreenOrientation::Unknown;
    std::shared_ptr<Texture> previewTexture_;
    cv::Mat processFrame_;
    std::optional<BenchmarkTimer> benchmarkTimer_;
};
