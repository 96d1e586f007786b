#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class AspectRatioFitter;
class CameraDevice;
class CameraPicture;
class Texture;
class UIImage;

// Shows the camera's picture in the developer scene. The cameras of a desktop stand upright, so it is never
// turned.
class ParseDevUICameraPreview : public Component {
public:
    // Set by the scene
    Ref<UIImage> rawImage;
    Ref<AspectRatioFitter> aspectFitter;

    std::shared_ptr<Texture> cameraTexture; // from the first picture on

    // Ends with the first picture, or at once if the camera may not be used. Fails if there is no camera, or
    // no picture in ten seconds.
    Task<void> StartCamera();
    void StopCamera();

protected:
    void OnDestroyed() override;

private:
    void ShowPicture(const CameraPicture& picture);

    std::shared_ptr<CameraDevice> camera_; // while it runs
};
