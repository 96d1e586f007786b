#include "pose/debug/PoseDebugScene.h"

#include "engine/camera/CameraDevice.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Elements.h"
#include "pose/AccumulativeNumber.h"
#include "pose/CameraFrameProvider.h"
#include "pose/ConfigurableBool.h"
#include "pose/CvDetectionManager.h"
#include "pose/FrameInformation.h"
#include "pose/debug/PoseOverlay.h"

#include <fmt/format.h>

// Shows the newest picture and detection, and measures.
class PoseDebugView : public Component {
public:
    Ref<CvDetectionManager> detectionManager;
    Ref<SpriteRenderer> picture;
    Ref<PoseOverlay> overlay;
    Ref<Label> timings;

protected:
    void OnStart() override {
        detectionManager->captureCameraFrame.Subscribe(
            *this, [this](const FrameInformation& frame) { OnPicture(frame); });
        detectionManager->capturePoseDetection.Subscribe(
            *this, [this](const PoseDetection& detection) { OnDetection(detection); });
        CallEvery(0.5f, [this] { ShowTimings(); });
    }

private:
    void OnPicture(const FrameInformation& frame) {
        const glm::vec2 size = frame.texture->size();
        picture->size = overlay->pictureSize = {2 * size.x / size.y, 2};
        ++pictureCount_;
    }

    void OnDetection(const PoseDetection& detection) {
        overlay->detection = detection;
        networkSeconds_.Add(detection.runningTimeInSeconds);
        for (int i = 0; i < detection.NumOfPlayers(); ++i)
            if (const PlayerPose* player = detection.GetPlayerPose(i))
                ageSeconds_.Add(Now().realSeconds() - player->frameTime);
        ++detectionCount_;
    }

    void ShowTimings() {
        const double now = Now().realSeconds();
        const double seconds = std::exchange(lastTime_, now);
        const auto rate = [&](int& count) { return std::exchange(count, 0) / (now - seconds); };
        const double pictureRate = rate(pictureCount_);
        const double detectionRate = rate(detectionCount_);
        timings->SetText(fmt::format("{:.0f} pictures and {:.0f} poses a second\n"
                                     "network {:.0f} ms, poses {:.0f} ms old",
            pictureRate, detectionRate, networkSeconds_.Average() * 1000, ageSeconds_.Average() * 1000));
    }

    AccumulativeNumber networkSeconds_ {30};
    AccumulativeNumber ageSeconds_ {30};
    int pictureCount_ = 0;
    int detectionCount_ = 0;
    double lastTime_ = 0;
};

static CvDetectionManager& AddDetection(SceneObject& scene) {
    SceneObject& object = scene.Add("Detection");
    const auto showDebugFrame = std::make_shared<ConfigurableBool>();
    CameraFrameProvider& provider = object.Add<CameraFrameProvider>([&](CameraFrameProvider& added) {
        added.useHighResProcessFrame = showDebugFrame; // so that its text can be read
    });
    return object.Add<CvDetectionManager>([&](CvDetectionManager& manager) {
        manager.cameraFrameProvider = provider;
        manager.numOfPlayers = 2;
        manager.showDebugFrame = showDebugFrame;
        manager.renderBasicDebugInfo = true;
    });
}

void BuildPoseDebugScene(SceneObject& scene) {
    scene.Add("Camera", [](SceneObject& object) {
        object.transform().SetLocalPosition({0, 1, -10});
        object.Add<Camera>();
    });
    CvDetectionManager& manager = AddDetection(scene);
    SceneObject& world = scene.Add("World", [](SceneObject& object) {
        object.transform().SetLocalPosition({0, 1, 0});
        object.Add("Picture").Add<SpriteRenderer>();
        object.Add("Overlay").Add<PoseOverlay>([](PoseOverlay& overlay) { overlay.order = 1; });
    });
    const Ref<SpriteRenderer> picture = world.FindInChildren<SpriteRenderer>();
    const Ref<PoseOverlay> overlay = world.FindInChildren<PoseOverlay>();
    manager.renderer = picture;

    Canvas& screen = AddScreen(scene);
    ShapeImage& panel = AddPanel(screen, {.cornerRadius = 0, .place = BottomStrip(110)});
    Label& timings = AddLabel(panel,
        {.text = "Waiting for pictures",
            .size = Look::smallText,
            .alignment = HorizontalAlignment::Left,
            .place = Stretched(Look::safeX, 0, 760, 0)});
    LineLayout& switches =
        AddRow(panel, {.spacing = Look::buttonGap, .place = MiddleRight({Look::safeX, 0})});
    AddToggle(switches, {.label = "Two players", .isOn = true, .onChange = [&manager](bool isOn) {
                             manager.numOfPlayers = isOn ? 2 : 1;
                         }});
    AddToggle(switches, {.label = "Debug frame", .onChange = [&manager, overlay](bool isOn) {
                             manager.showDebugFrame->value = isOn;
                             overlay->SetEnabled(!isOn);
                         }});

    scene.Add("View").Add<PoseDebugView>([&](PoseDebugView& view) {
        view.detectionManager = manager;
        view.picture = picture;
        view.overlay = overlay;
        view.timings = timings;
    });
}
