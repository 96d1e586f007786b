/*
 * Builds the field for slash play and returns the parts that later scenes need. Motion of the
 * wrists and the chest turns into toggle states, which are filed in the stage's ToggleStateManager
 * by stroke and by lane. The backdrop's lights and the practice notes read those same lists, so
 * AddSwitches has to run before either of them, and AddSlashField before AddPracticeNotes. Lanes,
 * effects and hints take their places from Pool, which keeps them lined up with the scenery. The
 * opening also fills in the stage's video frame and overlay.
 */
#include "games/rhythm/scenes/SlashField.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Time.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/render/Camera.h"
#include "engine/render/Color.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "games/rhythm/art/Clips.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/art/Pool.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/beatmap/BeatmapParser.h"
#include "games/rhythm/notes/HoldNote.h"
#include "games/rhythm/notes/LaneNote.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/StrokeControl.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/notes/ToggleState.h"
#include "games/rhythm/notes/ToggleStateManager.h"
#include "games/rhythm/spawning/NoteTemplateManager.h"
#include "games/rhythm/spawning/TargetLane.h"
#include "games/rhythm/stats/GameStatsComputer.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "pose/body/Pose.h"
#include "pose/motion/DirectionalMotionDetector.h"

#include <array>
#include <string>
#include <vector>

namespace Rhythm {

namespace {

// These index statesByLaneIndex, whose initializer in AddSwitches must keep the same order. The
// star lanes share the places of the hand lanes, so five lanes run on three tracks.
constexpr int leftLane = 0;
constexpr int rightLane = 1;
constexpr int bodyLane = 2;
constexpr int leftStarLane = 3;
constexpr int rightStarLane = 4;

constexpr float ballSize = 1.8f;
constexpr glm::vec3 afloat {0, 0.28f, 0};
constexpr float openingSeconds = 0.6f;
constexpr const char* openTrigger = "open";

// In the order of the switches' lists, in the camera's picture, whose rows grow downwards.
enum Stroke { upStroke, downStroke, leftStroke, rightStroke };
// Stroke values index this array as well as the lists that AddStrokes returns, so the enum and the
// array must change together.
constexpr std::array<glm::vec2, 4> strokeDirections {{{0, -1}, {0, 1}, {-1, 0}, {1, 0}}};

// Lights a lane while one of its switches is on, and a moment longer: a hit takes the switch at once.
class LaneLight : public Component {
public:
    std::vector<Ref<ToggleState>> switches;
    Ref<ShapeImage> station;
    Ref<Graphic> light;

protected:
    void OnFrame() override {
        constexpr double afterglow = 0.15;
        // One switch that is on is enough. The time is pushed forward on each frame while it stays
        // on: if it was last seen on at 10.00, the lane stays lit until just before 10.15.
        for (const Ref<ToggleState>& state : switches)
            if (state->IsOn())
                litUntil_ = Now().gameSeconds() + afterglow;
        const bool isLit = Now().gameSeconds() < litUntil_;
        // The outline is written on every frame, so a color that other code sets on a station does
        // not last while this component runs.
        station->look.outlineColor = isLit ? Look::sun : white;
        light->object().SetActive(isLit);
    }

private:
    // In game seconds. Zero lies in the past from the start, so a lane stays dark until its first
    // switch goes on.
    double litUntil_ = 0;
};

// Says what a lane wants while the first notes of a song come along it, or the first bands. One place serves
// all lanes, and tells of the latest.
class MoveHints : public Component {
public:
    Hint hint; // set by the scene

    void Explain(TargetLane& lane, const std::string& key, bool isAboutBands = false) {
        constexpr int timesToSayIt = 2;
        // The handler owns its copies of the key and the count, so each call of Explain counts for
        // itself: the two star lanes share a text, yet each may say it twice. The kind of note is
        // tested first, so notes of the other kind do not use up the count.
        lane.noteSpawned.Subscribe(*this, [=, this, count = 0](const NoteItem& note) mutable {
            if (note.isHoldNote == isAboutBands && ++count <= timesToSayIt)
                Say(key);
        });
    }

private:
    void Say(const std::string& key) {
        hint.label->Follow(MelodrixText(key));
        Forget(AnimationUtils::FadeIn(*hint.group, AnimationUtils::defaultFastAnimationDuration));
        // Drops the fade-out that an earlier hint still has pending. Otherwise a hint that follows
        // soon after another would vanish on the first one's timer.
        CancelCalls();
        CallAfter(Pool::secondsInSight, [this] {
            Forget(AnimationUtils::FadeOut(hint.group, AnimationUtils::defaultFastAnimationDuration));
        });
    }
};

// Makes one detector, with its own toggle, for each direction. The result follows
// strokeDirections, which is what lets callers index it with a Stroke.
std::vector<Ref<ToggleState>> AddStrokes(const Stage& stage, int nodeIndex) {
    const bool isChest = nodeIndex == Pose::kChestNodeIndex;
    std::vector<Ref<ToggleState>> switches;
    for (const glm::vec2& direction : strokeDirections) {
        SceneObject& object = stage.field->Add("Stroke");
        auto& detector = object.Add<DirectionalMotionDetector>();
        detector.cvDetectionManager = stage.detection;
        detector.nodeIndex = nodeIndex;
        detector.direction = direction;
        // A chest moves less far and more slowly than a wrist: 4 inches in a window of 0.4 are
        // enough for it, where a wrist needs 6 in 0.25. The sideways chest strokes keep the 4
        // inches but get a window of 1.
        detector.moveLengthThresholdInInches = isChest ? 4 : 6;
        detector.validTimeWindow = isChest ? 0.4 : 0.25;
        if (isChest && direction.y == 0) // people lean away well before a star arrives
            detector.validTimeWindow = 1;

        // The control ties the detector to the toggle. Only the toggle is handed out, so lanes and
        // lights know nothing of the detection.
        auto& control = object.Add<StrokeControl>();
        control.directionalMotionDetector = detector;
        control.toggleState = object.Add<ToggleState>();
        switches.push_back(control.toggleState);
    }
    return switches;
}

// Detectors see a mirror image, in which the player's left wrist is a right one.
void AddSwitches(const Stage& stage) {
    ToggleStateManager& switches = *stage.switches;
    const auto leftHand = switches.leftHandStatesByDirectionIndex =
        AddStrokes(stage, Pose::kRightWristNodeIndex);
    const auto rightHand = switches.rightHandStatesByDirectionIndex =
        AddStrokes(stage, Pose::kLeftWristNodeIndex);
    // The dip of the body lane and both leans come from this list. The star on the left asks for a
    // lean to the right and the other way round, so the two chest entries at the end of the lane
    // list are crossed on purpose.
    const auto chest = switches.chestStatesByDirectionIndex = AddStrokes(stage, Pose::kChestNodeIndex);
    // A star is "hit" by leaning away from it.
    switches.statesByLaneIndex = {leftHand[downStroke], rightHand[downStroke], chest[downStroke],
        chest[rightStroke], chest[leftStroke]};
}

// Reads the lists that AddSwitches fills, and returns the stations for the caller to keep.
std::array<Ref<ShapeImage>, 3> AddBackdrop(const Stage& stage) {
    SceneObject& sheet = AddWorldSheet(*stage.field, Pool::SheetAtLine("Pool", MelodrixLook::backdropOrder));
    const Pool::Scenery scenery = Pool::AddScenery(sheet);
    const ToggleStateManager& switches = *stage.switches;
    // This is the order on the screen, left, middle, right, and not that of the lane indices,
    // where the body comes last. A hand's lane lights up for any of its four strokes, the middle
    // one only for a dip.
    const std::array<std::vector<Ref<ToggleState>>, 3> byLane {switches.leftHandStatesByDirectionIndex,
        {switches.chestStatesByDirectionIndex[downStroke]}, switches.rightHandStatesByDirectionIndex};
    for (std::size_t i = 0; i < byLane.size(); ++i) {
        // The second value falls from left to right: 1.45, 1.30, 1.15.
        AddPulse(stage, *scenery.barGroups[i], {1, 1.45f - 0.15f * float(i)});
        auto& light = sheet.Add<LaneLight>();
        light.switches = byLane[i];
        light.station = scenery.stations[i];
        light.light = scenery.laneLights[i];
    }
    return scenery.stations;
}

// The lambda copies the icon and the angle, so the template stays usable after this call's
// arguments are gone. At 0 degrees the ball's picture stands for a downward stroke.
Template<Note> BallTemplate(const std::string& icon, float degrees = 0) {
    return {"Ball", [=](SceneObject& object) -> Note& {
                auto& note = object.Add<LaneNote>();
                note.renderingRoot = object.Add("Look");
                note.noteSkin = AddSprite(*note.renderingRoot, icon, ballSize, MelodrixLook::noteOrder);
                note.noteSkin->transform().SetLocalPosition(afloat);
                // Only the skin is turned. The shadow hangs from the rendering root beside it, so
                // it stays flat below the ball whatever way the arrow points.
                note.noteSkin->transform().SetLocalAngle(degrees);
                note.followsPlayClock = true;
                note.useDefaultFadeOutAnimation =
                    true; // it brakes on the line, where the late stroke finds it

                auto& shadow = note.renderingRoot->Add("Shadow").Add<ShapeRenderer>();
                shadow.transform().SetLocalPosition({0, -0.44f, 0});
                shadow.size = {ballSize, 0.55f};
                shadow.look = {.kind = ShapeKind::Ellipse, .color = Look::ink.WithAlpha(0.35f)};
                shadow.order = MelodrixLook::shadowOrder;
                // Past the bar the ball goes on without its shadow. The shadow itself is the
                // subscriber, as the handler refers to it.
                note.BarPassed.Subscribe(shadow, [&shadow] { shadow.SetEnabled(false); });
                return note;
            }};
}

Note& BuildHold(SceneObject& object) {
    auto& note = object.Add<HoldNote>();
    note.cutOffOnBar = true;
    // The same span from which AddLane derives the length of a lane, so the two must not drift
    // apart.
    note.secondsInSight = Pool::secondsInSight;
    note.lineRenderer = object.Add<LineRenderer>();
    note.lineRenderer->SetWidth(0.7f);
    note.lineRenderer->casing = 0.05f;
    note.lineRenderer->casingColor = Look::ink;
    note.lineRenderer->order = MelodrixLook::holdOrder;
    return note;
}

void SetNoteTemplates(NoteTemplateManager& templates) {
    templates.noteTemplateForDown = BallTemplate("melodrix-ball");
    // The angles step by 90 in the order right, up, left, and AddSplash repeats them. A change
    // here needs the same change there, or a ball would split across its arrow.
    templates.noteTemplateForRight = BallTemplate("melodrix-ball", 90);
    templates.noteTemplateForUp = BallTemplate("melodrix-ball", 180);
    templates.noteTemplateForLeft = BallTemplate("melodrix-ball", 270);
    templates.noteTemplateForAvoid = BallTemplate("melodrix-spikes");
    templates.noteTemplateForAvoid.Change([](Note& note) { // it strikes while it is still seen
        // The cast holds because BallTemplate adds a LaneNote. A template that builds another kind
        // of note must not get this change.
        static_cast<LaneNote&>(note).hitTimeWindow = 0.2f;
    });
    // Copied after the change above, so that simple notes get the shorter hit window too.
    templates.noteTemplateForSimple = templates.noteTemplateForAvoid; // only the stars' lanes have no arrows
    templates.noteTemplateForHold = {"Hold", BuildHold};
}

// The ball splits along the stroke, and water flies.
TargetEffectPlayer& AddSplash(SceneObject& parent) {
    constexpr float splitSize = 2.7f;
    SceneObject& object = parent.Add("Splash");
    SceneObject& center = object.Add("Center");
    // The center lies 0.28 + 0.25 = 0.53 above the splash's own origin, a little higher than the
    // ball.
    center.transform().SetLocalPosition(afloat + glm::vec3(0, 0.25f, 0));
    auto& player = object.Add<TargetEffectPlayer>();
    player.downExplodeEffect = AddFlash(center, "melodrix-split", splitSize);
    player.rightExplodeEffect = AddFlash(center, "melodrix-split", splitSize, 90);
    player.upExplodeEffect = AddFlash(center, "melodrix-split", splitSize, 180);
    player.leftExplodeEffect = AddFlash(center, "melodrix-split", splitSize, 270);
    // The spray has no direction and serves every stroke, while the four flashes above are told
    // apart by their angle.
    player.allExplodeEffect = AddSpray(center, "droplet", 0.42f, 10);
    return player;
}

// Across is -1 for the left track, 0 for the middle and 1 for the right. The station is the point
// of that track on the line, and both the spawner and the effects are placed there.
TargetLane& AddLane(const Stage& stage, int index, float across) {
    const glm::vec3 station = Pool::PointAt(across, 0);
    auto& lane = AddSpawner<TargetLane>(stage, index, station);
    lane.noteMoveSpeed = Pool::noteSpeed;
    // Length follows from speed and time: at a speed of 10, for example, 2 seconds in sight would
    // need a lane of 20. Setting it apart from them would change how long a note is seen.
    lane.laneLength = Pool::noteSpeed * Pool::secondsInSight;
    lane.noteMoveDirection = Pool::TowardsPlayer();

    TargetEffectPlayer& effects = AddSplash(*stage.field);
    effects.transform().SetLocalPosition(station);
    lane.effectPlayer = effects;
    AddJudgements(stage, effects, {.offset = {0, -0.9f}, .textSize = 0.63f, .sound = "swing-1"});
    // A late hit finds the note past the line, but the word must stay on the screen.
    for (EffectDefinition* word : {&effects.perfectEffect, &effects.goodEffect}) {
        // The order matters: the transform is placed through the reference, and only then is the
        // reference cleared, which leaves the effect nothing to move along with a note.
        word->transformForModification->transform().SetLocalPosition(station);
        word->transformForModification = {};
    }

    // These copies are made after the loop, so they inherit the cleared reference and their words
    // stay at the station as well. Each then replaces one part: the particles here, the sound for
    // a star that was avoided.
    effects.holdAssociatedNoteHitEffect = effects.perfectEffect;
    effects.holdAssociatedNoteHitEffect.particleSystem = effects.downExplodeEffect;
    effects.avoidNoteHitEffect = effects.goodEffect;
    effects.avoidNoteHitEffect.clip = Sound("whoosh-short");
    // Built from scratch instead of copied, so a star that strikes the player brings a flash and a
    // sound but no word.
    effects.avoidNotePassEffect = {.particleSystem = AddFlash(effects.object(), "collision", 2.4f),
        .clip = Sound("hit-avoid"),
        .audioSource = stage.effectSounds};
    return lane;
}

// The picture hangs before the camera, on a ground for screens of another shape. At the opening it shrinks
// into a corner, where it gets an edge, and the camera backs away.
SlashPostSetupAnimationRunner& AddOpening(Stage& stage) {
    constexpr float smallScale = 0.175f;
    constexpr glm::vec3 corner {696, 392, 0};
    // Divided by the final scale because the edge shrinks with the picture: 12 / 0.175 is about
    // 68.6, which ends up 12 wide in the corner.
    constexpr float edgeWidth = 12 / smallScale;
    SceneObject& camera = stage.camera->object();
    SceneObject& sheet = AddWorldSheet(camera, Pool::SheetAtLine("Picture", MelodrixLook::pictureOrder));
    ShapeImage& ground = AddPanel(
        sheet, {.color = Look::ink, .cornerRadius = 0, .place = Center({}, 2.0f * MelodrixLook::sheetSize)});
    stage.videoFrame = AddVideoFrame(stage, sheet);
    stage.overlay = AddWorldSheet(camera, Pool::SheetAtLine("Overlay", MelodrixLook::overlayOrder));
    // The negative inset makes the panel reach beyond the frame on all sides. As a child of the
    // frame it follows the scaling and the move without tracks of its own for them.
    ShapeImage& edge = AddPanel(*stage.videoFrame,
        {.color = white, .cornerRadius = 2.5f * edgeWidth, .place = Stretched(-edgeWidth)});
    // Puts the edge before the frame's other children, so that it lies behind the picture and only
    // its rim shows.
    edge.object().SetSiblingIndex(0);

    AnimationClip shrink = ScaleClip(openTrigger, {{0, 1}, {openingSeconds, smallScale, Easing::InOutCubic}});
    shrink.tracks.push_back(
        KeyTrack<glm::vec3>(LocalPositionOf, {{0, {0, 0, 0}}, {openingSeconds, corner, Easing::InOutCubic}}));
    // The ground is not part of the frame and would keep covering the field, so it fades out while
    // the picture shrinks. The edge starts invisible and fades in over the same time.
    shrink.tracks.push_back(FadeTrack(AddOpacity(ground), {{0, 1}, {openingSeconds, 0}}));
    shrink.tracks.push_back(FadeTrack(AddOpacity(edge, 0), {{0, 0}, {openingSeconds, 1}}));
    // The picture's sheets hang from the camera and travel with it, so this move shows only in the
    // field behind them.
    const AnimationClip backAway {.name = openTrigger,
        .seconds = openingSeconds,
        .tracks = {KeyTrack<glm::vec3>(
            LocalPositionOf, {{0, {0, 0, 1.5f}}, {openingSeconds, {0, 0, 0}, Easing::OutCubic}})}};

    auto& opening = camera.Add<SlashPostSetupAnimationRunner>();
    // The first clip of each animator has no tracks and is the state of rest. The trigger must
    // equal the name of the second clip, which is why both take it from openTrigger.
    opening.videoFrameAnimator = AddTriggeredAnimator(stage.videoFrame->object(), {{.name = "full"}, shrink});
    opening.mainCameraAnimator = AddTriggeredAnimator(camera, {{.name = "still"}, backAway});
    opening.videoFrameExitTriggerName = opening.mainCameraZoomOutTriggerName = openTrigger;
    opening.durationOfRun = openingSeconds;
    return opening;
}

} // namespace

SlashField AddSlashField(Stage& stage) {
    stage.camera->projection = Projection::Perspective;
    stage.camera->fieldOfView = Pool::fieldOfView;
    stage.core->targetSpawnerController->config.beatmapFormat = BeatmapFormat::Slash;

    // Comes first, because the backdrop reads the lists filled here while it is built.
    AddSwitches(stage);
    const std::array<Ref<ShapeImage>, 3> stations = AddBackdrop(stage);
    SetNoteTemplates(*stage.noteTemplates);
    auto& hints = stage.field->Add<MoveHints>();
    hints.hint = AddHint(*stage.hud, "", TopCenter({0, Look::safeY}));
    // No hint is tied to this lane. Bands are explained by the right lane alone, so the same text
    // does not come up for both hands.
    AddLane(stage, leftLane, -1);
    hints.Explain(AddLane(stage, rightLane, 1), "melodrix_band", true);
    hints.Explain(AddLane(stage, bodyLane, 0), "melodrix_dip");
    hints.Explain(AddLane(stage, leftStarLane, -1), "melodrix_lean_away");
    hints.Explain(AddLane(stage, rightStarLane, 1), "melodrix_lean_away");
    AddCombo(stage, stage.core->object().Add<SlashStatsComputer>(), TopLeft({Look::safeX, Look::safeY}));
    AddReminder(stage, MelodrixText("melodrix_slash_rule"));
    return {AddOpening(stage), stations};
}

// Sets up the balls that the player cuts before the song. It indexes the hands' stroke lists,
// which are filled only once AddSlashField has run on the same stage.
SlashActionSetupController& AddPracticeNotes(const Stage& stage) {
    SceneObject& object = stage.field->Add("PracticeNotes");
    const auto addBall = [&](float x) -> SceneObject& {
        SpriteRenderer& ball = AddSprite(object, "melodrix-ball", ballSize, MelodrixLook::effectOrder);
        // The depth is that of the line on the middle track, so the balls wait where notes are
        // hit, one lane width to either side.
        ball.transform().SetLocalPosition({x, 0, Pool::PointAt(0, 0).z});
        return ball.object();
    };

    auto& practice = object.Add<SlashActionSetupController>();
    practice.leftNoteForSlash = addBall(-Pool::laneWidth);
    practice.rightNoteForSlash = addBall(Pool::laneWidth);
    practice.leftNoteEffectPlayer = AddSplash(object);
    practice.rightNoteEffectPlayer = AddSplash(object);
    // These are the very toggles that the hand lanes use, so practice asks for the same downward
    // stroke as the game.
    practice.leftSlashDownState = stage.switches->leftHandStatesByDirectionIndex[downStroke];
    practice.rightSlashDownState = stage.switches->rightHandStatesByDirectionIndex[downStroke];
    practice.keySoundController = stage.keySound;

    const Hint hint =
        AddHint(*stage.hud, MelodrixText("melodrix_swing_to_start"), TopCenter({0, Look::safeY}));
    // The controller gets both the text and the group around it, and so can show or hide the
    // message as a whole.
    practice.swingToStartMessage = hint.label;
    practice.swingToStartMessageBackground = hint.group;
    return practice;
}

} // namespace Rhythm
