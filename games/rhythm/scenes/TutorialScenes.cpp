/*
 * Builds the objects behind two tutorials and an instruction video, and hands their references to
 * the controllers that run them. The tutorials share one path: a controller and a hidden overlay
 * group are made first, then hands, balls and hints go under that group, and clips computed here
 * move and fade them. The clips go to a triggered animator, where a clip's name doubles as its
 * trigger. Key times are seconds from the start of their clip, and positions are points on the
 * interface sheet with y upwards.
 */
#include "games/rhythm/scenes/TutorialScenes.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/render/Picture.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/video/VideoPlayer.h"
#include "games/rhythm/art/Clips.h"
#include "games/rhythm/art/Pool.h"
#include "games/rhythm/art/Rings.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/scenes/CatchField.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/tutorial/CatchTutorialController.h"
#include "games/rhythm/tutorial/GameTutorialController.h"
#include "games/rhythm/tutorial/InstructionVideoController.h"
#include "games/rhythm/tutorial/SlashTutorialController.h"
#include "games/rhythm/tutorial/TutorialEvents.h"

#include <fmt/format.h>
#include <string>
#include <vector>

namespace Rhythm {

namespace {

constexpr float handSize = 150;
constexpr float handFadeSeconds = 0.25f;
constexpr int videoOrder = 150;

// Numbers start at 0 and the list keeps their order, so ("slash", 4) asks for voice-slash-0 up to
// voice-slash-3.
AudioClips VoiceClips(const std::string& group, int count) {
    AudioClips clips;
    for (int i = 0; i < count; ++i)
        clips.push_back(MelodrixSound(fmt::format("voice-{}-{}", group, i)));
    return clips;
}

// The controller lives on the stage's field while its visible part hangs under the overlay, so
// hiding the root doesn't switch the controller off. The stage's core must already have its
// gameTimeController, because the reference is read here, once. Callers fill in what is particular
// to their mode.
template <class Controller> Controller& AddTutorial(const Stage& stage) {
    SceneObject& object = stage.field->Add("Tutorial");
    auto& tutorial = object.Add<Controller>();
    tutorial.gameCoreController = stage.core;
    tutorial.gameTimeController = stage.core->gameTimeController;
    tutorial.audioSource = object.Add<AudioSource>();
    tutorial.root = AddGroup(*stage.overlay, {.name = "Tutorial"}).object();
    tutorial.root->SetActive(false);
    return tutorial;
}

// Side is 1 for the right hand and -1 for the left. One picture serves both: the x scale is -side,
// so the right hand is mirrored and the left one is shown as drawn. Opacity starts at 0, so a hand
// stays unseen until a clip's track fades it in.
GroupOpacity& AddHand(SceneObject& root, float side) {
    ShapeImage& hand =
        AddPanel(root, {.color = Look::ink, .place = Center({}, glm::vec2(handSize)), .name = "Hand"});
    hand.look.outline = Look::casing;
    AddPicture(hand, {.picture = Picture("icons/raised-hand"), .place = Stretched(handSize / 7)});
    hand.transform().SetLocalScale({-side, 1, 1});
    return AddOpacity(hand, 0);
}

// Fades lie inside the span: from 3.5 until 16 gives full opacity between 3.75 and 15.75. A span
// must last at least twice handFadeSeconds, or the third key would come before the second.
AnimationTrack ShowBetween(Ref<GroupOpacity> group, float from, float until) {
    return FadeTrack(
        group, {{from, 0}, {from + handFadeSeconds, 1}, {until - handFadeSeconds, 1}, {until, 0}});
}

// The hand is seen from the first of these points of the sheet to the last.
void AddHandPath(AnimationClip& clip, Ref<GroupOpacity> hand, const std::vector<TrackKey<glm::vec2>>& path) {
    // The object passed in is ignored in favour of the captured hand, which lets one clip on a
    // common root move several hands.
    const auto positionOf = [hand](SceneObject&) {
        return PropertyOf(UIRectangle::On(hand->object()), &UIRectangle::anchoredPosition,
            &UIRectangle::SetAnchoredPosition);
    };
    clip.tracks.push_back(KeyTrack<glm::vec2>(positionOf, path));
    // The path must hold at least one key, since its first and last times bound the fade.
    clip.tracks.push_back(ShowBetween(hand, path.front().seconds, path.back().seconds));
    // The length can only grow, so paths may be added in any order and the clip still lasts until
    // the latest one ends.
    clip.seconds = std::max(clip.seconds, path.back().seconds);
}

// A hand over a lane swings down at these times.
std::vector<TrackKey<glm::vec2>> Swings(float across, const std::vector<float>& times) {
    // The low point is where the lane meets time 0, moved 270 outwards on the hand's own side and
    // 20 down; the sign of across picks the side.
    const glm::vec2 low = Pool::OnSheet(Pool::PointAt(across, 0)) + glm::vec2(across * 270, -20);
    const glm::vec2 high = low + glm::vec2(0, 360);
    std::vector<TrackKey<glm::vec2>> path;
    // A time of 8.5 gives high at 7.5 and 8.35, then low at 8.6 and 9, so the quick stroke takes a
    // quarter of a second around the beat. Between swings the hand drifts back up. Times must rise
    // by at least 1.5 seconds, or the keys of neighbouring swings would overlap.
    for (const float time : times)
        path.insert(path.end(),
            {{time - 1, high}, {time - 0.15f, high}, {time + 0.1f, low, Easing::InQuadratic},
                {time + 0.5f, low}});
    return path;
}

// A ball that is only shown, as it comes and is split at that time.
void AddShownBall(AnimationClip& clip, SceneObject& root, float time) {
    // In the pool's units, not pixels; the scale track multiplies it by PixelsPerUnit to get the
    // size on the sheet.
    constexpr float size = 1.8f;
    constexpr int steps = 20;
    std::vector<TrackKey<glm::vec3>> positions, scales;
    // Counting down makes the key times rise: step 20 is the moment the ball comes into sight,
    // step 10 is halfway, and step 0 is the split itself. The projected path is not a plain
    // straight motion, so 21 samples joined linearly stand in for it.
    for (int step = steps; step >= 0; --step) {
        const float ahead = Pool::secondsInSight * float(step) / steps;
        const glm::vec3 point = Pool::PointAt(1, ahead) + glm::vec3(0, 0.28f, 0);
        positions.push_back({time - ahead, {Pool::OnSheet(point), 0}, Easing::Linear});
        scales.push_back({time - ahead, glm::vec3(Pool::PixelsPerUnit(point)), Easing::Linear});
    }
    UIImage& ball =
        AddPicture(root, {.picture = Picture("icons/melodrix-ball"), .place = Center({}, glm::vec2(size))});
    // The capture refers to the image itself, not to the local name, so the track outlives this
    // function but needs the ball's object to stay alive.
    clip.tracks.push_back(
        KeyTrack<glm::vec3>([&ball](SceneObject&) { return LocalPositionOf(ball.object()); }, positions));
    clip.tracks.push_back(
        KeyTrack<glm::vec3>([&ball](SceneObject&) { return LocalScaleOf(ball.object()); }, scales));
    // The last position key is at the split, so the ball rests there for the final 0.1 seconds
    // while its fade ends.
    clip.tracks.push_back(ShowBetween(AddOpacity(ball, 0), time - Pool::secondsInSight, time + 0.1f));

    // The last position is that of step 0, so the split picture appears just where the ball
    // arrives. For a time of 8.5 the ball fades out from 8.35 to 8.6 while this fades in from 8.4
    // to 8.65.
    UIImage& split = AddPicture(root,
        {.picture = Picture("icons/melodrix-split"), .place = Center(positions.back().value, {440, 440})});
    clip.tracks.push_back(ShowBetween(AddOpacity(split, 0), time - 0.1f, time + 0.6f));
}

// A little below its middle, so that the note is still seen.
glm::vec2 RingOnSheet(int index) {
    // Dividing by unitsPerPixel turns the ring's position into sheet pixels. An index beyond the
    // rings throws, because of at().
    return Rings::all.at(index).position / Rings::unitsPerPixel - glm::vec2(0, 80);
}

// From below to a ring, where the hand stays until that time.
AnimationClip TouchClip(std::string name, GroupOpacity& hand, int ring, float arrival, float until) {
    // Length starts at 0 so that AddHandPath sets it to exactly the until time. With arrival 0.7
    // and until 1.9 the hand travels for 0.7 seconds, rests for 1.2, and fades during the last
    // quarter second.
    AnimationClip clip {.name = std::move(name), .seconds = 0};
    const glm::vec2 goal = RingOnSheet(ring);
    AddHandPath(clip, hand, {{0, goal + glm::vec2(160, -260)}, {arrival, goal}, {until, goal}});
    return clip;
}

AnimationClip SixRingsClip(GroupOpacity& leftHand, GroupOpacity& rightHand) {
    AnimationClip clip {.name = "touch6Lanes", .seconds = 0};
    // The two passes start at ring 0 for the left hand and at perSide for the right, and each
    // visits three rings in index order. Both use the same times, so the hands move together: they
    // leave the first ring at 1.4, reach the second at 1.8, leave it at 2.1, and hold the third
    // from 2.5 to 3.2.
    for (const int top : {0, Rings::perSide})
        AddHandPath(clip, top == 0 ? leftHand : rightHand,
            {{0, RingOnSheet(top)}, {1.4f, RingOnSheet(top)}, {1.8f, RingOnSheet(top + 1)},
                {2.1f, RingOnSheet(top + 1)}, {2.5f, RingOnSheet(top + 2)}, {3.2f, RingOnSheet(top + 2)}});
    return clip;
}

} // namespace

GameTutorialController& AddSlashTutorial(const Stage& stage) {
    auto& tutorial = AddTutorial<SlashTutorialController>(stage);
    tutorial.gameStatsController = stage.core->gameStatsController;
    tutorial.voiceOverClips = VoiceClips("slash", 4);
    tutorial.goodClips = VoiceClips("good", 10);
    tutorial.badClips = VoiceClips("bad", 4);

    // Three balls are shown; then the hands swing along with the player's first notes.
    SceneObject& root = *tutorial.root;
    AnimationClip lesson {.name = "lesson"};
    // These times match the first three swings of the right hand below, so each shown ball is
    // split by a stroke. A change to one list needs the same change in the other.
    for (const float time : {8.5f, 11.5f, 14.5f})
        AddShownBall(lesson, root, time);
    AddHandPath(lesson, AddHand(root, 1), Swings(1, {8.5f, 11.5f, 14.5f, 18.5f, 20.5f}));
    // The last swing ends at 36.5 + 0.5, which stretches the lesson to at least 37 seconds.
    AddHandPath(lesson, AddHand(root, -1), Swings(-1, {32.5f, 34.5f, 36.5f}));
    const Hint rule = AddHint(root, MelodrixText("melodrix_slash_rule"), At({960, 990}));
    // The group is made active once here; from then on the opacity track alone decides when the
    // rule is seen.
    rule.group->object().SetActive(true);
    lesson.tracks.push_back(ShowBetween(rule.group, 3.5f, 16));

    // Taken from the clip so that the trigger and the clip can't drift apart. All tracks must be
    // in the lesson before it is passed to the animator.
    tutorial.handsTargetAnimatorTriggerName = lesson.name;
    tutorial.handsTargetAnimator = AddTriggeredAnimator(root, {{.name = "still"}, lesson});
    return tutorial;
}

GameTutorialController& AddCatchTutorial(const Stage& stage, const CatchField& field) {
    auto& tutorial = AddTutorial<CatchTutorialController>(stage);
    tutorial.voiceOverClips = VoiceClips("catch", 10);
    // Relies on the field's order of rings: perSide on the left, then perSide on the right, then
    // the centre one last.
    const auto right = field.rings.begin() + Rings::perSide;
    tutorial.leftTouchBars = {field.rings.begin(), right};
    tutorial.rightTouchBars = {right, right + Rings::perSide};
    tutorial.centerTouchBar = field.rings.back();

    tutorial.darkFrameCover = AddHiddenGroup(*field.backdrop, "DarkCover");
    // It takes no input, so touches still reach what lies beneath the cover.
    AddPanel(*tutorial.darkFrameCover, {.color = Look::ink.WithAlpha(Look::setupDim), .cornerRadius = 0})
        .takesInput = false;
    const Hint hint = AddHint(*stage.hud, "", BottomCenter({0, Look::safeY}));
    tutorial.bottomInstruction = hint.label;
    tutorial.bottomInstructionSection = hint.group;

    SceneObject& hands = AddGroup(*tutorial.root, {.name = "Hands"}).object();
    GroupOpacity& leftHand = AddHand(hands, -1);
    GroupOpacity& rightHand = AddHand(hands, 1);
    // The centre ring comes last here too, which matches the field's rings.back() above.
    const int center = int(Rings::all.size()) - 1;
    tutorial.tutorialSection = hands;
    // Clip names are the triggers that the controller has to use. The variants differ in timing
    // alone: touchLeftTopLong rests on the ring for 2.2 seconds instead of 1.2, and touchCenter2
    // arrives at 0.4 instead of 0.7.
    tutorial.handsAnimator = AddTriggeredAnimator(hands,
        {{.name = "still"}, SixRingsClip(leftHand, rightHand),
            TouchClip("touchLeftTop", leftHand, 0, 0.7f, 1.9f),
            TouchClip("touchLeftTopLong", leftHand, 0, 0.7f, 2.9f),
            TouchClip("touchCenter", rightHand, center, 0.7f, 1.8f),
            TouchClip("touchCenter2", rightHand, center, 0.4f, 1.3f)});
    return tutorial;
}

// Any mode other than Slash gets the catch video and rule. The controller sits on the outer object
// and the hidden layer is its child, so it stays active while nothing is shown.
InstructionVideoController& AddInstructionVideo(SceneObject& scene, GameModeType mode) {
    const bool isSlash = mode == GameModeType::Slash;
    SceneObject& object = scene.Add("InstructionVideo");
    Canvas& layer = AddScreen(object, {.name = "Layer", .order = videoOrder});
    layer.object().Add<FocusScope>(); // or keys would press the buttons that it covers
    layer.object().SetActive(false);
    AddPanel(layer, {.color = Look::ink, .cornerRadius = 0});

    auto& video = object.Add<InstructionVideoController>();
    video.instructionalVideoAddressablePath =
        isSlash ? "videos/melodrix-slash.mp4" : "videos/melodrix-catch.mp4";
    video.instructionVideoPlayerRoot = layer.object();
    video.instructionVideoLayerCanvasGroup = AddOpacity(layer);
    video.instructionVideoPlayer = layer.object().Add<VideoPlayer>();
    // The frame is 16:9. Raised by 70, it reaches down to -344, while the label below starts at
    // -375, which leaves 31 between them.
    video.videoImage =
        AddPicture(layer, {.cornerRadius = Look::thumbnailRadius, .place = Center({0, 70}, {1472, 828})});
    AddLabel(layer,
        {.text = MelodrixText(isSlash ? "melodrix_slash_rule" : "melodrix_catch_rule"),
            .size = Look::tileText,
            .place = Center({0, -440}, {1728, 130})});
    return video;
}

} // namespace Rhythm
