/*
 * Builds the developers' scenes in code and registers them by name. A builder first sets up the
 * stage, which supplies the pose detection, then the screen with its graphs and text column, and
 * hands all of these to the component that fills them in. AddTestbedStage and AddTestbedScreen
 * hold what the scenes have in common.
 */
#include "games/jump/testbed/JumpTestbeds.h"

#include "engine/render/text/Font.h"
#include "engine/render/text/TextBlock.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/ui/KeyboardController.h"
#include "gameframework/Activities.h"
#include "gameframework/ingame/GameStage.h"
#include "games/jump/detection/GraphRenderer.h"
#include "games/jump/detection/PoseVelocityTracker.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
#include "games/jump/ownphysics/OwnPhysicsScene.h"
#include "games/jump/testbed/JumpTestbedUI.h"
#include "games/jump/testbed/PointPlotter.h"
#include "pose/CvDetectionManager.h"

namespace BunnyHop {

namespace {

constexpr glm::vec2 graphSize(900, 210);

// One below the other, at the right.
GraphRenderer& AddGraph(Canvas& screen, int index, const char* title, float range) {
    // Each index moves the panel down by its height of 210 and one gap, so the indices of a screen
    // must differ or the panels overlap.
    ShapeImage& panel = AddPanel(screen,
        {.cornerRadius = 16,
            .place =
                TopRight({Look::safeY, Look::safeY + float(index) * (graphSize.y + Look::gap)}, graphSize),
            .name = title});
    AddLabel(panel, {.text = title, .size = Look::finePrint, .place = TopLeft({16, 8})});
    GraphRenderer& graph = AddGroup(panel).object().Add<GraphRenderer>();
    // Three seconds of values. The range reaches equally far to both sides of zero, so 4 gives an
    // axis from -4 to 4 and falling shows as well as rising.
    graph.xAxisLength = 3;
    graph.yAxisMin = -range;
    graph.yAxisMax = range;
    graph.dotStyle = {.radius = 3, .color = white};
    graph.highlightStyles = {{.radius = 9, .color = Look::lime}, {.radius = 9, .color = Look::sun},
        {.radius = 9, .color = Look::red}};
    return graph;
}

// Starts out empty; callers add the lines from top to bottom, in the order in which they are read.
LineLayout& AddTextColumn(Canvas& screen) {
    return AddColumn(screen,
        {.background = Look::panel,
            .cornerRadius = 16,
            .spacing = 10,
            .padding = {24, 24, 24, 24},
            .horizontal = HorizontalAlignment::Left,
            .place = BottomLeft({Look::safeY, Look::safeY}, {620, 0})});
}

// For JumpTestbedUI the text is a format with a place for the value. PointPlotter replaces the
// whole text, so its lines start blank.
Label& AddLine(LineLayout& column, const char* text) {
    return AddLabel(column,
        {.text = text,
            .size = Look::finePrint,
            .weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left});
}

void BuildJumpTestbed(SceneObject& scene) {
    ARGameCore& core = AddTestbedStage(scene);
    Canvas& screen = AddTestbedScreen(scene);
    // JumpTestbedUI's OnStart goes through the detector, the tracker, the labels and the sliders,
    // so each ref below has to be set before it runs.
    JumpTestbedUI& panel = screen.object().Add<JumpTestbedUI>();
    panel.metricsTracker = core.metricsTracker;
    // The detector gets the stage's detection manager, which is why the stage is built first.
    panel.velocityBasedJumpDetector = AddJumpDetector(scene, *core.detectionManager);

    PoseVelocityTracker& tracker = *panel.velocityBasedJumpDetector->poseVelocityTracker;
    tracker.displacementGraph = AddGraph(screen, 0, "Height (m)", 0.5f);
    tracker.velocityGraph = AddGraph(screen, 1, "Velocity (m/s)", 4);
    tracker.regressedVelocityGraph = AddGraph(screen, 2, "Regressed velocity (m/s)", 4);
    tracker.regressedAccelerationGraph = AddGraph(screen, 3, "Regressed acceleration (m/s²)", 40);

    LineLayout& column = AddTextColumn(screen);
    panel.jumpDetectorFpsText = AddLine(column, "Samples a second: {}");
    panel.metricTrackerDetectorFpsText = AddLine(column, "Poses a second: {}");
    panel.metricTrackerRendererFpsText = AddLine(column, "Frames a second: {}");
    panel.instantVelocityText = AddLine(column, "Velocity: {} m/s");
    panel.instantDisplacementText = AddLine(column, "Displacement: {} m");
    panel.detectedJumpVelocityText = AddLine(column, "Last jump: {} m/s");
    panel.detectedJumpSampleSizeText = AddLine(column, "Its samples: {}");
    panel.jumpThresholdSliderText = AddLine(column, "Threshold: {} m/s");
    // Ends at 3 m/s. The starting position comes from the profile, when BindSlider runs.
    panel.jumpThreshold = AddSlider(column, {.max = 3, .name = "Threshold"});
    panel.detectionTimeWindowSliderText = AddLine(column, "Window: {} s");
    panel.detectionTimeWindow = AddSlider(column, {.max = 0.5f, .name = "Window"});
    // Keeps the button's own label, so that the mode's name appears on the button. It is blank
    // until OnStart writes the name. The click handler holds the panel by reference, which works
    // as both live on the same screen.
    panel.detectionModelChangerText = AddButton(AddRow(column),
        {.label = " ", .kind = ButtonKind::Plain, .isSmall = true, .name = "Mode", .onClick = [&panel] {
             panel.OnTapChangeDetectionMode();
         }}).label;
    screen.object().Add<ArrowNavigation>();
}

void BuildPointPlotter(SceneObject& scene) {
    // The plotter draws distances from the hip's first position, so a graph has room for 12 inches
    // either way.
    constexpr float rangeInches = 12;
    ARGameCore& core = AddTestbedStage(scene);
    Canvas& screen = AddTestbedScreen(scene);
    PointPlotter& plotter = scene.Add<PointPlotter>();
    plotter.slotCount = 100;
    plotter.cvDetectionManager = core.detectionManager;
    // Has to keep the order height, across, depth, because Plot fills the graphs by index.
    plotter.graphs = {AddGraph(screen, 0, "Height (in)", rangeInches),
        AddGraph(screen, 1, "Across (in)", rangeInches), AddGraph(screen, 2, "Depth (in)", rangeInches)};
    LineLayout& column = AddTextColumn(screen);
    plotter.label1 = AddLine(column, " ");
    plotter.label2 = AddLine(column, " ");
    plotter.label3 = AddLine(column, " ");
}

} // namespace

// Each scene that calls this runs as the same activity, with the jump game's id and without a best
// record, so the point plotter counts as that game, too.
ARGameCore& AddTestbedStage(SceneObject& scene) {
    return AddGameStage(scene, {.activity = EnsureActivity("ZedudeJumpTestbed", [](ActivityBase& testbed) {
        testbed.id = GameId::ZedudeJump;
        testbed.showBestRecord = false;
    })});
}

// The handler is a static function, so the button also works on screens without a JumpTestbedUI,
// such as the plotter's. Escape is given the same button and so leads the same way.
Canvas& AddTestbedScreen(SceneObject& scene) {
    Canvas& screen = AddScreen(scene);
    Button& close = AddRoundButton(screen,
        {.icon = "close",
            .place = TopLeft({Look::safeX, Look::safeY}),
            .onClick = JumpTestbedUI::OnTapCloseButton});
    screen.object().Add<KeyboardController>().onEscapeButton = close;
    return screen;
}

// Hands over the builders without running them. The names are the keys by which scenes are loaded,
// as the tests do, so a changed name must change there, too.
void AddJumpTestbeds(GameCatalogue& games) {
    games.AddScene("ZedudeJumpTestbed", BuildJumpTestbed);
    games.AddScene("ZedudeJumpOwnPhysics", BuildOwnPhysicsScene);
    games.AddScene("PosePointPlotter", BuildPointPlotter);
}

} // namespace BunnyHop
