/*
 * Builds the play field and the camera's window in code, and wires them to the game component that
 * runs them. The camera input comes first, because the field takes its camera, its detection
 * manager and its picture window from it. Both roots are made inactive before anything is added,
 * and so are the parts that appear later, such as the stage, the mats, the weather and the
 * detectors. Taps, the stop button and detected jumps all come back to the field through callbacks
 * set here.
 */
#include "games/jump/skipnik/field/PlayFieldLayout.h"

#include "engine/audio/AudioClip.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/PointerTarget.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/EndGameButton.h"
#include "gameframework/kit/hud/Hud.h"
#include "games/jump/CameraWindow.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"
#include "games/jump/skipnik/Skipnik.h"
#include "games/jump/skipnik/art/Meadow.h"
#include "games/jump/skipnik/art/StillScenery.h"
#include "games/jump/skipnik/field/JumpRopeRomparo.h"
#include "games/jump/skipnik/field/NextUnlockCharacter.h"
#include "games/jump/skipnik/field/Signs.h"
#include "games/jump/skipnik/field/SkippingRope.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"

#include <cmath>

namespace JumpRope {

namespace {

// Degrees. The foreground, the backdrop and the mats all take this same tilt, so that they lie in
// one plane although they hang on different objects.
constexpr float fieldTilt = 17;
constexpr float horizon = 0.67f; // above the mats
constexpr Color skyTop = Color::Hex(0x4FC3FF);
// From here up to JumpRopeRomparo::stageFinalY the stage has 2.713 to rise.
constexpr float stageHiddenY = -2.2f;

void AddBackdrop(const Meadow& meadow) {
    constexpr float width = 8, skyHeight = 0.9f, beyond = 4; // for screens of any shape
    // Sky and grass meet exactly at the horizon: the sky is centred half its height above 0.67,
    // and the grass, centred at -1.33 with a height of 4, has its upper edge at 0.67.
    meadow.AddFlat({0, horizon + skyHeight / 2}, {width, skyHeight}, skyOrder,
        {.color = Color::Hex(0xD5F4FF), .secondColor = skyTop});
    // The sine moves the centres between 0.59 and 0.67, so none is above the horizon and at least
    // the lower half of each oval falls below that line.
    for (const float x : {-2.1f, -1.2f, -0.45f, 0.3f, 1.05f, 1.9f})
        meadow.AddOval(
            {x, horizon - 0.04f + 0.04f * std::sin(5 * x)}, {1.1f, 0.52f}, skyOrder, Color::Hex(0xA6E3B8));
    for (const glm::vec2 cloud : {glm::vec2(-1.58f, 1.26f), {1.5f, 1.24f}}) {
        meadow.AddFlat(cloud, {0.38f, 0.1f}, skyOrder, {.color = white, .cornerRadius = 1});
        meadow.AddOval(cloud + glm::vec2(-0.06f, 0.05f), glm::vec2(0.16f), skyOrder, white);
        meadow.AddOval(cloud + glm::vec2(0.055f, 0.07f), glm::vec2(0.2f), skyOrder, white);
    }
    meadow.AddFlat({0, horizon - beyond / 2}, {width, beyond}, grassOrder, {.color = grassColor});

    // The area is given by two opposite corners. Its far edge, at 0.55, stays short of the
    // horizon.
    meadow.AddTufts({{-2.4f, -0.9f}, {2.4f, horizon - 0.12f}}, 110);
    meadow.AddFigure("barn", {0.43f, horizon + 0.02f}, 0.44f);
    meadow.AddFence(horizon - 0.04f, 2.5f);
    meadow.AddProp("tree", {-1.61f, 0.52f}, 0.35f);
    meadow.AddProp("tree", {1.63f, 0.54f}, 0.32f);
}

// The next animal walks behind these.
void AddForeground(const Meadow& meadow) {
    meadow.AddProp("bush", {-1.67f, -0.56f}, 0.63f);
    meadow.AddProp("bush", {1.7f, -0.56f}, 0.56f);
    meadow.AddFigure("sunflower", {-0.02f, -0.5f}, 0.24f);
}

// A mat is three ellipses around nearly the same point: a darker one set 0.05 lower, which shows
// as the mat's thickness, the coloured top, and a pale ring at 85 percent of the size, 1.105 by
// about 0.327.
SceneObject& AddMat(SceneObject& ground, const Color& color) {
    constexpr glm::vec2 size(1.3f, 0.385f);
    SceneObject& object = ground.Add("Mat");
    object.SetActive(false);
    const Meadow mat(object, fieldTilt);
    mat.AddOval({0, -0.05f}, size, matOrder, Mix(color, Look::ink, 0.35f), 0.011f);
    mat.AddOval({0, 0}, size, matOrder, color, 0.008f);
    mat.AddFlat({0, 0}, 0.85f * size, matOrder,
        {.kind = ShapeKind::Ellipse,
            .color = transparent,
            .outline = 0.018f,
            .outlineColor = white.WithAlpha(0.8f)});
    return object;
}

void AddStage(JumpRopeRomparo& field, Camera& camera) {
    field.stage = field.object().Add("Stage");
    field.stage->SetActive(false);
    field.stage->transform().SetLocalPosition({0, stageHiddenY, 0});
    field.plane = field.stage->Add("Plane");
    field.plane->transform().SetLocalRotation(Meadow::Tilt(fieldTilt));
    AddForeground(Meadow(*field.plane, fieldTilt));

    // The scenery is made for the camera's position as seen from the stage at its final height,
    // although the stage is still down at its hidden one. A camera at height 1 gives a viewpoint
    // at 0.487. If stageFinalY changes, this has to follow, which is why both use the constant.
    const glm::vec3 viewpoint = camera.transform().position() - glm::vec3(0, JumpRopeRomparo::stageFinalY, 0);
    SceneObject& ground = *StillScenery::AddTo(*field.stage, camera, viewpoint, skyTop, skyOrder).shapes;
    ground.transform().SetLocalRotation(Meadow::Tilt(fieldTilt));
    AddBackdrop(Meadow(ground, fieldTilt));
    // The order is that of the players, so the first player has the mat in the sun colour.
    field.mats = {AddMat(ground, Look::sun), AddMat(ground, Look::magenta)};

    // The animals' root is a child of the field and not of the stage. It is at the final height
    // from the beginning, so it neither rises nor tilts with the ground.
    field.dynamicObjectRoot = field.object().Add("Players");
    field.dynamicObjectRoot->transform().SetLocalPosition({0, JumpRopeRomparo::stageFinalY, 0});
}

void AddWeather(JumpRopeRomparo& field) {
    // The position in this table becomes the index in environmentParticles, which is looked up by
    // EnvironmentEffect, so rows can't be reordered or inserted on their own.
    const struct {
        Color color;
        float direction, speed, size;
    } kinds[] {
        {white.WithAlpha(0.6f), 80, 0.06f, 0.025f}, // dust
        {Color::Hex(0x2F8FE0), 260, 1.6f, 0.022f},  // rain
        {Color::Hex(0xFF9F1A), 235, 0.3f, 0.045f},  // leaves
        {white.WithAlpha(0.8f), 5, 1.2f, 0.02f},    // wind
        {white, 265, 0.2f, 0.04f},                  // snow
    };
    for (const auto& kind : kinds) {
        SceneObject& object = field.object().Add("Weather");
        object.SetActive(false);
        object.transform().SetLocalPosition({0, 1.2f, 0});
        ParticleSystem& particles = object.Add<ParticleSystem>();
        particles.order = weatherOrder;
        particles.maximumCount = 30;
        particles.rate = 12;
        particles.area = {3.8f, 2};
        particles.colors = {kind.color};
        // Each particle gets a heading within 8 degrees of the row's and 70 to 100 percent of its
        // speed and size. Rain thus goes between 252 and 268 degrees at 1.12 to 1.6.
        particles.direction = {kind.direction - 8, kind.direction + 8};
        particles.speed = {0.7f * kind.speed, kind.speed};
        particles.size = {0.7f * kind.size, kind.size};
        particles.lifetime = {1.5f, 3};
        // Only the rows faster than 1, rain and wind, are drawn as streaks.
        particles.streakSeconds = kind.speed > 1 ? 0.08f : 0;
        field.environmentParticles.push_back(object);
    }
}

void AddOverlay(JumpRopeRomparo& field) {
    Canvas& screen = AddScreen(field.object(), {.name = "Overlay"});
    field.overlayCanvas = screen.object();
    // A transparent panel takes the taps that are meant for no control. It is added before the
    // clock, the instructions and the button.
    AddPanel(screen, {.color = transparent, .cornerRadius = 0, .name = "Underlay"})
        .object()
        .Add<PointerTarget>()
        .tapped.Subscribe(field, [&field](const PointerEvent& tap) {
            if (tap.button == PointerButton::Left) // the right one makes drawn players jump
                field.UnderlyingButtonClicked();
        });

    const Pill clock = Hud::AddClock(screen, TopCenter({0, Look::safeY}));
    field.timerPanel = clock.surface->object();
    field.timerPanel->SetActive(false);
    field.timerLabel = clock.label;
    // The pivot is at the column's lower edge, which is held 260 below the top of the screen, so a
    // taller text grows upwards. The two pills with their spacing take 120 + 8 + 72 = 200, which
    // leaves 60 above them.
    LineLayout& instructions = AddColumn(screen,
        {.spacing = 8,
            .place = {.anchorMin = {0.5f, 1},
                .anchorMax = {0.5f, 1},
                .pivot = {0.5f, 0},
                .position = {0, -260}}, // at the foot are the notes on the camera
            .name = "Instructions"});
    AddPill(instructions,
        {.text = Localized("skipnik_jump_once"), .size = Look::clockText, .height = 120, .inside = 54});
    AddPill(
        instructions, {.text = Localized("skipnik_ends_with_stop"), .size = Look::bodyText, .height = 72});
    field.instructionLabelTransform = UIRectangle::On(instructions.object());

    Button& stop = AddButton(screen,
        {.label = Localized("button_stop_game"),
            .icon = "stop",
            .kind = ButtonKind::Plain,
            .place = TopRight({Look::safeX, Look::safeY}),
            .name = "Stop",
            .onClick = [&field] { field.StopButtonClicked(); }});
    // The entrance doesn't play by itself; whoever shows the button has to start it. Its maker
    // runs after this function has returned, and what it holds is a reference to the button
    // component in the scene, not to a local. The tween runs from zero to the button's own scale.
    stop.object().Add<TweenAnimation>([&](TweenAnimation& entrance) {
        entrance.playsWhenCreated = false;
        entrance.make = [&stop] {
            return Animate(LocalScaleOf(stop.object()), glm::vec3(0),
                {.seconds = Look::controlsFadeSeconds, .to = TweenTo::From, .id = "fadeButton"});
        };
    });
    field.endGameButton = stop.object().Add<EndGameButton>();
}

// The detector's callback carries no player number that is used here. Instead each detector gets
// the field's method for its own player, and the index passed must belong to that same player.
void AddDetector(
    JumpRopeRomparo& field, ARInputConfig& input, int playerIndex, void (JumpRopeRomparo::*jumpDetected)()) {
    SceneObject& object = field.object().Add("Detector");
    object.SetActive(false);
    BunnyHop::AddJumpDetector(object, *input.detectionManager, playerIndex)
        .jumpDetectionConfigs.front()
        .onJumpDetected.Subscribe(field, [&field, jumpDetected](const auto&) { (field.*jumpDetected)(); });
    // The array has two places, and at() throws for an index other than 0 or 1.
    field.jumpDetectors.at(std::size_t(playerIndex)) = object;
}

Template<NextUnlockCharacter> WandererTemplate(ConfigRef config) {
    // The configuration is captured by value, because the builder runs later, when the template is
    // instantiated.
    return {"NextUnlockCharacter", [config](SceneObject& object) -> NextUnlockCharacter& {
                // This start is outside the wanderer's own limits: about 1.84 from the origin
                // against a radius of 1.5, and z is 1.3 against 1. The unchecked first step of 0.6
                // along -135 brings it to about (0.88, 0.88), which is 1.24 out and within both
                // limits. Changes to the start, the step or the first heading have to keep that
                // true.
                object.transform().SetLocalPosition({1.3f, 0, 1.3f}); // behind the mats
                NextUnlockCharacter& wanderer = object.Add<NextUnlockCharacter>();
                wanderer.config = config;
                wanderer.wanderingRadius = 1.5f; // keeps its sign in the picture
                wanderer.nearest = 0;            // hides no player
                wanderer.farthest = 1;           // and is not hidden by their counts
                wanderer.celebrationEffect = ConfettiTemplate();
                wanderer.celebrationSound = Sound("hit-bonus");
                return wanderer;
            }};
}

} // namespace

ARInputConfig& AddCameraInput(SceneObject& parent, Camera& camera) {
    constexpr glm::vec2 windowSize(640, 360);
    SceneObject& object = parent.Add("CameraInput");
    object.SetActive(false);
    ARInputConfig& input = object.Add<ARInputConfig>();
    input.mainCamera = camera;
    input.detectionManager = object.Add<CvDetectionManager>();
    // The setting is read once, when the input is built.
    input.detectionManager->detectPose = GameDataStore::instance().enableCvDetection;
    input.detectionManager->cameraFrameProvider = object.Add<CameraFrameProvider>();

    Canvas& canvas = AddSignboard(object, 1.17f);
    canvas.order = skyOrder - 1; // the stage rises before it
    canvas.rectangle().SetSize(windowSize);
    // One canvas serves for both the input and the display of the video, so the area in which
    // players are found is the area in which they are seen.
    input.videoInputCanvas = input.videoDisplayCanvas = canvas;
    const CameraWindow window = AddCameraWindow(canvas, Center({}, windowSize));
    window.frame->object().SetActive(false);
    input.videoInputRectTransform = window.area;
    input.videoBackground = window.picture;
    return input;
}

JumpRopeRomparo& AddPlayField(SceneObject& parent, ARInputConfig& input, StatsManager& stats) {
    SceneObject& object = parent.Add("PlayField");
    object.SetActive(false);
    JumpRopeRomparo& field = object.Add<JumpRopeRomparo>();
    field.statsManager = stats;
    field.config = stats.gameConfig;
    // Mind the order: the activity for two players is at index 0 and the one for a single player
    // at index 1.
    field.referenceGames = {SkipnikActivity(2), SkipnikActivity(1)};
    field.jumpSound = Sound("rope-turn");
    field.celebrationParticleSystem = ConfettiTemplate();
    field.poleTemplate = SkippingRope::StandardTemplate();
    field.countingBubbleTemplate = CountingBubble::StandardTemplate();
    field.nextUnlockCharacterTemplate = WandererTemplate(stats.gameConfig);

    // Goes from the picture's area up to the object around it, so that the field can handle the
    // window as a whole. This relies on the way AddCameraInput nests them.
    field.cameraWindow = input.videoInputRectTransform->object().parent()->Find<UIRectangle>();
    AddStage(field, *input.mainCamera);
    AddWeather(field);
    AddOverlay(field);
    AddDetector(field, input, 0, &JumpRopeRomparo::JumpDetected0);
    AddDetector(field, input, 1, &JumpRopeRomparo::JumpDetected1);
    return field;
}

} // namespace JumpRope
