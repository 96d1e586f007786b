/*
 * Builds the Slash and Catch scenes and the demo scenes in which a drawn player performs. A game
 * scene starts with a stage, gets its field and set-up, and ends with a coordinator that is handed
 * the stage's core, the set-up, the tutorial and the pages around the play. The stage is what the
 * parts share: its detection, video frame and game core are passed on as references. A demo has no
 * set-up; a small coordinator of its own picks the song, starts it and reloads the scene at its
 * end.
 */
#include "games/rhythm/scenes/GameScenes.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Control.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/render/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "foundation/configuration/Utils.h"
#include "gameframework/ingame/CameraNotice.h"
#include "games/rhythm/analytics/GamePerformanceController.h"
#include "games/rhythm/analytics/MetricsTracker.h"
#include "games/rhythm/analytics/PerfStats.h"
#include "games/rhythm/app/SceneLoader.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/art/Clips.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/demo/CatchDemoPlayer.h"
#include "games/rhythm/demo/SlashDemoPlayer.h"
#include "games/rhythm/play/EndGameInfo.h"
#include "games/rhythm/play/GameCoordinator.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/play/GameDataManager.h"
#include "games/rhythm/scenes/CatchField.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/scenes/DebugTools.h"
#include "games/rhythm/scenes/SlashField.h"
#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/scenes/StrokeKeys.h"
#include "games/rhythm/scenes/SummaryScreen.h"
#include "games/rhythm/scenes/TutorialScenes.h"
#include "games/rhythm/setup/GameSetupController.h"
#include "games/rhythm/setup/GameSetupStatus.h"
#include "games/rhythm/setup/SetupReadyEffectController.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/tutorial/GameTutorialController.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/FrameInformation.h"
#include "pose/tracking/HoldOnToPlayers.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace Rhythm {

namespace {

constexpr glm::vec2 standingRoom {0.42f, 0.94f}; // shares of the picture, in its middle
constexpr float aboveCameraNotice = 270;
constexpr double firstNoteTime = 3; // the set-up alone is too short to read a drawn player's keys

// Wires the set-up controller to the camera picture and builds what it shows: a hint, the box to
// stand in, an outline of the body and the ready effect. The caller may still add a practice step
// or another distance to the controller it gets back.
GameSetupController& AddSetup(SceneObject& scene, const Stage& stage, const std::string& hintKey) {
    auto& setup = scene.Add("Setup").Add<GameSetupController>();
    setup.cvDetectionManager = stage.detection;
    setup.videoFrameRectTransform = stage.videoFrame;
    // Centre and size are shares of the picture. A width of 0.42 around 0.5 reaches from 0.29 to
    // 0.71, and a height of 0.94 from 0.03 to 0.97.
    setup.setupRectCenterRatio = glm::vec2(0.5f);
    setup.setupRectSizeRatio = standingRoom;

    SceneObject& root = AddGroup(*stage.overlay, {.name = "Setup"}).object();
    setup.gameSetupUIRoot = root;
    const Hint hint = AddHint(root, MelodrixText(hintKey), BottomCenter({0, aboveCameraNotice}));
    setup.putDownPhoneMessageText = hint.label;
    setup.putDownPhoneMessageBackground = hint.group;

    ShapeImage& box =
        AddFrame(*hint.group, {.color = Look::sun, .place = Center({}, {1, 1})}); // fades with the hint
    // The hint's group already holds its label, so the box has to move to the front of the child
    // list to be drawn behind the text.
    box.object().SetSiblingIndex(0);
    // Uses the same shares as the controller's rectangle above. If the two differed, players would
    // stand in the drawn box and still not be accepted.
    CoverPicture(stage, box.rectangle(), standingRoom);

    setup.poseRectVis = AddPanel(
        box, {.color = transparent, .cornerRadius = 18, .place = Center({}, {1, 1}), .name = "Body"});
    setup.poseRectVis->look.outline = 9;
    // The outline lies over other elements and must not catch presses meant for them.
    setup.poseRectVis->takesInput = false;
    setup.poseRectVis->object().SetActive(false);
    setup.shouldVisualizePoseRect = true;
    setup.setupReadyEffectController = AddReadyEffect(*stage.hud);

    // The lambda keeps its own reference to the detection, as the stage passed in may be gone when
    // the set-up succeeds.
    setup.SetupSucceed.Subscribe(
        *stage.detection, [detection = stage.detection] { HoldOnToPlayers(*detection, true); });
    // The set-up is captured by reference and asked again on each call, so it has to live as long
    // as the notice.
    AddCameraNotice(*stage.field, *stage.detection, [&setup, clock = stage.core->gameTimeController] {
        const bool hasPractised =
            setup.GetGameSetupStatus().actionSetupStatus == GameSetupStatusValue::Succeed;
        // Before any practice the condition holds at 2 s of play and no longer at 3 s; once the
        // practice has succeeded it is false at any time.
        return !hasPractised && clock->currentPlayTime < firstNoteTime;
    });
    return setup;
}

// The rings are too far apart for the drawn player who stands in for a camera, at the usual distance.
Task<void> BringStandInNearer(Ref<CvDetectionManager> detection) {
    // The camera is looked at only after a frame has arrived from it, as the kind of camera in use
    // need not be settled while the scene is being built.
    co_await detection->captureCameraFrame.Next();
    // With a real camera the cast yields null and nobody is moved.
    if (dynamic_cast<const VirtualCamera*>(detection->cameraFrameProvider->camera().get()))
        VirtualPlayers::Current()[0].ComeNearer(CatchDemoPlayer::stepsNearer);
}

// The tracker gathers the figures, and the performance controller connects them with the game
// core. Both sit on one object and so live equally long.
void AddMetrics(SceneObject& scene, const Stage& stage) {
    SceneObject& object = scene.Add("Metrics");
    auto& tracker = object.Add<MetricsTracker>();
    tracker.renderingFPS = object.Add<PerfStats>();
    tracker.detectionManager = stage.detection;
    tracker.memoryInterval = 1; // counting it stops all threads that want some
    auto& performance = object.Add<GamePerformanceController>();
    performance.gameCoreController = stage.core;
    performance.metricsTracker = tracker;
}

// Comes last in building a game scene, since the set-up and the tutorial it hands over must exist
// by then.
void AddCoordinator(
    SceneObject& scene, const Stage& stage, GameSetupController& setup, GameTutorialController& tutorial) {
    SceneTransitionController& cover = AddTransitionCover(scene); // starts first
    SceneObject& object = scene.Add("Coordinator");
    auto& coordinator = object.Add<GameCoordinator>();
    coordinator.zuConfig = Content::Current().zuConfig;
    coordinator.gameCoreController = stage.core;
    coordinator.gameSetupController = setup;
    coordinator.gameTutorialController = tutorial;
    coordinator.gameDataManager = object.Add<GameDataManager>();
    coordinator.sceneTransitionController = cover;
    coordinator.summaryPageController = AddSummaryPage(scene);
    coordinator.instructionVideoController = AddInstructionVideo(scene, stage.core->gameModeInfo->type);
    AddMetrics(scene, stage);
    if (!Utils::isProduction())
        AddDebugTools(stage, setup);
}

// Plays without a set-up, and loads its scene again when the song is over.
class DemoCoordinator : public Component {
public:
    // Filled in by DemoScene right after the component is added, and first read when the component
    // starts.
    DemoOptions options;
    Ref<GameCoreController> core;

protected:
    // The song is chosen first, then its beatmap and the start time, and only then does play
    // begin.
    void OnStart() override {
        const std::vector<MusicInfoPtr>& songs = Content::Current().allSongs->musicInfos;
        const auto song = std::find_if(songs.begin(), songs.end(),
            [this](const MusicInfoPtr& known) { return known->id == options.songId; });
        // A mistyped id ends here with its name in the message, before the end iterator could be
        // dereferenced.
        if (song == songs.end())
            throw std::invalid_argument("There is no song " + options.songId);

        core->SetMusicInfo(*song);
        // Mode and difficulty are looked up within the chosen song, because a beatmap id belongs
        // to its song.
        core->SetBeatmapInfoId((*song)->BeatmapInfoIdWithFilter(options.mode, options.difficulty));
        core->SetStartTime(options.startTime);
        // Subscribed before the start, so that the end of the song cannot be missed. The reload
        // brings a new coordinator, which starts the song again.
        core->GameEnded.Subscribe(
            *this, [](const EndGameInfo&) { Forget(StandaloneSceneLoader().ReloadSceneAsync()); });
        Forget(core->StartPlaying(0));
    }
};

} // namespace

// Builds the word, its pop animation and its sound, and leaves them hidden for the controller to
// play.
SetupReadyEffectController& AddReadyEffect(ElementParent parent) {
    constexpr float seconds = 1.1f;
    SceneObject& object = AddGroup(parent, {.name = "Ready"}).object();
    object.SetActive(false);
    const Pill word = AddPill(object,
        {.text = MelodrixText("melodrix_ready"),
            .size = Look::titleText,
            .color = Look::ink,
            .background = Look::lime,
            .height = 260,
            .inside = 110});

    auto& effect = object.Add<SetupReadyEffectController>();
    effect.animator =
        AddPopAnimator(word.surface->object(), SetupReadyEffectController::playTrigger, seconds);
    // The animator got the same length. If only one were changed, the controller would wait too
    // long or cut the word off.
    effect.animationDuration = seconds;
    effect.audioSource = object.Add<AudioSource>();
    effect.audioClip = Sound("countdown-go");
    return effect;
}

// The field comes before the set-up's last settings, because its opening animation is to run after
// the set-up and its stations are needed by the keys.
void BuildSlashScene(SceneObject& scene) {
    Stage stage = AddStage(scene, GameModeType::Slash);
    const SlashField field = AddSlashField(stage);
    GameSetupController& setup = AddSetup(scene, stage, "melodrix_stand_in_box");
    SlashActionSetupController& practice = AddPracticeNotes(stage);
    setup.actionSetupController = practice;
    // Only stored here, not run: the set-up controller is given the opening for the time after its
    // success. The demo, which has no set-up, runs it itself.
    setup.postSetupAnimationRunner = field.opening;
    NameControls(*stage.field, {Control::BothHands, Control::Squat, Control::Lean});
    NeedPoses(*stage.field, 8);
    // AddCoordinator adds the debug tools in just the opposite case, so a scene gets either these
    // keys or those tools.
    if (Utils::isProduction()) // the developers' keys are among them
        stage.field->Add<StrokeKeys>([&](StrokeKeys& keys) {
            keys.detection = stage.detection;
            keys.stations = field.stations;
            keys.practiceNotes = {practice.leftNoteForSlash, practice.rightNoteForSlash};
        });
    AddCoordinator(scene, stage, setup, AddSlashTutorial(stage));
}

// Unlike Slash, this set-up gets neither a practice step nor an opening animation; both fields
// stay as they were created.
void BuildCatchScene(SceneObject& scene) {
    Stage stage = AddStage(scene, GameModeType::Catch);
    const CatchField field = AddCatchField(stage);
    GameSetupController& setup = AddSetup(scene, stage, "melodrix_stand_near_rings");
    setup.farthest = 2.8f;
    NameControls(*stage.field, {Control::BothHands, Control::HoldHand, Control::Shake});
    // Not waited for, because the task goes on only when a camera frame arrives, which is after
    // the scene has been built.
    Forget(BringStandInNearer(stage.detection));
    AddCoordinator(scene, stage, setup, AddCatchTutorial(stage, field));
}

SceneObject::Fill DemoScene(const DemoOptions& options) {
    // The options are captured by copy, since the scene may be filled long after the caller's
    // options are gone, and again on every reload.
    return [options](SceneObject& scene) {
        Stage stage = AddStage(scene, options.mode);
        if (options.mode == GameModeType::Slash) {
            Forget(AddSlashField(stage).opening->Run());
            scene.Add<SlashDemoPlayer>();
        } else {
            AddCatchField(stage);
            // This player needs the video frame, while the one for Slash gets along without any
            // settings.
            stage.field->Add<CatchDemoPlayer>().videoFrame = stage.videoFrame;
        }
        auto& coordinator = scene.Add("Coordinator").Add<DemoCoordinator>();
        // Adding the component must not start it at once, or it would look for the default song
        // without a core.
        coordinator.options = options;
        coordinator.core = stage.core;
    };
}

} // namespace Rhythm
