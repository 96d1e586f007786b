/*
 * Runs one camera at a time as the source of pictures and hands each on twice: as a preview
 * texture and as a smaller frame for processing. Starting waits for permission, then a query
 * supplies the candidates, and Use connects to one of them. Its pictures land in newestPicture_,
 * which OnFrame empties after it has dealt with rotation, failed cameras and the search for
 * others. Changing the camera goes through ReleaseCamera, so that nothing of the old one reaches
 * the new.
 */
#include "pose/frames/CameraFrameProvider.h"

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

// Compares the products of both angles; among equals the first wins. The query must still be at
// its first camera, as the index found is also the number of steps: a widest one at index 2 takes
// two.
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
    // Announce uses the timer, so it must exist before a camera can start.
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
    // Until this is set, OnEnabled starts nothing, so the first start is left to the permission
    // check.
    isStarted_ = true;
}

void CameraFrameProvider::OnEnabled() {
    if (isStarted_)
        StartCamera();
}

// By now, whatever else has arrived for this frame is delivered. So if the detectors are just done with the
// last picture, they are free for this one.
void CameraFrameProvider::OnFrame() {
    // This comes before the picture is handed on: a restart drops the one that is waiting, which
    // was taken before the turn.
    DetectCameraRotationChange();
    // A camera that has already given pictures is not given up here when it fails.
    if (camera_ && camera_->HasFailed() && !hasGivenPictures_)
        TryNextCamera();
    if (triesOthers)
        TryOthers();
    else
        LetOthersGo();
    // The exchange empties the slot, so a picture goes out once. If several have come since the
    // last frame, only the newest does.
    if (const std::shared_ptr<const CameraPicture> picture = std::exchange(newestPicture_, nullptr))
        Announce(*picture);
}

void CameraFrameProvider::OnDisabled() {
    // This needs camera_ to tell which camera to spare, so it comes before the release.
    LetOthersGo();
    ReleaseCamera();
}

void CameraFrameProvider::StartCamera() {
    if (!CurrentPermissions().IsGranted(Permission::Camera))
        return Log(LogLevel::Error, "No camera permission.");
    query_ = FindCameras();
    if (cameraSelectionStrategy == CameraSelectionStrategy::UseWidest)
        SelectBestFieldOfViewDevice(*query_);
    // The count includes the camera that is about to be used; TryNextCamera takes it off when that
    // one fails.
    untriedCount_ = query_->count();
    busyCamera_.reset();
    if (untriedCount_ > 0)
        Use(query_->current());
}

void CameraFrameProvider::Use(std::shared_ptr<CameraDevice> camera) {
    camera_ = std::move(camera);
    hasGivenPictures_ = false;
    // A fresh lifetime for this camera's subscriptions. They are made before Start, so its first
    // picture and states aren't missed.
    cameraSubscriptions_ = Lifetime();
    camera_->pictureTaken.Subscribe(
        cameraSubscriptions_, [this](const std::shared_ptr<const CameraPicture>& picture) {
            newestPicture_ = picture;
            hasGivenPictures_ = true;
            camera_->isLastResort = false;
        });
    camera_->state.Subscribe(cameraSubscriptions_, [](CameraState state) {
        if (state == CameraState::Forbidden)
            Log(LogLevel::Error, "User did not grant camera permissions");
    });
    camera_->Start();
}

// When all have failed, it stays with one, whose state tells the players why: if possible with one that
// another program has, for they can do something about that.
void CameraFrameProvider::TryNextCamera() {
    // All have had their turn. From here on, only a change among the cameras starts the round
    // again.
    if (untriedCount_ == 0) {
        if (HaveCamerasChanged())
            RestartCamera();
        return;
    }
    --untriedCount_;
    const CameraState problem = camera_->state.value();
    camera_->isLastResort = problem == CameraState::Unsuitable;
    // Only the first busy camera is remembered, as the one to come back to at the end.
    if (problem == CameraState::Busy && !busyCamera_)
        busyCamera_ = camera_;

    query_->Advance();
    // With two cameras, the count goes from 2 to 1 at the first failure and the second camera is
    // used. When that fails too, the count is 0 and the choice falls on the busy one, or on none,
    // which leaves the current camera in place.
    const std::shared_ptr<CameraDevice> next = untriedCount_ > 0 ? query_->current() : busyCamera_;
    if (next && next != camera_)
        Replace(next);
}

// Each tries by itself for as long as it is wanted here, so one that is in use elsewhere may be free in time.
void CameraFrameProvider::TryOthers() {
    // The first of the others that runs takes over and ends the search. Otherwise they are left to
    // go on trying until the cameras have changed, and then a new set is fetched.
    if (others_) {
        const auto successor = std::ranges::find_if(*others_, &CameraDevice::IsRunning);
        if (successor != others_->end()) {
            // Replace comes before LetOthersGo: by then the successor is camera_, and so it isn't
            // stopped with the rest.
            Replace(*successor);
            triesOthers = false;
            return LetOthersGo();
        }
        if (!HaveCamerasChanged())
            return;
    }
    Cameras& cameras = World::Current().services.Get<Cameras>();
    // A camera that has been chosen isn't to be displaced by one found here.
    if (cameras.isChosen())
        return;
    LetOthersGo();
    others_ = cameras.FindPluggedIn();
    for (const std::shared_ptr<CameraDevice>& other : *others_) {
        other->isLastResort = true; // until its first picture
        other->Start();
    }
}

void CameraFrameProvider::LetOthersGo() {
    if (!others_)
        return;
    for (const std::shared_ptr<CameraDevice>& other : *others_)
        if (other != camera_)
            other->Stop();
    others_.reset();
}

bool CameraFrameProvider::HaveCamerasChanged() {
    // Looks at most once a second: after a look at 10.0, the answer is false until 11.0. Both
    // callers share this time.
    if (Now().realSeconds() < nextLook_)
        return false;
    nextLook_ = Now().realSeconds() + 1;
    return World::Current().services.Get<Cameras>().HaveChanged();
}

void CameraFrameProvider::Replace(std::shared_ptr<CameraDevice> next) {
    camera_->Stop();
    ReleaseCamera();
    Use(std::move(next));
}

void CameraFrameProvider::RestartCamera() {
    // StartCamera makes a new query, so the round begins anew with all cameras, not with the one
    // that was running.
    if (camera_)
        camera_->Stop();
    ReleaseCamera();
    StartCamera();
}

void CameraFrameProvider::ReleaseCamera() {
    // The subscriptions end before the slot is cleared, so no late picture can fill it again.
    // Announce relies on this, as it takes the mirroring from camera_ and not from the picture.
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
    // The first orientation is only noted; there is no earlier one that the camera could have
    // started with.
    if (latestValidScreenOrientation_ != ScreenOrientation::Unknown)
        RestartCamera();
    latestValidScreenOrientation_ = orientation;
}

ScreenOrientation CameraFrameProvider::CurrentTargetScreenOrientation() const {
    const ScreenOrientation orientation = Screen::Current().orientation();
    return orientation == ScreenOrientation::Unknown ? fallbackOrientation : orientation;
}

void CameraFrameProvider::Announce(const CameraPicture& picture) {
    benchmarkTimer_->Record("Load Preview");
    // The texture is kept while the size stays the same, so receivers get the same object with new
    // content.
    if (!previewTexture_ || previewTexture_->size() != picture.size())
        previewTexture_ = std::make_shared<Texture>(picture.size());
    picture.CopyTo(*previewTexture_);
    const bool shouldMirror = camera_->facing() == CameraFacing::Players;
    // The preview goes out as it was taken, with a flag for mirroring, while the process frame
    // below is itself flipped. Places found in that frame are thus already mirrored.
    capturePreviewTexture.Raise(previewTexture_, shouldMirror);

    benchmarkTimer_->Record("Load Frame");
    const cv::Size size = ComputeProcessFrameSize({picture.size().x, picture.size().y});
    picture.CopyScaled({size.width, size.height}, processFrame_);
    BasicUtils::FlipFrame(processFrame_, shouldMirror, false);
    benchmarkTimer_->Finalize(200);
    captureProcessFrame.Raise(processFrame_);
}

cv::Size CameraFrameProvider::ComputeProcessFrameSize(cv::Size rawFrameSize) const {
    // Without the setting, the normal size is used.
    const bool isHighRes = useHighResProcessFrame && useHighResProcessFrame->value;
    const int edge = isHighRes ? processFrameShorterEdgeLengthForHighRes : processFrameShorterEdgeLength;
    // The shorter side becomes edge and the other keeps the proportions, rounded down: with an
    // edge of 480, 1920 by 1080 becomes 853 by 480. Multiplying first matters, since 1920 / 1080
    // alone would be 1 in whole numbers. Neither side may be 0.
    if (rawFrameSize.width > rawFrameSize.height)
        return {edge * rawFrameSize.width / rawFrameSize.height, edge};
    return {edge, edge * rawFrameSize.height / rawFrameSize.width};
}
