/*
 * Describes the minigame and builds its scene: a theatre, sparkles on the beat, the rule and the
 * stage. An Animator on the stage object paces the rounds, and its events tell the lifecycle
 * manager on the same object which phase begins or ends. Rule and stage share one config. The hint
 * card, the camera and the verdict shade are created hidden, to be shown during a round.
 */
#include "games/party/minigames/copycat/CopyCat.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/BeatListener.h"
#include "engine/camera/Control.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/CameraNotice.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/minigames/copycat/AudioBeatBasedParticlePlayer.h"
#include "games/party/minigames/copycat/CameraBehaviour.h"
#include "games/party/minigames/copycat/CopyCatDemoPlayer.h"
#include "games/party/minigames/copycat/CopyCatGameConfig.h"
#include "games/party/minigames/copycat/CopyCatGameRule.h"
#include "games/party/minigames/copycat/CopyCatRoundConfig.h"
#include "games/party/minigames/copycat/CopyCatStage.h"
#include "games/party/minigames/copycat/CopyCatStageLifecycleManager.h"
#include "games/party/minigames/copycat/PhotoCapturedEffect.h"
#include "games/rhythm/beat/AudioBeatDetector.h"
#include "media/capture/SceneCapturer.h"

#include <memory>
#include <vector>

namespace Bomblin::CopyCat {

constexpr glm::vec2 cardPlace(0, 0.72f);
// A round takes at least 0.5 + 2 + 3 + 4.5 = 10 seconds, the sum of the phases in RoundAnimation.
// Changing one of them changes how many rounds fit.
constexpr float verdictSeconds = 4.5f; // so that six rounds fill the minute, and no pose is held in vain

// The first level has three symmetric poses, given by two limbs each. The second has three that
// give all four limbs separately, and the third has one of either kind.
static std::vector<Level> Levels() {
    constexpr LimbAngles::Limb straight {5, 3};
    constexpr LimbAngles::Limb apart {23, 19};
    const auto symmetric = LimbAngles::Symmetric;
    return {
        {{RoundOf("cat-wings", symmetric({92, 90}, straight)),
            RoundOf("cat-cheer", symmetric({136, 150}, straight)),
            RoundOf("cat-strong", symmetric({88, 172}, apart))}},
        {{RoundOf("cat-teapot", {{51, -45}, {101, 145}, straight, straight}),
            RoundOf("cat-disco", {{51, 42}, {134, 146}, apart, apart}),
            RoundOf("cat-zigzag", {{90, 4}, {90, 176}, apart, apart})}},
        {{RoundOf("cat-flamingo", {{115, 116}, {115, 116}, {2, 0}, {63, -31}}),
            RoundOf("cat-sumo", symmetric({67, -17}, {54, 0}))}},
    };
}

static Sketch Theatre() {
    const Color fold = Look::ink.WithAlpha(0.4f);
    // The outer corners lie 10 beyond the picture, so that the edge line along its border is not
    // seen.
    const Sketch curtain =
        Sketch()
            .Polygon({{-10, 640}, {-10, -10}, {150, -10}, {144, 200}, {122, 390}, {90, 535}, {50, 640},
                         {82, 790}, {96, 940}, {96, 1090}, {-10, 1090}},
                Look::mat, inkEdge)
            .Line({{50, 0}, {46, 360}, {20, 620}}, 5, fold)
            .Line({{100, 0}, {84, 350}, {36, 620}}, 5, fold)
            .Box({-20, 620}, {92, 36}, 18, Look::sun, inkEdge);
    // One curtain serves both sides: the second copy starts at the right border, 1920, and is
    // flipped to face inwards.
    Sketch theatre = Sketch().Add(curtain, {0, 0}).Add(curtain, {1920, 0}, {.isFlipped = true});
    theatre.Box({-10, 1040}, {1940, 50}, 0, Look::ink);
    // The lights run from 60 to 60 + 120 * 15 = 1860, which leaves the same margin at both ends.
    // Even ones are yellow and odd ones white.
    for (int light = 0; light < 16; ++light)
        theatre.Disc({60 + 120 * light, 1040}, 18, light % 2 ? white : Look::sun, {5});
    return theatre;
}

// One second for each sound of the countdown.
static std::vector<AnimatorState> RoundAnimation() {
    using enum StageLifecycleState;
    const auto tell = [](float seconds, StageLifecycleState state) {
        // The state is captured by value, because the event is called long after this function has
        // returned. The lifecycle manager has to be on the animated object, or Find would not
        // reach it.
        return AnimationEvent {seconds, [state](SceneObject& object) {
                                   object.Find<CopyCatStageLifecycleManager>()->StateChanged(state);
                               }};
    };
    const auto phase = [&](const char* name, float seconds, StageLifecycleState begin,
                           StageLifecycleState end) {
        // Each phase reports its beginning at 0 and its end at its full length, so the two reports
        // cannot drift from the clip when the seconds change.
        return AnimationClip {
            .name = name, .seconds = seconds, .events = {tell(0, begin), tell(seconds, end)}};
    };
    // Three phases move on when their clip ends. YourTurn instead waits for ShowVerdict, so it can
    // last longer than its countdown. Verdict leads back to Await, so the cycle has no end of its
    // own.
    return {
        {phase("Await", 0.5f, AwaitBegin, AwaitEnd), {{.to = "Hint", .waitsForEnd = true}}},
        {phase("Hint", 2, HintBegin, HintEnd), {{.to = "YourTurn", .waitsForEnd = true}}},
        {phase("YourTurn", CameraBehaviour::countdownSeconds, YourTurnBegin, YourTurnEnd),
            {{.to = "Verdict", .conditions = {{"ShowVerdict"}}}}},
        {phase("Verdict", verdictSeconds, VerdictShow, VerdictEnd), {{.to = "Await", .waitsForEnd = true}}},
    };
}

// The photo shows the players alone.
static SketchRenderer& AddProp(SceneObject& scene, glm::vec2 position) {
    // The sketch starts empty. For the camera, CameraBehaviour::OnFrame draws it anew in each
    // frame in which the prop is active.
    SketchRenderer& prop = AddSketch(scene, {}, DrawOrder::foreground);
    prop.transform().SetLocalPosition({position, 0});
    prop.object().layer = SceneCapturer::ExcludedLayer();
    prop.object().SetActive(false);
    return prop;
}

static void AddSparkles(SceneObject& scene) {
    SceneObject& object = AddObjectAt(scene, "Sparkles", cardPlace);
    object.layer = SceneCapturer::ExcludedLayer();
    // A beat passes from the listener through the detector to the player, which then sprays two
    // sparkles. All three sit on one object, and each needs its link set here.
    Rhythm::AudioBeatDetector& detector = object.Add<Rhythm::AudioBeatDetector>();
    detector.audioEventListener = object.Add<BeatListener>();

    AudioBeatBasedParticlePlayer& player = object.Add<AudioBeatBasedParticlePlayer>();
    player.audioBeatDetector = detector;
    player.particleSystemToPlay = AddSpray(object,
        {.figure = "sparkles",
            .count = 2,
            .size = 0.16f,
            .speed = {0.7f, 0.9f},
            .gravity = 0,
            .seconds = 0.9f});
    player.particleSystemToPlay->order = DrawOrder::things;
}

static CopyCatStage& AddStage(
    MinigameStage& minigame, const std::shared_ptr<const CopyCatGameConfig>& config) {
    // Everything the stage needs is linked here by hand. The Animator, the lifecycle manager and
    // the stage share this object, which the events of RoundAnimation rely on.
    SceneObject& object = minigame.scene.Add("Stage");
    object.Add<Animator>().states = RoundAnimation();

    CopyCatStage& stage = object.Add<CopyCatStage>();
    stage.gameLifecycleStateListener = object.Add<CopyCatStageLifecycleManager>();
    stage.gameCore = minigame.core;
    stage.config = config;
    stage.levels = Levels();
    stage.bgmSource = minigame.core->audioSourceManager->backgroundAudio;
    stage.hintRenderer = AddProp(object, cardPlace);
    stage.hintRenderer->transform().SetLocalAngle(3);
    stage.photoCapturedEffect = PhotoCapturedEffect::StandardTemplate();

    // The component sits on the stage while its picture is a prop of its own, so hiding the
    // picture does not switch off the component that has to show it again.
    stage.cameraBehaviour = object.Add<CameraBehaviour>();
    stage.cameraBehaviour->spriteRenderer = AddProp(object, {0, 1.42f});
    // Covers the whole picture of 1920 by 1080 to dim what lies behind the verdict, and stays
    // hidden until then.
    const Sketch shade = Sketch().Box({0, 0}, {1920, 1080}, 0, Look::ink.WithAlpha(Look::countdownDim));
    stage.verdictShade = AddScenery(object, shade, DrawOrder::effects).object();
    stage.verdictShade->SetActive(false);
    return stage;
}

static void Build(MinigameStage& stage) {
    AddScenery(stage.scene, Theatre());
    AddSparkles(stage.scene);
    NameControls(stage.scene, {Control::TakePose, Control::Alone});

    CopyCatGameRule& rule = stage.AddRule<CopyCatGameRule>();
    // Standing still is worth no more than this, so that chance doesn't decide between two who do.
    rule.gameConfig = std::make_shared<CopyCatGameConfig>(
        CopyCatGameConfig {.minimumPoseMatchScore = 65, .minimumPoseMatchScoreBoostRange = 0});
    rule.backgroundAudio = Sound("play-garden");
    // Mirrored about the middle, the left player first.
    rule.playerPopScorePositions = {{{-1.55f, 0.75f}, {1.55f, 0.75f}}}; // beside the photos
    // Must follow the assignment of gameConfig: the stage keeps its own pointer to that object, so
    // a config assigned to the rule later would not reach it.
    rule.stage = AddStage(stage, rule.gameConfig);
}

// Only describes the game. The scene is made when build is called with a stage.
Minigame Describe() {
    return {.id = GameId::CopyCat,
        .textKey = "party_copy_cat",
        .figure = "cat-face",
        .color = Look::mat,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<CopyCatDemoPlayer>};
}

} // namespace Bomblin::CopyCat
