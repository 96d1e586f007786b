#include "admin/devtools/ParseDevUICameraPreview.h"

#include "engine/async/TaskGroups.h"
#include "engine/async/Waits.h"
#include "engine/camera/CameraPicture.h"
#include "engine/camera/Cameras.h"
#include "engine/render/Texture.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UIImage.h"
#include "foundation/platform/PermissionsManager.h"

static constexpr float longestWaitSeconds = 10;
static constexpr const char* missingComponents = "Unable to start Camera due to missing components.";

Task<void> ParseDevUICameraPreview::StartCamera() {
    if (!rawImage || !aspectFitter) {
        Log(LogLevel::Error, missingComponents);
        co_return;
    }
    if (!co_await PermissionsManager::instance().RequestCameraPermissionIfNeeded())
        co_return;
    camera_ = CameraQuery().current();
    if (!camera_)
        throw std::runtime_error("There is no camera");

    cameraTexture = nullptr;
    camera_->pictureTaken.Subscribe(
        *this, [this](const std::shared_ptr<const CameraPicture>& picture) { ShowPicture(*picture); });
    const AnyTask firstPicture = camera_->pictureTaken.Next();
    camera_->Start();
    if (co_await First(firstPicture, Delay(longestWaitSeconds, Clock::Unscaled)) == 0)
        co_return;
    StopCamera();
    throw std::runtime_error("The camera gives no picture");
}

void ParseDevUICameraPreview::ShowPicture(const CameraPicture& picture) {
    if (!cameraTexture)
        cameraTexture = std::make_shared<Texture>(picture.size());
    picture.CopyTo(*cameraTexture);
    rawImage->picture = cameraTexture;
    aspectFitter->aspectRatio = float(picture.size().x) / float(picture.size().y);
}

void ParseDevUICameraPreview::StopCamera() {
    if (!rawImage || !aspectFitter || !camera_) {
        Log(LogLevel::Error, missingComponents);
        return;
    }
    rawImage->picture = {};
    camera_->pictureTaken.Unsubscribe(*this);
    camera_->Stop();
    camera_ = nullptr;
}

void ParseDevUICameraPreview::OnDestroyed() {
    if (camera_)
        camera_->Stop();
}
