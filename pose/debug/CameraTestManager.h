#pragma once

#include "engine/async/Task.h"
#include "engine/camera/Cameras.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Texture;
class UIImage;

// Tries out the machine's cameras.
class CameraTestManager : public Component {
public:
    // Set by the scene
    Ref<UIImage> previewPanel;
    Ref<UIImage> photoPanel;
    Ref<UIImage> switchIcon; // grey where there is only one camera

    Task<void> CapturePhoto(); // shows it for three seconds
    void SwitchCamera();

protected:
    void OnStart() override;
    void OnDisabled() override;

private:
    Task<void> AskAndStart();
    void StartCamera();
    void ShowPreview(const CameraPicture& picture);
    void StopCamera();

    std::optional<CameraQuery> query_;
    std::shared_ptr<CameraDevice> camera_; // that runs
    std::shared_ptr<Texture> previewTexture_;
    Lifetime preview_;
};
