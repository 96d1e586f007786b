/*
 * Puts together the pose debugging scene: detection, the picture with its overlay and followers,
 * and a screen of readings and switches. The detection manager is the hub: detectors, followers
 * and the view all get a reference to it, and the switches write into its fields while it runs.
 * The view is created early and receives its detectors and labels from later steps, so building
 * has to be complete before the view starts and subscribes to them.
 */
#include "pose/debug/PoseDebugScene.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/VideoFileCamera.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/Names.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/Elements.h"
#include "pose/CvDetectionManager.h"
#include "pose/debug/DebugSettings.h"
#include "pose/debug/FpsMonitor.h"
#include "pose/debug/PlayVideoInsteadOfCamera.h"
#include "pose/debug/PoseDebugPieces.h"
#include "pose/debug/PoseDebugView.h"
#include "pose/debug/PoseOverlay.h"
#include "pose/debug/UIController.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/motion/CrazyMotionDetector.h"
#include "pose/motion/DirectionalMotionDetector.h"
#include "pose/motion/ExerciseCalculator.h"

// Shared by the readings and by what stands above them, so that hands and commands clear the strip
// when it changes.
static constexpr float stripHeight = 120;

static CvDetectionManager& AddDetection(SceneObject& scene) {
    const DebugSettings& settings = DebugSettings::Current();
    SceneObject& object = scene.Add("Detection");
    // Added before the manager, whose setup callback below needs the provider to refer to.
    CameraFrameProvider& provider = object.Add<CameraFrameProvider>(
        [&](CameraFrameProvider& added) { added.useHighResProcessFrame = settings.useHighResProcessFrame; });
    return object.Add<CvDetectionManager>([&](CvDetectionManager& manager) {
        manager.cameraFrameProvider = provider;
        manager.poseDetectionConfig = settings.poseDetectionConfig;
        manager.ballDetectionConfig = settings.ballDetectionConfig;
        manager.showDebugFrame = settings.showDebugFrame;
        manager.fitnessMoveSettings = FitnessMoveSettings::ForPlayers();
        manager.renderBasicDebugInfo = manager.renderFitnessDebugInfo = manager.renderBallDebugInfo =
            manager.renderDribbleDebugInfo = manager.renderHandPoseDebugInfo = true;
    });
}

// A camera's pictures aren't turned, so a film that stands in for one is played by itself.
static void TurnFilm(CvDetectionManager& manager) {
    // The cast gives null for any other kind of camera, and for none at all; then the manager
    // stays on its camera provider.
    const auto film = std::dynamic_pointer_cast<VideoFileCamera>(CameraQuery().current());
    if (!film)
        return;
    // PlayVideoInsteadOfCamera counts on this type and on a manager that hasn't started, so both
    // calls belong to the building of the scene.
    manager.SetProviderType(CvDetectionManager::FrameProviderType::VideoUrl);
    PlayVideoInsteadOfCamera(manager, film->file());
}

// The picture, and what is drawn over it.
static SceneObject& AddWorld(SceneObject& scene, const DebugSettings& settings) {
    scene.Add("Camera", [](SceneObject& object) {
        object.transform().SetLocalPosition({0, 1, -10});
        object.Add<Camera>();
    });
    return scene.Add("World", [&](SceneObject& object) {
        object.transform().SetLocalPosition({0, 1, 0});
        // BuildPoseDebugScene finds the picture, the rectangle and the overlay by component type,
        // so a second one of a kind in here could be picked instead.
        object.Add("Picture").Add<SpriteRenderer>();
        object.Add("PictureRect").Add<UIRectangle>();
        PoseOverlay& overlay = object.Add("Overlay").Add<PoseOverlay>();
        // Below the order of 2 that the pieces use, so gloves and armour cover the skeleton.
        overlay.order = 1;
        overlay.SetEnabled(!settings.showDebugFrame->value); // which has skeletons of its own
    });
}

// They watch the first player, and draw on the debug frame, too.
static void AddMotionDetectors(SceneObject& scene, CvDetectionManager& manager, PoseDebugView& view) {
    // The view's OnStart subscribes to crazyMotion and stroke, and its findings read the calories
    // from exercise. All three references therefore have to be set here, before the view starts.
    SceneObject& object = scene.Add("Motion");
    view.crazyMotion = object.Add<CrazyMotionDetector>([&](CrazyMotionDetector& detector) {
        detector.cvDetectionManager = manager;
        for (const int node : {Pose::kLeftWristNodeIndex, Pose::kRightWristNodeIndex,
                 Pose::kLeftKneeNodeIndex, Pose::kRightKneeNodeIndex})
            detector.nodeConfigs.push_back({.nodeIndex = node, .largeMotionReferenceSizeInInches = 4});
        detector.debugDrawOrigin = {300, 20};
    });
    view.stroke = object.Add<DirectionalMotionDetector>([&](DirectionalMotionDetector& detector) {
        detector.cvDetectionManager = manager;
        detector.nodeIndex = Pose::kRightWristNodeIndex;
        detector.direction = {0, -1}; // upwards
        detector.moveLengthThresholdInInches = 15;
        detector.debugDrawOrigin = {260, 200};
    });
    view.exercise = object.Add<ExerciseCalculator>([&](ExerciseCalculator& calculator) {
        calculator.cvDetectionManager = manager;
        calculator.autoStart = true;
        calculator.exerciseValueToCaloriesConversionRate = 0.0005f;
        calculator.configs = {{.nodeIndex = Pose::kChestNodeIndex},
            {.nodeIndex = Pose::kLeftWristNodeIndex, .flippingNodeIndex = Pose::kRightWristNodeIndex},
            {.nodeIndex = Pose::kRightWristNodeIndex, .flippingNodeIndex = Pose::kLeftWristNodeIndex}};
    });
    // Only these two are handed to the manager as sub-detectors; the exercise calculator is tied
    // to it through its own cvDetectionManager alone.
    manager.subDetectors = {view.crazyMotion, view.stroke};
}

static void AddReadings(Canvas& screen, PoseDebugView& view) {
    LineLayout& strip = AddRow(screen,
        {.background = Look::panel,
            .cornerRadius = 0,
            .spacing = Look::buttonGap,
            .place = BottomStrip(stripHeight),
            .name = "Readings"});
    // The dots stay until the view's timers first fire, after 0.1 seconds for ball and motion and
    // 0.5 for the timings. The widths add up to 1680 without the gaps.
    const auto addReading = [&](float width) -> Label& {
        return AddLabel(strip,
            {.text = "...",
                .size = Look::smallText,
                .alignment = HorizontalAlignment::Left,
                .place = Center({}, {width, stripHeight})});
    };
    view.timings = addReading(660);
    view.ball = addReading(620);
    view.motion = addReading(400);
}

static LineLayout& AddPanelColumn(Canvas& screen, const std::string& name, const Place& place) {
    return AddColumn(screen,
        {.background = Look::panel,
            .cornerRadius = Look::dialogRadius,
            .padding = {Look::gap, Look::gap, Look::gap, Look::gap},
            .horizontal = HorizontalAlignment::Left,
            .place = place,
            .name = name});
}

static void AddSwitches(
    Canvas& screen, CvDetectionManager& manager, PoseDebugView& view, SceneObject& pieces) {
    LineLayout& column = AddPanelColumn(screen, "Switches", TopLeft({Look::safeX, Look::safeY}));
    AddToggle(column,
        {.label = "Two players", .onChange = [&manager](bool isOn) { manager.numOfPlayers = isOn ? 2 : 1; }});
    AddToggle(column, {.label = "Ball", .onChange = [&manager](bool isOn) {
                           manager.detectBall = manager.detectDribble = isOn;
                       }});
    AddToggle(column,
        {.label = "Fingers", .onChange = [&manager](bool isOn) {
             manager.detectLeftHandPose = manager.detectRightHandPose = isOn;
             // The images are read from the manager when the switch changes, so AddHands must have
             // set them by then.
             for (const Ref<UIImage>& image : {manager.leftHandDebugImage, manager.rightHandDebugImage})
                 image->object().SetActive(isOn);
         }});
    AddToggle(column, {.label = "Pieces", .onChange = [&pieces](bool isOn) { pieces.SetActive(isOn); }});

    std::vector<std::string> moves {"No moves"};
    // Needs move types that count up from 0 without gaps and end with SquatJump; a type added
    // after it would not be offered until this bound moves.
    for (int i = 0; i <= int(FitnessMoveType::SquatJump); ++i)
        moves.emplace_back(NameOf(FitnessMoveType(i)));
    // This handler outlives the function. It uses only manager and view, which are reference
    // parameters to objects of the scene; a local such as moves would dangle in it.
    AddDropDown(column, {.options = moves, .place = Center({}, {420, 84}), .onChange = [&](int value) {
                             manager.detectFitnessMove = value > 0;
                             // Options are one ahead of the types because "No moves" comes first:
                             // option 3 is type 2. For option 0 the maximum avoids a type of -1,
                             // and detection is off anyway.
                             manager.fitnessMoveType = FitnessMoveType(std::max(value - 1, 0));
                             // The old count belongs to another move, so it starts again from 0.
                             view.CountMovesAnew();
                         }});
}

// What the hand network sees.
static void AddHands(Canvas& screen, CvDetectionManager& manager) {
    const auto addHand = [&](float x) -> UIImage& {
        UIImage& image = AddPicture(screen,
            {.cornerRadius = Look::fieldRadius,
                .place = BottomLeft({x, stripHeight + Look::gap}, {200, 200})});
        // Hidden until the "Fingers" switch shows it.
        image.object().SetActive(false);
        return image;
    };
    manager.rightHandDebugImage = addHand(Look::safeX);
    manager.leftHandDebugImage = addHand(Look::safeX + 200 + Look::gap);
}

// Drawn players do as told.
static void AddCommands(Canvas& screen) {
    // Looks the first player up anew on each call, so the handlers hold no reference to it. It
    // captures nothing and can be copied into them, and the explicit return type keeps the result
    // a reference.
    const auto player = []() -> virtualplayer::VirtualPlayer& {
        return World::Current().services.Get<VirtualPlayers>()[0];
    };
    LineLayout& column =
        AddPanelColumn(screen, "Commands", BottomRight({Look::safeX, stripHeight + Look::gap}));
    AddButton(column, {.label = "Jump", .kind = ButtonKind::Plain, .isSmall = true, .onClick = [player] {
                           player().Jump();
                       }});
    AddToggle(column, {.label = "Squat", .onChange = [player](bool isOn) { player().Squat(isOn ? 1 : 0); }});
    AddToggle(column, {.label = "Dribble", .onChange = [player](bool isOn) {
                           if (isOn)
                               player().Dribble(virtualplayer::Side::Right);
                           else
                               player().StopDribbling();
                       }});
}

// Commands make sense only for the virtual camera's players; any other camera, or none, gives
// false.
static bool HasDrawnPlayers() {
    return std::dynamic_pointer_cast<VirtualCamera>(CameraQuery().current()) != nullptr;
}

void BuildPoseDebugScene(SceneObject& scene) {
    const DebugSettings& settings = DebugSettings::Current();
    CvDetectionManager& manager = AddDetection(scene);
    SceneObject& world = AddWorld(scene, settings);
    // The callback fills in what exists by now; AddMotionDetectors and AddReadings set the
    // remaining references through the returned view.
    PoseDebugView& view = scene.Add("View").Add<PoseDebugView>([&](PoseDebugView& added) {
        added.detectionManager = manager;
        added.picture = world.FindInChildren<SpriteRenderer>();
        added.pictureRect = world.FindInChildren<UIRectangle>();
        added.overlay = world.FindInChildren<PoseOverlay>();
    });
    manager.renderer = view.picture;
    // Without an extra rotation even a film keeps coming through the camera provider.
    if (settings.frameLoaderExtraRotation->value != 0)
        TurnFilm(manager);
    AddMotionDetectors(scene, manager, view);
    SceneObject& pieces = world.Add("Pieces");
    AddPoseDebugPieces(pieces, manager, view.pictureRect);
    // Matches the "Pieces" switch, which shows them on demand.
    pieces.SetActive(false);

    Canvas& screen = AddScreen(scene);
    AddReadings(screen, view);
    AddHands(screen, manager);
    AddSwitches(screen, manager, view, pieces);
    if (HasDrawnPlayers())
        AddCommands(screen);
    AddDebugMenu(screen);
    scene.Add("FpsMonitor").Add<FpsMonitor>();
}
