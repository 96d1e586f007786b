/*
 * Asks for the camera when the component starts and, once that is granted, shows the live picture
 * of one camera at a time. StartCamera subscribes to the device's pictures, and the first of them
 * creates the preview's texture, which later ones overwrite. StopCamera ends this and must come
 * before another start. Both query_ and camera_ can be empty, so the public methods check them
 * first.
 */
#include "pose/debug/CameraTestManager.h"

#include "engine/async/Waits.h"
#include "engine/core/World.h"
#include "engine/device/Permissions.h"
#include "engine/render/Texture.h"
#include "engine/ui/UIImage.h"
#include "pose/frames/SceneObjectUtils.h"

#include <fmt/format.h>

static constexpr float photoSeconds = 3;

void CameraTestManager::OnStart() { Forget(AskAndStart()); }

void CameraTestManager::OnDisabled() { StopCamera(); }

Task<void> CameraTestManager::AskAndStart() {
    const PermissionAnswer answer =
        co_await World::Current().services.Get<Permissions>().Request(Permission::Camera);
    if (answer != PermissionAnswer::Granted) {
        Log(LogLevel::Error, "User did not grant camera permissions");
        co_return;
    }
    // Created only after the permission, so an empty query_ also means that no camera may be used
    // yet.
    query_.emplace();
    switchIcon->color = query_->count() < 2 ? Color {0.5f, 0.5f, 0.5f} : white;
    StartCamera();
}

void CameraTestManager::StartCamera() {
    camera_ = query_->current();
    if (!camera_)
        return Log(LogLevel::Error, "Device is null");
    // StopCamera ended the former lifetime, so each start needs a new one.
    preview_ = Lifetime();
    // Makes the next picture create a texture in the new camera's size and set the scale for its
    // facing.
    previewTexture_.reset();
    camera_->pictureTaken.Subscribe(
        preview_, [this](const std::shared_ptr<const CameraPicture>& picture) { ShowPreview(*picture); });
    camera_->Start();
}

void CameraTestManager::ShowPreview(const CameraPicture& picture) {
    if (!previewTexture_) {
        previewTexture_ = std::make_shared<Texture>(picture.size());
        previewPanel->picture = PictureRef(previewTexture_);
        Transform& place = previewPanel->transform();
        place.SetLocalScale(SceneObjectUtils::LocalScaleForMirror(
            place.localScale(), camera_->facing() == CameraFacing::Players));
        Log(LogLevel::Line,
            fmt::format("Started camera preview with resolution {}x{}", picture.size().x, picture.size().y));
    }
    picture.CopyTo(*previewTexture_);
}

void CameraTestManager::StopCamera() {
    // The subscription ends first, so that ShowPreview isn't called once camera_ is empty.
    preview_.End();
    if (camera_)
        camera_->Stop();
    camera_.reset();
}

void CameraTestManager::SwitchCamera() {
    if (!query_ || query_->count() < 2)
        return;
    StopCamera();
    // Has to come before StartCamera, which takes the query's current device.
    query_->Advance();
    StartCamera();
}

Task<void> CameraTestManager::CapturePhoto() {
    if (!camera_) {
        Log(LogLevel::Error, "Device is null");
        co_return;
    }
    // Waits for a picture that arrives after the call and copies it into a texture of its own, so
    // the preview can go on beneath it.
    const auto [picture] = co_await camera_->pictureTaken.Next();
    const auto photo = std::make_shared<Texture>(picture->ToImage());
    Log(LogLevel::Line,
        fmt::format("Captured photo with resolution {}x{}", photo->size().x, photo->size().y));
    photoPanel->picture = PictureRef(photo);
    photoPanel->object().SetActive(true);
    co_await Delay(photoSeconds, Clock::Unscaled);
    // Hidden before it is emptied, so the panel is never seen without a photo.
    photoPanel->object().SetActive(false);
    photoPanel->picture = {};
}
