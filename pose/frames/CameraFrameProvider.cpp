#include "pose/frames/CameraFrameProvider.h"

#include "engine/camera/Cameras.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/device/Permissions.h"
#include "engine/render/Texture.h"
#include "pose/common/BasicUtils.h"
#include "pose/common/ConfigurableBool.h"
#include "pose/frames/DeviceUtils.h"

static Permissions& CurrentPermissions() { return World::Current().services.Get<Permissions>(); }

static CameraQuery FindCameras() {
    CameraQuery query(CameraQuery::Criterion::FacingPlayers);
    if (query.count() > 0)
        return query;
    Log(LogLevel::Line, "Front-facing cameras not found. Fallback to any cameras.");
    return CameraQuery(CameraQuery::Criterion::Any);
}

void CameraFrameProvider::SelectBestFieldOfViewDevice(CameraQuery& query) {
    std::size_t widest = 0;
    float largestView = 0;
    for (std::size_t i = 0; i < query.count(); ++i) {
        const glm::vec2 view = query[i]->fieldOfView();
        if (view.x * view.y > largestView) {
            largestView = view.x * view.y;
            widest = i;
        }
    }
    for (std::size_t i = 0; i < widest; ++i)
        query.Advance();
}

void CameraFrameProvider::OnStart() {
    benchmarkTimer_.emplace("Camera Frame", performanceLogs);
    if (CurrentPermissions().IsGranted(Permission::Camera))
        Begin();
    else
        Forget(AskForPermission());
}

Task<void> CameraFrameProvider::AskForPermission() {
    if (co_await CurrentPermissions().Request(Permission::Camera) == PermissionAnswer::Granted)
        Begin();
    else
        Log(LogLevel::Error, "User did not grant camera permissions");
}

void CameraFrameProvider::Begin() {
    if (!DeviceUtils::IsValidScreenOrientation(fallbackOrientation))
        return Log(LogLevel::Error, "fallbackOrientation must be a valid orientation.");
    StartCamera();
    isStarted_ = true;
}

void CameraFrameProvider::OnEnabled() {
    if (isStarted_)
        StartCamera();
}

// By now, whatever else has arrived for this frame is delivered. So if the detectors are just done with the
// last picture, they are free for this one.
void CameraFrameProvider::OnFrame() {
    DetectCameraRotationChange();
    if (const std::shared_ptr<const CameraPicture> picture = std::exchange(newestPicture_, nullptr))
        Announce(*picture);
}

void CameraFrameProvider::OnDisabled() { ReleaseCamera(); }

void CameraFrameProvider::StartCamera() {
    if (!CurrentPermissions().IsGranted(Permission::Camera))
        return Log(LogLevel::Error, "No camera permission.");
    CameraQuery query = FindCameras();
    if (cameraSelectionStrategy == CameraSelectionStrategy::UseWidest)
        SelectBestFieldOfViewDevice(query);
    camera_ = query.current();
    if (!camera_)
        return;

    cameraSubscriptions_ = Lifetime();
    camera_->pictureTaken.Subscribe(cameraSubscriptions_,
        [this](const std::shared_ptr<const CameraPicture>& picture) { newestPicture_ = picture; });
    camera_->state.Subscribe(cameraSubscriptions_, [](CameraState state) {
        if (state == CameraState::Forbidden)
            Log(LogLevel::Error, "User did not grant camera permissions");
    });
    camera_->Start();
}

void CameraFrameProvider::ReleaseCamera() {
    cameraSubscriptions_.End();
    newestPicture_.reset();
    if (camera_)
        camera_->StopIfUnused();
    camera_.reset();
}

// A camera that turns its picture with the screen does so only when it starts.
void CameraFrameProvider::DetectCameraRotationChange() {
    const ScreenOrientation orientation = CurrentTargetScreenOrientation();
    if (orientation == ScreenOrientation::Unknown || orientation == latestValidScreenOrientation_)
        return;
    if (latestValidScreenOrientation_ != ScreenOrientation::Unknown) {
        if (camera_)
            camera_->Stop();
        ReleaseCamera();
        StartCamera();
    }
    latestValidScreenOrientation_ = orientation;
}

ScreenOrientation CameraFrameProvider::CurrentTargetScreenOrientation() const {
    const ScreenOrientation orientation = Screen::Current().orientation();
    return orientation == ScreenOrientation::Unknown ? fallbackOrientation : orientation;
}

void CameraFrameProvider::Announce(const CameraPicture& picture) {
    benchmarkTimer_->Record("Load Preview");
    if (!previewTexture_ || previewTexture_->size() != picture.size())
        previewTexture_ = std::make_shared<Texture>(picture.size());
    picture.CopyTo(*previewTexture_);
    const bool shouldMirror = camera_->facing() == CameraFacing::Players;
    capturePreviewTexture.Raise(previewTexture_, shouldMirror);

    benchmarkTimer_->Record("Load Frame");
    const cv::Size size = ComputeProcessFrameSize({picture.size().x, picture.size().y});
    picture.CopyScaled({size.width, size.height}, processFrame_);
    BasicUtils::FlipFrame(processFrame_, shouldMirror, false);
    benchmarkTimer_->Finalize(200);
    captureProcessFrame.Raise(processFrame_);
}

cv::Size CameraFrameProvider::ComputeProcessFrameSize(cv::Size rawFrameSize) const {
    const bool isHighRes = useHighResProcessFrame && useHighResProcessFrame->value;
    const int edge = isHighRes ? processFrameShorterEdgeLengthForHighRes : processFrameShorterEdgeLength;
    if (rawFrameSize.width > rawFrameSize.height)
        return {edge * rawFrameSize.width / rawFrameSize.height, edge};
    return {edge, edge * rawFrameSize.height / rawFrameSize.width};
}
