/*
 * Builds a scene in which a drawn phone copies the tilt that the setup controller reports, with
 * the figures as text on the screen. The controls write straight into the setup controller; its
 * updates reach the phone and the text through the testing controller, which gets references to
 * all of them.
 */
#include "pose/debug/GyroTestScene.h"

#include "engine/core/Rotation.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/ui/Elements.h"
#include "pose/debug/GyroSetupController.h"
#include "pose/debug/GyroTestingController.h"

// Seen from the side, where the tilt shows.
static void AddCamera(SceneObject& scene) {
    SceneObject& object = scene.Add("Camera");
    const glm::quat rotation = RotationFromDegrees({10, 60, 0});
    object.transform().SetLocalRotation(rotation);
    // Turning the offset along with the camera keeps the origin at the same place in the picture,
    // 1.1 and 0.15 off its centre, whatever the rotation is.
    object.transform().SetLocalPosition(rotation * glm::vec3(-1.1f, -0.15f, -10));
    object.Add<Camera>([](Camera& camera) {
        camera.halfHeight = 1.6f;
        camera.background = Look::mat;
    });
}

static ShapeRenderer& AddPhone(SceneObject& phone) {
    ShapeRenderer& body = phone.Add<ShapeRenderer>();
    body.size = {1.1f, 2.2f};
    body.look.cornerRadius = 0.15f;
    body.look.outline = 0.04f;
    body.look.outlineColor = Look::ink;
    return body;
}

void BuildGyroTestScene(SceneObject& scene) {
    AddCamera(scene);
    SceneObject& phone = scene.Add("Phone");
    ShapeRenderer& body = AddPhone(phone);
    GyroSetupController& setup = scene.Add("GyroSetup").Add<GyroSetupController>();

    Canvas& screen = AddScreen(scene);
    Label& text = AddLabel(screen,
        {.weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left,
            .place = MiddleLeft({Look::safeX, 0}, {900, 520}),
            .name = "DebugText"});
    LineLayout& row = AddRow(screen, {.place = BottomCenter({0, Look::safeY})});
    AddToggle(
        row, {.label = "Lean by hand", .onChange = [&setup](bool isOn) { setup.useOverwriteAngle = isOn; }});
    AddSlider(row, {.max = 40, .onChange = [&setup](float angle) { setup.overwriteAngle = angle; }});

    // OnCreated already subscribes through gyroSetupController, so the references are filled in
    // this callback and not after Add returns.
    scene.Add("GyroTesting").Add<GyroTestingController>([&](GyroTestingController& controller) {
        controller.gyroSetupController = setup;
        controller.debugText = text;
        controller.phoneObject = phone;
        controller.phoneRenderer = body;
    });
}
