/*
 * Builds the scene in code: a camera, the frame rate log, a preview with a smaller photo panel,
 * and a row of three buttons. The manager is created before the buttons, whose handlers hold a
 * reference to it, and gets its panels at the end.
 */
#include "pose/debug/CameraTestScene.h"

#include "engine/render/Camera.h"
#include "engine/ui/Elements.h"
#include "pose/debug/CameraTestManager.h"
#include "pose/debug/FpsMonitor.h"
#include "pose/debug/UIController.h"

void BuildCameraTestScene(SceneObject& scene) {
    scene.Add("Camera").Add<Camera>();
    scene.Add("FpsMonitor").Add<FpsMonitor>();
    Canvas& screen = AddScreen(scene);
    UIImage& preview = AddPicture(screen, {.name = "Preview"});
    UIImage& photo = AddPicture(screen,
        {.fit = ImageFit::Cover,
            .cornerRadius = Look::thumbnailRadius,
            .place = BottomLeft({Look::safeX, Look::safeY}, {640, 360}),
            .name = "Photo"});
    // Stays hidden until CapturePhoto has something to show.
    photo.object().SetActive(false);

    CameraTestManager& manager = scene.Add("CameraTestManager").Add<CameraTestManager>();
    LineLayout& buttons =
        AddRow(screen, {.spacing = Look::buttonGap, .place = BottomCenter({0, Look::safeY})});
    Button& switchCamera =
        AddRoundButton(buttons, {.icon = "swap", .onClick = [&manager] { manager.SwitchCamera(); }});
    Button& takePhoto = AddRoundButton(buttons, {.icon = "camera", .kind = ButtonKind::Primary});
    // Clicks are dropped while a photo is still being taken or shown. Two runs would share one
    // panel, and the end of the first would hide the second's photo.
    takePhoto.clicked.Subscribe(manager, WhileBusy::Drop, [&manager] { return manager.CapturePhoto(); });
    AddRoundButton(buttons, {.icon = "replay", .onClick = UIController::ReloadCurrentScene});

    manager.previewPanel = preview;
    manager.photoPanel = photo;
    // The manager colours this image in AskAndStart, so it must be set before the component
    // starts.
    manager.switchIcon = switchCamera.object().FindInChildren<UIImage>();
}
